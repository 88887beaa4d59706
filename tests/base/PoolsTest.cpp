/*
 * Tests three shared containers: a pool in its loading modes, a queue between two threads and a
 * list without duplicates. Pool and queue hold unique_ptr, so they must move their items and
 * cannot copy them.
 */
#include <gmock/gmock.h>
#include <memory>
#include <thread>

#include "base/shared/ConcurrentList.h"
#include "base/shared/ConcurrentQueueEx.h"
#include "base/shared/ObjectPool.h"

namespace {
// Counts its resets, so that a test can see when the pool performs one.
struct Item : IInitialize {
    void Init() override { ++Inits; }
    int Inits = 0;
};
using Pool = ObjectPool<std::unique_ptr<Item>>;
std::unique_ptr<Item> MakeItem() { return std::make_unique<Item>(); }

TEST(ObjectPoolTest, EagerHandsOutItsSizeAndResetsWhatComesBack)
{
    Pool pool(2, MakeItem, LoadingMode::Eager);
    auto first = pool.Acquire(), second = pool.Acquire();
    // Both items are out and this mode makes no more, so the caller gets an empty pointer.
    EXPECT_FALSE(pool.Acquire());
    // Remembered because first is moved away below. The address then proves that the same item
    // returns.
    const Item* const given = first.get();
    const int inits = first->Inits;
    pool.Release(std::move(first));
    // One of the two items is back in the pool, the other is still held by second.
    EXPECT_EQ(pool.ToString(), "2,1");
    first = pool.Acquire();
    EXPECT_EQ(first.get(), given);
    // A trip through the pool, release and acquire together, resets the item exactly once.
    EXPECT_EQ(first->Inits, inits + 1);
}

TEST(ObjectPoolTest, EagerExpandingDropsWhatExceedsItsBound)
{
    int released = 0, destroyed = 0;
    Pool pool(
        9, MakeItem, [&](auto&) { ++released; }, [&](auto&) { ++destroyed; }, LoadingMode::EagerExpanding);
    std::vector<std::unique_ptr<Item>> out;
    // Asks for more than the initial 9. The pool grows to hand out all 13, but keeps 12 of them
    // when they return and destroys the last.
    for (int i = 0; i < 13; ++i)
        out.push_back(pool.Acquire());
    for (auto& item : out)
        pool.Release(std::move(item));
    // The release callback runs for the surplus item too, not just for those kept.
    EXPECT_EQ(released, 13);
    EXPECT_EQ(destroyed, 1);
    EXPECT_EQ(pool.ToString(), "12,12");
}

TEST(ObjectPoolTest, LazyOnesStartEmpty)
{
    Pool lazy(1, MakeItem, LoadingMode::Lazy), expanding(50, MakeItem, LoadingMode::LazyExpanding);
    // This mode makes nothing by itself: it hands out what was released into it before.
    // LazyExpanding, in contrast, makes an item when asked.
    EXPECT_FALSE(lazy.Acquire());
    lazy.Release(MakeItem());
    EXPECT_TRUE(lazy.Acquire());
    EXPECT_EQ(expanding.ToString(), "0,0");
    EXPECT_TRUE(expanding.Acquire());
    EXPECT_EQ(expanding.AllocCount(), 1);
    // A size of zero is refused by the constructor.
    EXPECT_THROW(Pool(0, MakeItem, LoadingMode::Lazy), std::out_of_range);
}

TEST(ConcurrentQueueExTest, KeepsTheOrderAcrossThreads)
{
    constexpr int kItems = 20000;
    ConcurrentQueueEx<std::unique_ptr<int>> queue;
    std::thread producer([&] {
        for (int i = 0; i < kItems; ++i)
            queue.Enqueue(std::make_unique<int>(i));
    });
    // Runs while the producer is still adding. An empty queue gives no item and the loop asks
    // again; expected moves on when an item has come, so a lost or swapped one fails at once.
    for (int expected = 0; expected < kItems;) {
        if (const auto item = queue.TryDequeue())
            ASSERT_EQ(**item, expected++);
    }
    // After the join nothing more can arrive, so the queue must now be empty.
    producer.join();
    EXPECT_FALSE(queue.TryDequeue());
}

TEST(ConcurrentListTest, HoldsAnItemOnce)
{
    ConcurrentList<int> list;
    list.Add(2);
    list.Add(1);
    // The second 2 must leave the list as it is.
    list.Add(2);
    EXPECT_THAT(list.ToList(), testing::UnorderedElementsAre(1, 2));
}
} // namespace
