#pragma once
#include <atomic>
#include <functional>
#include <mutex>
#include <stdexcept>
#include <string>
#include <vector>

// The eager modes make all objects at once; the expanding ones make another when the pool is empty.
enum class LoadingMode { Eager, EagerExpanding, Lazy, LazyExpanding };

// What a pool resets when it hands it out again.
class IInitialize {
public:
    virtual ~IInitialize() = default;
    virtual void Init() = 0;
};

// Objects to use again, the last one given back first. T is a handle: a unique_ptr, a Ref, or a plain value like Bytes.
// Any thread may take one and give one back.
template <class T> class ObjectPool {
public:
    using Factory = std::function<T()>;
    using Action = std::function<void(T&)>;

    // release is called with every object given back, destroy with those that an eager pool drops.
    ObjectPool(int expectedPoolSize, Factory factory, LoadingMode mode)
        : ObjectPool(expectedPoolSize, std::move(factory), {}, {}, mode)
    {
    }
    ObjectPool(int expectedPoolSize, Factory factory, Action release, LoadingMode mode)
        : ObjectPool(expectedPoolSize, std::move(factory), std::move(release), {}, mode)
    {
    }
    ObjectPool(int expectedPoolSize, Factory factory, Action release, Action destroy, LoadingMode mode)
        : _poolSize(expectedPoolSize)
        , _mode(mode)
        , _factory(std::move(factory))
        , _release(std::move(release))
        , _destroy(std::move(destroy))
    {
        if (expectedPoolSize < 1)
            throw std::out_of_range("expectedPoolSize: Pool size can't be null or zero or less than zero");
        if (IsEager())
            Preload();
    }

    // None when the pool is empty and does not expand.
    T Acquire()
    {
        {
            std::unique_lock lock(_mutex);
            if (!_objects.empty()) {
                T object = std::move(_objects.back());
                _objects.pop_back();
                lock.unlock();
                if constexpr (requires { static_cast<IInitialize&>(*object); })
                    object->Init();
                return object;
            }
        }
        if (_mode == LoadingMode::Eager || _mode == LoadingMode::Lazy)
            return T();
        ++_allocCount;
        return _factory();
    }

    void Release(T object)
    {
        if (_release)
            _release(object);
        constexpr int kElasticity = 3;
        if (IsEager() && _allocCount > _poolSize + _poolSize / kElasticity) {
            --_allocCount;
            if (_destroy)
                _destroy(object);
            return;
        }
        const std::lock_guard lock(_mutex);
        _objects.push_back(std::move(object));
    }

    int Count() const
    {
        const std::lock_guard lock(_mutex);
        return int(_objects.size());
    }
    // Those handed out included.
    int AllocCount() const { return _allocCount; }
    std::string ToString() const { return std::to_string(AllocCount()) + "," + std::to_string(Count()); }

private:
    bool IsEager() const { return _mode == LoadingMode::Eager || _mode == LoadingMode::EagerExpanding; }
    void Preload()
    {
        _allocCount = _poolSize;
        for (int i = 0; i < _poolSize; ++i)
            _objects.push_back(_factory());
    }

    const int _poolSize;
    const LoadingMode _mode;
    const Factory _factory;
    const Action _release, _destroy;
    std::atomic<int> _allocCount = 0;

    mutable std::mutex _mutex;
    std::vector<T> _objects;
};
