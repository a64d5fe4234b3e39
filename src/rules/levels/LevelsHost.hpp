#pragma once

#include <memory>
#include <optional>
#include <string>

class LevelsFile;

// An error record for the backend.
struct LevelsError {
    int id = 0;
    std::string name;
    std::string message;
    std::string stack;
};

// What the levels need from the application: files and a place for complaints.
class LevelsHost {
public:
    virtual ~LevelsHost() = default;

    virtual std::unique_ptr<LevelsFile> packagedLevels() = 0;
    virtual bool updatedLevelsAvailable() = 0;             // downloaded since the last getLevelsXML()
    virtual std::optional<std::string> getLevelsXML() = 0; // the downloaded copy

    virtual void reportProblem(const std::string& problem) = 0; // in the levels file; it was mended
    virtual void sendError(const LevelsError& error) = 0;
};
