#pragma once

// The curtain before the garden's screens. Its art is there as soon as a way leads into the garden, and goes when none
// does any more; a screen that comes earlier gets the plain one.

#include "screens/Gate.hpp"

class Screen;
class SpecialResourceManager;

class BuildEventGate : public Gate {
public:
    explicit BuildEventGate(const LibraryKinora& library) : _library(library) {}

private:
    GateData gateData() const override;
    Ref<DisplayObject> createText() const override;

    const LibraryKinora& _library;
};

class BuildEventGateArt : public Object {
public:
    Owned<Gate> makeGate() const; // for a screen of the garden

private:
    void onMake() override;
    void onDestroy() override;
    void follow(const Screen& screen);

    Owned<SpecialResourceManager> _art;
    bool _isLoaded = false;
};
