/*
 * Stretches one atlas picture over the stage when made and again at each resizeEvent, starting at
 * alpha 0 and taking touches.
 */
#include "ui/Shade.hpp"

#include "app/Application.hpp"
#include "app/Main.hpp"

Shade::Shade(const char* textureName) : Image(app().uiAtlas()->texture(textureName)) {}

void Shade::onMake() {
    Image::onMake();
    setAlpha(0);
    setTouchable(true);
    fit();
    Main::instance().stage().resizeEvent.addListener<&Shade::fit>(this);
}

void Shade::fit() {
    setWidth(Main::instance().stageWidth());
    setHeight(Main::instance().stageHeight());
}
