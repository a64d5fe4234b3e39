/*
 * Binds the chest event's saved progress to its keys and puts it in order after reading. Each
 * struct has one static table of fields, made at the first call; repair() then brings lists and
 * indices back to what ChestEventManager relies on when it uses them without a check.
 */
#include "events/ChestEventData.hpp"

#include "base/Fields.hpp"

const Fields<EventLevelData>& EventLevelData::fields() {
    using D = EventLevelData;
    // The keys are part of saved games: renaming one, even the oddly spelt levelIndx, would cut
    // off the values stored under it.
    static const Fields<D> fields = Fields<D>()
                                        .add("lastPlayTime", &D::lastPlayTime)
                                        .add("playCount", &D::playCount)
                                        .add("levelIndx", &D::levelIndx)
                                        .add("isCompleted", &D::isCompleted)
                                        .add("currentScore", &D::currentScore);
    return fields;
}

const Fields<EventChestData>& EventChestData::fields() {
    using D = EventChestData;
    static const Fields<D> fields = Fields<D>().add("lastOpenTime", &D::lastOpenTime).add("chestIndx", &D::chestIndx);
    return fields;
}

const Fields<ChestEventSavableData>& ChestEventSavableData::fields() {
    using D = ChestEventSavableData;
    // Supplies the starting lists and name from the struct itself, so they aren't written twice.
    // It must stand before the table, which reads it while being built.
    static const D fresh;
    static const Fields<D> fields = Fields<D>()
                                        .add("isTipsShowed", &D::isTipsShowed)
                                        .both("levelsData", &D::levelsData, fresh.levelsData)
                                        .add("lastIterationPlay", &D::lastIterationPlay)
                                        .both("chestsData", &D::chestsData, fresh.chestsData)
                                        .both("lastPlayedEventLevelIndex", &D::lastPlayedEventLevelIndex, -1)
                                        .add("goldKeysCount", &D::goldKeysCount)
                                        .add("wasEventAutoOpened", &D::wasEventAutoOpened)
                                        .add("isEventLevelLaunched", &D::isEventLevelLaunched)
                                        .add("board1RecordId", &D::board1RecordId)
                                        .add("cloudEventId", &D::cloudEventId)
                                        .both("eventPlayerName", &D::eventPlayerName, fresh.eventPlayerName)
                                        .add("totalUserScore", &D::totalUserScore);
    return fields;
}

void ChestEventSavableData::repair() {
    const ChestEventSavableData fresh;
    // Slots 0 to 2 index these lists directly. A list of another length is therefore replaced
    // whole, and its progress goes with it.
    if (levelsData.size() != fresh.levelsData.size()) levelsData = fresh.levelsData;
    if (chestsData.size() != fresh.chestsData.size()) chestsData = fresh.chestsData;
    // Comes after the levels, whose final size is the limit: with three of them, 3 becomes -1.
    // Other negative values may stay, since lastPlayed() takes them all for none.
    if (lastPlayedEventLevelIndex >= int(levelsData.size())) lastPlayedEventLevelIndex = -1;
    goldKeysCount = std::max(goldKeysCount, 0);
    isEventLevelLaunched = false; // it ended with its run
}
