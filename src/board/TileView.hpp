#pragma once

// What is seen of one tile: its picture or movie, the ice over it, the glow of a selection.
// It stands at the middle of its upper left cell; what grows, shrinks and squashes is the body within.

#include "kinora/Movie.hpp"
#include "platform/display/Image.hpp"

class SockView;
class Stock;
struct Tile;

class TileView : public Container {
public:
    TileView(Stock& stock, Clock& clock) : _stock(stock), _clock(clock) {}

    void show(const Tile& tile, double blockSize);
    void clear(); // gives everything back; it may show another tile

    void showPicture(std::string_view name);
    void showMovie(std::string_view name);                             // loops
    void playMovie(std::string_view name, std::string_view then = {}); // once; then the other loops, or its end stays
    void showLock(int lockNum);
    void setLit(bool on);
    void setStarred(bool on);
    void charge(std::uint32_t light, double delay, double seconds); // it swells in light until it is struck
    void lean(Point way, double turn, double delay = 0);            // and back; stage units, radians
    void tremble(double seconds);                                   // more and more
    void startHint();
    void stopHint();

    const Ref<Container>& body() const { return _body; }
    const Ref<Image>& picture() const { return _picture; }
    const Ref<Movie>& movie() const { return _movie; }
    const Ref<SockView>& sock() const { return _sock; }
    bool isFalling = false;

private:
    void onMake() override;
    void pulse(double scale);
    void removePicture();
    void removeMovie();
    void discharge();

    Stock& _stock;
    Clock& _clock;
    Ref<Container> _body;
    Ref<Image> _picture;
    Ref<Movie> _movie;
    Ref<Image> _lock;
    Ref<Movie> _star;
    Ref<Image> _halo; // while it is charged
    Ref<SockView> _sock;
    bool _isLit = false;
    bool _isHinted = false;
};
