#pragma once

#include "kinora/Timeline.hpp"

// Plays the motion of a symbol on an object that exists already, the target: it stands in for the layer "animObj".
class SampleMovie : public Timeline {
public:
    SampleMovie(std::shared_ptr<const MovieMold> mold, const LibraryKinora& library);

    // Takes the target in. With afterEndRemove it gets its own placement back when the movie stops; onRemove is called
    // just before, to put it where it was. May be called again to play once more.
    void startInit(const Ref<DisplayObject>& target, bool afterEndRemove = false, Action<> onRemove = {});
    void setStartParamsToMovie(); // the movie itself stands where the target stood
    DisplayObject* animTarget() const { return _target.get(); }
    void removeLoopMovie(); // ends it on its last frame, without an announcement

    std::string kind() const override { return "sample movie"; }

private:
    struct Placement {
        void read(const DisplayObject& o);
        void write(DisplayObject& o) const;
        Point position, scale, pivot, skew;
        double alpha = 1;
    };
    void onStopped() override;
    void restore();

    Link<const LibraryKinora> _library;
    Ref<DisplayObject> _target;
    bool _afterEndRemove = false;
    Action<> _onRemove;
    Placement _start;
};
