#include "screens/GameBlocker.hpp"

#include "app/Application.hpp"
#include "app/Main.hpp"
#include "framework/DeviceInfo.hpp"
#include "framework/ImageUtil.hpp"
#include "screens/AppLayers.hpp"
#include "ui/Dialog.hpp"

void GameBlocker::createBlock(bool autoRemoveBlock, double blockTimeSec) {
    destroyBlock();
    _isActive = true;
    Main& main = Main::instance();
    const Ref<Container>& layer = app().layers().superDialog;

    _spinner = layer->addChild(ImageUtil::createLoopPlayMovie("adsLoading", app().uiLib()));
    _spinner->setX(main.stageWidth() / 2);
    _spinner->setScale(DeviceInfo::isPhone() ? Dialog::IPHONE_SCALE : 1);
    main.clock().add(_spinner.get());

    _backdrop = layer->addChild(ImageUtil::createSquare(app().uiAtlas(), "blackBack", 0, 0, main.stageWidth(),
                                                        main.stageHeight(), false, true));
    _backdrop->setName("blocker");
    fitStage();
    main.stage().resizeEvent.addListener(_backdrop.get(), [this] { fitStage(); });
    if (autoRemoveBlock) _timeOut = addDelayedCall(blockTimeSec, [this] { destroyBlock(); });
}

void GameBlocker::fitStage() {
    const double height = Main::instance().stageHeight();
    _backdrop->setHeight(height);
    _spinner->setY(height / 2);
}

void GameBlocker::destroyBlock() {
    _isActive = false;
    if (_timeOut) _timeOut->destroy();
    if (_backdrop) std::exchange(_backdrop, nullptr)->destroy();
    if (_spinner) std::exchange(_spinner, nullptr)->destroy();
}
