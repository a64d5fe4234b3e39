#pragma once

// The browser: the levels on the makers' server, ten to a page.

#include "screens/Screen.hpp"

class LevelPreview;
namespace pugi {
class xml_node;
}

class Levels : public Screen {
public:
    Levels() : Screen(ScreenNames::LEVELS) {}

    void add() override;
    std::vector<ResourceLoadLibrary> getResourcesLibraryForDownload() const override;

private:
    void request(int pageNum);
    void onLevelsLoaded(const pugi::xml_node& list);
    void createPageButtons(int count);
    void onPage(int pageNum);
    void onSelect(LevelPreview* cell);
    void onRemove(const LevelPreview& cell);

    Ref<Container> _cells, _pages, _marker;
    LevelPreview* _selected = nullptr;
    int _requested = 0; // counts the requests: only the last one's reply is shown
};
