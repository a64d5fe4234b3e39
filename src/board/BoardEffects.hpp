#pragma once

// Short effects on the board that no rule waits for: bursts and explosions, flying debris, rings of light, points.
// All of it is taken from the stock and goes back there by itself.

#include "framework/Controller.hpp"
#include "platform/display/Image.hpp"

class Movie;
class Stock;
class LevelLayers;

class BoardEffects : public Controller {
public:
    BoardEffects(Stock& stock, LevelLayers& layers, Clock& clock) : _stock(stock), _layers(layers), _clock(clock) {}

    void prepare(); // what a blast will need at once
    void step() override;

    // Plays once, around the point, and vanishes.
    Movie& play(std::string_view movie, Container& layer, Point pos, double scale = 1);

    void explosion1(Point pos, bool isBig);
    void explosion2(Point pos);
    void arrowTrace(Point pos);
    void flyingScore(Point pos, int score);
    void notInvalid(Point pos); // the booster can't be used there
    void mitten(Point pos);     // strikes after Times::MITTEN_STRIKES

    // Pieces thrown off around a cell's middle; they fall out of the screen.
    void throwRock(Point middle, int levelLeft);
    void throwLock(Point middle, int levelLeft);
    void throwSnow(Point middle, int layersLeft);
    void throwSparks(Point pos, int count = 11); // of a firework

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
    std::vector<Ref<Movie>> _movies;
    std::vector<Debris> _debris;
    int _snowCount = 0; // pieces of snow in the air: the more, the fewer come after
    std::vector<Ref<Score>> _spareScores;
};
