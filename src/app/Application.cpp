// What the game consists of, in the order in which it starts.

#include "app/Application.hpp"

#include <stdexcept>

namespace {
Application* current = nullptr;
}

Application::Application() {
    current = this;
}

Application& Application::instance() {
    if (!current) throw std::logic_error("the application hasn't started");
    return *current;
}

void Application::onMake() {}

void Application::onDestroy() {
    if (current == this) current = nullptr;
}
