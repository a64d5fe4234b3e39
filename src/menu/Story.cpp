#include "menu/Story.hpp"

#include "app/Application.hpp"
#include "app/Main.hpp"
#include "framework/DeviceInfo.hpp"
#include "framework/ImageUtil.hpp"
#include "platform/assets/AssetManager.hpp"
#include "play/GameModes.hpp"
#include "player/AppData.hpp"
#include "screens/ScreenManager.hpp"
#include "services/Banner.hpp"
#include "sound/SoundManager.hpp"
#include "ui/ButtonUtil.hpp"

namespace {
constexpr const char* NAME = "story"; // of the atlas and of the library
constexpr int PARTS = 12;
constexpr double MOVIE_WIDTH = 1536, MOVIE_HEIGHT = 2233;
constexpr double DRAWN_HEIGHT = 3580; // there is more landscape above and below
constexpr double MARGIN = 60;         // of the buttons
constexpr double FRAME_RATE = 76;     // drawn for 60, told a little quicker
} // namespace

Story::Story(Ways::StoryExit exit) : Screen(ScreenNames::STORY_SCREEN), _exit(exit) {}

std::vector<ResourceLoadLibrary> Story::getResourcesLibraryForDownload() const {
    return {{"assets/{0}x/story", {}, {{"assets/story/story.json", NAME, NAME}}}};
}

void Story::add() {
    Screen::add();
    app().data().needShowStory = false;
    app().data().write();
    if (_exit == Ways::StoryExit::level) Banner::hide(); // the first time nothing disturbs it

    _back = addChild(ImageUtil::createNewImage(app().screens().assets().assetManager().atlas(NAME), "bg_el1"));
    _layerMovie = addChild(make<Container>());
    startNextPart();
    createButtons();
    onResize();
}

void Story::onResize() {
    const Main& main = Main::instance();
    _back->setWidth(main.stageWidth() * 1.05);
    _back->setHeight(main.stageHeight() * 1.05);

    const double height = main.stageHeight() - DeviceInfo::safeZoneTop() - bannerHeight();
    const double toEnds = 2 * main.stageHeight() - height; // twice the way from the movie's middle to the lower end
    const double scale = std::max(std::min(1.0, height / adaptSize(MOVIE_HEIGHT)), toEnds / adaptSize(DRAWN_HEIGHT));
    _layerMovie->setScale(scale);
    _layerMovie->setPosition((main.stageWidth() - adaptSize(MOVIE_WIDTH) * scale) / 2,
                             (height - adaptSize(MOVIE_HEIGHT) * scale) / 2);
    _tapAnywhere->setHeight(main.stageHeight());
    updateButtonsPos();
}

void Story::step() {
    Screen::step();
    isHaveActiveDialogs() ? _currentMovie->stop() : _currentMovie->play(); // it waits for whoever wants to leave
}

void Story::startNextPart() {
    if (++_animNum > PARTS) { // the last one stays
        _currentMovie->goTo(Timeline::LAST_FRAME).stop();
        _btnSkip->setVisible(false);
        tweenLive(_btnNext); // it waits for a tap
        return;
    }
    if (_currentMovie) _currentMovie->destroy();
    _currentMovie = ImageUtil::createOnePlayMovie("story_animation" + std::to_string(_animNum),
                                                  app().screens().assets().getKinoraLibraryByName(NAME), {}, false,
                                                  Action<>::of<&Story::startNextPart>(this));
    _currentMovie->setFrameRate(FRAME_RATE);
    _currentMovie->labelPassed.addListener(this, [](Timeline*, const std::string& label) { // each names a sound
        if (label != Timeline::FIRST_FRAME && label != Timeline::LAST_FRAME) app().snd().playSound(label);
    });
    _layerMovie->addChild(_currentMovie);
    Main::instance().clock().add(_currentMovie.get());
}

void Story::createButtons() {
    _tapAnywhere = addChild(ButtonUtil::createInvisibleButton(Action<>::of<&Story::onNext>(this)));
    const LibraryKinora& library = app().screens().assets().getKinoraLibraryByName(NAME);
    const auto create = [&](const char* movie, Action<> action) {
        const auto picture = ImageUtil::createStaticMovie(movie, library, {}, true);
        picture->alignPivot();
        const auto button = addChild(ButtonUtil::createDisplayObjectsButton(picture, nullptr, {}, action, false));
        button->setName(movie);
        return button;
    };
    _btnNext = create("btn_next", Action<>::of<&Story::onNext>(this));
    _btnSkip = create("btn_skip", Action<>::of<&Story::onSkip>(this));
    _btnSkip->setVisible(_exit != Ways::StoryExit::level);
}

void Story::updateButtonsPos() {
    const Main& main = Main::instance();
    const double margin = adaptSize(MARGIN);
    const double y = main.stageHeight() - _btnNext->height() / 2 - margin - bannerHeight();
    _btnNext->setPosition(main.stageWidth() - _btnNext->width() / 2 - margin, y);
    _btnSkip->setPosition(_btnSkip->width() / 2 + margin, y);
}

void Story::onNext() {
    app().snd().playSound("ClickS");
    if (_animNum <= PARTS)
        startNextPart();
    else
        leave();
}

void Story::onSkip() {
    app().snd().playSound("ClickS");
    leave();
}

void Story::leave() {
    switch (_exit) {
    case Ways::StoryExit::level:
        Banner::show();
        Ways::toLevel(GameModes::onMap(1));
        break;
    case Ways::StoryExit::levelPack: Ways::toMap(); break;
    case Ways::StoryExit::menu: Ways::toMenu(); break;
    }
}
