#pragma once

// The ribbon with the title across the top of a dialog's panel, or the head of a hard level's.
// Set what it needs, call create(), add its content to the panel.

#include "framework/View.hpp"
#include "platform/display/TextField.hpp"

class DialogTitleCreator : public View {
public:
    std::string titleText = "ERROR_TTTLE_NOT_SETTED";
    double dialogWidth = 0;  // stage units
    double ribbonWidth = -1; // design units; -1: a little narrower than the dialog
    bool isHardLevel = false;
    int fontSize = 84;
    int positionY = -56;   // in the panel, design units
    int textMaxWidth = -1; // design units; -1: as wide as the ribbon allows

    void create();
    void updateTitle(); // after titleText has changed
    const Ref<TextField>& titleTextField() const { return _titleTxt; }

protected:
    virtual std::uint32_t getTextColor() const { return isHardLevel ? 0xffffff : 0x0066a6; }
    virtual void createTitleBackArea(); // the back, and its width

    double _titleWidth = 0; // stage units; the texts stand in its middle

private:
    Ref<TextField> _titleTxt;
};
