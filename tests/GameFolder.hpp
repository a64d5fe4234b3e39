#pragma once

extern const char* const GAME_FOLDER; // of the built game, with its assets/
