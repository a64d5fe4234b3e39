#pragma once

// The paper rain of a won level.

class Clock;
class Container;
class View;

namespace Confetti {

// Several leaves in one of three colours, by its number, somewhere from the upper edge; with every third a burst of stars.
void throwPiece(Container& layer, Clock& clock, int number);
// So many, one after the other, behind a dialog's panel: what it says stays clear.
void rain(const View& dialog, double delay, int pieces);

} // namespace Confetti
