/*
 * Keeps the entries in a vector, in order of adding, and a hash map from each key to its index
 * there. Both must change together: Add appends to both, and Remove closes the gap in the vector
 * and corrects the indices. Growing or removing can invalidate references and iterators handed out
 * earlier.
 */
#pragma once
#include <stdexcept>
#include <unordered_map>
#include <utility>
#include <vector>

// Walks its entries in the order in which they were added, and finds them by key.
template <class Key, class Value> class OrderedMap {
public:
    // Throws when the key is there already.
    Value& Add(Key key, Value value)
    {
        // Registers the index that the append below will fill; a duplicate key throws before
        // either container has changed.
        if (!_places.try_emplace(key, _entries.size()).second)
            throw std::invalid_argument("an entry with this key exists already");
        return _entries.emplace_back(std::move(key), std::move(value)).second;
    }

    // Replaces the value in its place, or adds it.
    Value& Set(Key key, Value value)
    {
        if (Value* old = Find(key))
            return *old = std::move(value);
        return Add(std::move(key), std::move(value));
    }

    Value* Find(const Key& key)
    {
        const auto place = _places.find(key);
        return place == _places.end() ? nullptr : &_entries[place->second].second;
    }
    const Value* Find(const Key& key) const { return const_cast<OrderedMap*>(this)->Find(key); }

    bool Remove(const Key& key)
    {
        const auto place = _places.find(key);
        if (place == _places.end())
            return false;
        const size_t removed = place->second;
        _places.erase(place);
        _entries.erase(_entries.begin() + removed);
        // Entries behind the gap moved down by one: after removing index 1, indices 2 and 3 become
        // 1 and 2. This makes removal linear in the number of entries.
        for (auto& [_, index] : _places)
            index -= index > removed;
        return true;
    }

    void Clear()
    {
        _places.clear();
        _entries.clear();
    }

    size_t Count() const { return _entries.size(); }
    auto begin() const { return _entries.begin(); }
    auto end() const { return _entries.end(); }
    // Values may be changed while walking, but not keys: _places would still hold the old one.
    auto begin() { return _entries.begin(); }
    auto end() { return _entries.end(); }

private:
    std::vector<std::pair<Key, Value>> _entries;
    std::unordered_map<Key, size_t> _places;
};
