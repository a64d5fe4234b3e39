/*
 * Holds the game's path, from FOLDER, which the build must define.
 */
#include "GameFolder.hpp"

const char* const GAME_FOLDER = FOLDER;
