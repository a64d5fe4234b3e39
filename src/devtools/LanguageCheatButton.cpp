/*
 * A touch steps the player's language number, tells the listeners, writes the data and then shows
 * the new code on the button.
 */
#include "devtools/LanguageCheatButton.hpp"

#include "app/Application.hpp"
#include "framework/Language.hpp"
#include "framework/TextUtil.hpp"
#include "player/AppData.hpp"
#include "sound/SoundManager.hpp"

void LanguageCheatButton::createInButtonContent() {
    setName("language");
    _text = addChild(TextUtil::createTxt("", {}, {.size = 70}));
    updateFlag();
}

void LanguageCheatButton::updateFlag() {
    std::string code = Language::NAMES[app().data().currLangNum()];
    for (char& letter : code) letter = char(std::toupper(letter));
    _text->setText(code);
    // Codes differ in width, so the pivot is set again after each change of text, or the new one
    // would sit off centre.
    _text->alignPivot();
}

void LanguageCheatButton::onButtonUnTouch() {
    app().snd().playSound("ClickS");
    AppData& data = app().data();
    data.setCurrLangNum(data.currLangNum() + 1); // after the last one comes the first
    data.languageIsChangedEvent.dispatch();
    data.write();
    updateFlag();
    TouchButton::onButtonUnTouch();
}
