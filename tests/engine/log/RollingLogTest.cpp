/*
 * Writes lines through RollingLog into a temporary folder and reads the files back while the log
 * is still open. Open() builds the log from a small XML element, to which a test can add limits
 * for size and number of files. Further tests cover several threads, a full disk and bad settings,
 * and the last one checks the small numbers given to threads.
 */
#include "engine/log/RollingLog.h"

#include <filesystem>
#include <gmock/gmock.h>
#include <thread>

#include "engine/basics/Log.h"
#include "engine/basics/Text.h"
#include "engine/files/Files.h"
#include "engine/log/ThreadNumber.h"

class RollingLogTest : public testing::Test {
protected:
    RollingLogTest()
    {
        std::string name = testing::TempDir() + "log-XXXXXX";
        _folder = mkdtemp(name.data());
    }
    ~RollingLogTest() override { std::filesystem::remove_all(_folder); }

    std::unique_ptr<RollingLog> Open(const std::string& sizes = "")
    {
        const XmlDocument document("<appender name='daily' type='RollingFile'><file value='" + _folder
            + "/2024-03-05.txt'/>" + sizes + "</appender>");
        return std::make_unique<RollingLog>(document.Root());
    }
    std::string Read(const std::string& name) const
    {
        return std::string(AsText(Files::ReadAll(_folder + "/" + name)));
    }

    std::string _folder;
};

TEST_F(RollingLogTest, HoldsTheLinesAndNothingElse)
{
    auto log = Open();
    log->Write("Zm9v");
    EXPECT_EQ(Read("2024-03-05.txt"), "Zm9v\n"); // at once
    // The new log is opened before the assignment destroys the old one. It must add to the file,
    // not empty it.
    log = Open(); // the next run of the same day
    log->Write("YmFy");
    EXPECT_EQ(Read("2024-03-05.txt"), "Zm9v\nYmFy\n");

    // The file is deleted while the log is in use; the next line must create it again instead of
    // going to a file without a name.
    Files::Delete(_folder + "/2024-03-05.txt");
    log->Write("YmF6");
    EXPECT_EQ(Read("2024-03-05.txt"), "YmF6\n");
}

TEST_F(RollingLogTest, FullFilesKeepTheDateInFront)
{
    // With line ends, "one" and "two" take 8 bytes; "three" would make 14, over the limit of 10,
    // so a new file begins. The long line gets a file to itself, and "four" and "five" fill
    // exactly 10. That makes three moves, and the oldest file, with "one" and "two", falls out.
    const auto log = Open("<largestSize value='10'/><olderFiles value='2'/>");
    for (const char* line : { "one", "two", "three", "a line longer than a file", "four", "five" })
        log->Write(line);
    EXPECT_EQ(Read("2024-03-05.txt"), "four\nfive\n");
    EXPECT_EQ(Read("2024-03-05.1.txt"), "a line longer than a file\n");
    EXPECT_EQ(Read("2024-03-05.2.txt"), "three\n");
    EXPECT_EQ(Files::ListFiles(_folder).size(), 3u);
}

TEST_F(RollingLogTest, LinesOfSeveralThreadsDoNotMix)
{
    const auto log = Open();
    std::vector<std::thread> threads;
    for (char letter = 'a'; letter < 'e'; ++letter) {
        threads.emplace_back([&log, letter] {
            for (int i = 0; i < 500; ++i)
                log->Write(std::string(200, letter));
        });
    }
    for (std::thread& thread : threads)
        thread.join();
    std::map<std::string, int> lines;
    const std::string text = Read("2024-03-05.txt");
    for (const std::string_view line : SplitDroppingEmpty(text, "\n"))
        ++lines[std::string(line)];
    // Four letters make four different lines; a line mixed from two threads would be a fifth.
    ASSERT_EQ(lines.size(), 4u);
    for (const auto& [line, count] : lines)
        EXPECT_EQ(count, 500);
}

TEST_F(RollingLogTest, AFullDiskCostsLinesOnly)
{
    EngineLog::SetConsole(false);
    int warnings = 0;
    const int listener = EngineLog::AddListener([&](auto&&...) { ++warnings; });
    // Every write to /dev/full fails for lack of space. Both lines are lost without an exception,
    // but only one warning is given.
    RollingLog log(XmlDocument("<appender><file value='/dev/full'/></appender>").Root());
    log.Write("lost");
    log.Write("lost");
    EXPECT_EQ(warnings, 1);
    EngineLog::RemoveListener(listener);
    EngineLog::SetConsole(true);
}

TEST_F(RollingLogTest, BadSetUpThrows)
{
    EXPECT_THROW(Open("<largestSize value='much'/>"), std::invalid_argument);
    // Without a file to write to, the constructor itself fails, not the first Write.
    EXPECT_THROW(RollingLog(XmlDocument("<appender/>").Root()), std::system_error);
}

TEST(ThreadNumberTest, SmallAndOwn)
{
    // Numbers are given in the order in which threads first ask, and a finished thread's number
    // isn't used again. The values 1 to 3 hold only if no other thread of the process has asked
    // before.
    EXPECT_EQ(ThreadNumber(), 1);
    int first = 0, second = 0;
    std::thread([&] { first = ThreadNumber(); }).join();
    std::thread([&] { second = ThreadNumber(); }).join();
    EXPECT_EQ(first, 2);
    EXPECT_EQ(second, 3);
    EXPECT_EQ(ThreadNumber(), 1);
}
