#pragma once

// The base of every window over a screen: a shade over the screen, and a panel that slides in from above.
// A dialog builds itself in onMake(), is given to the screen's addDialog(), closes by startDestroy() at any moment and
// then tells its removeEvent, on which the screen ends it.
//
//     void GiftDialog::onMake() {
//         Dialog::onMake();
//         const auto close = Action<>::of<&GiftDialog::onClose>(this);
//         setSize(1008, 1120);
//         createBlackBack();
//         createDialog();
//         createTitle(getText("free_bonus"));
//         addText(getText("free_bonus_desc"), {504, 216}, {.size = 58});
//         addPart(make<RewardBigIconElement>(_gift), {504, 568});
//         addButton("later", {504, 900}, {.color = ButtonImagesData::BLUE}, Action<>::of<&GiftDialog::onLater>(this));
//         addOkButton({504, 1092}, close);
//         createCloseButton();
//         present(close);
//     }

#include "framework/TextUtil.hpp"
#include "framework/View.hpp"
#include "ui/TexturedButton.hpp"

class DialogTitleCreator;
class Image;

class Dialog : public View {
public:
    static constexpr double IPHONE_SCALE = 1.27; // of panels on phones
    static constexpr double TIME = 0.5;          // seconds that the panel and the shade take
    static constexpr std::uint32_t TEXT_COLOR = 0x8f4501;

    // All that are open or still closing, the newest last; pop-ups don't count. Emptied when a screen change begins.
    static inline std::vector<Dialog*> openedDialogs;
    static Dialog* currentDialog() { return openedDialogs.empty() ? nullptr : openedDialogs.back(); }

    virtual bool isSuperDialog() const { return false; } // it lies above everything else
    bool isDialogFinishedAppearing() const { return _isDialogFinishedAppearing; }
    bool isClosing() const { return _isClosing; }
    virtual void startDestroy(); // closes it with its movement; a second call does nothing

    Action<> afterClosedFunction;          // called before removeEvent
    EventSender<Dialog> removeEvent{this}; // it has closed

protected:
    void onMake() override; // a subclass calls it first
    void onDestroy() override;

    void setSize(double width, double height); // of the panel, design units; before it is built
    int halfWidth() const { return int(_dWidth / 2); }

    static constexpr double DARK = 0.8; // behind words that stand on no panel
    void createBlackBack(double darkness = 0.64);
    virtual void createDialog(bool haveClose = true); // the panel, with its frame
    void createPanel();                               // the panel alone
    virtual void createTitle(const std::string& titleName);
    void createTitleHardLevel(const std::string& titleName);    // with the thorns and the bird around the panel
    virtual void createCloseButton(Action<> func = {});         // without an action it closes the dialog
    void createTouchButtonFullScreen(Action<> callBackHandler); // takes the taps beside the panel …
    void addNonTouchableImage();                                // … and none on it

    // What stands on the panel, in design units from its upper left corner. Texts are brown and hang from their upper
    // middle unless their style says otherwise; in a box they break into lines and fill it from its middle.
    Ref<TextField> addText(const std::string& text, Point place, TextStyle style = {});
    Ref<SmartTextField> addTextBox(const std::string& text, Rect box, TextStyle style = {});
    // Buttons breathe, and their place is their middle: one with a caption, named like its text; a round one with a sign;
    // or one that ButtonUtil or FeatureButtons made. The driver presses them by name.
    Ref<TexturedButton> addButton(const std::string& textId, Point place, ButtonStyle style, Action<> onTouched);
    Ref<TouchButton> addButton(const std::string& name, Point place, const char* back, const char* sign,
                               Action<> onTouched);
    Ref<TouchButton> addOkButton(Point place, Action<> onTouched);
    template <class T> Ref<T> addButton(const std::string& name, Point place, Ref<T> button) {
        button->setName(name);
        tweenLive(addPart(button, place));
        return button;
    }
    // Pictures, rewards, check boxes …
    template <class T> Ref<T> addPart(Ref<T> part, Point place) {
        part->setPosition(place * DeviceAdapt::multiply());
        return _panel->addChild(part);
    }

    // The last step of building: puts the panel in its place, lets it slide in and answers the back key. Without an action
    // that does what the close button does, and nothing where there is none.
    // The extra room, in stage units, is for what hangs below the panel: the first grows with it, the second doesn't.
    void present(Action<> onBackKey, double extraSize1 = 0, double extraSize2 = 0);
    virtual void adaptDialogSize(double extraSize1 = 0, double extraSize2 = 0);
    virtual void updatePanelPositions();
    virtual void tweenDialog();

    virtual double getPhoneScale() const { return IPHONE_SCALE; }
    virtual double getTabletScale() const { return 1; }
    virtual bool isModal() const { return true; }            // it counts as open
    virtual bool staysInMiddle() const { return isModal(); } // when the window changes
    virtual Owned<DialogTitleCreator> makeTitleCreator();

    virtual void onDialogShowEnd() { _isDialogFinishedAppearing = true; }
    virtual void onClose(); // the close button
    virtual void tweenPanelOut();
    virtual void removeBlackBack();
    void makeRoomFor(Dialog& other); // the panel isn't seen behind it, and comes back when it has closed
    virtual void onRemove();         // it has slid out; called directly, it goes at once

    static Clock& clock(); // the global one: dialogs move while a level is paused

    Ref<Container> _panel; // all that slides
    Ref<Image> _blackBack;
    Action<> _onCloseButton;
    Ref<TouchButton> _closeBtn, _fullScreenButton;
    Owned<DialogTitleCreator> titleCreator;
    double _dWidth = 0, _dHeight = 0; // stage units
    bool _isResponsive = true;        // for those whose buttons must wait until an action has ended

private:
    void createHardLevelDecor();
    void onResize();
    void slideTo(double y);

    double _stageHeight = 0;
    std::optional<double> _panelY; // where it slides to
    bool _isDialogFinishedAppearing = false;
    bool _isClosing = false;
};
