#pragma once
#include <atomic>
#include <mutex>

#include "engine/basics/Bytes.h"

namespace Kuv::Common {
// The bytes between a session's socket and its packets: a ring of fixed size that one thread fills and one empties.
class MemoryStreamEx {
public:
    explicit MemoryStreamEx(size_t capacity);

    // As many bytes as there are, up to the size of the buffer.
    size_t Read(std::span<uint8_t> buffer);
    // Makes the last bytes read readable again; nothing may have been written since.
    void ReadBackSeek(size_t count);
    // Reads so many bytes, which are there, and drops them.
    void Skip(size_t count);

    // All or, when there is no room, nothing.
    bool Write(ByteView bytes);
    bool IsFull(size_t writeCount) const { return _readable + writeCount > _bytes.size(); }

    size_t ReadableData() const { return _readable; }
    size_t Capacity() const { return _bytes.size(); }

private:
    std::mutex _mutex;
    Bytes _bytes;
    size_t _readPosition = 0;
    std::atomic<size_t> _readable = 0; // changed under the lock, read without it
};
} // namespace Kuv::Common
