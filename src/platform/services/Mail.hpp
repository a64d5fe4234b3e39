#pragma once

// Ways out of the game: a letter in the phone's mail program, and addresses that the system opens.

#include "platform/services/Social.hpp"

struct Letter {
    std::string to;
    std::string subject;
    std::string body;
};

class Mail : public Object {
public:
    virtual bool isSupported() const = 0; // there is a mail program with an account
    virtual void compose(Object* owner, const Letter& letter, std::function<void(Outcome)> answer) = 0;
};

class Browser : public Object {
public:
    virtual bool isSupported() const = 0;
    // Web pages, mailto links and the store's own. False: the system has nothing that opens it.
    virtual bool open(const std::string& address) = 0;
};
