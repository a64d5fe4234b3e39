// The player connects with friends: who they become on the makers' server, and what they then see.

#include "cloud/CloudTest.hpp"

#include "friends/FbManager.hpp"
#include "friends/FriendsManager.hpp"
#include "screens/Ways.hpp"

struct FriendsTest : CloudTest {
    FriendsTest() {
        std::filesystem::create_directory(folder / "web");
        addPicture("1");
        setNetwork({});
    }
    void setNetwork(Json answers) {
        const Json friends{{"data",
                            {{{"id", "11"}, {"first_name", "Mia"}},
                             {{"id", "12"}, {"first_name", "Oskar"}},
                             {{"id", "13"}, {"first_name", "Ida"}},
                             {{"id", "1"}, {"first_name", "myself"}}}}};
        answers["graph"]["/me/friends"] = friends;
        play("service social " + answers.dump());
    }
    // A player on another phone.
    std::string addPlayer(const std::string& fbId, int maxDoneLevel, int devices = 1) {
        const std::string id = backend.add(
            "Player", {{"fbId", fbId}, {"fbActive", true}, {"newDiamonds", 70}, {"maxDoneLevel", maxDoneLevel}});
        for (int i = 0; i < devices; ++i) backend.add("Device", {{"uniqueId", "other"}, {"playerId", pointer(id)}});
        return id;
    }
    static Json pointer(const std::string& id) {
        return {{"__type", "Pointer"}, {"className", "Player"}, {"objectId", id}};
    }
    void addPicture(const std::string& fbId, int side = 1) {
        std::string png("\211PNG\r\n\032\n\0\0\0\rIHDR\0\0\0\001\0\0\0\001\010\006\0\0\0\037\025\304\211\0\0\0\vIDATx"
                        "\234c\370\017\004\0\011\373\003\375\373^k+\0\0\0\0IEND\256B`\202",
                        68);
        png[18] = char(side >> 8);
        png[19] = char(side);
        std::ofstream(folder / "web" / (fbId + ".png"), std::ios::binary) << png;
    }
    Json own() {
        for (const auto& row : backend.rows("Player"))
            if (row["objectId"] == app().data().playerId) return row;
        return {};
    }
    void logIn() {
        app().get<FbManager>().connectFacebook("fbDialog");
        play("run 0.2");
    }
    FbManager& account() { return app().get<FbManager>(); }
};

TEST_F(FriendsTest, TheAccountLeadsToItsPlayer) {
    struct Case {
        const char* why;
        int devices; // of a player with that account; -1: there is none
        bool wasOnSocialSave;
        bool isSwitched, isRemoved;
    };
    const Case cases[] = {{"nobody has it yet", -1, false, false, false},
                          {"another phone plays on", 1, false, true, true},
                          {"no phone is left", 0, false, true, true},
                          {"the own player belongs to somebody else", 1, true, true, false}};
    int users = 20;
    for (const Case& one : cases) {
        install(one.why, false);
        startAndAccept();
        const std::string user = std::to_string(++users);
        addPicture(user);
        setNetwork({{"user", user}});
        play("run 0.1");
        win(3, 700, 2);
        play("run 0.2");
        const std::string before = app().data().playerId;
        const std::string other = one.devices < 0 ? before : addPlayer(user, 40, one.devices);
        app().data().isConnectedToPlayerWithSocialSave = one.wasOnSocialSave;
        int switches = 0;
        app().get<CloudManager>().switchPlayerEvent.addListener(game.get(), [&] { ++switches; });
        backend.trouble("POST functions/getDeviceCountLinkedToFb", "fail"); // which isn't "none"
        logIn();
        sync();
        play("run 0.2");
        EXPECT_EQ(app().data().playerId, other) << one.why;
        EXPECT_EQ(switches, one.isSwitched) << one.why;
        EXPECT_EQ(own()["fbId"], user) << one.why;
        EXPECT_EQ(own()["fbActive"], true) << one.why;
        EXPECT_EQ(app().data().maxDoneLevel, one.isSwitched ? 40 : 3) << one.why;
        EXPECT_EQ(app().data().scores[2], 700) << one.why;
        const auto rows = backend.rows("Player");
        const bool isThere =
            std::any_of(rows.begin(), rows.end(), [&](auto& row) { return row["objectId"] == before; });
        EXPECT_EQ(isThere, !one.isRemoved) << one.why;
    }
}

