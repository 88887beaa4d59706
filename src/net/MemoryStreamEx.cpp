/*
 * Moves bytes through a ring in which each side has its own position and running total. The
 * difference of the totals is what can be read, so a full ring and an empty one differ even though
 * their positions are equal. Each side copies first and raises its total last, which is what hands
 * the bytes, or the room, to the other side.
 */
#include "net/MemoryStreamEx.h"

#include <algorithm>

namespace Kuv::Common {
MemoryStreamEx::MemoryStreamEx(size_t capacity, StreamMode mode)
    : _bytes(std::max<size_t>(capacity, 1))
    , _mode(mode)
{
}

size_t MemoryStreamEx::Read(std::span<uint8_t> buffer)
{
    const size_t count = std::min(buffer.size(), ReadableData());
    const size_t first = std::min(count, _bytes.size() - _readPosition);
    std::copy_n(_bytes.data() + _readPosition, first, buffer.data());
    std::copy_n(_bytes.data(), count - first, buffer.data() + first);
    Skip(count);
    return count;
}

bool MemoryStreamEx::ReadBackSeek(size_t count)
{
    // The size is added first so that the unsigned difference stays above zero: in a ring of 8,
    // going back 3 from position 2 gives 7.
    _readPosition = Wrapped(_readPosition + _bytes.size() - count);
    // Unsigned numbers wrap, so adding -count takes count away.
    _read += -count;
    return count > 0;
}

void MemoryStreamEx::Skip(size_t count)
{
    _readPosition = Wrapped(_readPosition + count);
    _read += count;
}

bool MemoryStreamEx::Write(ByteView bytes)
{
    if (_mode == StreamMode::Expand) // it has one byte to spare, so that no position wraps
        _bytes.resize(std::max(_bytes.size(), _writePosition + bytes.size() + 1));
    else if (IsFull(bytes.size()))
        return false;
    // In a ring of 8 at position 6, 5 bytes split into 2 at the end and 3 at the start.
    const size_t first = std::min(bytes.size(), _bytes.size() - _writePosition);
    std::copy_n(bytes.data(), first, _bytes.data() + _writePosition);
    std::copy_n(bytes.data() + first, bytes.size() - first, _bytes.data());
    _writePosition = Wrapped(_writePosition + bytes.size());
    _written += bytes.size();
    return true;
}
} // namespace Kuv::Common
