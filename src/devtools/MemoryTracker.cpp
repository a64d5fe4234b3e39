/*
 * Holds a list of linked objects and drops an entry once its link is empty, so what stays in the
 * list is still alive. A check does not look at once: it is put on the stage's clock and counts
 * the survivors when its time comes. Both the report and the count then go to whatever the
 * developer has set; without a text field the lines are dropped.
 */
#include "devtools/MemoryTracker.hpp"

#include <algorithm>

namespace {
const std::string LINE(49, '-');
constexpr double WAIT = 3 * STEP + 0.04; // seconds
} // namespace

void MemoryTracker::add(Entry entry, bool isSingle) {
    std::erase_if(entries,
                  [&](const Entry& known) { return !known.object || known.object.get() == entry.object.get(); });
    const auto twin = std::ranges::find(entries, entry.label, &Entry::label);
    if (isSingle && twin != entries.end()) {
        // The search runs before the new entry is pushed, so an object never finds itself.
        if (stage && onInstanceExists) onInstanceExists(entry.label);
        twin->label.clear();
    }
    entries.push_back(std::move(entry));
}

void MemoryTracker::gcAndCheck() {
    if (!stage) return write("Please set the Stage reference in MemoryTracker.stage before calling this");
    // A second request replaces the one still due, and the wait begins again.
    if (check) check->destroy();
    check = stage->clock().call(stage.get(), WAIT, report);
}

void MemoryTracker::report() {
    std::erase_if(entries, [](const Entry& entry) { return !entry.object; });
    write(LINE);
    write("Remaining references in the MemoryTracker:");
    for (const Entry& entry : entries) write("  Found reference to " + entry.name + ", label:'" + entry.label + "'");
    write("Count:" + std::to_string(entries.size()) + LINE);
    if (onGcComplete) onGcComplete(int(entries.size()));
}

void MemoryTracker::write(const std::string& line) {
    if (debugTextField) debugTextField->setText(debugTextField->text() + line + "\n");
}
