#include "screens/GameBlocker.hpp"

#include "app/Application.hpp"
#include "app/Main.hpp"
#include "framework/DeviceInfo.hpp"
#include "framework/ImageUtil.hpp"
#include "screens/AppLayers.hpp"
#include "ui/Dialog.hpp"

void GameBlock::end() {
    const Link<GameBlocker> blocker = std::exchange(_blocker, {});
    if (blocker && --blocker->_count == 0) blocker->uncover();
}

Owned<GameBlock> GameBlocker::createBlock(bool autoRemoveBlock, double blockTimeSec) {
    auto block = make<GameBlock>(*this);
    if (_count++ == 0) cover();
    if (autoRemoveBlock) block->addDelayedCall(blockTimeSec, [block = block.get()] { block->end(); });
    return block;
}

void GameBlocker::cover() {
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
}

void GameBlocker::fitStage() {
    const double height = Main::instance().stageHeight();
    _backdrop->setHeight(height);
    _spinner->setY(height / 2);
}

void GameBlocker::uncover() {
    if (_backdrop) std::exchange(_backdrop, nullptr)->destroy();
    if (_spinner) std::exchange(_spinner, nullptr)->destroy();
}
