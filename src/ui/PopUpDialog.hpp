#pragma once

// A light message that comes and goes by itself, without stopping the game: a line of text on a back, with an icon or a
// talking figure if wished. It doesn't count as an open dialog, and the back key passes it by.
//
//     PopUpDialog::create(getText("saved"))->setTimes(0.3, 2).showSlided("top");

#include "ui/Dialog.hpp"

class LibraryKinora;
class Movie;
class StaticMovie;
class TextField;

class PopUpDialog : public Dialog {
public:
    explicit PopUpDialog(std::string text, bool isBig = false, Ref<DisplayObject> icon = nullptr);
    // On the current screen, which owns it.
    static PopUpDialog* create(const std::string& text, bool isBig = false, const Ref<DisplayObject>& icon = nullptr);
    static void tell(std::string line); // for a moment, at the lower edge
    static void tellNotAvailable();     // that what the player wants isn't there yet

    // Look, before it is shown
    PopUpDialog& createBlackImage(double darkness = 0.56); // a shade over the screen
    PopUpDialog& changeBack(const std::string& staticMovieName, const LibraryKinora& library, bool alignPivot = true);
    PopUpDialog& alignBack(const std::string& alignX = "center", const std::string& alignY = "center");
    PopUpDialog& transformBack(const Transform& look);
    PopUpDialog& stretchBack(double offsetX = 0, bool isAlignedLeft = true); // to the stage's width less offsetX
    // The point of the panel that the show operations place; aligned right, its back is mirrored.
    PopUpDialog& align(const std::string& alignH = "center", const std::string& alignV = "center");
    PopUpDialog& alignText(const std::string& alignX = "center", const std::string& alignY = "center");
    PopUpDialog& setFontSize(double size);
    PopUpDialog& setTextColor(std::uint32_t color);
    PopUpDialog& setMaxTextWidth(double width); // design units
    PopUpDialog& transformText(const Transform& look);
    PopUpDialog& offsetText(double offsetX, double offsetY); // stage units, as the next
    PopUpDialog& offsetIcon(double offsetX, double offsetY);

    // A figure on the panel, and its voice: at once, and each time its movie has run through.
    PopUpDialog& createKinoraAnimation(const LibraryKinora& library, const std::string& name, Point position,
                                       double scaleX, double scaleY, bool isLooped);
    PopUpDialog& addAnimationSound(const std::string& sound); // throws without a figure
    void setSoundEnabled(bool isEnabled);                     // also stops what is being said

    // How it ends: by itself, or by …
    PopUpDialog& setTimes(double appearTime, int waitTime); // seconds
    PopUpDialog& disableAutoHide();                         // … its owner's hide()
    PopUpDialog& createTapToContinue();                     // … a tap anywhere
    PopUpDialog& createTextWithBackButton(const Ref<StaticMovie>& back, const std::string& text,
                                          double offsetX = 0); // … a tap on a button
    PopUpDialog& onAppear(Action<> handler);
    PopUpDialog& afterClosed(Action<> handler); // also when a screen change ends it

    // Only the first one acts. Stage units; opacity 0 to 1.
    void showSlided(const std::string& align = "top"); // or "bottom"
    void showPopped(std::optional<Point> at = {});     // grows out of the point; without one, the middle of the stage
    void showCustom(Point initial, double initialScale, double initialAlpha, std::optional<Point> ready = {},
                    double readyScale = 1);
    void hide();
    void startDestroy() override { hide(); }

protected:
    void onMake() override;
    void onDestroy() override;
    bool isModal() const override { return false; }
    bool staysInMiddle() const override { return !_isAutoHiding; } // the others are gone soon

private:
    void onLabel(Timeline*, const std::string& label);
    void stopVoice();

    std::string _text;
    bool _isBig;
    Ref<DisplayObject> _icon;
    Ref<StaticMovie> _dialogBack;
    Ref<TextField> _textField;
    Ref<Movie> _ani;
    Ref<TouchButton> _hideButton;
    std::string _aniSound;
    bool _isSoundEnabled = true;
    bool _isAutoHiding = true;
    bool _wasLaunched = false;
    bool _isHiding = false;
    double _timeAppear = 0.5;
    int _timeWait = 4;
    Point _initial;
    double _initialScale = 1, _initialAlpha = 1;
    Action<> _onAppearedHandler, _onCloseHandler;
};
