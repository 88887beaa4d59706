#include <gtest/gtest.h>

#include "engine/files/Files.h"
#include "fuzz/data/ReadAnyList.h"

// What the fuzzer found worth keeping, and what it began with.
TEST(ListCorpusTest, IsReadOrRefused)
{
    int sound = 0;
    for (const std::string& input : Files::ListFiles("fuzz/data/corpus")) {
        SCOPED_TRACE(input);
        sound += ReadAnyList(AsText(Files::ReadAll(input)));
    }
    EXPECT_GE(sound, 2);
}
