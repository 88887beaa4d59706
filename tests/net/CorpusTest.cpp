#include <gtest/gtest.h>

#include "engine/files/Files.h"
#include "engine/net/IoThreads.h"
#include "fuzz/net/ReceiveAnything.h"

// What the fuzzer found worth keeping, and what it began with.
TEST(CorpusTest, IsReceivedOrRefused)
{
    int sound = 0;
    for (const std::string& input : Files::ListFiles("fuzz/net/corpus")) {
        SCOPED_TRACE(input);
        sound += ReceiveAnything(Files::ReadAll(input)) > 0;
    }
    EXPECT_GT(sound, 4);
    IoThreads::Stop();
}
