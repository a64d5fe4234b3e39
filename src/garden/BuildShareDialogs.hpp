#pragma once

// Cards of the garden, to be posted to friends: one for each object that is complete, and one for the whole garden.

#include "garden/BuildDialogs.hpp"
#include "platform/display/Texture.hpp"

class GameBlock;
class Image;

class BuildShareDialog : public Dialog {
public:
    explicit BuildShareDialog(std::string card) : _card(std::move(card)) {}

private:
    void onMake() override;
    void tweenDialog() override; // the card flies in, turning
    double getPhoneScale() const override { return 1; }
    void onShare();

    const std::string _card;
    Pixels _pixels;
    Owned<GameBlock> _block; // while the network opens
    Ref<Image> _image;
    Ref<TouchButton> _shareButton; // null: there is nobody to share with
};

// The garden isn't complete.
class BuildShareLockedDialog : public BuildBaseDialog {
    void onMake() override;
};
