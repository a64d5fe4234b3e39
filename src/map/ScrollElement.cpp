#include "map/ScrollElement.hpp"

#include "app/Application.hpp"
#include "app/Main.hpp"
#include "friends/FbManager.hpp"
#include "friends/FriendsManager.hpp"
#include "map/Garland.hpp"
#include "map/LevelPackButton.hpp"
#include "map/OneLevelsPart.hpp"
#include "map/UserAvatar.hpp"
#include "map/UsersBook.hpp"
#include "player/AppData.hpp"
#include "ui/ScrollContainer.hpp"

namespace {
constexpr double LEFT_OF_CENTRE = 80, ROOM_BEHIND_LAST = 490; // design units
constexpr int PARTS = (AppData::LEVEL_COUNT + OneLevelsPart::PatternCount - 1) / OneLevelsPart::PatternCount;

// Seconds
constexpr double FIRST_STAR = 0.3, NEXT_STAR = 0.25; // the gate opens meanwhile, and has just uncovered them
constexpr double OPENING = 1;                        // of the lock, after the stars
constexpr double WALK_DELAY = 0.4, WALK = 1;
constexpr double GROWING = 0.3; // of a leaf
} // namespace

void ScrollElement::onMake() {
    const Main& main = Main::instance();
    createContent();
    _scroller = addChild(make<ScrollContainer>(Point{main.stageWidth(), main.stageHeight()}));
    _scroller->setTouchable(!_newLevel);
    _partsLayer = _scroller->inside().addChild(make<Container>());
    _eventsLayer = _scroller->inside().addChild(make<Container>());
    _friendsLayer = _scroller->inside().addChild(make<Container>());
    displayFbFriends();
    _avatar = _scroller->inside().addChild(make<UserAvatar>());
    const int place = _newLevel ? _newLevel - 1 : std::min(app().data().maxDoneLevel, AppData::LEVEL_COUNT - 1);
    _avatar->setPosition(_places.getFBIconPositionByNumber(place));
    const double end = _places.getFBIconPositionByNumber(AppData::LEVEL_COUNT).x;
    _scroller->setInsideSize({end + adaptSize(ROOM_BEHIND_LAST), main.stageHeight()});
    _scroller->scrollEvent.addListener<&ScrollElement::update>(this);
}

Point ScrollElement::placeAfter(int doneLevel) const {
    return _places.getButtonPoint(std::min(doneLevel + 1, AppData::LEVEL_COUNT));
}

void ScrollElement::showPlayers() {
    _avatar->showFace(app().get<FbManager>().profilePicture());
    displayFbFriends();
}

// One stack for each level at which somebody waits. The player's face is the first of its own.
void ScrollElement::displayFbFriends() {
    const auto placeOf = [](int doneLevel) { return std::min(doneLevel, AppData::LEVEL_COUNT - 1); };
    std::map<int, std::vector<const FriendData*>> stacks;
    for (const FriendData& each : app().get<FriendsManager>().fbFriendsData())
        stacks[placeOf(each.maxDoneLevel)].push_back(&each);
    _friendsLayer->destroyChildren();
    std::vector<UsersBook*> books;
    for (const auto& [place, friends] : stacks) {
        const bool isPlayers = place == placeOf(app().data().maxDoneLevel);
        books.push_back(
            _friendsLayer->addChild(make<UsersBook>(_places.getFBIconPositionByNumber(place), friends, isPlayers))
                .get());
    }
    for (UsersBook* book : books)
        book->openingEvent.addListener(book, [books, book] {
            for (UsersBook* other : books)
                if (other != book) other->hideAllUsers();
        });
    hideFarFriends();
}

// There may be hundreds.
void ScrollElement::hideFarFriends() {
    const double left = _scroller->scroll().x, right = left + Main::instance().stageWidth();
    for (int i = 0; i < _friendsLayer->numChildren(); ++i) {
        DisplayObject* book = _friendsLayer->childAt(i);
        const Rect place = book->bounds();
        book->setVisible(place.right() > left && place.x < right);
    }
}

void ScrollElement::centerByLevel(int doneLevel) {
    const double x = _places.getFBIconPositionByNumber(doneLevel).x;
    _scroller->scrollTo({x - Main::instance().stageWidth() / 2 + adaptSize(LEFT_OF_CENTRE), 0});
}

void ScrollElement::update() {
    const double width = adaptSize(OneLevelsPart::WIDTH), left = _scroller->scroll().x;
    const int first = std::max(0, int(std::floor((left - adaptSize(OneLevelsPart::HANGS_OVER)) / width)));
    const int last = std::min(PARTS - 1, int((left + Main::instance().stageWidth()) / width));
    const auto indexAt = [this](int i) { return static_cast<OneLevelsPart*>(_partsLayer->childAt(i))->index(); };
    for (int i = _partsLayer->numChildren(); i-- > 0;)
        if (indexAt(i) < first || indexAt(i) > last) _partsLayer->childAt(i)->destroy();
    for (int index = first, i = 0; index <= last; ++index, ++i)
        if (i == _partsLayer->numChildren() || indexAt(i) != index)
            _partsLayer->addChild(make<OneLevelsPart>(index, _places, _newLevel), i);
    hideFarFriends();
}

LevelPackButton* ScrollElement::getLevelButtonByNumber(int levelNum) const {
    for (int i = 0; i < _partsLayer->numChildren(); ++i) {
        const auto* part = static_cast<OneLevelsPart*>(_partsLayer->childAt(i));
        if (LevelPackButton* button = part->getLevelButtonByRealNumber(levelNum)) return button;
    }
    return nullptr;
}

// The stars of the level just won, the lock of the next one, and then the way between them.
void ScrollElement::moveToNextLevel() {
    for (int star = 0; star < app().data().getStarCount(_newLevel); ++star)
        addDelayedCall(FIRST_STAR + star * NEXT_STAR,
                       [this, star] { getLevelButtonByNumber(_newLevel)->lightStar(star); });
    addDelayedCall(OPENING, [this] { getLevelButtonByNumber(_newLevel + 1)->createOpenLevelEffect(); });
    addDelayedCall(OPENING + WALK_DELAY, [this] { walk(); });
}

// The garland blooms behind the player's feet.
void ScrollElement::walk() {
    _avatar->walkTo(_places.getFBIconPositionByNumber(_newLevel), WALK, [this] { onMoveToNextLevelDone(); });
    const auto* part = static_cast<OneLevelsPart*>(getLevelButtonByNumber(_newLevel)->parent());
    for (auto& [image, way] : Garland::createGap(_places, _newLevel, true)) {
        const double scale = image->scaleX();
        image->setPosition(image->position() - part->position());
        image->setScale(0);
        part->garland().addChild(image);
        Main::instance().clock().tween(image.get(), GROWING, Ease::outBack).delay(way * WALK).scaleTo(scale);
    }
}

void ScrollElement::onMoveToNextLevelDone() {
    _newLevel = 0;
    _scroller->setTouchable(true);
    EventEndIconMove.dispatch();
}
