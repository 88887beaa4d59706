#pragma once
#include <array>
#include <cstddef>
#include <new>

// Room for what the system keeps of one operation while it is under way, so that posting it allocates nothing.
class OperationMemory {
public:
    void* Take(size_t size)
    {
        if (_taken || size > _room.size())
            return ::operator new(size);
        _taken = true;
        return _room.data();
    }

    void Give(void* memory)
    {
        if (memory == _room.data())
            _taken = false;
        else
            ::operator delete(memory);
    }

private:
    alignas(std::max_align_t) std::array<std::byte, 320> _room;
    bool _taken = false;
};

// The same as an allocator of the standard library's kind.
template <class T> class OperationAllocator {
public:
    using value_type = T;

    explicit OperationAllocator(OperationMemory& memory)
        : _memory(&memory)
    {
    }
    template <class Other>
    OperationAllocator(const OperationAllocator<Other>& other)
        : _memory(other._memory)
    {
    }

    T* allocate(size_t count) { return static_cast<T*>(_memory->Take(count * sizeof(T))); }
    void deallocate(T* memory, size_t) { _memory->Give(memory); }

    bool operator==(const OperationAllocator&) const = default;

private:
    template <class Other> friend class OperationAllocator;

    OperationMemory* _memory;
};
