#pragma once

// What the platform's tests share: a folder that goes with the test, collected errors, and no object left behind.

#include "base/Errors.hpp"
#include "base/Object.hpp"

#include <filesystem>
#include <gtest/gtest.h>
#include <string>
#include <unistd.h>

struct Someone : Object {}; // owns callbacks

struct PlatformTest : testing::Test {
    PlatformTest() {
        std::string name = (std::filesystem::temp_directory_path() / "florim-XXXXXX").string();
        folder = mkdtemp(name.data());
        Errors::report = [this](const char*) { errors += Errors::currentMessage() + "\n"; };
    }
    ~PlatformTest() override {
        Errors::report = nullptr;
        std::filesystem::remove_all(folder);
        Object::freeDestroyed();
        EXPECT_EQ(Object::count, 0);
    }

    std::filesystem::path folder;
    std::string errors;
};
