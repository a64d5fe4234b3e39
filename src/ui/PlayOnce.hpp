#pragma once

// Sparks, confetti and the like: a movie that plays once and is gone; of the interface, unless another library is given.

class Clock;
class Container;
class LibraryKinora;
class Movie;

Movie& playOnce(const char* name, Container& layer, Clock& clock, const LibraryKinora* library = nullptr);
