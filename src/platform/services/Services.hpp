#pragma once

// All that a phone does for a game beside running it. A service that this machine lacks refuses, as on a phone without
// it. Ask isSupported() when it matters, not once at start: the driver's script may bring a service later.

#include "platform/services/Ads.hpp"
#include "platform/services/AppState.hpp"
#include "platform/services/Attribution.hpp"
#include "platform/services/CrashReports.hpp"
#include "platform/services/Device.hpp"
#include "platform/services/Dialogs.hpp"
#include "platform/services/Inbox.hpp"
#include "platform/services/Mail.hpp"
#include "platform/services/Notifications.hpp"
#include "platform/services/Social.hpp"
#include "platform/services/Store.hpp"

struct Services {
    bool isPhone = true; // has them all, though some may refuse for now
    Device device;
    Owned<AppState> state;
    Owned<Dialogs> dialogs;
    Owned<Browser> browser;
    Owned<Store> store;
    Owned<Ads> ads;
    Owned<Rater> rater;
    Owned<Notifications> notifications;
    Owned<PushMessages> pushMessages;
    Owned<SocialLogin> socialLogin;
    Owned<Share> share;
    Owned<Mail> mail;
    Owned<Attribution> attribution;
    Owned<CrashReports> crashReports;
};

// What this machine really has: its message boxes, its browser, the state of the window.
Services systemServices(Inbox& inbox, Records& records);
