/*
 * Tests the log's channels: how lines are numbered and stamped, how the file is enciphered, when a
 * channel is refused and which old files are deleted. LogWriter is shared by the whole process, so
 * a test has to take away the channels it creates and restore the settings it changes. The file
 * tests do this in their fixture, which also owns the folder. The cipher has a test of its own at
 * the end.
 */
#include <gmock/gmock.h>
#include <thread>

#include "base/log/LogChannelFactory.h"
#include "engine/basics/Log.h"
#include "engine/basics/Numbers.h"
#include "engine/basics/Text.h"
#include "engine/files/Files.h"
#include "engine/time/WallClock.h"
#include "tests/LogLines.h"

using Kuv::Common::DESCrypt;
using testing::ElementsAre;

namespace {
// The path "nowhere" must not matter: the tests find the file in the folder that Open passes.
constexpr const char* kSetUp = R"(<configuration><logger>
    <appender name="screen" type="Console"/>
    <appender name="daily" type="RollingFile"><file value="nowhere"/></appender>
</logger></configuration>)";

class LogFileTest : public testing::Test {
protected:
    LogFileTest() { Files::CreateFolder(_folder); }
    ~LogFileTest() override
    {
        // The channel goes first, so that it no longer writes into the folder being deleted.
        LogWriter::Remove(LogChannelType::RollingFile);
        Files::DeleteTree(_folder);
    }
    // Opening again replaces the channel of the same type. Enciphered lines go to the day's
    // ".txt", plain ones to its "_Debug.txt".
    void Open(const std::string& key, bool encrypted)
    {
        LogWriter::Create(LogChannelType::RollingFile,
            LogChannelRollingFile::Data { MakeAsset<TextAsset>(kSetUp), key, encrypted, _folder });
    }
    std::vector<std::string> LinesOf(const std::string& suffix) const
    {
        const Bytes content = Files::ReadAll(_folder + "/Log/" + WallClock::Now().Print("yyyy-MM-dd") + suffix);
        std::vector<std::string> lines;
        // Copies each piece into a string of its own, so that the result outlives the file's
        // content.
        for (const std::string_view line : SplitDroppingEmpty(AsText(content), "\n"))
            lines.emplace_back(line);
        return lines;
    }

    const std::string _folder = testing::TempDir() + "log" + std::to_string(getpid());
};

TEST(LogWriterTest, NumbersAndStampsLines)
{
    std::vector<std::string> lines;
    // A fixed clock makes the time in each line predictable. It is reset below because other tests
    // need today's date.
    WallClock::Set(UtcDateTime(2024, 3, 5, 14, 7, 9));
    LogWriter::Create(LogChannelType::Custom,
        LogChannelCustom::Callback([&](LogLevelType, const std::string& line) { lines.push_back(line); }));
    // Creating the channel can itself write a line. Clearing leaves just the lines written from
    // here on.
    lines.clear();
    // 300 lines are more than the 256 numbers there are, so the count has to wrap on the way.
    for (int i = 0; i < 300; ++i)
        LogWriter::WriteUnknownAll("x");
    // Neither this line nor the disabled debug line may use up a number. If one did, the line "on"
    // would break the sequence checked below.
    LogWriter::WriteInfo(LogChannelType::Console, "nobody listens, no number is used");
    LogWriter::WriteDebugAll("off");
    LogWriter::CanLogDebug(true);
    LogWriter::WriteDebugAll("on");
    LogWriter::CanLogDebug(false);
    LogWriter::Remove(LogChannelType::Custom);
    WallClock::Reset();

    ASSERT_EQ(lines.size(), 301);
    for (size_t i = 0; i < lines.size(); ++i) {
        EXPECT_THAT(lines[i], testing::MatchesRegex(R"([0-9]+ \(14:07:09\)\[1\]\[[A-Za-z]+\] .*)"));
        const auto number = ParseNumber<int32_t>(lines[i].substr(0, lines[i].find(' ')));
        const auto first = ParseNumber<int32_t>(lines[0].substr(0, lines[0].find(' ')));
        // Numbers run from 0 to 255 and start again. If the first is 250, the line at index 10
        // must have (250 + 10) % 256 = 4. The first number depends on what was logged earlier, so
        // it is read and not assumed.
        EXPECT_EQ(*number, (*first + int(i)) % 256);
    }
    EXPECT_TRUE(lines[0].ends_with("[Unknown] x"));
    EXPECT_TRUE(lines[300].ends_with("[Debug] on"));
}

