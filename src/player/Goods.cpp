/*
 * Holds the table of goods, built at the first call and shared from then on, and looks things up
 * in it or in a list of rewards.
 */
#include "player/Goods.hpp"

#include "player/AppData.hpp"

#include <algorithm>
#include <stdexcept>

const std::vector<Good>& Goods::all() {
    using D = AppData;
    // Rows stand in the order of GoodId without gaps, because of() uses id - 1 as the index:
    // MittenId, 4, is row 3.
    static const std::vector<Good> goods{
        {Bomb1Id, &D::bomb1Count, "bomb1", "bomb", "fv_bomb1", "bomb", "bomb1GameMenu", "boost_bomb_static", 21, 7, 19},
        {Bomb2Id, &D::bomb2Count, "bomb2", "crossbomb", "fv_crossbomb1", "cross_bomb", "bomb2GameMenu",
         "booster_cross_bomb_static", 22, 8, 29},
        {Bomb3Id, &D::bomb3Count, "bomb3", "colorbomb", "fv_colorbomb1", "color_bomb", "bomb3GameMenu",
         "boost_colored_bomb_static", 23, 11, 39},
        {MittenId, &D::mittenCount, "mitten", "mitten", "fv_mitten1", "mitten", "handGameMenu",
         "booster_rabbit_hand_static", 24, 13, 9},
        {DiamondId, &D::diamondCount, "diamond", "diamond", "", "diamonds", "DiamondGameMenu",
         "RewardDiamondIconStatic", 11, 0, 0},
    };
    return goods;
}

const Good& Goods::of(int id) {
    if (id < Bomb1Id || id > DiamondId) throw std::out_of_range("no such good: " + std::to_string(id));
    return all()[size_t(id) - 1];
}

// The member pointer picks the column to search: &Good::pushName with "crossbomb" finds the row of
// Bomb2Id.
const Good* Goods::find(const char* Good::*name, const std::string& value) {
    for (const Good& good : all())
        if (value == good.*name) return &good;
    return nullptr;
}

// Counts the first entry only: with {Bomb1Id, 2} and {Bomb1Id, 3} the result is 2.
int Goods::countIn(const Rewards& rewards, int id) {
    const auto it = std::ranges::find(rewards, id, &Reward::good);
    return it == rewards.end() ? 0 : it->count;
}
