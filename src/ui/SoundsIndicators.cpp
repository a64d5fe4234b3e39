/*
 * Builds two buttons in the parent and keeps a mark on each in step with the sound and music
 * managers. A tap flips the manager's muted state, copies the result into the player's data and
 * draws both marks anew. The state is read from the managers each time, so nothing here can fall
 * out of step.
 */
#include "ui/SoundsIndicators.hpp"

#include "app/Application.hpp"
#include "framework/ImageUtil.hpp"
#include "player/AppData.hpp"
#include "sound/MusicManager.hpp"
#include "sound/SoundManager.hpp"
#include "ui/ButtonUtil.hpp"

void SoundsIndicators::onMake() {
    createContent(&_parent);
    _soundOff = addButton("icon_sound", _soundPoint, Action<>::of<&SoundsIndicators::onSound>(this));
    _musicOff = addButton("icon_music", _musicPoint, Action<>::of<&SoundsIndicators::onMusic>(this));
    // Either may be muted already when the view is made.
    showMarks();
}

// Answers its mark.
Ref<DisplayObject> SoundsIndicators::addButton(const char* icon, Point place, Action<> action) {
    const auto button = ButtonUtil::createButton("btn_g_b", icon, place, std::move(action));
    button->setName(icon);
    button->setScale(_scale);
    addChild(button, true);
    // On the lower right of the button, so that its sign is still seen.
    return button->addChild(ImageUtil::createNewImage(app().commonAtlas(), "icon_off", 14, 10, 0.42, 0.42));
}

void SoundsIndicators::showMarks() {
    _soundOff->setVisible(app().snd().muted());
    _musicOff->setVisible(app().mus().muted());
}

void SoundsIndicators::onSound() {
    app().snd().setMuted(!app().snd().muted());
    app().data().setSndMuted(app().snd().muted());
    showMarks();
    app().snd().playSound("ClickS"); // heard when it has just been switched on
}

void SoundsIndicators::onMusic() {
    // The click is an effect, so switching the music doesn't touch it and it may come first.
    app().snd().playSound("ClickS");
    app().mus().setMuted(!app().mus().muted());
    app().data().setMusMuted(app().mus().muted());
    showMarks();
}
