#pragma once

// The panels of a level: above the board goals, moves, score, stars and the pause button, below it the number of the level
// and the boosters. The lessons point at the boosters, so they live here too.

#include "framework/View.hpp"

class BonusIcon;
class GameLocation;
struct GameModeData;
class MoveProgress;
class ScorePanel;
class StarProgress;
class TaskPanel;
class TipManager;
class TouchButton;

class GameMenu : public View {
public:
    static constexpr std::uint32_t TEXT_COLOR = 0x5e2f14; // on wood and paper, of all its panels

    explicit GameMenu(GameLocation& level);

    TaskPanel& taskPanel() { return *_taskPanel; }
    MoveProgress& moveProgress() { return *_moveProgress; }
    ScorePanel* scorePanel() { return _scorePanel.get(); } // null in modes without one
    StarProgress& starProgress() { return *_starProgress; }

    void updatePositions(); // after a change of the screen's height, or of the banner's
    void stopBoosterHint(); // no booster can help any more

private:
    void onMake() override;
    void onDestroy() override;
    void createTop();
    void createBottom();
    void onPause();
    void onBoosterHint();

    GameLocation& _level;
    const GameModeData& _mode;
    Ref<Container> _top, _bottom;
    Owned<TaskPanel> _taskPanel;
    Owned<MoveProgress> _moveProgress;
    Owned<ScorePanel> _scorePanel;
    Owned<StarProgress> _starProgress;
    Ref<TouchButton> _pauseButton;
    std::vector<Owned<BonusIcon>> _boosters;
    Owned<TipManager> _tips;
    Link<BonusIcon> _animatedBooster;
    bool _isHintUsed = false; // the player has followed it: no more in this level
};
