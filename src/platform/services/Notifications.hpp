#pragma once

// Reminders that the system shows while the game is away, and messages that a server pushes to the phone.

#include "base/EventSender.hpp"
#include "base/TimeUtils.hpp"

#include <string>

enum class Permission { undecided, granted, denied };

struct Notification {
    int id = 0; // a new one replaces the old one of the same id
    Date date = 0;
    std::string title;
    std::string text;
};

class Notifications : public Object {
public:
    virtual bool isSupported() const = 0;
    virtual Permission permission() const = 0;
    virtual void askPermission() = 0; // permissionEvent
    virtual void schedule(const Notification& notification) = 0;
    virtual void cancel(int id) = 0;
    virtual void cancelAll() = 0;

    EventSender<Notifications, Permission> permissionEvent{this};
};

class PushMessages : public Object {
public:
    virtual bool isSupported() const = 0;
    virtual Permission permission() const = 0;
    virtual void askPermission() = 0;                           // permissionEvent
    virtual void registerDevice(const std::string& sender) = 0; // tokenEvent, again whenever the token changes

    EventSender<PushMessages, Permission> permissionEvent{this};
    EventSender<PushMessages, std::string> tokenEvent{this};
    EventSender<PushMessages, std::string> selectedEvent{this}; // the player opened a message; its content as it came
};
