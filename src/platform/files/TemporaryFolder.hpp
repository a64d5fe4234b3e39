#pragma once

#include <filesystem>
#include <stdexcept>
#include <stdlib.h>

// A fresh folder, which goes with its owner and takes along what is in it.
class TemporaryFolder : public std::filesystem::path {
public:
    TemporaryFolder() {
        std::string name = (std::filesystem::temp_directory_path() / "florim-XXXXXX").string();
        if (!mkdtemp(name.data())) throw std::runtime_error("no temporary folder: " + name);
        assign(name);
    }
    TemporaryFolder(const TemporaryFolder&) = delete;
    TemporaryFolder& operator=(const TemporaryFolder&) = delete;
    ~TemporaryFolder() {
        std::error_code kept; // by somebody who still writes into it
        std::filesystem::remove_all(*this, kept);
    }
};
