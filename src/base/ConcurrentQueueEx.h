#pragma once
#include <atomic>
#include <mutex>
#include <optional>
#include <utility>
#include <vector>

// First in, first out, from any thread to any other. Allocates only when it holds more than ever before.
template <class T> class ConcurrentQueueEx {
public:
    void Enqueue(T item)
    {
        const std::lock_guard lock(_mutex);
        if (_count == _items.size())
            Grow();
        _items[(_first + _count++) % _items.size()] = std::move(item);
    }

    std::optional<T> TryDequeue()
    {
        if (_count == 0) // so that who asks again and again does not hold up the others
            return std::nullopt;
        const std::lock_guard lock(_mutex);
        if (_count == 0)
            return std::nullopt;
        std::optional<T> item = std::exchange(_items[_first], T());
        _first = (_first + 1) % _items.size();
        --_count;
        return item;
    }

    size_t Count() const { return _count; }

    void Clear()
    {
        while (TryDequeue()) { }
    }

private:
    void Grow()
    {
        std::vector<T> larger(std::max<size_t>(16, _items.size() * 2));
        for (size_t i = 0; i < _count; ++i)
            larger[i] = std::move(_items[(_first + i) % _items.size()]);
        _items = std::move(larger);
        _first = 0;
    }

    std::mutex _mutex;
    std::vector<T> _items; // a ring
    size_t _first = 0;
    std::atomic<size_t> _count = 0; // changed under the lock
};