TEST_F(FriendsTest, WhoLeavesASharedPlayerTakesAllAlong) {
    win(3, 700, 2);
    logIn();
    play("run 0.2");
    const std::string before = app().data().playerId;
    account().logOut();
    play("run 0.2");
    EXPECT_EQ(app().data().playerId, before) << "nobody else plays it";
    EXPECT_EQ(own()["fbActive"], false);

    logIn();
    backend.add("Device", {{"uniqueId", "other"}, {"playerId", pointer(before)}});
    account().logOut();
    play("run 0.3");
    EXPECT_NE(app().data().playerId, before);
    EXPECT_EQ(own()["fbId"], "");
    EXPECT_EQ(own()["maxDoneLevel"], 3);
    EXPECT_EQ(Json(backend.rows("LevelData").back()["playerId"]), pointer(app().data().playerId));

    logIn(); // and back, at once, while the game still asks about the last one
    account().logOut();
    logIn();
    play("run 0.3");
    EXPECT_EQ(app().data().playerId, before);
    EXPECT_EQ(own()["fbActive"], true);
}

TEST_F(FriendsTest, SpendingDoesntWaitForTheAccount) {
    backend.trouble("POST functions/getDeviceCountLinkedToFb", "fail", 9);
    logIn();
    bool hasSucceeded = false;
    app().get<CloudManager>().syncDiamonds(game.get(), [&](bool success) { hasSucceeded = success; });
    play("run 0.2");
    EXPECT_TRUE(hasSucceeded);
    EXPECT_EQ(own()["fbActive"], false) << "it isn't known whose the account is";
    backend.endTroubles();
    sync();
    play("run 0.2");
    EXPECT_EQ(own()["fbActive"], true);
}

TEST_F(FriendsTest, FriendsWaitAtTheirLevels) {
    app().data().maxDoneLevel = 60;
    const std::string mia = addPlayer("11", 57);
    for (const auto& [id, done] : {std::pair{"12", 57}, {"13", 60}, {"14", 60}}) addPlayer(id, done);
    for (const char* id : {"11", "12", "13", "14"}) addPicture(id);
    Ways::toMap();
    play("until screen LevelPack");
    play("run 1");
    play("tapon invitation");
    play("run 1");
    play("tapon connect");
    play("run 0.5");
    play("until screen LevelPack");
    play("until dialog BatchDialog");
    EXPECT_EQ(app().data().diamondCount, 48);
    play("tapon ok");
    play("run 1");
    EXPECT_FALSE(game->answer("tapon invitation")["ok"]);
    EXPECT_NE(account().profilePicture(), nullptr);

    const auto place = [&](const std::string& name) {
        const Json objects = play("tree " + name)["objects"];
        return objects.empty() ? Json() : objects[0]["bounds"];
    };
    const auto tap = [&](const std::string& name) {
        const Json at = place(name);
        play("tap " + std::to_string(at[0].get<int>() + 30) + " " + std::to_string(at[1].get<int>() + 30));
        play("run 1");
    };
    const Json oskar = place("Oskar"), ida = place("Ida");
    tap("Mia");
    EXPECT_LT(place("Oskar")[1], place("Mia")[1].get<int>() - 50) << "fanned out";
    tap("Ida"); // behind the player's own face
    EXPECT_LT(place("Ida")[1], ida[1].get<int>() - 30);
    EXPECT_EQ(place("Oskar"), oskar) << "one at a time";
    tap("avatar");
    EXPECT_EQ(place("Ida"), ida);

    backend.change("Player", mia, {{"maxDoneLevel", 61}});
    addPicture("13", 8000); // no matter: it is there already
    app().get<FriendsManager>().getAllFriends();
    play("run 0.3");
    EXPECT_EQ(app().get<FriendsManager>().friendsBeatenYouIds, std::vector<std::string>{"11"});
    EXPECT_NE(place("Mia"), Json());

    account().logOut();
    play("run 0.1");
    play("until screen LevelPack");
    play("until dialog OKInfoDialog");
    EXPECT_EQ(place("Mia"), Json());
}

