#include "friends/FbProfilePicture.hpp"

#include "app/Application.hpp"
#include "app/Main.hpp"
#include "framework/ImageUtil.hpp"
#include "platform/assets/TextureFile.hpp"
#include "platform/display/Image.hpp"
#include "platform/net/Http.hpp"

namespace {

constexpr double FRAME_PICTURE_SIZE = 130, FRAME_SIZE = 14; // for which the frames are drawn, design units
constexpr int LARGEST = 1024;                               // pixels
constexpr size_t LARGEST_FILE = 1024 * 1024;

// The middle of a picture that isn't square.
TextureRef decode(const std::string& file) {
    const auto page = pageOfPicture(file, LARGEST);
    const int width = page->width(), height = page->height(), side = std::min(width, height);
    return std::make_shared<Texture>(
        Texture{page, float((width - side) / 2), float((height - side) / 2), float(side), float(side)});
}

} // namespace

void FbProfilePicture::load(Object* owner, const std::string& address, std::function<void(const TextureRef&)> then) {
    const auto show = [then = std::move(then)](const Reply& reply) {
        TextureRef face;
        try {
            if (reply.ok()) face = decode(reply.body);
        } catch (const std::exception&) { // no picture, or a huge one
        }
        then(face);
    };
    Main::instance().http().send(owner, {.url = address, .largestReply = LARGEST_FILE}, show);
}

Ref<Container> FbProfilePicture::create(const TextureRef& face, double size, bool isFriend, bool withPointer) {
    static constexpr const char* FRAMES[2][2] = {{"FrameUserStatic", "FrameStatic2"}, {"FrameStatic", "FrameStatic3"}};
    const double scale = size / FRAME_PICTURE_SIZE;
    const auto all = make<Container>();
    const auto picture = all->addChild(make<Image>(face ? face : app().uiAtlas()->texture("defAvatar")));
    picture->setScale(adaptSize(size) / picture->texture()->width);
    const auto frame = all->addChild(ImageUtil::createStaticMovie(FRAMES[isFriend][withPointer], app().uiLib()));
    frame->setScale(scale);
    frame->setPosition(Point{-1, -1} * adaptSize(FRAME_SIZE * scale));
    all->setTouchable(false);
    return all;
}
