/*
 * Checks the parts that tie the engine to the machine it runs on: calls put off to later frames,
 * opening of web pages, command line options, the check of the data folder and the facts read
 * about the device. The tests for delayed calls pass frame times of their own, so nothing depends
 * on real time. Options are applied to a HostSetup and then read back from it or from the clock
 * they set.
 */
#include <gtest/gtest.h>

#include "engine/basics/Log.h"
#include "engine/core/App.h"
#include "engine/device/Desktop.h"
#include "engine/device/DeviceInfo.h"
#include "engine/device/HostSetup.h"
#include "engine/device/LaterCalls.h"
#include "engine/files/Files.h"
#include "engine/time/WallClock.h"

namespace {
TEST(LaterCallsTest, RunInLaterFramesAndEndWithTheirOwner)
{
    App app;
    EngineLog::SetConsole(false);
    auto later = std::make_unique<LaterCalls>();
    std::string said;
    // Added first but due last: the calls without a delay run in the next frame, in the order in
    // which they were added.
    later->Add([&] { said += "late "; }, 0.5);
    later->Add([&] {
        said += "a ";
        // A call added while the calls are running waits for the following frame, so "c " isn't
        // part of the first result.
        later->Add([&] { said += "c "; });
        // The exception ends this call alone; "b " still follows in the same frame.
        throw std::runtime_error("only this one fails");
    });
    later->Add([&] { said += "b "; });
    EXPECT_EQ(said, "");
    app.StepFrame(0.01);
    EXPECT_EQ(said, "a b ");
    app.StepFrame(0.01);
    EXPECT_EQ(said, "a b c ");
    // 0.01 + 0.01 + 0.5 seconds have passed, more than the 0.5 asked for.
    app.StepFrame(0.5);
    EXPECT_EQ(said, "a b c late ");

    // Destroys the queue from within one of its own calls. The call after it must be dropped,
    // though it was due in the same frame.
    later->Add([&] { later.reset(); });
    later->Add([&] { said += "never"; });
    app.Step(1);
    EXPECT_EQ(said, "a b c late ");
    EngineLog::SetConsole(true);
}

TEST(DesktopTest, OpensOnlyWebPages)
{
    const HostSetup setup;
    const App app;
    Desktop desktop(setup);
    for (const char* text : { "See http://example.com", "file:///etc/passwd", "javascript:alert(1)", "--help", "",
             "example.com", "httpx://example.com", "https" })
        EXPECT_FALSE(desktop.OpenInBrowser(text)) << text;
    // Blanks and line breaks around the address are cut off. The scheme is compared without regard
    // to case, but the page is opened as it was written.
    EXPECT_TRUE(desktop.OpenInBrowser(" \r\nhttps://example.com/a?b=c \n"));
    EXPECT_TRUE(desktop.OpenInBrowser("HTTP://example.com"));
    EXPECT_EQ(desktop.OpenedPages(), (std::vector<std::string> { "https://example.com/a?b=c", "HTTP://example.com" }));
}

TEST(HostSetupTest, TakesTheCommandLine)
{
    const std::string file = testing::TempDir() + "/host_setup_script.json";
    Files::WriteText(file, R"({"host":{"network":"mobile"}})");
    HostSetup setup;
    EXPECT_TRUE(setup.SetOption("--data", "/tmp/some/../one"));
    EXPECT_TRUE(setup.SetOption("--time", "2024-03-05 14:00:00"));
    EXPECT_TRUE(setup.SetOption("--script", file));
    // This option is turned down by the return value, unlike the unreadable time and script below,
    // which throw.
    EXPECT_FALSE(setup.SetOption("--size", "3x4"));
    EXPECT_EQ(setup.Folders.Data, "/tmp/one");
    // Compared to the minute, so that seconds passing during the test don't matter.
    EXPECT_EQ(WallClock::Now().Print("yyyy-MM-dd HH:mm"), "2024-03-05 14:00");
    EXPECT_EQ(setup.Scripts["host"]["network"].Text(), "mobile");

    EXPECT_ANY_THROW(setup.SetOption("--time", "yesterday"));
    Files::WriteText(file, "[");
    EXPECT_ANY_THROW(setup.SetOption("--script", file));
    Files::Delete(file);
}

TEST(HostSetupTest, NamesTheFolderThatCantBeWritten)
{
    HostSetup setup;
    // Linux lets nobody create a folder in /proc, not even root. Setting the option must not fail;
    // UseMachine is what finds out.
    setup.SetOption("--data", "/proc/game");
    try {
        setup.UseMachine();
        ADD_FAILURE();
    } catch (const std::exception& error) {
        EXPECT_TRUE(std::string(error.what()).starts_with("The game can't write to its folder /proc/game: "));
    }
}

TEST(DeviceInfoTest, KnowsTheMachineButNotItsOwner)
{
    const DeviceInfo info = DeviceInfo::Read();
    EXPECT_GT(info.ProcessorCount, 0);
    EXPECT_GT(info.SystemMemory, 0);
    EXPECT_GE(info.MaxTextureSize, 2048);
    for (const auto& [name, value] : info.List()) {
        const bool isPersonal = name == "deviceName" || name == "deviceUniqueIdentifier";
        const bool isGraphics = name.starts_with("graphicsDevice"); // known with a window only
        // Personal values must be listed but empty, and the others must not be empty; one
        // comparison demands both.
        EXPECT_TRUE(isGraphics || value.empty() == isPersonal) << name;
    }
}
} // namespace
