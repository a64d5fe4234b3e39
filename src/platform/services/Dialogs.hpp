#pragma once

// The system's own dialogs: alerts and the question for a rating in the store.

#include "base/Object.hpp"

#include <functional>
#include <string>
#include <vector>

struct Alert {
    std::string title;
    std::string message;
    std::vector<std::string> buttons = {"OK"};
    std::vector<int> answers = {1}; // buttons that settle it; the others only lead to more to read
};

class Dialogs : public Object {
public:
    virtual bool isSupported() const = 0;
    // Answers with the number of the pressed button, from 1; every button closes the alert. Several wait for each other.
    virtual void show(Object* owner, Alert alert, std::function<void(int)> answer) = 0;
};

enum class Rating { rate, later, decline, cancelled };

class Rater : public Object {
public:
    virtual bool isSupported() const = 0;
    // The buttons: rate, later, decline. Rating leads to the store by itself.
    virtual void show(Object* owner, Alert question, std::function<void(Rating)> answer) = 0;
};