TEST_F(LogFileTest, EnciphersEachLineOfTheFile)
{
    Open("12345678", true);
    LogWriter::WriteWarningAll("größer");
    // The enciphered channel is replaced here, so "plain" must not appear in the first file.
    Open("", false);
    LogWriter::WriteErrorAll("plain");

    const auto enciphered = LinesOf(".txt");
    // One line comes from opening the channel, the other is the warning. Each was enciphered by
    // itself and can be deciphered alone.
    ASSERT_EQ(enciphered.size(), 2);
    DESCrypt crypt;
    EXPECT_TRUE(crypt.SetKey(AsBytes("12345678")));
    EXPECT_TRUE(crypt.Decrypt(enciphered[0]).ends_with("[Info] [LogWriter] LogChannel Inited: kuvbase.ILogChannel[]"));
    EXPECT_TRUE(crypt.Decrypt(enciphered[1]).ends_with("[Warning] größer"));
    EXPECT_TRUE(LinesOf("_Debug.txt").back().ends_with("[Error] plain"));
}

TEST_F(LogFileTest, IsNotOpenedWithABadKeyOrSetUp)
{
    std::vector<std::string> console;
    // Keeps the expected errors off the console. The listener still receives them.
    EngineLog::SetConsole(false);
    const int listener =
        EngineLog::AddListener([&](const std::string& text, const auto&, LogKind) { console.push_back(text); });
    Open("12345678", true);
    // Seven characters are one too few for a DES key. The failed opening also leaves the previous
    // channel closed, so "lost" reaches no file.
    Open("1234567", true);
    LogWriter::WriteInfoAll("lost");
    // A valid folder is not enough: without the set-up text the channel is refused with the same
    // message as for the bad key.
    LogWriter::Create(LogChannelType::RollingFile, LogChannelRollingFile::Data { {}, "", false, _folder });
    // The listener refers to a local vector, so it must be removed before the test returns.
    EngineLog::RemoveListener(listener);
    EngineLog::SetConsole(true);

    // The one line is from the first, successful opening.
    EXPECT_EQ(LinesOf(".txt").size(), 1);
    ASSERT_EQ(console.size(), 4);
    EXPECT_EQ(console[1], "error occurred calling LogChannelRollingFile()");
    EXPECT_EQ(console[3], console[1]);
}

TEST_F(LogFileTest, DeletesOlderDays)
{
    Open("", false);
    const std::string today = WallClock::Now().Print("yyyy-MM-dd") + "_Debug.txt";
    for (const char* name : { "2024-03-04.txt", "2024-03-04_Debug.txt", "2024-03-04.1.txt", "2024-03-05.txt", "a.txt" })
        Files::WriteText(_folder + "/Log/" + name, "");
    // Whole days are compared. The file of 5 March stays although the limit is late that evening,
    // while all three files of 4 March go. "a.txt" has no date and stays too.
    LogWriter::DeleteLogsAll(LocalDateTime(2024, 3, 5, 23, 59));

    std::vector<std::string> left;
    for (const std::string& file : Files::ListFiles(_folder + "/Log"))
        left.push_back(Files::LastComponent(file));
    EXPECT_THAT(left, ElementsAre("2024-03-05.txt", today, "a.txt"));
}

TEST(LogWriterTest, AcceptsLinesWhileChannelsChange)
{
    // Both are atomic because two threads use them: the callback may run on the writer's thread or
    // on this one.
    std::atomic<int> count = 0;
    std::atomic<bool> done = false;
    std::thread writer([&] {
        while (!done)
            LogWriter::WriteInfoAll("line");
    });
    for (int i = 0; i < 200; ++i) {
        LogWriter::Create(
            LogChannelType::Custom, LogChannelCustom::Callback([&](LogLevelType, const auto&) { ++count; }));
        LogWriter::Remove(LogChannelType::Custom);
    }
    // Must be set before join, which would otherwise wait forever for the writer's loop.
    done = true;
    writer.join();
    // At least one line per round has to arrive, however the two threads take turns.
    EXPECT_GE(count, 200);
}

TEST(DESCryptTest, KeepsItsKeyWhenAnotherIsRefused)
{
    DESCrypt crypt;
    ASSERT_TRUE(crypt.SetKey(AsBytes("abcdefgh")));
    const std::string text = crypt.Encrypt(" a\t");
    // A key has exactly eight bytes, so seven and nine are both refused. The text is then still
    // deciphered with the first key, and comes back without the blanks around it.
    EXPECT_FALSE(crypt.SetKey(AsBytes("abcdefg")));
    EXPECT_FALSE(crypt.SetKey(AsBytes("abcdefghi")));
    EXPECT_EQ(crypt.Decrypt(text), "a");
    // Padding fills even an empty text up to one block of 8 bytes, and Base64 turns 8 bytes into
    // 12 characters.
    EXPECT_EQ(crypt.Encrypt("").size(), 12);
    EXPECT_THROW(crypt.Decrypt("no Base64!"), std::exception);
}
} // namespace
