#pragma once

// Counts every allocation of a benchmark program. It replaces the global operators: include it in one file of each.

#include <atomic>
#include <cstdlib>
#include <new>

inline std::atomic<long> allocations;

#pragma GCC diagnostic ignored "-Wmismatched-new-delete"
void* operator new(size_t size) {
    ++allocations;
    if (void* p = std::malloc(size)) return p;
    throw std::bad_alloc();
}
void operator delete(void* p) noexcept {
    std::free(p);
}
void operator delete(void* p, size_t) noexcept {
    std::free(p);
}
