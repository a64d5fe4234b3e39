#pragma once

// Rearranges stored levels in bulk: loads all of them, keeps them in a file, mixes some and stores these under new numbers.

#include "screens/Screen.hpp"

#include <pugixml.hpp>

class TexturedButton;

class TestScreen : public Screen {
public:
    TestScreen() : Screen(ScreenNames::LEVEL_PACK) {}

    void add() override;
    std::vector<ResourceLoadLibrary> getResourcesLibraryForDownload() const override {
        return {createResourceForBack()};
    }

private:
    Ref<TexturedButton> createNewButton(const std::string& caption, std::function<void()> onTouched);
    void load();
    void saveXML();
    void shuffle();
    void saveToDB();

    Ref<TexturedButton> _saveXML, _shuffle, _saveToDB;
    int _buttonCount = 0;
    using List = std::shared_ptr<pugi::xml_document>;
    List _levels;                          // all, as they came last
    std::vector<pugi::xml_node> _shuffled; // some of those that the last mixing found …
    List _shuffledList;                    // … here
};
