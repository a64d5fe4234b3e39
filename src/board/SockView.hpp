#pragma once

// A sock that hangs on the board and swings, whatever its size, with the number of tiles that it still needs.
// Its origin is the middle of its upper left cell.

#include "platform/display/Container.hpp"
#include "platform/display/Image.hpp"
#include "platform/time/Clock.hpp"

class ElementCounter;
class Stock;
struct Tile;

class SockView : public Container {
public:
    SockView(Stock& stock, const Tile& tile, double blockSize, Clock& clock);

    void swallow(); // a tile falls into its mouth
    void count(int left);

private:
    void onMake() override { swing(1); }
    void onDestroy() override;
    void swing(int side);

    Clock& _clock;
    Ref<Container> _hook;
    Ref<Image> _sock;
    Ref<ElementCounter> _counter;
    double _restY, _scaleX, _scaleY;
    double _dip;
};
