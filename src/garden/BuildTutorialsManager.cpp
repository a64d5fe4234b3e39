#include "garden/BuildTutorialsManager.hpp"

#include "app/Application.hpp"
#include "app/Main.hpp"
#include "cloud/ParseLog.hpp"
#include "events/BuildEventUpgradeObjectsConfig.hpp"
#include "framework/ImageUtil.hpp"
#include "garden/BuildEventLocationScreen.hpp"
#include "garden/BuildEventUpgradeElement.hpp"
#include "garden/BuildEventUpgradeLocation.hpp"
#include "garden/BuildResourcesConfig.hpp"
#include "garden/Garden.hpp"
#include "screens/AppLayers.hpp"
#include "sound/SoundManager.hpp"
#include "ui/PopUpDialog.hpp"

namespace {
constexpr double HIGH = -80, LOW = 372, LOWEST = 550; // of the words, from the middle; design units
constexpr int MORE_TO_BUILD = 6;                      // levels won before the last lesson
constexpr int KNOWS_HOW = 2;                          // states built: nobody has to say it any more

int objectOf(int lesson) {
    using Config = BuildEventUpgradeObjectsConfig;
    return lesson == 3 ? Config::TutorialThreeObjectId : Config::TutorialMainObjectId;
}
BuildEventUpgradeObjData* dataOf(int id) {
    return garden().eventData().getObjectUpgradeData(id);
}
} // namespace

BuildEventUpgradeElement* BuildTutorialsManager::object() const {
    return _garden.upgradeLocation().getBuildUpgradeElement(objectOf(_lesson));
}

// What can't be bought now can't be taught: the next visit tries again.
bool BuildTutorialsManager::isLessonDue(int lesson) const {
    const BuildEventData& event = garden().eventData();
    if (lesson == 1) return !event.isTutorOneShowed;
    const BuildEventUpgradeObjData* object = dataOf(objectOf(lesson));
    if (!event.isTutorOneShowed || !object || garden().isEventEnded()) return false;
    if (lesson == 2)
        return !event.isTutorTwoShowed && event.maxDoneLevel == 1 && object->openStateId <= 1 &&
               (object->inBuildingState || event.canBuyItem(*object));
    return !event.isTutorThreeShowed && event.maxDoneLevel >= MORE_TO_BUILD && event.canBuyItem(*object) &&
           event.totalBuildActions() < KNOWS_HOW;
}

bool BuildTutorialsManager::hasLesson(bool isQuiet) const {
    return !_lesson && (isLessonDue(1) || isLessonDue(2) || (isQuiet && isLessonDue(3)));
}

void BuildTutorialsManager::start() {
    _lesson = isLessonDue(1) ? 1 : isLessonDue(2) ? 2 : 3;
    _part = 1;
    ParseLog::logDialogsShowing("Tut" + std::to_string(_lesson) + "Start", "DecorTutorial");
    lift(_garden.diamondCounter(), *app().layers().screen);
    lift(_garden.currencyCounter(), *app().layers().diamonds);
    if (_lesson == 1) {
        say("florim_tut_1_1", false, HIGH);
        const auto back = ImageUtil::createStaticMovie("btn_green_ocher_bg4", BuildArt::ofScreen().library);
        _popUp->createTextWithBackButton(back, Language::getText("next_word"), 140).afterClosed(Action<>(this, [this] {
            _part = 2;
            say("florim_tut_1_2", true, HIGH);
            point(_garden.playButton());
        }));
    } else if (_lesson == 2) {
        say("florim_tut_2_1", false, LOW);
        lift(object()->content(), *app().layers().dialog);
        point(object()->buttonHolder());
    } else {
        say("decoration_event_tut_3_1", true, LOWEST);
        lift(object()->content(), *app().layers().dialog);
        point(object()->buttonHolder(), false);
    }
}

