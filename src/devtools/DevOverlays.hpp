#pragma once

// Long texts over the whole game: an error that was reported, and the log of the run. Each shows itself when it is made, and
// leaves after its OK.

#include "cloud/ErrorRecord.hpp"
#include "framework/View.hpp"

#include <functional>

class TextField;

class DevOverlay : public View {
public:
    EventSender<DevOverlay> goneEvent{this};

protected:
    void onMake() override;

    struct Colors {
        std::uint32_t backdrop, panel, title;
    };
    void create(Colors colors, const std::string& title, const std::string& subtitle);
    void addNewEntry(const std::string& text);
    void setEntries(const std::string& text);
    const std::string& entries() const { return _text; }
    // Places on the panel: its left edge and its distance from the bottom, design units.
    void createButton(const std::string& caption, double left, double aboveBottom, std::uint32_t color,
                      std::function<void()> onTouched);
    void hide();

    static constexpr double WIDTH = 1536, HEIGHT = 1600; // design units
    static constexpr double BUTTON_WIDTH = 320;
    static constexpr std::uint32_t OK_COLOR = 0x07a0bc;

private:
    void scroll(double lines);

    std::string _text;
    Ref<DisplayObject> _backdrop;
    Ref<Container> _panel, _window; // what shows the entries
    Ref<TextField> _entries;
};

class BugDialog : public DevOverlay {
public:
    BugDialog(ErrorRecord error, std::string description) // where the player was
        : _error(std::move(error)), _description(std::move(description)) {}

private:
    void onMake() override;

    const ErrorRecord _error;
    const std::string _description;
};

class DevLogsDialog : public DevOverlay {
public:
    struct Data {
        std::string description; // the log
        std::function<void()> onScroll, onClear,
            onLog; // all may be empty; without the last one there is no such button
    };
    explicit DevLogsDialog(Data data) : _data(std::move(data)) {}

private:
    void onMake() override;

    const Data _data;
};
