#pragma once

// What timeline and sample movies share: layers whose objects follow keyframes, and the controls that play them.
// A movie moves only on the clock that its creator added it to, and leaves it with the stage.

#include "kinora/Molds.hpp"
#include "platform/display/Container.hpp"
#include "platform/time/Clock.hpp"

class LibraryKinora;
class Movie;

class Timeline : public Container, public Animatable {
public:
    static constexpr const char* FIRST_FRAME = "kinora.movie.FIRST_FRAME";
    static constexpr const char* LAST_FRAME = "kinora.movie.LAST_FRAME";

    EventSender<Timeline, std::string> labelPassed{this}; // each label that it passes
    EventSender<Timeline> completeEvent{this};            // when a step leaves it stopped

    int frame() const { return _frame; }
    int numFrames() const { return _numFrames; }
    bool isPlaying() const { return _state == State::playing; }
    int getFrameForLabel(const std::string& label) const; // -1 when there is none
    bool hasLabel(const std::string& label) const { return getFrameForLabel(label) >= 0; }

    Timeline& loop();
    Timeline& playOnce() { return playTo(LAST_FRAME); }
    Timeline& playTo(int frame);
    Timeline& playTo(const std::string& label) { return playTo(frameOf(label)); }
    Timeline& stopAt(int frame);
    Timeline& stopAt(const std::string& label) { return stopAt(frameOf(label)); }
    Timeline& play();
    Timeline& stop();
    Timeline& playChildrenOnly(); // holds its frame while movies within it go on
    Timeline& goTo(int frame);    // a jump: only the labels of that frame are told
    Timeline& goTo(const std::string& label) { return goTo(frameOf(label)); }
    void setFrameRate(double framesPerSecond);

    void advanceTime(double seconds) override;
    void setTouchable(bool touchable) override;
    Rect boundsAfter(const Matrix& m) const override;

protected:
    explicit Timeline(std::shared_ptr<const MovieMold> mold) : _mold(std::move(mold)), _frameRate(_mold->frameRate) {}

    // Target: what stands in for the symbols of the layer "animObj".
    void build(const LibraryKinora& library, const Ref<DisplayObject>& target = {});
    void onStageChanged() override;
    void onDestroy() override;
    virtual void onStopped() {} // by reaching its stop frame, before the announcement

    const std::shared_ptr<const MovieMold> _mold;

private:
    struct Layer {
        const LayerMold* mold = nullptr;
        int numFrames = 0;
        std::vector<Ref<DisplayObject>> displays; // one for each keyframe; none when no keyframe shows anything
        DisplayObject* current = nullptr;
        Movie* movie = nullptr; // the current one, if it is a movie: it runs on its own
        size_t cursor = 0;      // the keyframe in force
        bool needsDisplay = false;

        void show(DisplayObject* display);
    };
    enum class State { stopped, playingChildrenOnly, playing };

    Layer makeLayer(const LayerMold& mold, bool isFlipbook, const LibraryKinora& library,
                    const Ref<DisplayObject>& target);
    static void drawFrame(Layer& layer, int frame);
    void updateFrame(int frame, double seconds);
    int frameOf(const std::string& label) const;
    void restart(); // its keyframe has come up in another movie

    std::vector<Layer> _layers;
    int _numFrames = 0;
    double _frameRate;
    double _duration = 0;
    double _playTime = 0;
    State _state = State::playing;
    int _frame = -1;
    int _stopFrame = -1;
    int _pendingFrame = -1; // asked for by a listener while a frame was being updated
    bool _isUpdating = false;
    bool _skipsAdvance = false;
};
