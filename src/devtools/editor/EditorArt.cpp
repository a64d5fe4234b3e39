/*
 * Names the pictures that the level tools load, fetches their atlas from the current screen and
 * builds hollow frames out of it.
 */
#include "devtools/editor/EditorArt.hpp"

#include "app/Application.hpp"
#include "framework/ImageUtil.hpp"
#include "platform/assets/AssetManager.hpp"
#include "screens/ScreenManager.hpp"

ResourceLoadLibrary createResourceForEditor() {
    return {"assets/{0}x/editor", {}, {}};
}

AtlasRef editorAtlas() {
    return app().screens().assets().assetManager().atlas("editor");
}

Ref<Container> createFrame(Rect area, const char* picture) {
    constexpr double THICK = 6;
    const auto frame = make<Container>();
    frame->setTouchable(false);
    const auto bar = [&](double x, double y, double width, double height) {
        frame->addChild(ImageUtil::createSquare(editorAtlas(), picture, area.x + x, area.y + y, width, height));
    };
    bar(0, 0, area.width, THICK);
    bar(0, area.height - THICK, area.width, THICK);
    // The side bars fit between the upper and the lower one, so no corner is drawn twice: an area
    // 100 high gets side bars of 88.
    bar(0, THICK, THICK, area.height - 2 * THICK);
    bar(area.width - THICK, THICK, THICK, area.height - 2 * THICK);
    return frame;
}
