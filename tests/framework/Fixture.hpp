#pragma once

// The program without the game: an empty stage, on which views, texts and clocks work.

#include "app/Launch.hpp"
#include "app/Main.hpp"
#include "framework/DeviceAdapt.hpp"
#include "platform/display/Font.hpp"
#include "platform/display/Image.hpp"
#include "platform/files/TemporaryFolder.hpp"

#include <fstream>
#include <gtest/gtest.h>

struct FrameworkTest : testing::Test {
    FrameworkTest() { start(768, 1365); }
    ~FrameworkTest() override {
        owner.reset();
        main.reset();
        Object::freeDestroyed();
        EXPECT_EQ(Object::count, 0);
    }

    // Up to a height of 1400 the scale factor is 2, above it 4. The letters a and b of the font "plain" are 40 and 20
    // design units wide at size 72, 36 high and stand 18 below the top of their line.
    void start(int width, int height) {
        main.reset();
        main = make<Main>(Launch{.width = width,
                                 .height = height,
                                 .install = folder,
                                 .data = folder / "player",
                                 .isHidden = true,
                                 .hasPictures = false,
                                 .hasGame = false});
        page = std::make_shared<TexturePage>(256, 256, [] { return Pixels{}; });
        const std::string font = R"(<font><info size="72"/><common lineHeight="72"/><chars>
            <char id="97" x="0" y="0" width="40" height="36" xoffset="0" yoffset="18" xadvance="40"/>
            <char id="98" x="40" y="0" width="20" height="36" xoffset="0" yoffset="18" xadvance="20"/></chars></font>)";
        Font::add("plain", std::make_shared<BitmapFont>(font, Texture::whole(page), DeviceAdapt::multiply()));
    }
    void steps(int n) {
        while (n--) main->step();
    }
    Ref<Image> picture(float width, float height) {
        return make<Image>(std::make_shared<Texture>(Texture{page, 0, 0, width, height}));
    }
    void write(const std::string& path, const std::string& content) {
        std::filesystem::create_directories((folder / path).parent_path());
        std::ofstream(folder / path, std::ios::binary) << content;
    }

    struct Someone : Object {};

    TemporaryFolder folder;
    Owned<Main> main;
    Owned<Someone> owner = make<Someone>();
    std::shared_ptr<TexturePage> page;
};
