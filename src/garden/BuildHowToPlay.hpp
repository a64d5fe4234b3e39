#pragma once

// The garden's rules in four steps, around a movie that shows them. A tap anywhere ends it.

#include "ui/Dialog.hpp"

class Movie;

class BuildHowToPlay : public Dialog {
private:
    void onMake() override;
    Ref<TextField> addStep(const char* textId, Point place, double delay, double time);
    void addHint();
    void play(const char* movie, bool isLooped);

    double _middle = 0; // of the movie, stage units
    Ref<Movie> _movie;
    Ref<TextField> _firstStep; // reaches into it
};
