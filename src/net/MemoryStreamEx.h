#pragma once
#include <atomic>

#include "engine/basics/Bytes.h"

namespace Kuv::Common {
enum class StreamMode { Fixed, Expand };

// The bytes between a session's socket and its packets: a ring of fixed size that one thread fills and one empties. One
// that expands keeps all that was ever written, and belongs to a single thread.
class MemoryStreamEx {
public:
    explicit MemoryStreamEx(size_t capacity, StreamMode mode = StreamMode::Fixed);

    // As many bytes as there are, up to the size of the buffer.
    size_t Read(std::span<uint8_t> buffer);
    // Makes the last bytes read readable again; nothing may have been written since. False for none.
    bool ReadBackSeek(size_t count);
    // Reads so many bytes, which are there, and drops them.
    void Skip(size_t count);

    // All or, when there is no room in a ring of fixed size, nothing.
    bool Write(ByteView bytes);
    bool IsFull(size_t writeCount) const { return ReadableData() + writeCount > _bytes.size(); }

    size_t ReadableData() const { return _written - _read; }
    size_t Capacity() const { return _bytes.size(); }

private:
    // All bytes that ever passed one side, which alone sets it: that takes neither a lock nor a common count.
    class Total {
    public:
        operator size_t() const { return _value.load(std::memory_order_acquire); }
        void operator+=(size_t count)
        {
            _value.store(_value.load(std::memory_order_relaxed) + count, std::memory_order_release);
        }

    private:
        std::atomic<size_t> _value = 0;
    };
    size_t Wrapped(size_t position) const { return position < _bytes.size() ? position : position - _bytes.size(); }

    Bytes _bytes;
    const StreamMode _mode;
    size_t _readPosition = 0, _writePosition = 0;
    Total _read, _written;
};
} // namespace Kuv::Common