TEST_F(FriendsTest, LongListsBeginWhereThePlayerStands) {
    Json friends = Json::array();
    for (int i = 0; i < 9; ++i) {
        const std::string id = std::to_string(20 + i);
        friends.push_back({{"id", id}, {"first_name", "Friend"}});
        addPicture(id);
        backend.add("LevelData",
                    {{"playerId", pointer(addPlayer(id, 40 + 9 * i))}, {"num", 29}, {"score", 1000 + i}, {"stars", 1}});
    }
    play("service social " + Json{{"graph", {{"/me/friends", {{"data", friends}}}}}}.dump());
    app().data().maxDoneLevel = 30;
    logIn();
    play("run 2");
    Ways::toMap();
    play("until screen LevelPack");
    play("run 1");
    const auto place = [&](const std::string& name) { return play("tree " + name)["objects"][0]["bounds"]; };
    const auto shown = [&] { return play("tree Friend")["objects"].size(); };
    EXPECT_LT(shown(), 9) << "some wait far away";
    play("tapon level30");
    play("run 2");
    EXPECT_LT(place("leader 10")[0], 768);
    play("tapon close");
    play("run 1");
    play("tapon friends");
    play("run 1");
    EXPECT_LT(place("You")[1], 1365);
    EXPECT_LT(shown(), 9);
    play("drag 384 500 384 1300 0.2");
    play("run 3");
    EXPECT_GT(shown(), 4) << "others have come";
    EXPECT_TRUE(play("tree You")["objects"].empty());
}

TEST_F(FriendsTest, WhoConnectsInTheListSeesWhoIsNewThere) {
    addPlayer("11", 57);
    addPicture("11");
    app().data().maxDoneLevel = 60;
    Ways::toMap();
    play("until screen LevelPack");
    play("run 1");
    play("tapon friends");
    play("run 1");
    play("tapon connect");
    play("until dialog BatchDialog");
    play("run 1");
    play("tapon ok");
    play("run 1");
    for (const int expected : {1, 0}) {
        play("tapon friends");
        play("run 1");
        EXPECT_EQ(play("tree New")["objects"].size(), expected);
        app().get<FriendsManager>().getAllFriends();
        play("run 0.3");
        EXPECT_EQ(play("tree New")["objects"].size(), expected) << "also when news of them arrive";
        play("tapon close");
        play("run 1");
    }
}

TEST_F(FriendsTest, TheInvitationMayBeRefusedForGood) {
    AppData& data = app().data();
    data.maxDoneLevel = 4;
    data.levelNum = 5;
    data.appleUserId = "7"; // of another phone: that sign-in counts for nothing here
    data.appleActive = true;
    for (const bool isInvited : {true, false}) {
        Ways::toMap({.isMoving = true});
        play("until screen LevelPack");
        play("run 5");
        EXPECT_EQ(play("state")["dialogs"][0], isInvited ? "FacebookDialog" : "PreLevelDialog");
        if (isInvited) play("tapon never");
        EXPECT_FALSE(data.canShowFbDialog);
    }
    play("service social null");
    Ways::toMap();
    play("until screen LevelPack");
    play("run 1");
    for (const char* name : {"invitation", "friends"}) EXPECT_FALSE(game->answer(std::string("tapon ") + name)["ok"]);
}

