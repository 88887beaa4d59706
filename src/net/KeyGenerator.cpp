/*
 * Keeps one pool of numbers for the whole process, in which a queue sets the order they go out and
 * a bit per number tells whether it is in that queue; both change together under one lock.
 */
#include "net/KeyGenerator.h"

#include <bitset>
#include <deque>
#include <mutex>
#include <stdexcept>

#include "engine/basics/Text.h"

namespace Kuv::Common {
namespace {
// kEnd itself is left out: the numbers run from 2 to 32766, which makes 32,765, and all fit an
// int16_t.
constexpr int kFirst = 2, kEnd = 32767;

struct Keys {
    Keys()
    {
        for (int key = kFirst; key < kEnd; ++key)
            Free(int16_t(key));
    }
    void Free(int16_t key)
    {
        UniqueValues.push_back(key);
        IsFree.set(size_t(key));
    }

    std::mutex Lock;
    std::deque<int16_t> UniqueValues;
    std::bitset<kEnd> IsFree;
};

// Never destroyed: the last sessions may end after main.
Keys& Shared()
{
    static Keys& keys = *new Keys;
    return keys;
}
} // namespace

int16_t KeyGenerator::AllocUniqueKey()
{
    Keys& keys = Shared();
    const std::lock_guard lock(keys.Lock);
    if (keys.UniqueValues.empty())
        throw std::runtime_error("every unique key is taken");
    const int16_t key = keys.UniqueValues.front();
    keys.UniqueValues.pop_front();
    keys.IsFree.reset(size_t(key));
    return key;
}

void KeyGenerator::FreeUniqueKey(int16_t key)
{
    Keys& keys = Shared();
    const std::lock_guard lock(keys.Lock);
    // Without this test a number freed twice would stand in the queue twice and could go to two
    // sessions at once.
    if (keys.IsFree.test(size_t(key)))
        throw std::logic_error(FillPlaceholders("Duplicate unique key. ({0})", { std::to_string(key) }));
    keys.Free(key);
}
} // namespace Kuv::Common
