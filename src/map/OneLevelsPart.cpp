#include "map/OneLevelsPart.hpp"

#include "app/Application.hpp"
#include "framework/DeviceAdapt.hpp"
#include "kinora/StaticMovie.hpp"
#include "map/Garland.hpp"
#include "map/LevelPackButton.hpp"
#include "player/AppData.hpp"

OneLevelsPart::OneLevelsPart(int index, const LevelPosData& places, int newLevel)
    : _index(index),
      _first(index * PatternCount + 1),
      _last(std::min(_first + PatternCount - 1, AppData::LEVEL_COUNT)),
      _done(app().data().maxDoneLevel) {
    setPosition(adaptSize(WIDTH) * index, 0);
    drawGround(places, newLevel ? newLevel - 1 : _done);
    for (int level = _first; level <= std::min(_last, _done + 1); ++level) {
        const auto button = addChild(make<LevelPackButton>(level, places.scale(), newLevel && level >= newLevel));
        button->setPosition(places.getButtonPoint(level) - position());
    }
}

// Everything that nobody can touch, as one: the garland up to the next part, and the levels that are still closed.
void OneLevelsPart::drawGround(const LevelPosData& places, int inBloom) {
    _garland = addChild(make<Container>());
    _garland->setTouchable(false);
    const auto ground = _garland->addChild(make<MeshBatch>());
    const auto draw = [&](const auto& picture) {
        if (!picture) return;
        picture->setPosition(picture->position() - position());
        ground->addMesh(*picture);
    };
    const int from = _first == 1 ? Garland::BEGIN - 1 : _first;
    const int to = _last == AppData::LEVEL_COUNT ? Garland::END : _last;
    for (int level = from; level <= to; ++level) draw(Garland::createCloud(places, level));
    for (int level = from; level <= to; ++level)
        for (auto& leaf : Garland::createGap(places, level, level <= inBloom || inBloom == AppData::LEVEL_COUNT))
            draw(leaf.image);
    for (int level = from; level <= to; ++level) draw(Garland::createBow(places, level));
    for (int level = std::max(_first, _done + 2); level <= _last; ++level) {
        const auto face = LevelPackButton::createLockedFace(level);
        face->setScale(places.scale());
        face->setPosition(places.getButtonPoint(level));
        draw(face);
    }
}

LevelPackButton* OneLevelsPart::getLevelButtonByRealNumber(int levelNum) const {
    return levelNum < _first || levelNum > std::min(_last, _done + 1)
               ? nullptr
               : static_cast<LevelPackButton*>(childAt(1 + levelNum - _first));
}
