#pragma once

// Memory for what comes and goes while a level is played: objects, actions, short lists. What is given back waits for the
// next of its size, so that a step asks the system for none. Each thread has its own.

#include <cstddef>
#include <new>
#include <utility>
#include <vector>

#if defined(__SANITIZE_ADDRESS__)
#define IS_POOL_ASIDE 1
#elif defined(__has_feature)
#if __has_feature(address_sanitizer)
#define IS_POOL_ASIDE 1
#endif
#endif

class Pool {
public:
    static void* take(std::size_t size) {
        if (size > LARGEST) return ::operator new(size);
        Piece*& spare = _spare[(size - 1) / UNIT];
        if (!spare) spare = cut(size);
        return std::exchange(spare, spare->next);
    }
    static void giveBack(void* memory, std::size_t size) {
        if (size > LARGEST) return ::operator delete(memory);
        Piece*& spare = _spare[(size - 1) / UNIT];
        spare = new (memory) Piece{spare};
    }

private:
    struct Piece {
        Piece* next;
    };
    static constexpr std::size_t UNIT = 16; // bytes
#ifdef IS_POOL_ASIDE
    static constexpr std::size_t LARGEST = 0; // every piece for itself: so it finds what is used too late, and leaks
#else
    static constexpr std::size_t LARGEST = 4096;
#endif

    static Piece* cut(std::size_t size); // a new block into pieces
    static constinit inline thread_local Piece* _spare[LARGEST / UNIT + 1] = {};
};

// Base of classes whose objects come from there.
struct Pooled {
    static void* operator new(std::size_t size) { return Pool::take(size); }
    static void operator delete(void* memory, std::size_t size) { Pool::giveBack(memory, size); }
};

// For containers whose content comes from there, above all short lists.
template <class T> struct PoolAllocator {
    using value_type = T;
    PoolAllocator() = default;
    template <class U> PoolAllocator(const PoolAllocator<U>&) {}
    T* allocate(std::size_t count) { return static_cast<T*>(Pool::take(count * sizeof(T))); }
    void deallocate(T* memory, std::size_t count) { Pool::giveBack(memory, count * sizeof(T)); }
    bool operator==(const PoolAllocator&) const { return true; }
};
template <class T> using PoolVector = std::vector<T, PoolAllocator<T>>;
