#pragma once
#include <algorithm>
#include <mutex>
#include <vector>

// A set that any thread may read and change at any time.
template <class T> class ConcurrentList {
public:
    // Once, however often it is added.
    void Add(T item)
    {
        const std::lock_guard lock(_mutex);
        if (std::find(_items.begin(), _items.end(), item) == _items.end())
            _items.push_back(std::move(item));
    }

    // What is there now.
    std::vector<T> ToList() const
    {
        const std::lock_guard lock(_mutex);
        return _items;
    }

private:
    mutable std::mutex _mutex;
    std::vector<T> _items;
};
