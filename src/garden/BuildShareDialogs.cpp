#include "garden/BuildShareDialogs.hpp"

#include "app/Application.hpp"
#include "app/Launch.hpp"
#include "app/Main.hpp"
#include "cloud/ParseLog.hpp"
#include "events/BuildEventUpgradeObjectsConfig.hpp"
#include "framework/ImageUtil.hpp"
#include "platform/assets/TextureFile.hpp"
#include "platform/display/Image.hpp"
#include "platform/services/Services.hpp"
#include "screens/GameBlocker.hpp"
#include "sound/SoundManager.hpp"
#include "ui/FeatureButtons.hpp"

#include <numbers>

namespace {
constexpr const char* HASHTAG = "#Florim_vostrel";
constexpr double CARD_TOP = 100, BUTTON_BELOW = 140; // design units

Share& network() {
    return *Main::instance().services().share;
}
} // namespace

void BuildShareDialog::onMake() {
    constexpr double WIDTH = 0.8; // of the stage's
    Dialog::onMake();
    const auto read = [file = Main::instance().launch().install / "assets/4x" / (_card + ".tex")] {
        return readTexture(file, DeviceAdapt::scaleFactor() == 2);
    };
    _pixels = read();
    const double width = DeviceAdapt::deAdaptSize(WIDTH * Main::instance().stageWidth());
    const double height = width * _pixels.height / _pixels.width;
    setSize(width, height);
    createBlackBack();
    createPanel();
    const auto page = std::make_shared<TexturePage>(_pixels.width, _pixels.height, read);
    _image = _panel->addChild(make<Image>(Texture::whole(page)));
    _image->alignPivot();
    _image->setWidth(adaptSize(width));
    _image->setScaleY(_image->scaleX());
    _image->setPosition(Point{width / 2, CARD_TOP + height / 2} * DeviceAdapt::multiply());
    if (network().isSupported())
        _shareButton = addButton("share", {width / 2, CARD_TOP + height + BUTTON_BELOW},
                                 FeatureButtons::createFacebookTextButton(
                                     {}, getText("share"), Action<>::of<&BuildShareDialog::onShare>(this), 400));
    const auto close = Action<>(this, [this] { onClose(); });
    createCloseButton(close);
    _closeBtn->setPosition(_closeBtn->position() + Point{adaptSize(16), adaptSize(CARD_TOP + 18)});
    present(close, adaptSize(_shareButton ? CARD_TOP + BUTTON_BELOW : CARD_TOP));
}

void BuildShareDialog::tweenDialog() {
    constexpr double FLIGHT = 0.8, SHOW = 0.5, AWAY = 1500; // seconds; design units
    app().snd().playSound("SharePhotoS");
    const Point place = _image->position(), away = Point{-AWAY, AWAY} * DeviceAdapt::multiply();
    const double scale = _image->scaleX();
    _image->setPosition(place + away);
    _image->setScale(0);
    _image->setRotation(-2 * std::numbers::pi);
    clock()
        .tween(_image.get(), FLIGHT, Ease::out)
        .moveTo(place.x, place.y)
        .scaleTo(scale)
        .to(Property::rotation, 0)
        .onComplete(this, [this] { onDialogShowEnd(); });
    _closeBtn->setAlpha(0);
    clock().tween(_closeBtn.get(), SHOW).delay(FLIGHT).fadeTo(1);
    if (!_shareButton) return;
    _shareButton->setAlpha(0);
    clock().tween(_shareButton.get(), SHOW, Ease::outBack).delay(FLIGHT).fadeTo(1);
}

void BuildShareDialog::onShare() {
    constexpr double OPENS_WITHIN = 2; // seconds, the network's own window
    app().snd().playSound("ClickS");
    const bool isWhole = _card == BuildEventUpgradeObjectsConfig::FinalShareImageName;
    ParseLog::logDialogsShowing(isWhole ? "All" : _card, "DecorShare");
    _block = app().get<GameBlocker>().createBlock(true, OPENS_WITHIN); // it may never answer
    network().photo(this, _pixels, HASHTAG, [this](Outcome outcome) {
        if (outcome == Outcome::done) onRemove(); // at once
    });
}

void BuildShareLockedDialog::onMake() {
    constexpr double WIDTH = 946;
    BuildBaseDialog::onMake();
    const auto close = Action<>(this, [this] { onClose(); });
    createFrame("cf_dialog_bg_emerald_share_mc1", WIDTH, 816);
    addText(getText("decorating_decor_not_finish"), {WIDTH / 2, 236},
            {.size = 64, .color = 0xba5735, .maxWidth = 720, .vertical = "center"});
    addButton("BTN_OK", {WIDTH / 2, 570}, largeButton(ButtonImagesData::GREEN, 440), close);
    createCloseButton(close);
    present(close);
}
