/*
 * Checks the order that OrderedMap keeps through changes and that Random repeats itself for a seed
 * and stays in its range.
 */
#include <gmock/gmock.h>
#include <string>

#include "engine/basics/OrderedMap.h"
#include "engine/basics/Random.h"

using testing::ElementsAre;
using testing::Pair;

using Entries = std::vector<std::pair<std::string, int>>;

TEST(OrderedMapTest, KeepsTheOrderOfAdding)
{
    OrderedMap<std::string, int> map;
    map.Add("c", 1);
    map.Add("a", 2);
    map.Add("b", 3);
    EXPECT_THROW(map.Add("a", 9), std::invalid_argument);
    // Setting a key that exists changes the value in place, and the refused Add above left "a" at
    // 2.
    map.Set("c", 4);
    EXPECT_THAT(Entries(map.begin(), map.end()), ElementsAre(Pair("c", 4), Pair("a", 2), Pair("b", 3)));

    EXPECT_TRUE(map.Remove("c"));
    EXPECT_FALSE(map.Remove("c"));
    // Once removed, the key counts as new and goes to the end.
    map.Set("c", 5);
    EXPECT_THAT(Entries(map.begin(), map.end()), ElementsAre(Pair("a", 2), Pair("b", 3), Pair("c", 5)));
    EXPECT_EQ(*map.Find("b"), 3);
    EXPECT_EQ(map.Find("d"), nullptr);
}

TEST(RandomTest, SameSeedSameNumbersWithinTheRange)
{
    Random one(7), two(7);
    int seen[3] = {};
    for (int i = 0; i < 3000; ++i) {
        const int number = one.Range(-1, 2);
        ASSERT_EQ(two.Range(-1, 2), number);
        // The upper end is left out for whole numbers, so -1, 0 and 1 remain and fill seen[0] to
        // seen[2].
        ASSERT_TRUE(number >= -1 && number < 2);
        ++seen[number + 1];
        const float part = one.Range(0.5f, 0.75f);
        ASSERT_EQ(two.Range(0.5f, 0.75f), part);
        ASSERT_TRUE(part >= 0.5f && part <= 0.75f);
    }
    // 3000 draws over three numbers make about 1000 each.
    for (int count : seen)
        EXPECT_NEAR(count, 1000, 150);
    EXPECT_EQ(one.Range(5, 5), 5);
}
