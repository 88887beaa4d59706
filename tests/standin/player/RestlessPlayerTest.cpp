/*
 * Plays random games with three seeds and tells what happened when one fails or crashes. The
 * player's address lies in a static pointer, because a signal handler gets nothing but the
 * signal's number.
 */
#include "tests/standin/player/RestlessPlayer.h"

#include <csignal>
#include <filesystem>
#include <gtest/gtest.h>

#include "engine/basics/Numbers.h"
#include "engine/files/Files.h"

// Other players than the usual ones, and longer games:
//
//   RESTLESS_SEED=7 RESTLESS_HANDS=100 ./test standin/player

static int Setting(const char* name, int otherwise)
{
    const char* const value = getenv(name);
    return value ? ParseNumber<int>(value).value_or(otherwise) : otherwise;
}

class RestlessPlayerTest : public testing::TestWithParam<int> { };

INSTANTIATE_TEST_SUITE_P(, RestlessPlayerTest, testing::Values(1, 2, 3));

// Also when the client crashes.
static RestlessPlayer* s_player;

static void TellStory(int signal)
{
    const std::string files = "build/restless-" + std::to_string(s_player->Seed());
    Files::WriteText(files + ".log", s_player->Log());
    printf("After %d hands and %d troubles; log and picture are in %s.*. The last steps:\n%s\n", s_player->Hands(),
        s_player->Troubles(), files.c_str(), s_player->Steps().c_str());
    fflush(stdout);
    // Only a thrown error gets a picture, as the client can still draw then. After a crash the
    // default handling is set again and the signal raised, so the process still ends by it.
    if (signal == 0) {
        Files::WriteAll(files + ".png", AsBytes(s_player->Game().CapturePng()));
        return;
    }
    std::signal(signal, SIG_DFL);
    raise(signal);
}

TEST_P(RestlessPlayerTest, IsNeverStuckAndNeverMisled)
{
    // The seed from outside is added to the parameter: RESTLESS_SEED=7 plays 8, 9 and 10.
    const int seed = Setting("RESTLESS_SEED", 0) + GetParam(), hands = Setting("RESTLESS_HANDS", 10);
    const std::string folder = std::filesystem::temp_directory_path() / ("poker-restless-" + std::to_string(getpid()));
    Files::CreatePrivateFolder(folder);
    printf("Seed %d\n", seed);
    {
        RestlessPlayer player(folder, uint32_t(seed));
        s_player = &player;
        for (const int fatal : { SIGSEGV, SIGABRT })
            std::signal(fatal, &TellStory);
        try {
            player.Play(hands, hands);
        } catch (const std::exception& error) {
            ADD_FAILURE() << error.what();
            // Told inside the block, while the player is still alive.
            TellStory(0);
        }
    }
    Files::DeleteTree(folder);
}
