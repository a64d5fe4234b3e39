/*
 * Shows the isPrivateLevels setting as a check box whose inner image is the tick. A touch flips
 * the setting, writes it and updates the tick before changeEvent goes out, so listeners find the
 * new value in the app data.
 */
#include "devtools/editor/PrivateLevelPanel.hpp"

#include "app/Application.hpp"
#include "devtools/editor/EditorArt.hpp"
#include "framework/DeviceAdapt.hpp"
#include "framework/TextUtil.hpp"
#include "platform/display/Image.hpp"
#include "player/AppData.hpp"
#include "ui/TouchButton.hpp"

PrivateLevelPanel::PrivateLevelPanel(Point pos) {
    setPosition(pos * DeviceAdapt::multiply());
    addChild(TextUtil::createTxt("private", {70, 4}, {.size = 30}));
    const auto box = addChild(make<TouchButton>("checkFrame1", "checkFrame2", TouchButton::inStageUnits(Point{20, 60}),
                                                Action<>::of<&PrivateLevelPanel::onTouch>(this), editorAtlas(), false));
    box->setName("private");
    box->setScale(2);
    _tick = box->innerImage;
    _tick->setVisible(app().data().isPrivateLevels);
}

void PrivateLevelPanel::onTouch() {
    AppData& data = app().data();
    // Any value but 0 counts as on and turns to 0.
    data.isPrivateLevels = data.isPrivateLevels ? 0 : 1;
    data.write();
    _tick->setVisible(data.isPrivateLevels);
    changeEvent.dispatch();
}
