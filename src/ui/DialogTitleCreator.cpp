#include "ui/DialogTitleCreator.hpp"

#include "app/Application.hpp"
#include "framework/ImageUtil.hpp"
#include "framework/TextUtil.hpp"
#include "platform/display/Image.hpp"

namespace {

// Design units
constexpr double TITLE_OFFSET = 272; // so much narrower than the dialog is the ribbon
constexpr int TEXT_MARGIN = 200;
constexpr int TEXT_Y = 50, HARD_TEXT_Y = 60;
constexpr double HARD_HEAD_WIDTH = 736;
constexpr int HARD_CAPTION_Y = -58, HARD_CAPTION_SIZE = 64, HARD_CAPTION_WIDTH = 400;

} // namespace

void DialogTitleCreator::create() {
    createContent();
    createTitleBackArea();
    const auto add = [this](const std::string& text, double size, double limit, double y) {
        const auto field =
            addChild(TextUtil::createTxt(text, {0, y}, {.size = size, .color = getTextColor(), .maxWidth = limit}));
        field->setX(_titleWidth / 2);
        return field;
    };
    if (isHardLevel) add(getText("hard_level"), HARD_CAPTION_SIZE, HARD_CAPTION_WIDTH, HARD_CAPTION_Y);
    const double limit = textMaxWidth >= 0 ? textMaxWidth : DeviceAdapt::deAdaptSize(_titleWidth) - TEXT_MARGIN;
    _titleTxt = add(titleText, fontSize, limit, isHardLevel ? HARD_TEXT_Y : TEXT_Y);
    content()->setPosition((dialogWidth - _titleWidth) / 2, adaptSize(positionY));
}

void DialogTitleCreator::updateTitle() {
    if (!_titleTxt) return;
    _titleTxt->setText(titleText);
    _titleTxt->alignPivot("center", "top");
}

void DialogTitleCreator::createTitleBackArea() {
    _titleWidth = ribbonWidth >= 0 ? adaptSize(ribbonWidth) : dialogWidth - adaptSize(TITLE_OFFSET);
    if (isHardLevel) {
        addChild(ImageUtil::createStaticMovie("hard_level_head", app().uiLib()))
            ->setX((_titleWidth - adaptSize(HARD_HEAD_WIDTH)) / 2);
        return;
    }
    const auto part = [this](const char* name) {
        const auto image = addChild(make<Image>(app().uiAtlas()->texture(name)));
        image->setTouchable(false);
        return image;
    };
    const auto left = part("dialogTitle_l_3"), middle = part("dialogTitle_m_3"), right = part("dialogTitle_l_3");
    middle->setX(left->width());
    middle->setWidth(_titleWidth - 2 * left->width());
    right->setScaleX(-1);
    right->setX(_titleWidth);
}
