#include "devtools/DevOverlays.hpp"

#include "app/Application.hpp"
#include "app/Config.hpp"
#include "app/Main.hpp"
#include "devtools/BuildFacts.hpp"
#include "devtools/Plate.hpp"
#include "framework/TextUtil.hpp"
#include "platform/window/Window.hpp"
#include "player/AppData.hpp"
#include "ui/TouchButton.hpp"

namespace {

constexpr double TIME = 0.5; // seconds
constexpr double BACKDROP_ALPHA = 0.7;
// Design units
constexpr double BUTTON_HEIGHT = 120, GAP = 30;
constexpr double TITLE_Y = 10, SUBTITLE_Y = 100, ENTRIES_Y = 160, LINE = 34;

TextStyle plain(double size, std::uint32_t color, const char* horizontal = "center") {
    return {.size = size, .color = color, .horizontal = horizontal, .font = TextUtil::SANS};
}

std::string orNone(const std::string& text) {
    return text.empty() ? "none" : text;
}

} // namespace

void DevOverlay::onMake() {
    createContent(&Main::instance().root()); // above all layers
    content()->setName("devOverlay");
    Main::instance().window().wheelEvent.addListener(this, [this](Window*, double lines) { scroll(lines); });
}

void DevOverlay::create(Colors colors, const std::string& title, const std::string& subtitle) {
    const Main& main = Main::instance();
    _backdrop = addChild(createPlate({WIDTH, DeviceAdapt::deAdaptSize(main.stageHeight())}, colors.backdrop));
    _backdrop->setAlpha(0);
    _panel = addChild(make<Container>());
    _panel->addChild(createPlate({WIDTH, HEIGHT}, colors.panel));
    _panel->addChild(TextUtil::createTxt(title, {WIDTH / 2, TITLE_Y}, plain(60, colors.title)));
    _panel->addChild(TextUtil::createTxt(subtitle, {WIDTH / 2, SUBTITLE_Y}, plain(40, colors.title)));
    _window = _panel->addChild(make<Container>());
    _window->setPosition(adaptSize(10), adaptSize(ENTRIES_Y));
    _window->setClip(Rect{0, 0, adaptSize(WIDTH - 20), adaptSize(HEIGHT - ENTRIES_Y - BUTTON_HEIGHT - GAP)});
    _entries = _window->addChild(TextUtil::createTxt("", {}, plain(28, 0xffffff, "left")));
    _entries->setBox(adaptSize(WIDTH - 40), 0, TextField::Fit::grow);

    Clock& clock = Main::instance().clock();
    clock.tween(_backdrop.get(), TIME).fadeTo(BACKDROP_ALPHA);
    _panel->setY(-adaptSize(HEIGHT));
    clock.tween(_panel.get(), TIME, Ease::outBack).to(Property::y, (main.stageHeight() - adaptSize(HEIGHT)) / 2);
}

void DevOverlay::setEntries(const std::string& text) {
    _text = text;
    _entries->setText(text);
    _entries->setY(0);
}

void DevOverlay::addNewEntry(const std::string& text) {
    setEntries(_text.empty() ? text : _text + "\n• " + text);
}

void DevOverlay::scroll(double lines) {
    const double room = _window->clip()->height - _entries->height();
    _entries->setY(std::clamp(_entries->y() + adaptSize(3 * LINE * lines), std::min(room, 0.), 0.));
}

void DevOverlay::createButton(const std::string& caption, double left, double aboveBottom, std::uint32_t color,
                              std::function<void()> onTouched) {
    const Point place{left, HEIGHT - aboveBottom - BUTTON_HEIGHT};
    const auto button = _panel->addChild(
        make<TouchButton>("", "", TouchButton::inStageUnits(place), Action<>(this, std::move(onTouched))));
    button->setName(caption);
    button->addChild(createPlate({BUTTON_WIDTH, BUTTON_HEIGHT}, color, 50));
    TextStyle style = plain(60, 0xffffff);
    style.vertical = "center";
    button->addChild(TextUtil::createTxt(caption, {BUTTON_WIDTH / 2, BUTTON_HEIGHT / 2}, style));
}

void DevOverlay::hide() {
    _panel->setTouchable(false);
    Clock& clock = Main::instance().clock();
    clock.removeTweens(_panel.get());
    clock.removeTweens(_backdrop.get());
    clock.tween(_backdrop.get(), TIME).fadeTo(0);
    clock.tween(_panel.get(), TIME, Ease::inBack)
        .to(Property::y, Main::instance().stageHeight())
        .onComplete(this, [this] { goneEvent.dispatch(); });
}

void BugDialog::onMake() {
    DevOverlay::onMake();
    create({.backdrop = 0x770000, .panel = 0x330011, .title = 0xff4444}, "You've got Exception",
           "Log was sent to us. We're fixing it...");
    const std::string entries[][2] = {
        {"built by: ", BuildFacts::machine()},
        {"build date: ", BuildFacts::localText(BuildFacts::date().value_or(TimeUtils::now()))},
        {"playerId: ", orNone(app().data().playerId)},
        {"errorId: ", _error.id == ErrorRecord::NO_ID ? "none" : std::to_string(_error.id)},
        {"name: ", orNone(_error.name)},
        {"message: ", _error.message},
        {"description: ", orNone(_description)},
        {"stacktrace: ", orNone(_error.stack)}};
    addNewEntry("version: " + std::to_string(Config::CONFIG.version));
    for (const auto& [name, value] : entries) {
        std::string text = name + value;
        constexpr std::string_view CALL = "at ", MARKED = "•at_"; // so that each step of a trace stands out
        for (size_t i = 0; (i = text.find(CALL, i)) != std::string::npos; i += MARKED.size())
            text.replace(i, CALL.size(), MARKED);
        std::ranges::replace(text, '\t', ' ');
        addNewEntry(text);
    }
    createButton("OK", (WIDTH - BUTTON_WIDTH) / 2, 20, OK_COLOR, [this] { hide(); });
}

void DevLogsDialog::onMake() {
    constexpr std::uint32_t COLOR = 0x8d4f6c;
    DevOverlay::onMake();
    const std::string machine = BuildFacts::machine();
    create({.backdrop = 0x000077, .panel = 0x15253f, .title = 0x5588ff},
           "build by " + (machine.empty() ? "Anonim" : machine),
           "build date: " + BuildFacts::localText(BuildFacts::date().value_or(TimeUtils::now())));
    addNewEntry(_data.description);
    const double ok = WIDTH / 2 - BUTTON_WIDTH, pitch = BUTTON_WIDTH + GAP;
    createButton("OK", ok, 0, OK_COLOR, [this] { hide(); });
    createButton("scroll", ok + pitch, 0, COLOR, [this] {
        if (const size_t end = entries().find('\n'); end != std::string::npos) setEntries(entries().substr(end + 1));
        if (_data.onScroll) _data.onScroll();
    });
    createButton("clear", ok + 2 * pitch, 0, COLOR, [this] {
        setEntries("");
        if (_data.onClear) _data.onClear();
    });
    if (!_data.onLog) return;
    createButton("log", ok - pitch, 0, COLOR, [this] {
        _data.onLog();
        hide();
    });
}
