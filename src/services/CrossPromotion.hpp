#pragma once

// The makers' other games, as their configuration names them: one of them is shown now and then, and leads to its page in
// the store. Their pictures are fetched once and kept for a week.

#include "framework/Controller.hpp"
#include "platform/display/Texture.hpp"

class ServerPictures;

class CrossPromotion : public Controller {
public:
    void load(); // a configuration has come

    TextureRef getPromoImage();        // picks one of the games; null: there is nothing to show
    TextureRef getPromoInterstitial(); // of the one picked last, for the whole screen
    void openPromoGame();              // the same one, in the store

private:
    struct Game {
        std::string code; // names its pictures; one that stands here more often is picked more often
        std::string id;   // in the store
    };
    void onMake() override;
    void onDestroy() override { _pictures.reset(); }
    TextureRef show(const std::string& file);

    std::vector<Game> _games;
    Game _current;
    Owned<ServerPictures> _pictures;
};
