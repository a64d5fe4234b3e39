/*
 * Builds the stack of layers that the level is drawn in and places those that belong to the board.
 */
#include "board/LevelLayers.hpp"

LevelLayers::LevelLayers(Container& root, double blockSize) : blockSize(blockSize), container(make<Container>()) {
    root.addChild(container);
    const auto layer = [this]<class T>(Ref<T>& layer, const char* name) {
        layer = container->addChild(make<T>());
        layer->setName(name);
    };
    // Each layer is added in front of the one before, so the order of these calls decides what
    // covers what.
    layer(frame, "frame");
    layer(tileBack, "tileBack");
    layer(gift, "gift");
    layer(snow, "snow");
    layer(tile, "tile");
    layer(effect, "effect");
    layer(gameMenu, "gameMenu");
    layer(score, "score");
    layer(shuffling, "shuffling");
    layer(bomb, "bomb");
}

void LevelLayers::place(Point board, double scale) {
    // gameMenu and shuffling are left out and keep their own place and scale.
    for (DisplayObject* layer : std::initializer_list<DisplayObject*>{
             frame.get(), tileBack.get(), gift.get(), snow.get(), tile.get(), effect.get(), score.get(), bomb.get()}) {
        layer->setPosition(board);
        layer->setScale(scale);
    }
}
