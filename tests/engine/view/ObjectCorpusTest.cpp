#include <filesystem>
#include <fstream>
#include <gtest/gtest.h>
#include <iterator>

#include "fuzz/engine/view/ShowAnyObject.h"

// What the fuzzer found worth keeping, and what it began with.
TEST(ObjectCorpusTest, IsShownOrRefused)
{
    int sound = 0;
    for (const auto& input : std::filesystem::directory_iterator("fuzz/engine/view/corpus")) {
        SCOPED_TRACE(input.path());
        std::ifstream file(input.path(), std::ios::binary);
        sound += ShowAnyObject(std::string(std::istreambuf_iterator<char>(file), {}));
    }
    EngineLog::SetConsole(true);
    EXPECT_GE(sound, 3);
}