void BuildTutorialsManager::step() {
    for (const Lifted& lifted : _lifted) // the window may have got another size, and the garden moves with it
        if (_garden.upgradeLocation().content()->contains(lifted.home.get()))
            lifted.part->setPosition(lifted.home->matrixTo(lifted.part->parent()) * lifted.place);
    if (_hand) placeHand();
    if (_lesson < 2) return;
    const BuildEventUpgradeObjData& data = *dataOf(objectOf(_lesson));
    const bool isBought = data.inBuildingState || data.openStateId > 1;
    if (_part == 1 && isBought) {
        if (_lesson == 3) return end();
        _part = 2;
        garden().eventData().isTutorTwoShowed = true;
        garden().saveData();
        if (_popUp) _popUp->hide();
        say("decorating_event_tut_2_2", true, LOW);
        for (const Lifted& lifted : _lifted) // above the new words
            if (lifted.part->parent() == app().layers().dialog.get())
                app().layers().dialog->setChildIndex(lifted.part.get(), app().layers().dialog->numChildren());
        app().layers().dialog->setChildIndex(_hand.get(), app().layers().dialog->numChildren());
    } else if (_part == 2 && (!data.inBuildingState || garden().isFinishedBuilding(data.id))) {
        end();
    }
}

void BuildTutorialsManager::onPlay() {
    if (_lesson != 1) return;
    garden().eventData().isTutorOneShowed = true;
    ParseLog::logDialogsShowing("Tut1End", "DecorTutorial");
}

void BuildTutorialsManager::end() {
    BuildEventData& event = garden().eventData();
    (_lesson == 3 ? event.isTutorThreeShowed : event.isTutorTwoShowed) = true;
    garden().saveData();
    ParseLog::logDialogsShowing("Tut" + std::to_string(_lesson) + "End", "DecorTutorial");
    _lesson = 0;
    if (_popUp) _popUp->hide();
    restore();
}

// The rabbit with a strip of words, over the dark.
void BuildTutorialsManager::say(const char* textId, bool isRight, double y) {
    constexpr Point RABBIT{520, 55};
    constexpr double RABBIT_SCALE = 1.4, WORDS = 224, CLICK = 0.4;
    const Main& main = Main::instance();
    const double side = isRight ? 1 : -1;
    PopUpDialog* popUp = PopUpDialog::create(Language::getText(textId), true);
    popUp->changeBack("bg_beige_tip_base", BuildArt::ofScreen().library)
        .stretchBack()
        .setFontSize(70)
        .setTextColor(0x9e590e)
        .setMaxTextWidth(900)
        .offsetText(-side * adaptSize(WORDS), 0)
        .align(isRight ? "right" : "left")
        .createKinoraAnimation(BuildArt::ofScreen().library, "rabbit_tip", {side * RABBIT.x, RABBIT.y},
                               -side * RABBIT_SCALE, RABBIT_SCALE, true)
        .addAnimationSound("BuildRabbitTalkingS")
        .disableAutoHide()
        .createBlackImage()
        .showCustom({isRight ? main.stageWidth() : 0, main.stageHeight() / 2 + adaptSize(y)}, 0, 0);
    addDelayedCall(CLICK, [] { app().snd().playSound("ClickS"); });
    _popUp = popUp;
}

void BuildTutorialsManager::point(const Ref<Container>& at, bool isMirrored) {
    constexpr double SCALE = 0.9;
    Container& layer = *app().layers().dialog;
    lift(at, layer);
    _hand = layer.addChild(ImageUtil::createLoopPlayMovie("hand_anim", BuildArt::ofScreen().library));
    placeHand();
    _hand->setScale(SCALE);
    if (isMirrored) _hand->setScaleX(-SCALE);
    Main::instance().clock().add(_hand.get());
}

void BuildTutorialsManager::placeHand() {
    constexpr double ABOVE = 40;
    _hand->setPosition(_lifted.back().part->position() - Point{0, adaptSize(ABOVE)});
}

// It stays where it is seen.
void BuildTutorialsManager::lift(const Ref<Container>& part, Container& layer) {
    Container* home = part->parent();
    const Point place = part->position(), seen = home->matrixTo(&layer) * place;
    _lifted.push_back({part, home, home->childIndex(part.get()), place});
    layer.takeOver(part);
    part->setPosition(seen);
}

void BuildTutorialsManager::restore() {
    if (_hand) std::exchange(_hand, nullptr)->destroy();
    for (const Lifted& lifted : std::exchange(_lifted, {})) {
        if (!lifted.home || lifted.part->isDestroyed()) continue;
        lifted.home->takeOver(lifted.part);
        lifted.home->setChildIndex(lifted.part.get(), lifted.index);
        lifted.part->setPosition(lifted.place);
    }
}
