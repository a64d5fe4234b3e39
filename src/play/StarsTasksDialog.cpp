#include "play/StarsTasksDialog.hpp"

#include "app/Application.hpp"
#include "app/Main.hpp"
#include "framework/DeviceInfo.hpp"
#include "framework/ImageUtil.hpp"
#include "friends/LeaderBoardElement.hpp"
#include "play/PreLevelDialog.hpp"
#include "screens/ScreenManager.hpp"
#include "services/AdManager.hpp"
#include "shop/DiamondsDialog.hpp"
#include "sound/SoundManager.hpp"
#include "ui/ButtonUtil.hpp"
#include "ui/CompleteStar.hpp"
#include "ui/DialogTasksElement.hpp"

namespace {
constexpr double STARS_TOP = 284, SIDE_LOWER = 34, STAR_GAP = 272; // their middles, design units
constexpr double ROOM = 760, TASK_FALL = 60;                       // across, for all goals
constexpr double FIRST_STAR = 0.7, NEXT_STAR = 0.4;                // seconds
constexpr double FIRST_TASK = 0.35, NEXT_TASK = 0.1, TASK_TIME = 0.3;
} // namespace

void StarsTasksDialog::createFrame(double height, const std::string& title, bool isHard, bool haveClose) {
    _isHard = isHard;
    setSize(WIDTH, height);
    createBlackBack();
    createDialog(haveClose);
    isHard ? createTitleHardLevel(title) : createTitle(title);
}

void StarsTasksDialog::createStars(int count, bool animated) {
    for (int star = 0; star < 3; ++star) {
        const int side = star - 1;
        const Point place{MIDDLE + side * STAR_GAP, STARS_TOP + (side ? SIDE_LOWER : 0)};
        _panel->addChild(make<CompleteStar>(star, place, side ? 0.8 : 1, side * 15, FIRST_STAR + NEXT_STAR * star,
                                            star < count, animated));
    }
}

void StarsTasksDialog::createTasks(const std::vector<TaskData>& tasks, double top, bool showResult) {
    const auto row = make<DialogTasksElement>(tasks, showResult);
    const double width = row->boxesWidth(), scale = std::min(1.2, ROOM / width);
    row->setScale(scale);
    addPart(row, {MIDDLE - width * scale / 2, top});
    for (int i = 0; i < row->numChildren(); ++i) { // they drop in one after the other
        DisplayObject& task = *row->childAt(i);
        const double delay = FIRST_TASK + NEXT_TASK * i;
        task.setY(adaptSize(-TASK_FALL));
        task.setAlpha(0);
        clock().tween(&task, TASK_TIME, Ease::outBack).delay(delay).to(Property::y, 0);
        clock().tween(&task, TASK_TIME / 2).delay(delay).fadeTo(1);
    }
}

Ref<TextField> StarsTasksDialog::addLine(const std::string& text, double y) {
    addPart(ImageUtil::createStaticMovie("score_box_bgMc", app().uiLib()), {MIDDLE - 250, y - 50});
    return addText(text, {MIDDLE, y}, {.size = 64, .maxWidth = 440, .vertical = "center"});
}

void StarsTasksDialog::addWayOn(const char* textId, double y, Action<> onTouched) {
    addButton(textId, {MIDDLE, y},
              ButtonUtil::createLargeGreenButton(640, getText(textId), {}, std::move(onTouched), 520));
}

void StarsTasksDialog::presentWithFriends(int levelNum, const char* place, Action<> onBackKey, double above) {
    constexpr double GAP = 56;
    if (!LeaderBoardElement::canShowLeaderBoard(levelNum)) return present(std::move(onBackKey));
    const double room = adaptSize(GAP + LeaderBoardElement::HEIGHT - above);
    adaptDialogSize(room); // which tells how wide the stage is for what hangs on the panel
    const double width = Main::instance().stageWidth() / _panel->scaleX();
    _leaderBoardElement = make<LeaderBoardElement>(levelNum, place, width);
    const Ref<Container>& leaders = _panel->addChild(_leaderBoardElement->content());
    leaders->setPosition((_dWidth - width) / 2, _dHeight + adaptSize(GAP));
    present(std::move(onBackKey), room);
}

void StarsTasksDialog::onDestroy() {
    _leaderBoardElement.reset();
    Dialog::onDestroy();
}

bool StarsTasksDialog::canRemoveAds() {
    return app().get<AdManager>().hasAds();
}

void StarsTasksDialog::addRemoveAdsButton(double y) {
    const ButtonStyle style{.color = ButtonImagesData::YELLOW, .maxTextWidth = 480, .textSize = 58, .scale = 0.8};
    addButton("remove_ads_btn", {MIDDLE, y}, style, Action<>(this, [] {
                  app().snd().playSound("ClickS");
                  app().screens().currentScreen()->addDialog(make<DiamondsDialog>(true));
              }));
}

bool StarsTasksDialog::leave() {
    if (std::exchange(_isLeaving, true)) return false;
    app().snd().playSound("ClickS");
    return true;
}

void StarsTasksDialog::leadTo(const PreLevelData& levelNext) {
    afterClosedFunction = Action<>(this, [this, levelNext] {
        auto next = make<PreLevelDialog>(levelNext);
        clock().removeTweens(next->_blackBack.get()); // it stays as dark as it is
        next->_blackBack->setAlpha(_blackBack->alpha());
        app().screens().currentScreen()->addDialog(std::move(next));
    });
    startDestroy();
}

double StarsTasksDialog::getPhoneScale() const {
    return IPHONE_SCALE * (DeviceInfo::isPhoneLong() ? 1 : getTabletScale());
}

// The next dialog takes over the dark.
void StarsTasksDialog::removeBlackBack() {
    if (!afterClosedFunction) Dialog::removeBlackBack();
}
