#pragma once

// What the platform's tests share: a folder that goes with the test, collected errors, and no object left behind.

#include "base/Errors.hpp"
#include "base/Object.hpp"
#include "platform/files/TemporaryFolder.hpp"

#include <gtest/gtest.h>
#include <string>

struct Someone : Object {}; // owns callbacks

struct PlatformTest : testing::Test {
    PlatformTest() {
        Errors::report = [this](const char*) { errors += Errors::currentMessage() + "\n"; };
    }
    ~PlatformTest() override {
        Errors::report = nullptr;
        Object::freeDestroyed();
        EXPECT_EQ(Object::count, 0);
    }

    TemporaryFolder folder;
    std::string errors;
};
