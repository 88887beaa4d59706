/*
 * Lends buffers from nine pools whose sizes double from 256 to 65536 bytes.
 */
#include "net/BodyPool.h"

#include <algorithm>
#include <bit>

namespace Kuv::Net {
namespace {
constexpr size_t kSmallest = 256, kLargest = 65536;
constexpr int kExpectedBodies = 100;
} // namespace

BodyPool::BodyPool()
{
    for (size_t size = kSmallest; size <= kLargest; size *= 2)
        _pools.emplace_back(
            kExpectedBodies, [size] { return Bytes(size); }, LoadingMode::LazyExpanding);
}

ObjectPool<Bytes>& BodyPool::PoolFor(size_t size)
{
    // 256 gives pool 0, 257 to 512 pool 1, 65536 pool 8. From 65537 on the index is 9 and at()
    // throws.
    return _pools.at(size <= kSmallest ? 0 : std::bit_width((size - 1) / kSmallest));
}

Bytes BodyPool::Acquire(size_t size) { return PoolFor(size).Acquire(); }

void BodyPool::Release(Bytes body, size_t used)
{
    std::fill_n(body.begin(), used, uint8_t());
    PoolFor(body.size()).Release(std::move(body));
}
} // namespace Kuv::Net
