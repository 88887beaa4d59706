#pragma once
#include <functional>
#include <memory>
#include <mutex>
#include <utility>
#include <vector>

// Handlers that run on whatever thread raises the event, in the order of adding. What one throws reaches the raiser.
template <class... Args> class ThreadEvent {
public:
    using Handler = std::function<void(Args...)>;

    // Returns a number for Remove.
    int Add(Handler handler)
    {
        const std::lock_guard lock(_mutex);
        auto handlers = std::make_shared<Handlers>(_handlers ? *_handlers : Handlers());
        handlers->emplace_back(++_lastNumber, std::move(handler));
        _handlers = std::move(handlers);
        return _lastNumber;
    }

    // A call that is under way on another thread goes on.
    void Remove(int number)
    {
        std::shared_ptr<const Handlers> old;
        const std::lock_guard lock(_mutex);
        if (!_handlers)
            return;
        auto handlers = std::make_shared<Handlers>(*_handlers);
        std::erase_if(*handlers, [number](const auto& entry) { return entry.first == number; });
        old = std::exchange(_handlers, std::move(handlers));
    }

    void Raise(const Args&... args) const
    {
        std::shared_ptr<const Handlers> handlers;
        {
            const std::lock_guard lock(_mutex);
            handlers = _handlers;
        }
        if (!handlers)
            return;
        for (const auto& [number, handler] : *handlers)
            handler(args...);
    }

private:
    using Handlers = std::vector<std::pair<int, Handler>>;

    mutable std::mutex _mutex;
    std::shared_ptr<const Handlers> _handlers; // replaced as a whole
    int _lastNumber = 0;
};
