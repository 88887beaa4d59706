#pragma once
#include <mutex>
#include <optional>
#include <shared_mutex>
#include <unordered_map>
#include <utility>
#include <vector>

// A map that any thread may read and change at any time.
template <class Key, class Value> class ConcurrentMap {
public:
    // False when the key is there already; its value stays.
    bool Add(const Key& key, Value value)
    {
        const std::unique_lock lock(_mutex);
        return _values.try_emplace(key, std::move(value)).second;
    }

    void Set(const Key& key, Value value)
    {
        const std::unique_lock lock(_mutex);
        _values.insert_or_assign(key, std::move(value));
    }

    std::optional<Value> Find(const Key& key) const
    {
        const std::shared_lock lock(_mutex);
        const auto found = _values.find(key);
        return found == _values.end() ? std::nullopt : std::optional(found->second);
    }

    bool Contains(const Key& key) const
    {
        const std::shared_lock lock(_mutex);
        return _values.contains(key);
    }

    bool Remove(const Key& key)
    {
        // A value's destructor may come back here: it runs outside the lock.
        typename std::unordered_map<Key, Value>::node_type removed;
        const std::unique_lock lock(_mutex);
        removed = _values.extract(key);
        return !removed.empty();
    }

    size_t Count() const
    {
        const std::shared_lock lock(_mutex);
        return _values.size();
    }

    // What is there now, to walk through while others, or the loop itself, change the map.
    std::vector<std::pair<Key, Value>> Entries() const
    {
        const std::shared_lock lock(_mutex);
        return { _values.begin(), _values.end() };
    }

private:
    mutable std::shared_mutex _mutex;
    std::unordered_map<Key, Value> _values;
};
