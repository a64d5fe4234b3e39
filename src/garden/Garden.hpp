#pragma once

// The garden's rules, for all that shows them.

#include "app/Application.hpp"
#include "events/BuildEventManager.hpp"
#include "events/SpecialEventsManager.hpp"

inline BuildEventManager& garden() {
    return app().get<SpecialEventsManager>().buildEvent();
}
