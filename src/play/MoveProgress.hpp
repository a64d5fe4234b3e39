#pragma once

// The moves that are left, with an alarm glow when there are few.

#include "framework/View.hpp"

class Movie;
class TextField;

class MoveProgress : public View {
public:
    MoveProgress(Container& parent, int leftMoves) : _parent(parent), _leftMoves(leftMoves) {}

    void update(int leftMoves, bool isCompleted);
    void jump(); // something arrives here
    Point middle() const;

private:
    void onMake() override;
    void showMoves();

    Container& _parent;
    int _leftMoves;
    bool _isAlertAllowed = true; // once in a level
    Ref<Movie> _alert;
    Ref<TextField> _count;
};
