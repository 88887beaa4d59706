#include <filesystem>
#include <fstream>
#include <gtest/gtest.h>

#include "fuzz/protocol/ReadAnyType.h"

// What the fuzzer found worth keeping: bodies that take every road through the reader.
TEST(Corpus, IsReadOrRefused)
{
    int count = 0;
    for (const auto& entry : std::filesystem::directory_iterator("fuzz/protocol/corpus")) {
        std::ifstream file(entry.path(), std::ios::binary);
        const std::vector<uint8_t> input { std::istreambuf_iterator<char>(file), {} };
        SCOPED_TRACE(entry.path().string());
        ReadAnyType(input);
        ++count;
    }
    EXPECT_GT(count, 100);
}
