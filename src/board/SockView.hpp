#pragma once

// A sock: a jar that stands on the board and rocks, whatever its size, with the number of tiles that it still needs.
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
    void onMake() override { rock(1); }
    void onDestroy() override;
    void rock(int side);

    Clock& _clock;
    Ref<Container> _foot;
    Ref<Image> _sock;
    Ref<ElementCounter> _counter;
    double _scaleX, _scaleY;
};
