#pragma once

// Sparks, confetti and the like: a movie of the interface that plays once and is gone.

class Clock;
class Container;
class Movie;

Movie& playOnce(const char* name, Container& layer, Clock& clock);
