#pragma once

#include "screens/Screen.hpp"

// Nothing at all: to see what the program costs by itself.
class EmptyScreen : public Screen {
public:
    EmptyScreen() : Screen("") {}
};
