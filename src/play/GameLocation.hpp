#pragma once

// The level that is being played: joins the rules, the layers that show them, the level's clock and what surrounds the
// board. There is one at most; loc() reaches it.
//
//     auto level = make<GameLocation>(run, record, seed);
//     level->completedEvent.addListener<&LevelScreen::onComplete>(this);
//     … level->step() once a frame …

#include "board/Stock.hpp"
#include "framework/View.hpp"
#include "player/LevelRun.hpp"
#include "rules/Board.hpp"

class AdditionalMovesEffect;
class BalloonRabbit;
class BoardEffects;
class BoardGround;
class BoardPieces;
class BoardTiles;
class BoardTouches;
class BombEffects;
class ContinueEffect;
class Flyers;
class GameMenu;
class GrassUI;
class HintFrames;
class LevelLayers;
class LevelNotices;
class LevelShow;

class GameLocation : public Controller {
public:
    static constexpr double TOP_MENU_HEIGHT = 230; // design units, kept free for the menu
    static constexpr double BOTTOM_MENU_HEIGHT = 230;
    static constexpr double MARGIN_VER = 140;

    GameLocation(LevelRun run, LevelData level, std::uint64_t seed);
    ~GameLocation() override;
    static GameLocation* instance() { return _instance; } // null outside of a level

    void step() override;
    void setPauseStatus(bool isPause); // clock, rules and effects stand still; the menu and dialogs move on
    bool isPaused() const { return _isPaused; }
    void skip(); // what a won level shows now; a finale runs on quicker
    bool isHurried() const { return _isHurried; }

    // The rest of the level goes on with five more moves. Their picture flies from where the player sees it.
    void continueLevel(Owned<AdditionalMovesEffect> picture, std::array<int, 3> bombs);

    LevelRun run() const { return _run; }
    bool isFirstWin() const { return _isFirstWin; } // it has made this the highest finished level

    // The game itself. Whoever takes a booster, shows a tip or buys moves tells the board.
    Board& board() { return *_board; }
    const BoardState& state() const { return _board->state(); }

    Clock& gameClock() { return *_gameClock; }
    LevelLayers& layers() { return *_layers; }
    GameMenu& gameMenu() { return *_gameMenu; }
    void hopAll(double delay, double gap);                          // a wave of free tiles from the lower left; seconds
    double blockSize() const { return _blockSize; }                 // side of a cell, stage units
    double blockScale() const { return _blockScale; }               // of the art on the board
    double cellOnStage() const { return _blockSize * _boardScale; } // as it is seen now
    Point centreOnStage(Cell cell) const;
    double boardBottom() const;      // on the stage, with what hangs below it
    Cell cellAt(Point screen) const; // also beside the board; pixels

    EventSender<GameLocation> completedEvent{this};   // won, and everything has landed
    EventSender<GameLocation> preDefeatedEvent{this}; // no moves are left
    EventSender<GameLocation> defeatEvent{this};
    EventSender<GameLocation> pauseEvent{this};                 // the player asks for a pause
    EventSender<GameLocation, std::string> boostersEvent{this}; // he has none of this one: its product
    EventSender<GameLocation> turnEndedEvent{this};             // the next tip may be due
    EventSender<GameLocation> tipAnsweredEvent{this};
    EventSender<GameLocation> moveRefusedEvent{this}; // the player wanted what can't be
    EventSender<GameLocation> boosterHintEvent{this}; // four moves are left
    EventSender<GameLocation> handChangedEvent{this}; // a booster was taken, given back or used up

private:
    friend class LevelShow; // shows on all of these what the rules tell
    void onMake() override;
    void onDestroy() override;
    const LevelData& level() const { return _board ? state().levelData : _level; }
    void measure();
    Ref<Image> createTouchArea();
    void fillStock();
    void alignLayers();
    void shake(double width); // of the board, under a blast; design units
    void onLanded(int kind);  // at its goal

    static inline GameLocation* _instance = nullptr;

    const LevelRun _run;
    LevelData _level; // until the board takes it
    std::uint64_t _seed;
    double _blockSize = 0;
    double _blockScale = 1;
    Point _boardPlace;      // stage units
    double _shake = 0;      // design units
    double _boardScale = 1; // below 1 when the window has become too low for the cells it began with
    bool _isPaused = false;
    bool _isHurried = false;
    bool _isFirstWin = false;
    long _lastLanding = 0; // step of the global clock
    int _landingStep = 1;  // the sound of the next one
    int _firstLanding = 0; // 1, 2 or 3: with which this run of them began

    Owned<Clock> _gameClock;
    Owned<LevelLayers> _layers;
    std::unique_ptr<Stock> _stock;
    Owned<BoardEffects> _effects;
    Owned<BoardGround> _ground;
    Owned<BoardTiles> _tiles;
    Owned<BoardPieces> _pieces;
    Owned<BombEffects> _bombs;
    Owned<Flyers> _flyers;
    Owned<HintFrames> _hints;
    Owned<GrassUI> _grass;
    Owned<BalloonRabbit> _rabbit;
    Owned<GameMenu> _gameMenu;
    Owned<LevelNotices> _notices;
    Owned<AdditionalMovesEffect> _boughtMoves; // until it is flown by the effect
    Owned<ContinueEffect> _continueEffect;     // while bought moves arrive
    std::unique_ptr<LevelShow> _show;
    std::unique_ptr<Board> _board;
    Owned<BoardTouches> _touches;
};

inline GameLocation* loc() {
    return GameLocation::instance();
}