TEST_F(FriendsTest, ScoresStandBelowTheLevel) {
    app().data().maxDoneLevel = 60;
    app().data().scores[57] = 500;
    const auto addScore = [&](const std::string& playerId, int score) {
        backend.add("LevelData", {{"playerId", pointer(playerId)}, {"num", 57}, {"score", score}, {"stars", 1}});
    };
    const std::string mia = addPlayer("11", 57);
    for (const int score : {300, 900}) addScore(mia, score);
    addScore(addPlayer("12", 80), 500);
    addPlayer("13", 3);
    for (const char* id : {"11", "12", "13"}) addPicture(id);
    Ways::toMap();
    play("until screen LevelPack");
    play("run 1");
    const auto order = [&] { // of those who are there, from left to right
        std::map<int, std::string> found;
        for (const char* name : {"Mia", "You", "Oskar", "Ida", "connect"}) {
            const Json objects = play("tree " + std::string(name))["objects"];
            for (const Json& object : objects)
                if (object["kind"] != "container") found[object["bounds"][0]] = name;
        }
        std::string all;
        for (const auto& [x, name] : found) all += name + " ";
        return all;
    };
    play("tapon level58");
    play("run 1");
    EXPECT_EQ(order(), "You connect ");
    play("tapon connect");
    play("run 0.5");
    play("until dialog BatchDialog");
    EXPECT_EQ(backend.rows("FbUsers").at(0)["location"], "preLevelDialog");
    play("run 1");
    play("tapon ok");
    play("run 1");
    play("tapon level58");
    play("run 1");
    EXPECT_EQ(order(), "Mia You Oskar ");
    play("tapon close");
    play("run 1");
    play("tapon settings");
    play("run 1");
    play("tapon logout");
    play("until dialog OKInfoDialog");
    EXPECT_FALSE(app().data().isFacebookConnected);
}

TEST_F(FriendsTest, ALevelWithoutScoresIsAskedForAtEachLook) {
    app().data().maxDoneLevel = 60;
    const std::string mia = addPlayer("11", 57);
    addPicture("11");
    logIn();
    play("run 0.3");
    Ways::toMap();
    play("until screen LevelPack");
    play("run 1");
    for (const bool hasScore : {false, true}) {
        if (hasScore) backend.add("LevelData", {{"playerId", pointer(mia)}, {"num", 57}, {"score", 9}, {"stars", 1}});
        play("requests");
        play("tapon level58");
        play("run 1");
        EXPECT_EQ(play("requests")["requests"].size(), 1);
        EXPECT_EQ(play("tree leader 2")["objects"].size(), hasScore);
        play("tapon close");
        play("run 1");
    }
}

TEST_F(FriendsTest, OnlyWhoseFaceCanBeShownIsThere) {
    for (const char* id : {"11", "12", "13"}) addPlayer(id, 57);
    addPicture("11");
    addPicture("12", 8000);
    std::ofstream(folder / "web" / "13.png") << "no picture";
    logIn();
    play("run 0.3");
    const auto& friends = app().get<FriendsManager>().fbFriendsData();
    ASSERT_EQ(friends.size(), 1);
    EXPECT_EQ(friends[0].name, "Mia");
}

TEST_F(FriendsTest, ALoginMayFailOrBeEndedOverThere) {
    setNetwork({{"login", "never"}}); // it can be tried again all the same
    logIn();
    play("run 8");
    for (const char* end : {"cancelled", "failed"}) {
        setNetwork({{"login", end}});
        logIn();
        play("until dialog OKInfoDialog");
        play("tapon ok");
        play("run 1");
        EXPECT_FALSE(app().data().isFacebookConnected) << end;
    }
    setNetwork({});
    logIn();
    EXPECT_TRUE(app().data().isFacebookConnected);
    Json answers;
    answers["graph"]["/me"] = {{"code", 8},
                               {"error", "Error validating access token: user has not authorized application 7"}};
    setNetwork(answers);
    account().resume();
    play("run 0.2");
    EXPECT_FALSE(app().data().isFacebookConnected);
    EXPECT_EQ(own()["fbId"], "");
}
