/*
 * Turns a remaining time into text and counts it down. createTimer() fixes the moment of the end
 * once; each tick subtracts the clock from it, so late or lost ticks add up to no error. Every
 * tick goes through manuallyUpdateTimer(), which writes the text first and then reports the end.
 */
#include "ui/TimerElement.hpp"

#include "app/Application.hpp"
#include "framework/ImageUtil.hpp"
#include "framework/TextUtil.hpp"

#include <cmath>
#include <cstdio>

std::string TimerData::getFormattedTime(Date timeLeft) const {
    constexpr int DAYS_FROM = 72; // hours
    const Date seconds = timeLeft < 0 ? 0 : timeLeft / 1000 + secondsShift;
    // 3,725 seconds read 01:02:05 in the long mode and 02:05 in the short one, which leaves the
    // hours out.
    const int second = int(seconds % 60), minute = int(seconds / 60 % 60), hours = int(seconds / 3600);
    char text[32];
    if (mode == TIME_VIEW_MODE_SHORT)
        std::snprintf(text, sizeof text, "%02d:%02d", minute, second);
    else if (hours < DAYS_FROM)
        std::snprintf(text, sizeof text, "%02d:%02d:%02d", hours, minute, second);
    else
        return std::to_string(hours / 24 + 1) + " " + Language::getText("days");
    return text;
}

void StandardTimerView::createTimer(Date timeLeft, TimerData data) {
    if (_timer) _timer->destroy();
    _timerData = data;
    _finalDate = TimeUtils::now() + timeLeft;
    _timer = addDelayedCall(
        1, [this] { tick(); }, 0);
    // Comes last, as it reads the date and the data set above and may destroy _timer at once.
    tick();
}

void StandardTimerView::manuallyUpdateTimer(Date timeLeft) {
    updateTimerText(_timerData.getFormattedTime(timeLeft));
    // Exactly 0 still counts as running; the end is told below it.
    if (timeLeft >= 0) return;
    if (_timer) _timer->destroy();
    TimerExpiredEvent.dispatch(); // a listener may end this view
}

void TimerElement::onMake() {
    createContent();
    _timerText = addChild(TextUtil::createTxt("", {}, {.size = _fontSize, .color = _color}));
}

// "4 days" is written as large as the hours that follow it: the place is made for these.
void TimerElement::updateTimerText(const std::string& text) {
    _timerText->setScale(1);
    double width = 0;
    // The real text comes second, so it is the one that stays in the field.
    for (const std::string& line : {_timerData.getFormattedTime(0), text}) {
        _timerText->setText(line);
        width = std::max(width, _timerText->width());
    }
    // It only shrinks: 200 wide in a place of 170 gives 0.85.
    _timerText->setScale(std::min(1.0, adaptSize(_maxWidth) / width));
    _timerText->alignPivot("center", "top");
}

void TimerBlockWithBack::onMake() {
    TimerElement::onMake();
    content()->addChild(ImageUtil::createStaticMovie("TimmerBeckMc", app().uiLib()), 0);
    _timerText->setPosition(adaptSize(282), adaptSize(12));
}
