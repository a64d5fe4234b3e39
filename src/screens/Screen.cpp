#include "screens/Screen.hpp"

#include "app/Application.hpp"
#include "app/Main.hpp"
#include "framework/ImageUtil.hpp"
#include "platform/assets/AssetManager.hpp"
#include "screens/AppLayers.hpp"
#include "screens/Gate.hpp"
#include "screens/ScreenManager.hpp"
#include "ui/InfoDialogs.hpp"

namespace {
constexpr const char* BACKGROUND = "backgroundPart"; // the left half of the default one
}

void Screen::add() {
    _isAdded = true;
    createContent(app().layers().screen.get());
}

void Screen::step() {
    for (size_t i = 0; i < _dialogs.size(); ++i) _dialogs[i]->step(); // one may open or close another
}

Dialog* Screen::addDialog(Owned<Dialog> dialog) {
    const AppLayers& layers = app().layers();
    Container& layer = dialog->isSuperDialog() ? *layers.superDialog : *layers.dialog;
    return place(std::move(dialog), layer);
}

Dialog* Screen::addSuperDialog(Owned<Dialog> dialog) {
    return place(std::move(dialog), *app().layers().superDialog);
}

Dialog* Screen::place(Owned<Dialog> dialog, Container& layer) {
    layer.addChild(dialog->content());
    dialog->removeEvent.addListener(this, [this](Dialog* closed) { onRemoveDialog(closed); });
    _dialogs.push_back(std::move(dialog));
    return _dialogs.back().get();
}

void Screen::onRemoveDialog(Dialog* dialog) {
    const auto it = std::find_if(_dialogs.begin(), _dialogs.end(), [&](auto& d) { return d.get() == dialog; });
    if (it != _dialogs.end()) {
        const auto gone = std::move(*it);
        _dialogs.erase(it);
    }
    startShowDialogsFromQueue();
}

Owned<Gate> Screen::makeGate() const {
    return make<Gate>();
}

void Screen::addDialogQueue(Action<bool> show) {
    if (_removeInProgress || std::find(_dialogsQueue.begin(), _dialogsQueue.end(), show) != _dialogsQueue.end()) return;
    _dialogsQueue.push_back(std::move(show));
}

void Screen::startShowDialogsFromQueue() {
    while (_dialogs.empty() && !_dialogsQueue.empty()) {
        const Action<bool> show = _dialogsQueue.front(); // it may close at once, or empty the queue
        _dialogsQueue.erase(_dialogsQueue.begin());
        if (show()) return;
    }
}

void Screen::setRemoveInProgress() {
    _removeInProgress = true;
    clearDialogsQueue();
}

void Screen::onBackKey() {
    const bool isLeaving = !_dialogs.empty() && _dialogs.back()->isClosing(); // another may follow
    if (!isLeaving && !isHaveDialogByClass<AndroidExitDialog>()) addDialog(make<AndroidExitDialog>());
}

void Screen::createBackGround() {
    const Main& main = Main::instance();
    const auto texture = app().screens().assets().assetManager().texture(BACKGROUND);
    for (const double side : {0.0, 1.0}) {
        const auto half = make<Image>(texture);
        addToBackGround(half, main.stageWidth() / 2);
        half->setX(side * main.stageWidth());
        if (side > 0) half->setScaleX(-half->scaleX());
    }
}

void Screen::addToBackGround(const Ref<DisplayObject>& part, double width) {
    addChild(part)->setTouchable(false);
    part->setWidth(width);
    part->setHeight(Main::instance().stageHeight());
    _backParts.push_back(part);
}

void Screen::onResize() {
    for (auto& part : _backParts) part->setHeight(Main::instance().stageHeight());
}

ResourceLoadLibrary Screen::createResourceForBack() {
    return {std::string("assets/{0}x/") + BACKGROUND + ".tex", {}, {}};
}

void Screen::onDestroy() {
    clearDialogsQueue();
    while (!_dialogs.empty()) { // the last one first; none of them wakes the queue
        const auto dialog = std::move(_dialogs.back());
        _dialogs.pop_back();
    }
    if (_isAdded) app().layers().screen->destroyChildren();
    View::onDestroy();
}
