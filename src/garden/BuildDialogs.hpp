#pragma once

// The garden's look for dialogs: a shadowed title, and an orange close button. Their art is that of the screen.

#include "garden/BuildResourcesConfig.hpp"
#include "ui/Dialog.hpp"
#include "ui/DialogArt.hpp"

class Movie;
class TextFieldWithShadow;

class BuildBaseDialog : public Dialog {
protected:
    void onDestroy() override;
    // Shade, panel and its back, which is a still movie of that size.
    void createFrame(const char* back, double width, double height);
    void addGlow(Point place); // slow light
    // A figure before such light. It speaks at once and each time that its movie begins anew, as long as the dialog is open.
    Ref<Movie> addHero(const char* movie, Point place, Point light, const char* voice);
    void silence();                                       // the figure
    static ButtonStyle largeButton(int color, int width); // of the interface, with a large caption
    void createTitle(const std::string& titleName) override;
    void createCloseButton(Action<> func = {}) override;
    virtual BuildArt art() const { return BuildArt::ofScreen(); }
    virtual int titleWidth() const { return 540; } // design units, as the next
    virtual double titleY() const { return 20; }
    virtual Point getCloseButtonPosition() const;

    Ref<TextFieldWithShadow> _titleText;

private:
    const char* _voice = nullptr;
};

// A large paper that unrolls; then what is written on it appears. It may open on any screen: where the garden's art isn't
// there, it loads its own, and without that it closes.
//
//     void FarewellDialog::build() {
//         createAnimatedDialog("bg_paper_beige_mc2");
//         createTitle(getText("florim_end_title"));
//         … all parts, as on any dialog …
//         present(Action<>::of<&FarewellDialog::onClose>(this));
//     }
class BuildAnimatedDialog : public BuildBaseDialog {
protected:
    void onMake() override;
    void onDestroy() override;
    virtual void build() = 0;              // the art is there
    virtual void onAllAnimationsEnded() {} // everything can be seen

    void createAnimatedDialog(const std::string& animationName); // shade, panel and its back
    void tweenDialog() override;
    BuildArt art() const override { return _ownArt ? BuildArt::of(_ownArt->assets()) : BuildArt::ofScreen(); }
    int titleWidth() const override { return 712; }
    double titleY() const override { return -28; }
    Point getCloseButtonPosition() const override;
    double getPhoneScale() const override { return 1; }

private:
    void onDialogShowEnd() override; // the paper lies open

    Owned<DialogArt> _ownArt; // where the screen has none
    Ref<Movie> _dialogMovie;
};
