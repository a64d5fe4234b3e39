#include "board/TileFactory.hpp"

#include "rules/TileKind.hpp"
#include "rules/levels/TaskData.hpp"

namespace {

struct Look {
    int kind;
    const char* image = "";
    const char* burst = "";
    const char* jump = "";
    const char* movie = "";
};

constexpr Look LOOKS[] = {
    {TILE_CANDIE, "tile1", "match_animation_tile1_b", "match_animation_tile1"},
    {TILE_STAR, "tile2", "match_animation_tile2_b", "match_animation_tile2"},
    {TILE_LEAF, "tile3", "match_animation_tile3_b", "match_animation_tile3"},
    {TILE_EAG, "tile4", "match_animation_tile4_b", "match_animation_tile4"},
    {TILE_CAKE, "tile5", "match_animation_tile5_b", "match_animation_tile5"},
    {TILE_RABBIT, "tile6", "match_animation_tile6_b", "match_animation_tile6"},
    {TILE_BOW, "tile7", "match_animation_tile7_b", "match_animation_tile7"},
    {TILE_BOMB1, "bomb1", "", "", "boost_bomb_static"},
    {TILE_BOMB2, "bomb2", "", "", "booster_cross_bomb_static"},
    {TILE_BOMB3, "bomb3", "", "", "boost_colored_bomb_static"},
    {TILE_DROPDOWN, "dropDown1"},
    {TILE_CANDLE, "candle", "", "", "lilain_block"},
    {RABBIT_HAT, "bag", "", "", "rabbit_hat1"},
    {TILE_ROCK1, "rock1"},
    {TILE_ROCK2, "rock2"},
    {TILE_ROCK3, "rock3"},
    {TILE_ROCK4, "rock4"},
    {TILE_ROCK5, "rock5"},
    {SOCK_SMALL, "b_bel1"},
    {SOCK_MIDDLE, "b_bel1"},
    {SOCK_BIG, "b_bel1"},
    {TaskData::GIFT, "gift22"}, // only a goal
    {FIRECRACKER_RIGHT, "firecracker", "", "", "Candy_rocket_right"},
    {FIRECRACKER_DOWN, "firecracker", "", "", "Candy_rocket_down"},
    {FIRECRACKER_LEFT, "firecracker", "", "", "Candy_rocket_left"},
    {FIRECRACKER_UP, "firecracker", "", "", "Candy_rocket_up"},
    {SNOWMAN_PLACE, "snowmanPlace"},
    {TILE_PROPAGATOR, "propagator", "", "", "propagator"},
    {TILE_MINION, "minion", "", "", "minion_s1"},
};

constexpr Look NOTHING{};
constexpr Look SUN{TILE_STAR, "tile8_build", "match_animation_tile8_b_build", "match_animation_tile8_build"};

// By colour; the first is everything else's.
constexpr std::uint32_t LIGHTS[] = {0xffb21f, 0xf2304b, 0xffc21c, 0x4fbf30, 0x2fa8f2, 0xff7fb6, 0xb9a8f0, 0x8a4ae8};

const Look& lookOf(int kind, GameMode mode) {
    if (kind == TILE_STAR && mode == GameMode::BUILD_EVENT) return SUN;
    for (const Look& look : LOOKS) {
        if (look.kind == kind) return look;
    }
    return NOTHING;
}

} // namespace

const char* TileFactory::getTileStrByNum(int kind, GameMode mode) {
    return lookOf(kind, mode).image;
}
const char* TileFactory::getTileAnimationByNum(int kind, GameMode mode) {
    return lookOf(kind, mode).burst;
}
const char* TileFactory::getTileAnimation2ByNum(int kind, GameMode mode) {
    return lookOf(kind, mode).jump;
}
const char* TileFactory::getTileMovieByNum(int kind) {
    return lookOf(kind, GameMode::NORMAL).movie;
}
std::uint32_t TileFactory::getTileLightByNum(int kind) {
    return LIGHTS[isColor(kind) ? kind : 0];
}
