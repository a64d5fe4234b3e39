#include "devtools/editor/LevelWorkshop.hpp"

#include "app/Application.hpp"
#include "devtools/editor/EditorNotices.hpp"
#include "devtools/editor/EditorScreen.hpp"
#include "devtools/editor/EmptyScreen.hpp"
#include "devtools/editor/Levels.hpp"
#include "devtools/editor/TestLevelScreen.hpp"
#include "devtools/editor/TestScreen.hpp"
#include "player/AppData.hpp"
#include "rules/levels/LevelCheck.hpp"
#include "screens/ScreenManager.hpp"

#include <pugixml.hpp>

namespace {

LevelWorkshop* current = nullptr;

void show(Owned<Screen> screen) {
    app().screens().changeScreen(std::move(screen), false);
}

EditingLevelData newDrawing(int moves) {
    EditingLevelData drawing;
    drawing.level.num = app().data().editorLevelNum;
    drawing.level.moves = moves;
    return drawing;
}

} // namespace

LevelWorkshop::LevelWorkshop() {
    current = this;
}

LevelWorkshop& LevelWorkshop::instance() {
    if (!current) throw std::logic_error("the makers' tools haven't started");
    return *current;
}

void LevelWorkshop::onMake() {
    _server = make<DataBaseManager>();
    _drawing = newDrawing(editorMoveCount);
}

void LevelWorkshop::onDestroy() {
    _server.reset();
    if (current == this) current = nullptr;
}

const LevelData* LevelWorkshop::findListed(int num) const {
    if (levelsData.empty()) return nullptr;
    const auto found = std::ranges::find(levelsData, num, &LevelData::num);
    return found == levelsData.end() ? &levelsData.front() : &*found;
}

void LevelWorkshop::open(EditingLevelData drawing, int levelID) {
    _drawing = std::move(drawing);
    _levelID = levelID;
    ++_openedNum;
}

void LevelWorkshop::open(const LevelData& listed) {
    AppData& data = app().data();
    data.levelNum = data.editorLevelNum = listed.num;
    data.write();
    editorMoveCount = listed.moves;
    open(EditingLevelData(listed), listed.id);
}

void LevelWorkshop::createNew() {
    open(newDrawing(editorMoveCount), -1);
    edit();
}

void LevelWorkshop::edit() {
    show(make<EditorScreen>());
}

void LevelWorkshop::edit(const LevelData& listed) {
    open(listed);
    edit();
}

void LevelWorkshop::showLevels() {
    show(make<Levels>());
}

void LevelWorkshop::play(const LevelData& listed) {
    open(listed);
    play(Action<>::of<&LevelWorkshop::showLevels>(this));
}

void LevelWorkshop::play(Action<> wayBack) {
    LevelData level = _drawing.toLevel();
    std::vector<std::string> mended; // at most, numbers that contradict each other
    mendLevel(level, mended);
    if (!isPlayable(level)) return void(showNotice("It needs cells, moves and three colours"));
    app().data().levelNum = level.num;
    const LevelRun run{level.num, GameMode::TEST, std::make_shared<const LevelData>(std::move(level))};
    show(make<TestLevelScreen>(run, std::move(wayBack)));
}

void LevelWorkshop::onRemoved(int levelID) {
    if (levelID == _levelID) _levelID = -1;
}

Owned<Screen> LevelWorkshop::again(const Screen& screen) {
    if (const auto* test = dynamic_cast<const TestLevelScreen*>(&screen)) return test->again();
    if (dynamic_cast<const EditorScreen*>(&screen)) return make<EditorScreen>();
    if (dynamic_cast<const Levels*>(&screen)) return make<Levels>();
    if (dynamic_cast<const TestScreen*>(&screen)) return make<TestScreen>();
    if (dynamic_cast<const EmptyScreen*>(&screen)) return make<EmptyScreen>();
    return {};
}

void LevelWorkshop::save() {
    if (_isSaving || _savedNotice) return;
    const auto isDropDown = [](const OtherTileData& piece) { return piece.tType == ItemType::dropDown; };
    if (std::ranges::none_of(_drawing.level.otherTilesData, isDropDown)) _drawing.level.dropDownCount = 0;
    _isSaving = true;
    const auto onReply = [this, opened = _openedNum](const pugi::xml_node& reply, const std::string& problem) {
        _isSaving = false;
        if (problem.empty() && opened == _openedNum) _levelID = reply.attribute("levelId").as_int();
        _savedNotice = showNotice(problem.empty() ? SavedLevelDialog::SAVED : problem);
    };
    _server->saveLeveltoDB(this, _drawing.toLevel(), _levelID, onReply);
}
