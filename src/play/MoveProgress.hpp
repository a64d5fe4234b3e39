#pragma once

// The moves that are left, with an alarm glow when there are few.

#include "framework/View.hpp"

class Movie;
class TextField;

class MoveProgress : public View {
public:
    MoveProgress(Container& parent, int leftMoves) : _parent(parent), _leftMoves(leftMoves) {}

    void update(int leftMoves, bool isCompleted);
    void jump();                 // something arrives here
    void lift(Container* layer); // onto another one, to be seen above a shade; null: back
    Point middle() const;        // stage units

private:
    void onMake() override;
    void showMoves();

    Container& _parent;
    int _leftMoves;
    bool _isAlertAllowed = true; // once in a level
    Ref<Movie> _alert;
    Ref<TextField> _count;
};
