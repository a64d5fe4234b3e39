#pragma once

// The game with the makers' server, which knows the player: they have accepted the policy and stand before the menu.

#include "Game.hpp"
#include "backend/Backend.hpp"

#include "app/Application.hpp"
#include "cloud/CloudManager.hpp"
#include "play/LevelResults.hpp"
#include "player/AppData.hpp"
#include "player/BonusesBank.hpp"
#include "rules/BoardState.hpp"

struct CloudTest : GameTest {
    CloudTest() {
        launch.backend = backend.url;
        startAndAccept();
        play("run 0.1");
        for (const auto& request : backend.requests()) {
            const std::string path = request["path"];
            if (path != "config" && path != "functions/timestamp" && path != "functions/isGDPR")
                asked += request["method"].get<std::string>() + " " + path + "\n";
        }
        backend.takeRequests();
    }

    ~CloudTest() override { EXPECT_EQ(backend.refused(), wantedRefusals); }

    // Another install, on the same phone or on another one: with the accepted policy, but no game.
    void install(const std::string& name, bool isSamePhone = true) {
        stop();
        launch.data = folder / name;
        if (std::filesystem::exists(launch.data)) return;
        std::filesystem::create_directories(launch.data);
        for (const char* record : {"device.json", "ovdata_florimvostrel.json"})
            if (isSamePhone || record != std::string("device.json"))
                std::filesystem::copy_file(folder / "player" / record, launch.data / record);
    }
    // As when the phone is switched off: whatever still comes in isn't kept.
    void kill() {
        std::filesystem::copy(launch.data, folder / "kept", std::filesystem::copy_options::recursive);
        play("connection off");
        stop();
        std::filesystem::remove_all(launch.data);
        std::filesystem::rename(folder / "kept", launch.data);
    }
    void win(int level, int score, int stars) {
        BoardState state;
        state.levelScore = score;
        state.goals.starCount = stars;
        app().get<LevelResults>().onWon({level, GameMode::NORMAL}, state, true);
    }
    void grant(int diamonds) { app().bonusesBank().grant({{DiamondId, diamonds}}, {Economy::GOT, Economy::LEVEL_MAP}); }
    void sync() {
        app().get<CloudManager>().sync();
        play("run 0.1");
    }
    Json player() { return backend.rows("Player").at(0); }
    void changePlayer(const nlohmann::json& fields) { backend.change("Player", player()["objectId"], fields); }
    void addLevel(int num, int score) {
        const nlohmann::json owner{{"__type", "Pointer"}, {"className", "Player"}, {"objectId", player()["objectId"]}};
        backend.add("LevelData", {{"playerId", owner}, {"num", num}, {"score", score}, {"stars", 1}});
    }
    std::vector<int> boosters() {
        const BonusesBank& bank = app().bonusesBank();
        return {bank.count(Bomb1Id), bank.count(Bomb2Id), bank.count(Bomb3Id), bank.count(MittenId)};
    }

    Backend backend{{.files = folder / "web"}};
    std::vector<std::string> wantedRefusals;
    std::string asked; // for a new player, without what every start asks
};
