#pragma once

// The hallway that all rooms share: who there is and how to reach them. Nothing else stands here, so that everything may
// include it; whoever calls somebody includes that one's own header.

#include "base/EventSender.hpp"

class Clock;
class Container;
class Main;
class Stage;

class Application : public Object {
public:
    Application();
    static Application& instance();

private:
    void onMake() override;
    void onDestroy() override;
};

inline Application& app() {
    return Application::instance();
}
