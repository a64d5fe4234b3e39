#include "events/LevelUpData.hpp"

#include "base/Fields.hpp"

const Fields<LevelUpData>& LevelUpData::fields() {
    using D = LevelUpData;
    static const D fresh;
    static const Fields<D> fields = Fields<D>()
                                        .both("levelStartNum", &D::levelStartNum, fresh.levelStartNum)
                                        .both("chestState", &D::chestState, fresh.chestState)
                                        .add("chestLevel", &D::chestLevel)
                                        .add("keyLevel", &D::keyLevel)
                                        .both("chestOpenTime", &D::chestOpenTime, fresh.chestOpenTime)
                                        .both("keyShowTime", &D::keyShowTime, fresh.keyShowTime)
                                        .both("keyStartRestoreTime", &D::keyStartRestoreTime, fresh.keyStartRestoreTime)
                                        .add("welcomeShowed", &D::welcomeShowed)
                                        .both("prizeSetID", &D::prizeSetID, fresh.prizeSetID);
    return fields;
}
