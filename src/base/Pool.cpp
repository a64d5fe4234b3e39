#include "base/Pool.hpp"

Pool::Piece* Pool::cut(std::size_t size) {
    constexpr std::size_t BLOCK = 32768; // bytes
    size = (size + UNIT - 1) / UNIT * UNIT;
    auto* const block = static_cast<std::byte*>(::operator new(BLOCK));
    Piece* first = nullptr;
    for (std::size_t end = BLOCK / size * size; end > 0; end -= size) first = new (block + end - size) Piece{first};
    return first;
}
