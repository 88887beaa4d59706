#include <filesystem>
#include <fstream>
#include <gtest/gtest.h>
#include <iterator>

#include "fuzz/engine/core/OpenAnyBundle.h"

// What the fuzzer found worth keeping, and what it began with.
TEST(BundleCorpusTest, IsOpenedOrRefused)
{
    int sound = 0;
    for (const auto& input : std::filesystem::directory_iterator("fuzz/engine/core/corpus")) {
        SCOPED_TRACE(input.path());
        std::ifstream file(input.path(), std::ios::binary);
        sound += OpenAnyBundle(std::string(std::istreambuf_iterator<char>(file), {}));
    }
    EXPECT_GE(sound, 2);
}
