#pragma once

// How does the game please you? Three faces to choose from, and what is said to each.

#include "ui/InfoDialogs.hpp"

class Movie;

// What they share: a wide panel with a title and a text.
class RateUsPanel : public KinoraDialog {
protected:
    void build(const char* back, double height, const char* title, const char* text, double textY);
    Movie* addRabbit(const char* movie, double y);
    double getPhoneScale() const override { return 1.2; }
};

class RateUsDialog : public RateUsPanel {
protected:
    void onMake() override;

private:
    void addFace(const char* movie, double x, std::function<void()> answer);
};

// To the lowest face: the support may help.
class RateUsLowRateDialog : public RateUsPanel {
protected:
    void onMake() override;
};

class RateUsThanksDialog : public RateUsPanel {
protected:
    void onMake() override;
};
