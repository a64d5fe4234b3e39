#pragma once

// A small seeded stream of random numbers: the same seed gives the same numbers on every machine.

#include <cstdint>

class Random {
public:
    explicit Random(std::uint64_t seed = 1) : _state(seed) {}

    std::uint64_t next() { // splitmix64
        std::uint64_t z = (_state += 0x9e3779b97f4a7c15ull);
        z = (z ^ (z >> 30)) * 0xbf58476d1ce4e5b9ull;
        z = (z ^ (z >> 27)) * 0x94d049bb133111ebull;
        return z ^ (z >> 31);
    }
    double unit() { return double(next() >> 11) * 0x1p-53; } // [0, 1)
    int below(int n) { return int(unit() * n); }             // 0 to n - 1

private:
    std::uint64_t _state;
};
