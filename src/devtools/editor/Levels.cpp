#include "devtools/editor/Levels.hpp"

#include "app/Application.hpp"
#include "app/Main.hpp"
#include "devtools/editor/EditorArt.hpp"
#include "devtools/editor/EditorNotices.hpp"
#include "devtools/editor/LevelPreview.hpp"
#include "devtools/editor/LevelWorkshop.hpp"
#include "devtools/editor/PrivateLevelPanel.hpp"
#include "devtools/editor/TextButton.hpp"
#include "player/AppData.hpp"
#include "rules/levels/XML2LevelDataParser.hpp"
#include "screens/ScreenManager.hpp"
#include "sound/MusicManager.hpp"
#include "ui/ScrollContainer.hpp"

#include <pugixml.hpp>

namespace {

constexpr int PER_PAGE = DataBaseManager::LEVELS_PER_PAGE;
constexpr int COL_COUNT = 3;
constexpr double MARGIN_X = 70, MARGIN_Y = 100, ITEM_SIZE_X = 480, ITEM_SIZE_Y = 380; // design units, as all here
constexpr int BUTTONS_IN_ROW = 15;
constexpr double PAGES_X = 16, PAGES_HEIGHT = 430;

LevelWorkshop& workshop() {
    return LevelWorkshop::instance();
}

int currentPage() {
    return (workshop().startLevelNumFromLevels - 1) / PER_PAGE + 1;
}

Point placeOfPage(int pageNum) {
    const int index = pageNum - 1;
    return Point{double(index % BUTTONS_IN_ROW), double(index / BUTTONS_IN_ROW)} * LevelsTextButton::SIZE;
}

// Drafts may be anything: what had to be mended in them is no error.
LevelData readLevel(const pugi::xml_node& entry) {
    std::vector<std::string> mended;
    LevelData level = XML2LevelDataParser::parseLevel(entry.child("level"), mended);
    level.id = entry.attribute("levelId").as_int();
    level.author = entry.attribute("author").value();
    level.completedByUser = entry.attribute("completedByUser").as_int();
    level.completedTotal = entry.attribute("totalCompleted").as_int();
    return level;
}

} // namespace

std::vector<ResourceLoadLibrary> Levels::getResourcesLibraryForDownload() const {
    return {createResourceForBack(), createResourceForEditor()};
}

void Levels::add() {
    Screen::add();
    createBackGround();
    _cells = addChild(make<Container>());
    request(currentPage());
    app().mus().playLoop("GamePlayS");
}

void Levels::request(int pageNum) {
    _selected = nullptr;
    _cells->destroyChildren();
    workshop().server().loadLevelsFromDB(
        this, pageNum, [this, request = ++_requested](const pugi::xml_node& list, const std::string& problem) {
            if (request != _requested) return;
            problem.empty() ? onLevelsLoaded(list) : void(showNotice(problem));
        });
}

void Levels::onLevelsLoaded(const pugi::xml_node& list) {
    if (!_pages) createPageButtons(list.attribute("count").as_int() / PER_PAGE + 1);
    auto& levels = workshop().levelsData;
    levels.clear();
    for (const pugi::xml_node& entry : list.children("levelVal")) levels.push_back(readLevel(entry));
    for (int i = 0; i < int(levels.size()); ++i) {
        const Point place{MARGIN_X + i % COL_COUNT * ITEM_SIZE_X, MARGIN_Y + i / COL_COUNT * ITEM_SIZE_Y};
        const auto cell = _cells->addChild(make<LevelPreview>(levels[i], place));
        cell->selectEvent.addListener(this, [this](LevelPreview* cell) { onSelect(cell); });
        cell->playEvent.addListener(this, [](LevelPreview* cell) { workshop().play(cell->levelData); });
        cell->editEvent.addListener(this, [](LevelPreview* cell) { workshop().edit(cell->levelData); });
        cell->removeEvent.addListener(this, [this](LevelPreview* cell) { onRemove(*cell); });
    }
}

void Levels::createPageButtons(int count) {
    const Main& main = Main::instance();
    const Point size{main.stageWidth(), adaptSize(PAGES_HEIGHT)};
    const auto list = addChild(make<ScrollContainer>(size));
    list->setClip(Rect{0, 0, size.x, size.y});
    list->setPosition(adaptSize(PAGES_X), main.stageHeight() - size.y);
    _pages = list;
    for (int page = 1; page <= count; ++page)
        list->inside().addChild(
            make<LevelsTextButton>(page, placeOfPage(page), Action<>(this, [this, page] { onPage(page); })));
    _marker =
        list->inside().addChild(createFrame({0, 0, LevelsTextButton::SIZE, LevelsTextButton::SIZE}, "editorFrame2"));
    _marker->setPosition(placeOfPage(currentPage()) * DeviceAdapt::multiply());
    list->setInsideSize({size.x, placeOfPage(count).y * DeviceAdapt::multiply() + adaptSize(LevelsTextButton::SIZE)});
    list->scrollTo({0, _marker->y()});

    const auto panel = addChild(make<PrivateLevelPanel>(Point{900, 0}));
    panel->changeEvent.addListener(this, [] {
        workshop().startLevelNumFromLevels = 1;
        app().screens().changeScreen(make<Levels>());
    });
}

void Levels::onPage(int pageNum) {
    workshop().startLevelNumFromLevels = PER_PAGE * (pageNum - 1) + 1;
    _marker->setPosition(placeOfPage(pageNum) * DeviceAdapt::multiply());
    request(pageNum);
}

void Levels::onSelect(LevelPreview* cell) {
    LevelPreview* before = std::exchange(_selected, nullptr);
    if (before) before->destroyEditButtons();
    if (before == cell) return;
    _selected = cell;
    cell->createEditButtons();
}

void Levels::onRemove(const LevelPreview& cell) {
    auto question = make<RemoveLevelDialog>();
    question->yesSelectedEvent.addListener(this, [this, id = cell.levelData.id] {
        workshop().server().removeLevelFromDB(this, id, [id](const pugi::xml_node&, const std::string& problem) {
            if (!problem.empty()) return void(showNotice(problem));
            workshop().onRemoved(id);
            app().screens().changeScreen(make<Levels>());
        });
    });
    addDialog(std::move(question));
}
