#pragma once

// Dialogs that say or ask one thing, and the bases for more of their kind.

#include "player/Goods.hpp"
#include "ui/Dialog.hpp"

class LibraryKinora;

// A plain panel with its title as a text.
class SimpleInfoDialog : public Dialog {
protected:
    void createDialog(bool haveClose = true) override;
    void createTitle(const std::string& titleName) override;
};

// The same with a close button on its corner.
class CloseInfoDialog : public SimpleInfoDialog {
protected:
    void createDialog(bool haveClose = true) override;
    void createCloseButton(Action<> func = {}) override;
};

// A panel whose back is one still movie.
class KinoraDialog : public Dialog {
protected:
    virtual LibraryKinora& kinoraLibrary() const;     // where the back comes from
    void createKinoraDialog(const std::string& name); // in place of createDialog(); "" for no back
};

// A message with an icon (a still movie of the interface) and OK; above everything.
class OKInfoDialog : public KinoraDialog {
public:
    OKInfoDialog(std::string text, std::string iconMovie) : _text(std::move(text)), _iconMovie(std::move(iconMovie)) {}
    bool isSuperDialog() const override { return true; }

protected:
    void onMake() override;

private:
    std::string _text, _iconMovie;
};

// How an advertisement that was watched for a reward has ended.
class AdsInfoDialog : public OKInfoDialog {
    using OKInfoDialog::OKInfoDialog;
};

// A message of any length with OK.
class InfoSimpleDialog : public Dialog {
public:
    explicit InfoSimpleDialog(std::string text) : _text(std::move(text)) {}

protected:
    void onMake() override;

private:
    std::string _text;
};

// A question. Beside the panel, the back key and "no" mean no.
class YesNoInfoDialog : public SimpleInfoDialog {
protected:
    void onMake() override;

    virtual int getDialogHeight() const { return 300; } // design units
    virtual std::string getDialogTitle() const = 0;
    virtual std::string getDescriptionText() const = 0;
    virtual void onYesHandler(); // the buttons stop answering; the subclass acts and closes
    virtual void onNoHandler();  // closes

private:
    Ref<TouchButton> _yesBtn, _noBtn;
};

// Whether to leave the game; opened by the back key where nothing else answers it.
class AndroidExitDialog : public YesNoInfoDialog {
protected:
    int getDialogHeight() const override { return 450; }
    std::string getDialogTitle() const override { return getText("email_error_tittle"); }
    std::string getDescriptionText() const override { return getText("exit_game"); }
    void onYesHandler() override;
};

// A gift of one product, by its key; above everything. Without a message it shows a general one.
class BatchDialog : public Dialog {
public:
    explicit BatchDialog(Reward gift) : _gift(gift) {}
    BatchDialog(Reward gift, std::optional<std::string> message) : _gift(gift), _message(std::move(message)) {}
    bool isSuperDialog() const override { return true; }

protected:
    void onMake() override;

private:
    Reward _gift;
    std::optional<std::string> _message;
};

// The makers' server can't be reached.
Owned<Dialog> makeNoInternetDialog();
