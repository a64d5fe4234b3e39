/*
 * Offers four steps that build on each other: load, save to a file, shuffle, store. A button shows
 * only once its data is there, so saveXML() and shuffle() count on _levels, and saveToDB() on
 * _shuffled. The nodes in _shuffled are mere handles into a document, which _shuffledList keeps
 * alive even after another load has replaced _levels.
 */
#include "devtools/editor/TestScreen.hpp"

#include "devtools/editor/EditorNotices.hpp"
#include "devtools/editor/LevelWorkshop.hpp"
#include "devtools/editor/LevelsShuffler.hpp"
#include "platform/files/Files.hpp"
#include "ui/ButtonUtil.hpp"

#include <sstream>

namespace {

constexpr int FIRST_NEW = 4301; // number of the mixed levels

std::string textOf(const pugi::xml_node& node) {
    std::ostringstream text;
    node.print(text, "\t");
    return text.str();
}

std::filesystem::path newFileInDocuments() {
    const char* home = std::getenv("HOME");
    // Without HOME the file goes to the working folder, and Documents is used only if it exists.
    std::filesystem::path folder = home ? home : ".";
    if (std::filesystem::is_directory(folder / "Documents")) folder /= "Documents";
    std::filesystem::path file = folder / "levels.xml";
    // Takes the first free name, so no earlier file is overwritten: levels.xml, then levels2.xml,
    // levels3.xml.
    for (int number = 2; std::filesystem::exists(file); ++number)
        file = folder / ("levels" + std::to_string(number) + ".xml");
    return file;
}

} // namespace

void TestScreen::add() {
    Screen::add();
    createBackGround();
    createNewButton("LoadXMLVondDB", [this] { load(); });
    _saveXML = createNewButton("SaveXML", [this] { saveXML(); });
    _shuffle = createNewButton("Shuffle", [this] { shuffle(); });
    _saveToDB = createNewButton("SaveToDB", [this] { saveToDB(); });
    for (auto& button : {_saveXML, _shuffle, _saveToDB}) button->setVisible(false);
}

Ref<TexturedButton> TestScreen::createNewButton(const std::string& caption, std::function<void()> onTouched) {
    const auto button =
        addChild(ButtonUtil::createCheatButton(caption, Action<>(this, std::move(onTouched)), 0xffffff));
    button->setScale(0.7);
    // Each call moves the next button down: the third stands at 300 + 2 * 120 = 540.
    button->setPosition(adaptSize(40), adaptSize(300 + 120 * _buttonCount++));
    return button;
}

void TestScreen::load() {
    // Both stay hidden if loading fails. The button for storing is left alone, as the last mix
    // still has its own document.
    _saveXML->setVisible(false);
    _shuffle->setVisible(false);
    LevelWorkshop::instance().server().loadAllLevels(this,
                                                     [this](const pugi::xml_node& levels, const std::string& problem) {
                                                         if (!problem.empty()) return void(showNotice(problem));
                                                         // A new document, not the old one refilled, as
                                                         // _shuffled may point into that. The levels are
                                                         // copied because the node belongs to the caller.
                                                         _levels = std::make_shared<pugi::xml_document>();
                                                         _levels->append_copy(levels);
                                                         _saveXML->setVisible(true);
                                                         _shuffle->setVisible(true);
                                                     });
}

void TestScreen::saveXML() {
    const auto file = newFileInDocuments();
    try {
        // Printing an element gives no XML declaration, so it is put in front.
        Files::write(file, "<?xml version=\"1.0\" encoding=\"utf-8\"?>" + textOf(_levels->document_element()));
        showNotice(file.string());
    } catch (const std::exception& error) {
        showNotice(error.what());
    }
}

void TestScreen::shuffle() {
    using namespace LevelsShuffler;
    try {
        // If this throws, the assignment doesn't happen, and the earlier mix stays together with
        // its document.
        _shuffled = getLevelsDataShuffled(_levels->document_element(), getShuffledNumbersFromInterval());
        _shuffledList = _levels;
        _saveToDB->setVisible(true);
    } catch (const std::exception& error) {
        showNotice(error.what());
    }
}

// Each element goes as it came, but for its number.
void TestScreen::saveToDB() {
    std::vector<std::string> levels;
    for (pugi::xml_node& level : _shuffled) {
        // The size before the push is the offset, so the numbers run on without gaps: 4301, 4302,
        // 4303.
        level.attribute("num") = FIRST_NEW + int(levels.size());
        levels.push_back(textOf(level));
    }
    LevelWorkshop::instance().server().saveLevelsFromXMLToDB(FIRST_NEW, std::move(levels));
}
