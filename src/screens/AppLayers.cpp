#include "screens/AppLayers.hpp"

namespace {
constexpr double MAX_ALPHA = 0.999;

Ref<Container> layerOn(Container& root, const char* name) {
    const auto layer = root.addChild(make<Container>());
    layer->setName(name);
    return layer;
}
} // namespace

AppLayers::AppLayers(Container& root)
    : screen(layerOn(root, "screen")),
      dialog(layerOn(root, "dialog")),
      diamonds(layerOn(root, "diamonds")),
      gate(layerOn(root, "gates")),
      cheat(layerOn(root, "cheat")),
      superDialog(layerOn(root, "superDialog")) {
    root.setAlpha(MAX_ALPHA);
}
