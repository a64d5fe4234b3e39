#include "friends/LeaderBoardElement.hpp"

#include "app/Application.hpp"
#include "framework/ImageUtil.hpp"
#include "framework/TextUtil.hpp"
#include "friends/AppleSignInManager.hpp"
#include "friends/FbManager.hpp"
#include "friends/FbProfilePicture.hpp"
#include "friends/FriendsManager.hpp"
#include "player/AppData.hpp"
#include "ui/AnimatedButtons.hpp"
#include "ui/CounterElement.hpp"
#include "ui/ScrollContainer.hpp"

namespace { // design units
constexpr double PITCH = 310, MARGIN = 24, CELL_WIDTH = 250;
constexpr int SHOWN_FROM = 4; // levels done

struct Leader {
    std::string name;
    int score;
    TextureRef picture;
    bool isYou;
};

Ref<Container> createCell(int number, const Leader& leader) {
    constexpr double PICTURE_SIZE = 131, MIDDLE = CELL_WIDTH / 2;
    constexpr std::uint32_t COLOR = 0x8f4401;
    const auto cell = make<Container>();
    cell->setName("leader " + std::to_string(number));
    cell->addChild(ImageUtil::createStaticMovie("player_box_bgMc", app().uiLib()));
    cell->addChild(FbProfilePicture::create(leader.picture, PICTURE_SIZE, !leader.isYou))
        ->setPosition(Point{MIDDLE - PICTURE_SIZE / 2, 53} * DeviceAdapt::multiply());
    cell->addChild(make<CounterElement>(std::to_string(number)))->setPosition(adaptSize(20), adaptSize(20));
    cell->addChild(TextUtil::createTxt(std::to_string(leader.score), {MIDDLE, 196}, {.size = 54, .color = COLOR}));
    cell->addChild(TextUtil::createTxt(TextUtil::getCutText(leader.name), {MIDDLE, 244},
                                       {.size = 42, .color = COLOR, .maxWidth = 220, .checkGlyphs = true}));
    return cell;
}
} // namespace

bool LeaderBoardElement::canShowLeaderBoard(int levelNum) {
    const AppData& data = app().data();
    const bool isOnMap = levelNum >= 1 && levelNum <= AppData::LEVEL_COUNT; // the makers try out others, too
    return isOnMap && app().get<FbManager>().isSupported() && !AppleSignInManager::isSignedIn() &&
           (data.maxDoneLevel >= SHOWN_FROM || data.isFacebookConnected);
}

void LeaderBoardElement::onMake() {
    createContent();
    _scroller = addChild(make<ScrollContainer>(Point{_width, adaptSize(HEIGHT + MARGIN)}));
    auto& friends = app().get<FriendsManager>();
    auto& account = app().get<FbManager>();
    friends.scoresLoadedEvent.addListener<&LeaderBoardElement::refresh>(this);
    friends.friendsAvatarsLoadedEvent.addListener<&LeaderBoardElement::refresh>(this);
    account.profilePictureLoadedEvent.addListener<&LeaderBoardElement::refresh>(this);
    account.facebookConnectedEvent.addListener<&LeaderBoardElement::refresh>(this);
    account.facebookLogoutEvent.addListener<&LeaderBoardElement::refresh>(this);
    refresh();
}

// With the same score the player is ahead.
void LeaderBoardElement::refresh() {
    auto& friends = app().get<FriendsManager>();
    auto& account = app().get<FbManager>();
    const int index = _levelNum - 1;
    friends.processCloud(index);
    std::vector<Leader> leaders;
    for (const auto& [whose, score] : friends.getPreLoadedScoreDataByLevel(index))
        leaders.push_back({whose->name, score, whose->picture, false});
    const int own = app().data().scores[size_t(index)];
    const auto behind = std::find_if(leaders.begin(), leaders.end(), [own](auto& other) { return other.score <= own; });
    const int yours = int(behind - leaders.begin());
    leaders.insert(behind, {Language::getText("you"), own, account.profilePicture(), true});

    Container& inside = _scroller->inside();
    inside.destroyChildren();
    const int count = int(leaders.size()) + account.canConnect();
    const double width = 2 * MARGIN + PITCH * (count - 1) + CELL_WIDTH;
    const double left = MARGIN + std::max(0.0, (DeviceAdapt::deAdaptSize(_width) - width) / 2);
    const auto place = [&](int i) { return Point{left + PITCH * i, MARGIN} * DeviceAdapt::multiply(); };
    for (int i = 0; i < int(leaders.size()); ++i)
        inside.addChild(createCell(i + 1, leaders[size_t(i)]))->setPosition(place(i));
    if (account.canConnect()) addConnectCell(place(count - 1));
    _scroller->setInsideSize({adaptSize(width), 0});
    if (std::exchange(_place, yours) == yours) return; // whoever has scrolled meanwhile stays there
    _scroller->scrollTo({place(yours).x + adaptSize(CELL_WIDTH / 2) - _width / 2, 0});
}

void LeaderBoardElement::addConnectCell(Point place) {
    constexpr double TEXT = 232;
    const auto face = make<Container>();
    face->addChild(ImageUtil::createStaticMovie("fb_connect_box_bgMc", app().uiLib(), {}, true));
    const auto text =
        face->addChild(TextUtil::getTextSprite(Language::getText("connect_fb"), 0, {.size = 48, .maxWidth = 220}));
    text->setPosition(adaptSize(CELL_WIDTH / 2), adaptSize(TEXT));
    const Action<> onTouched(this, [this] { app().get<FbManager>().connectFacebook(_location); });
    const auto button = make<DisplayContainerButton>(face, Point{}, onTouched, true);
    button->setName("connect");
    _scroller->inside().addChild(button)->setPosition(place + Point{face->width(), face->height()} * 0.5);
    tweenLive(button);
}
