#pragma once
#include <atomic>
#include <functional>
#include <mutex>
#include <optional>
#include <utility>
#include <vector>

// First in, first out, from any thread to any other. Whoever adds hardly ever waits for whoever takes, and it allocates
// only when it holds more than ever before.
template <class T> class ConcurrentQueueEx {
public:
    // Called with each item that comes or goes, by whoever adds or takes it. Set them before the queue is used; they
    // can't ask the queue.
    std::function<void()> OnIncrease, OnDecrease;

    void Enqueue(T item)
    {
        const std::lock_guard lock(_addedLock);
        if (OnIncrease)
            OnIncrease();
        _added.push_back(std::move(item));
        _hasAdded = true;
    }

    std::optional<T> TryDequeue()
    {
        const std::lock_guard lock(_takenLock);
        if (_next == _taken.size() && !TakeAdded())
            return std::nullopt;
        if (OnDecrease)
            OnDecrease();
        return std::move(_taken[_next++]);
    }

    size_t Count()
    {
        const std::lock_guard lock(_takenLock);
        const std::lock_guard added(_addedLock);
        return _taken.size() - _next + _added.size();
    }

private:
    bool TakeAdded()
    {
        if (!_hasAdded)
            return false;
        _taken.clear();
        _next = 0;
        const std::lock_guard lock(_addedLock);
        _taken.swap(_added);
        _hasAdded = false;
        return true;
    }

    std::mutex _addedLock; // taken after the other one
    std::vector<T> _added;
    std::atomic<bool> _hasAdded = false;

    std::mutex _takenLock;
    std::vector<T> _taken; // older than all of the others
    size_t _next = 0;
};
