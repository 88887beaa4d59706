/*
 * Four threads race to add the same thousand keys while each also walks the map, then the main
 * thread empties it and checks lookups on what is left.
 */
#include "engine/net/ConcurrentMap.h"

#include <gtest/gtest.h>
#include <thread>

TEST(ConcurrentMap, ManyThreadsAddWalkAndRemove)
{
    ConcurrentMap<int, std::string> map;
    std::vector<std::thread> threads;
    std::atomic<int> added = 0;
    for (int t = 0; t < 4; ++t) {
        threads.emplace_back([&] {
            for (int i = 0; i < 1000; ++i) {
                added += map.Add(i, std::to_string(i)); // one of the four wins each key
                if (i % 100 == 0) {
                    for (const auto& [key, value] : map.Entries())
                        EXPECT_EQ(value, std::to_string(key));
                }
            }
        });
    }
    for (std::thread& thread : threads)
        thread.join();
    // The threads offer 4000 additions in all, but each of the 1000 keys may be accepted once; the
    // joins above make the total final.
    EXPECT_EQ(added, 1000);

    for (const auto& [key, value] : map.Entries())
        EXPECT_EQ(map.Remove(key), true);
    EXPECT_EQ(map.Count(), 0u);
    EXPECT_FALSE(map.Remove(7));
    map.Set(7, "a");
    map.Set(7, "b");
    EXPECT_EQ(map.Find(7), "b");
    EXPECT_EQ(map.Find(8), std::nullopt);
}
