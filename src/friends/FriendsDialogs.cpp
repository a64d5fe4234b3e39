#include "friends/FriendsDialogs.hpp"

#include "app/Application.hpp"
#include "friends/FacebookFriendElement.hpp"
#include "friends/FbManager.hpp"
#include "friends/FriendsManager.hpp"
#include "player/AppData.hpp"
#include "ui/CheckBox.hpp"
#include "ui/FeatureButtons.hpp"
#include "ui/RewardBigIconElement.hpp"
#include "ui/ScrollContainer.hpp"

namespace { // design units
constexpr double WIDTH = 1008, MIDDLE = WIDTH / 2;
constexpr double ROW = FacebookFriendElement::HEIGHT + 14, ROWS_LEFT = (WIDTH - FacebookFriendElement::WIDTH) / 2;

Action<> connectFrom(Object* owner, const char* location = "") {
    return Action<>(owner, [location] { app().get<FbManager>().connectFacebook(location); });
}
} // namespace

void FriendsDialog::onMake() {
    Dialog::onMake();
    setSize(WIDTH, 1460);
    createBlackBack();
    createDialog();
    createTitle(getText("your_friends"));
    _content = addPart(make<Container>(), {});
    updateFriends();
    app().get<FriendsManager>().friendsAvatarsLoadedEvent.addListener<&FriendsDialog::updateFriends>(this);
    createCloseButton();
    present(Action<>::of<&FriendsDialog::onClose>(this));
}

void FriendsDialog::updateFriends() {
    constexpr double TOP = 330, BOTTOM = 1336, CONNECT = 1240, CONNECT_ROOM = 180;
    const AppData& data = app().data();
    auto& account = app().get<FbManager>();
    _content->destroyChildren();
    _content->addChild(TextUtil::createTxt(getText(data.isFacebookConnected ? "friends_description" : "all_friends"),
                                           {MIDDLE, 160}, {.size = 58, .color = TEXT_COLOR, .maxWidth = 820}));
    if (account.canConnect()) {
        const auto button = FeatureButtons::createFacebookConnectButton(Point{MIDDLE, CONNECT}, connectFrom(this));
        button->setName("connect");
        tweenLive(_content->addChild(button));
    }

    _all = app().get<FriendsManager>().fbFriendsData();
    _all.insert(_all.begin(), {"", "", getText("you"), data.maxDoneLevel, account.profilePicture()});
    std::stable_sort(_all.begin(), _all.end(), [](auto& a, auto& b) { return a.maxDoneLevel > b.maxDoneLevel; });
    const double height = BOTTOM - TOP - (account.canConnect() ? CONNECT_ROOM : 0);
    const Point size = Point{FacebookFriendElement::WIDTH, height} * DeviceAdapt::multiply();
    _list = _content->addChild(make<ScrollContainer>(size));
    _list->setPosition(adaptSize(ROWS_LEFT), adaptSize(TOP));
    _list->setClip(Rect{0, 0, size.x, size.y});
    _list->setInsideSize({size.x, adaptSize(ROW * double(_all.size()))});
    _list->scrollEvent.addListener<&FriendsDialog::showRows>(this);
    _firstRow = -1;
    const auto you = std::ranges::find(_all, "", &FriendData::id) - _all.begin();
    _list->scrollTo({0, adaptSize(ROW * (double(you) + 0.5)) - size.y / 2});
}

// Only those in sight exist: there may be hundreds.
void FriendsDialog::showRows() {
    const double row = adaptSize(ROW);
    const int first = int(_list->scroll().y / row);
    if (std::exchange(_firstRow, first) == first) return;
    _list->inside().destroyChildren();
    const int end = std::min(int(_all.size()), first + int(_list->clip()->height / row) + 2);
    for (int i = first; i < end; ++i) {
        const FriendData& who = _all[size_t(i)];
        const bool isYou = who.id.empty();
        _list->inside().addChild(make<FacebookFriendElement>(i + 1, who, isYou))->setY(row * i);
        if (!isYou) _seen.insert(who.id);
    }
}

void FriendsDialog::startDestroy() {
    auto& known = app().data().seenFriends;
    for (const std::string& id : _seen)
        if (!std::ranges::count(known, id)) known.push_back(id);
    app().data().write();
    Dialog::startDestroy();
}

void FacebookDialog::onMake() {
    Dialog::onMake();
    setSize(WIDTH, 1340);
    createBlackBack();
    createDialog();
    createTitle(getText("facebook_title"));
    addText(getText("facebook_title_desc"), {MIDDLE, 170}, {.size = 62, .maxWidth = 800});
    addPart(make<RewardBigIconElement>(FbManager::REWARD), {MIDDLE, 500});
    addText(getText("facebook_title_desc_2"), {MIDDLE, 730}, {.size = 56, .maxWidth = 820});
    const auto question = addPart(make<CheckBoxElement>(getText("facebook_title_desc_3")), {MIDDLE, 940});
    question->checkBox().setName("never");
    question->checkBox().onValueChanged.addListener(this, [](CheckBox2* box) {
        app().data().canShowFbDialog = !box->isSelected();
        app().data().write();
    });
    addButton("connect", {MIDDLE, 1130},
              FeatureButtons::createFacebookConnectButton({}, connectFrom(this, "fbDialog")));
    createCloseButton();
    present(Action<>::of<&FacebookDialog::onClose>(this));
}

void BeatenDialog::onMake() {
    constexpr size_t MOST = 4;
    constexpr double TOP = 330;
    Dialog::onMake();
    auto& friends = app().get<FriendsManager>();
    std::vector<const FriendData*> ahead;
    for (const std::string& id : std::exchange(friends.friendsBeatenYouIds, {}))
        if (const FriendData* each = friends.getFriendDataById(id); each && ahead.size() < MOST) ahead.push_back(each);

    const double height = TOP + ROW * double(ahead.size()) + 130;
    setSize(WIDTH, height);
    createBlackBack();
    createDialog(false);
    createTitle(getText("hurry_up"));
    addText(getText("hurry_up_desc"), {MIDDLE, 160}, {.size = 58, .maxWidth = 820});
    for (size_t i = 0; i < ahead.size(); ++i)
        addPart(make<FacebookFriendElement>(int(i) + 1, *ahead[i]), {ROWS_LEFT, TOP + ROW * double(i)});
    const auto close = Action<>::of<&BeatenDialog::onClose>(this);
    addOkButton({MIDDLE, height - 28}, close);
    present(close);
}
