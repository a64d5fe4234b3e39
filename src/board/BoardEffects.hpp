#pragma once

// Short effects on the board that no rule waits for: bursts and explosions, flying debris, rings of light, points.
// All of it is taken from the stock and goes back there by itself.

#include "framework/Controller.hpp"
#include "platform/display/Image.hpp"
#include "rules/BoardShow.hpp"

#include <array>

class Movie;
class Stock;
class LevelLayers;

class BoardEffects : public Controller, public BoardShow {
public:
    BoardEffects(Stock& stock, LevelLayers& layers, Clock& clock) : _stock(stock), _layers(layers), _clock(clock) {}

    void prepare(); // what a blast will need at once
    void step() override;

    // Plays once, around the point, and vanishes.
    Movie& play(std::string_view movie, Container& layer, Point pos, double scale = 1);

    void arrowTrace(Point pos);
    void shockWave(std::string_view ring, Point pos, double cells); // runs so far in all directions
    void flash();                                                   // all white, for a moment
    void flyingScore(Point pos, int score, double delay = 0);

    // Pieces thrown off around a cell's middle; they fall out of the screen.
    void throwRock(Point middle, int levelLeft);
    void throwLock(Point middle, int levelLeft);
    void throwSparks(Point pos, int count = 11); // of a firework

    // Many tiles have gone since the last fall: their sprinkles bounce on the bare cells.
    bool isBlastGreat() const { return _goneCount >= GREAT; }
    // While all bombs of the finale explode: they roll over the board from left to right. Else 0; seconds.
    double finaleDelay(Cell cell) const { return _isFinale ? 0.045 * (cell.j + 1) : 0; }

    void snowCleared(Cell cell, int left) override;
    void notAllowed(const Tile& tile) override;
    void mittenStarts(Cell cell) override;
    void tileGone(const Tile& tile, Exit exit) override;
    void tileFalls(const Tile&, Cell) override { _goneCount = _scoreCount = 0; }
    void tileMade(const Tile& tile, Entry entry) override;
    void finaleBlasts(bool start) override { _isFinale = start; }

private:
    struct Debris {
        Ref<Image> image;
        double dx, dy; // stage units a step
        double spin;   // radians a step
        double gravity;
        bool isSnow;
    };
    struct Sprinkle {
        Ref<Image> image;
        Point middle; // of its cell, which it stays in
        Point speed;  // stage units a step
        double floor; // where it lies down
        int delay;    // steps
        int left = 0; // steps, once the tiles fall
    };
    struct Score;
    Ref<Score> createScore();
    Debris& throwPiece(std::string_view image, Point pos, double scale, int minAngle, int maxAngle, int minSpeed,
                       int maxSpeed, double gravity);
    void throwRandom(std::string_view image, Point pos);
    void throwSprinkles(Point middle, std::uint32_t color, int delay);
    bool bounce(Sprinkle& sprinkle); // false once it's gone
    void onDestroy() override;

    static constexpr int GREAT = 8;

    Stock& _stock;
    LevelLayers& _layers;
    Clock& _clock;
    PoolVector<Ref<Movie>> _movies;
    std::vector<Debris> _debris;
    int _snowCount = 0; // pieces of snow in the air: the more, the fewer come after
    std::vector<Ref<Score>> _spareScores;
    std::vector<Sprinkle> _sprinkles;
    std::array<std::pair<Cell, std::uint32_t>, GREAT> _firstGone; // their sprinkles wait until it's a great blast
    int _goneCount = 0;
    int _scoreCount = 0; // since the last fall
    bool _isFinale = false;
};
