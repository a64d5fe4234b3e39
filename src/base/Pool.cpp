#include "base/Pool.hpp"

Pool::Piece* Pool::cut(std::size_t size) {
    constexpr std::size_t BLOCK = 1 << 20, PORTION = 8192; // bytes: from the system, and of one size
    static thread_local std::byte* block = nullptr;
    static thread_local std::size_t left = 0;
    size = (size + UNIT - 1) / UNIT * UNIT;
    const std::size_t portion = PORTION / size * size;
    if (left < portion) {
        block = static_cast<std::byte*>(::operator new(BLOCK));
        left = BLOCK;
    }
    left -= portion;
    Piece* first = nullptr;
    for (std::size_t at = left + portion; at > left; at -= size) first = new (block + at - size) Piece{first};
    return first;
}
