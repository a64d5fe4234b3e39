#pragma once

// What happened since somebody last asked: the driver reads it; in the played game nobody does, and old entries go.

#include "base/Pool.hpp"

#include <cstddef>
#include <deque>
#include <iterator>
#include <utility>
#include <vector>

template <class T> class History {
public:
    void add(T entry) {
        if (_entries.size() == LONGEST) _entries.pop_front();
        _entries.push_back(std::move(entry));
    }
    std::vector<T> take() {
        std::vector<T> all(std::make_move_iterator(_entries.begin()), std::make_move_iterator(_entries.end()));
        _entries.clear();
        return all;
    }

private:
    static constexpr std::size_t LONGEST = 1000;
    std::deque<T, PoolAllocator<T>> _entries;
};
