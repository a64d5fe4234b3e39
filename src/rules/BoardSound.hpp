#pragma once

// What a board sounds like. The rules tell each sound when it is heard: a cascade of forty landings is one.
enum class BoardSound {
    match,
    bonusCreating,
    crossBombCreating,
    colorBombCreating,
    moveToBomb,
    bomb1,
    bomb2,
    colorBomb,
    blastPair, // over those of its two bombs
    swap,
    badMove,
    lockBreaking,
    wallBreaking,
    giftOpen,
    giftFinalOpen,
    present,
    candle,
    fireworksLight,
    fireworksActive,
    inSock,
    santaChimney,
    hitSnowman,
    hitSnowmachine,  // a propagator falls asleep,
    snowMachine,     // shoots,
    snowMachineWake, // and wakes up
    snowClear,       // a minion vanishes; snow melts without a sound of its own
    tileOnPlace,
    replaceFigures,
    putBonus,
    mitten,
    extraMoves,
    levelCompleted,
    count,
};

struct BoardSoundData {
    const char* name; // in the sound library; * stands for the number of the variant, from 1
    int variants = 1; // one of them is picked each time
    int coolDown = 0; // steps that it keeps silent after it was heard
};

constexpr BoardSoundData BOARD_SOUNDS[] = {
    {"Match*S", 5, 12},
    {"BonusCreatingS"},
    {"CrossBombCreatingS"},
    {"ColorBombCreatingS"},
    {"BonusCreatingS", 1, 12},
    {"BombS", 1, 20},
    {"CrossBombS", 1, 40},
    {"ColorBombS"},
    {"BlastPairS"},
    {"SwapS"},
    {"BadMoveS"},
    {"LockBreakingS"},
    {"WallBreakingS", 1, 10},
    {"GiftOpenS", 1, 12},
    {"GiftFinalOpenS", 1, 12},
    {"PresentS", 1, 8},
    {"CandleS"},
    {"FireworksLightS"},
    {"FireworksActiveS"},
    {"InSock*S", 5},
    {"SantaChimneyS"},
    {"HitSnowmanS"},
    {"HitSnowmachineS"},
    {"SnowMachineS", 1, 20},
    {"SnowMachineWakeS"},
    {"SnowClearS", 1, 20},
    {"TileOnPlace*S", 5, 10},
    {"ReplaceFiguresS"},
    {"PutBonusS"},
    {"MittenS"},
    {"ExtraMovesS"},
    {"LevelCompletedS"},
};
static_assert(sizeof BOARD_SOUNDS / sizeof BOARD_SOUNDS[0] == unsigned(BoardSound::count));
