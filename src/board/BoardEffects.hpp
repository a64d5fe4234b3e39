#pragma once

// Short effects on the board that no rule waits for: bursts and explosions, flying debris, rings of light, points.
// All of it is taken from the stock and goes back there by itself.

#include "framework/Controller.hpp"
#include "platform/display/Image.hpp"
#include "rules/BoardShow.hpp"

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
    void flyingScore(Point pos, int score);

    // Pieces thrown off around a cell's middle; they fall out of the screen.
    void throwRock(Point middle, int levelLeft);
    void throwLock(Point middle, int levelLeft);
    void throwSparks(Point pos, int count = 11); // of a firework

    void snowCleared(Cell cell, int left) override;
    void notAllowed(const Tile& tile) override;
    void mittenStarts(Cell cell) override;

private:
    struct Debris {
        Ref<Image> image;
        double dx, dy; // stage units a step
        double spin;   // radians a step
        double gravity;
        bool isSnow;
    };
    struct Score;
    Ref<Score> createScore();
    Debris& throwPiece(std::string_view image, Point pos, double scale, int minAngle, int maxAngle, int minSpeed,
                       int maxSpeed, double gravity);
    void throwRandom(std::string_view image, Point pos);
    void onDestroy() override;

    Stock& _stock;
    LevelLayers& _layers;
    Clock& _clock;
    PoolVector<Ref<Movie>> _movies;
    std::vector<Debris> _debris;
    int _snowCount = 0; // pieces of snow in the air: the more, the fewer come after
    std::vector<Ref<Score>> _spareScores;
};
