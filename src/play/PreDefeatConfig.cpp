#include "play/PreDefeatConfig.hpp"

#include "app/Application.hpp"
#include "play/GameLocation.hpp"
#include "player/AppData.hpp"

const PreDefeatConfig& PreDefeatConfig::ofOffer(int number) {
    static constexpr PreDefeatConfig OFFERS[] = {
        {9, {0, 0, 0}, "txt_continue1"},
        {15, {0, 1, 0}, "txt_continue2"},
        {21, {2, 1, 0}, "txt_continue3"},
        {28, {2, 1, 1}, "txt_continue3"},
    };
    return OFFERS[std::clamp(number, 1, int(std::size(OFFERS))) - 1];
}

void PreDefeatConfig::buy(const GameLocation& level, Object* dialog, std::function<void(BonusesBank::Answer)> then) {
    const int offer = level.state().preDefeatCount;
    const bool isGarden = level.run().mode == GameMode::BUILD_EVENT;
    app().bonusesBank().spend({.diamonds = ofOffer(offer).diamonds,
                               .item = Economy::CONTINUE,
                               .itemCount = offer,
                               .place = isGarden ? Economy::BUILD_PREDEFEAT : Economy::PREDEFEAT},
                              dialog, [then = std::move(then)](BonusesBank::Answer answer) {
                                  if (answer == BonusesBank::Answer::paid) {
                                      app().data().usedPlayOn = true;
                                      app().data().write();
                                  }
                                  then(answer);
                              });
}
