#pragma once

// The curtain that closes over the old screen, waits with a word and a tip while the new one loads, and opens over it.
// It takes every touch as long as it lives.

#include "framework/View.hpp"

class LibraryKinora;
class Movie;

class Gate : public View {
public:
    void resume(); // opens over the new screen
    bool isGateResumed() const { return _isGateResumed; }

    EventSender<Gate> changeEvent{this};  // it covers everything
    EventSender<Gate> destroyEvent{this}; // it has opened

protected:
    struct GateData {
        const LibraryKinora* kinoraLibrary;
        std::string openMovieName; // covers
        std::string closeMovieName;
        bool showTips;
        double textY; // on a screen of 2048 design units
    };
    virtual GateData gateData() const;
    virtual Ref<DisplayObject> createText() const;

private:
    void onMake() override;
    void showText();
    void createTipMovie();
    Ref<Movie> playCurtain(const std::string& name, Action<> onEnd);
    static void placeCurtain(Movie& movie);
    void onResize();

    Ref<Container> _txtContainer;
    Ref<Movie> _tipMovie;
    Ref<Movie> _gateMovie;
    Ref<DisplayObject> _cover; // takes the touches
    bool _isGateResumed = false;
};

// A tip for a player who has finished so many levels: the movie's name, or none.
std::string getMovieStrByMaxDoneLevel(int levelNum);
