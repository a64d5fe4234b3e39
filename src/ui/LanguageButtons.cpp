#include "ui/LanguageButtons.hpp"

#include "app/Application.hpp"
#include "framework/ImageUtil.hpp"
#include "framework/Language.hpp"
#include "framework/TextUtil.hpp"
#include "player/AppData.hpp"
#include "sound/SoundManager.hpp"
#include "ui/DialogBackCreator.hpp"

namespace {

// By the language's number
constexpr const char* FLAGS[] = {"FlagUS", "FlagGR", "FlagFR", "FlagSP", "FlagPT", "FlagIT",
                                 "FlagNR", "FlagUA", "FlagSW", "FlagDA", "FlagNO"};
static_assert(std::size(FLAGS) == std::size(Language::NAMES));
constexpr int COLUMNS = 4;

Ref<Image> createFlag(int language) {
    const bool isKnown = language >= 0 && language < int(std::size(FLAGS));
    const auto flag = ImageUtil::createNewImage(app().uiAtlas(), FLAGS[isKnown ? language : 0]);
    flag->alignPivot();
    return flag;
}

} // namespace

LanguageButton::LanguageButton(std::optional<Point> pos, double scale)
    : TouchButton("btn_b_b", "", pos), _scale(scale) {}

void LanguageButton::onMake() {
    TouchButton::onMake();
    setScale(_scale);
}

void LanguageButton::updateFlag() {
    if (_flag) _flag->destroy();
    _flag = addChild(createFlag(app().data().currLangNum()));
}

void LanguageButton::onButtonUnTouch() {
    app().snd().playSound("ClickS");
    selectedEvent.dispatch();
    TouchButton::onButtonUnTouch();
}

LanguageSelection::LanguageSelection() {
    addChild(DialogBackCreator::createInfoPanel(1152, 796));
    for (int language = 0; language < int(std::size(FLAGS)); ++language) {
        const Point place{184.0 + 254 * (language % COLUMNS), 188.0 + 226 * (language / COLUMNS)};
        const auto button =
            addChild(make<TouchButton>("flagBack", FLAGS[language], place * DeviceAdapt::multiply(),
                                       Action<>(this, [this, language] { choose(language); }), app().uiAtlas()));
        button->backImage->setScale(1.3);
        const std::string name = Language::getTextByLanguage("language", language);
        button->setName(name);
        button->addChild(TextUtil::createTxt(name, {0, -122}, {.size = 54, .color = 0x904502, .maxWidth = 230}));
        if (language != app().data().currLangNum()) continue;
        const auto tick = button->addChild(ImageUtil::createNewImage(app().commonAtlas(), "icon_ok", 16, -30));
        tick->setScale(0.75);
    }
}

void LanguageSelection::choose(int language) {
    app().data().setCurrLangNum(language);
    app().data().write();
    app().data().languageIsChangedEvent.dispatch();
    removeEvent.dispatch();
}
