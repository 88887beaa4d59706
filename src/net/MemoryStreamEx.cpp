#include "net/MemoryStreamEx.h"

#include <algorithm>

namespace Kuv::Common {
MemoryStreamEx::MemoryStreamEx(size_t capacity)
    : _bytes(std::max<size_t>(capacity, 1))
{
}

size_t MemoryStreamEx::Read(std::span<uint8_t> buffer)
{
    const std::lock_guard lock(_mutex);
    const size_t count = std::min<size_t>(buffer.size(), _readable);
    const size_t first = std::min(count, _bytes.size() - _readPosition);
    std::copy_n(_bytes.data() + _readPosition, first, buffer.data());
    std::copy_n(_bytes.data(), count - first, buffer.data() + first);
    _readPosition = (_readPosition + count) % _bytes.size();
    _readable -= count;
    return count;
}

void MemoryStreamEx::ReadBackSeek(size_t count)
{
    const std::lock_guard lock(_mutex);
    _readPosition = (_readPosition + _bytes.size() - count) % _bytes.size();
    _readable += count;
}

void MemoryStreamEx::Skip(size_t count)
{
    const std::lock_guard lock(_mutex);
    _readPosition = (_readPosition + count) % _bytes.size();
    _readable -= count;
}

bool MemoryStreamEx::Write(ByteView bytes)
{
    const std::lock_guard lock(_mutex);
    if (IsFull(bytes.size()))
        return false;
    const size_t position = (_readPosition + _readable) % _bytes.size();
    const size_t first = std::min(bytes.size(), _bytes.size() - position);
    std::copy_n(bytes.data(), first, _bytes.data() + position);
    std::copy_n(bytes.data() + first, bytes.size() - first, _bytes.data());
    _readable += bytes.size();
    return true;
}
} // namespace Kuv::Common
