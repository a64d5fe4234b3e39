#include "cloud/CloudRecords.hpp"

#include "base/Fields.hpp"

const Fields<CloudPointer>& CloudPointer::fields() {
    static const Fields<CloudPointer> fields = Fields<CloudPointer>().add("objectId", &CloudPointer::objectId);
    return fields;
}

const Fields<PlayerRecord>& PlayerRecord::fields() {
    using R = PlayerRecord;
    static const Fields<R> fields = Fields<R>()
                                        .add("objectId", &R::objectId)
                                        .add("createdAt", &R::createdAt)
                                        .add("updatedAt", &R::updatedAt)
                                        .add("maxDoneLevel", &R::maxDoneLevel)
                                        .add("newDiamonds", &R::newDiamonds)
                                        .add("diamonds", &R::diamonds)
                                        .add("fbId", &R::fbId)
                                        .add("fbActive", &R::fbActive)
                                        .add("appleUID", &R::appleUID)
                                        .add("isPaid", &R::isPaid)
                                        .add("fbReward", &R::fbReward)
                                        .add("version", &R::version)
                                        .add("iOS", &R::iOS)
                                        .add("android", &R::android)
                                        .add("extraB1", &R::extraB1)
                                        .add("extraB2", &R::extraB2)
                                        .add("extraB3", &R::extraB3)
                                        .add("extraB4", &R::extraB4)
                                        .add("sessionsCount", &R::sessionsCount)
                                        .add("IAPs", &R::IAPs);
    return fields;
}

const Fields<DeviceRecord>& DeviceRecord::fields() {
    static const Fields<DeviceRecord> fields =
        Fields<DeviceRecord>().add("objectId", &DeviceRecord::objectId).add("playerId", &DeviceRecord::playerId);
    return fields;
}

const Fields<LevelRecord>& LevelRecord::fields() {
    static const Fields<LevelRecord> fields = Fields<LevelRecord>()
                                                  .add("objectId", &LevelRecord::objectId)
                                                  .both("num", &LevelRecord::num, -1)
                                                  .add("score", &LevelRecord::score)
                                                  .add("stars", &LevelRecord::stars);
    return fields;
}

const Fields<FriendScoreRecord>& FriendScoreRecord::fields() {
    using R = FriendScoreRecord;
    static const Fields<R> fields =
        Fields<R>().add("objectId", &R::objectId).add("score", &R::score).add("playerId", &R::playerId);
    return fields;
}
