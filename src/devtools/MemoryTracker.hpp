#pragma once

// Finds what outlives its use. A developer's own code says what is watched, and where the report goes:
//
//     MemoryTracker::stage = &Main::instance().stage();
//     MemoryTracker::debugTextField = text.get();
//     MemoryTracker::track(dialog, "pause");
//
// The key M then tells which of them are still alive.

#include "base/ClassName.hpp"
#include "platform/display/Stage.hpp"
#include "platform/display/TextField.hpp"

class MemoryTracker {
public:
    static inline Link<Stage> stage; // without it nothing is checked
    static inline Link<TextField> debugTextField;

    // A class of which there should be one has a member isSingleInstance.
    template <class T> static void track(T* object, const std::string& label) {
        bool isSingle = false;
        if constexpr (requires { object->isSingleInstance; }) isSingle = object->isSingleInstance;
        add({object, className(*object), label}, isSingle);
    }
    static void gcAndCheck(); // reports a moment later, when what has just ended is gone

    // How many are alive after a check; and the label of what there is a second one of.
    static inline std::function<void(int objectsCount)> onGcComplete;
    static inline std::function<void(const std::string& instanceClass)> onInstanceExists;

private:
    struct Entry {
        Link<Object> object;
        std::string name, label;
    };
    static void add(Entry entry, bool isSingle);
    static void report();
    static void write(const std::string& line);

    static inline std::vector<Entry> entries;
    static inline Link<DelayedCall> check; // while it is due
};
