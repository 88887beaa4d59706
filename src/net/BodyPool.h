#pragma once
#include <deque>

#include "base/shared/ObjectPool.h"
#include "engine/basics/Bytes.h"

namespace Kuv::Net {
// Buffers for received bodies. Each size has a pool of its own, so that waiting messages take little more than they
// need.
class BodyPool {
public:
    BodyPool();

    Bytes Acquire(size_t size); // at least so long
    // Clears what was used.
    void Release(Bytes body, size_t used);

private:
    ObjectPool<Bytes>& PoolFor(size_t size);

    std::deque<ObjectPool<Bytes>> _pools;
};
} // namespace Kuv::Net
