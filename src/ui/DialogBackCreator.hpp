#pragma once

// The grounds on which dialogs stand, of any size.

#include "platform/display/Container.hpp"

#include <vector>

namespace DialogBackCreator {

// A wooden frame around a paper; with a socket for the close button at its upper right. Stage units.
Ref<Container> createFramed(double width, double height, bool isHaveClose);

// A plain paper with a thin edge. Design units.
Ref<Container> createInfoPanel(double width, double height);

// A speech bubble whose tail hangs from its lower left or right. Stage units.
Ref<Container> createBubble(double width, double height, bool isTailRight);

// How long the pieces of a border's edge are, one after the other: the middle one takes up what whole tiles leave.
std::vector<double> tileLengths(double length, double tile);

} // namespace DialogBackCreator
