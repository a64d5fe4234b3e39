#pragma once

// Another game of the makers, as large as the screen allows: a touch opens it in the store.

#include "platform/display/Texture.hpp"
#include "ui/Dialog.hpp"

class MoreGamesDialog : public Dialog {
public:
    explicit MoreGamesDialog(TextureRef picture) : _picture(std::move(picture)) {}
    bool isSuperDialog() const override { return true; }

private:
    void onMake() override;
    void adaptDialogSize(double extraSize1, double extraSize2) override;

    TextureRef _picture;
};
