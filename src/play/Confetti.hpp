#pragma once

// The paper rain of a won level.

class Clock;
class Container;

namespace Confetti {

// Several leaves in one of three colours, by its number, somewhere from the upper edge; with every third a burst of stars.
void throwPiece(Container& layer, Clock& clock, int number);

} // namespace Confetti
