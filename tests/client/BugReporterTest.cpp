/*
 * Raises exceptions in frame hooks, in routines and on a socket thread, and checks the way each
 * takes into the log, the question to the player and the zip sent to a local web server.
 * ReporterTest wires the settings, user data, rolling log and reporter together; the tests then
 * step the clock, tap an answer and open the archive that the server received. Log and reporter
 * outlive a single report, so several tests send two in a row and compare what each holds. The
 * last tests cover the choice of log files by day, the debug console and the developers' login
 * pop-up.
 */
#include "client/report/BugReporter.h"

#include "base/log/LogChannelFactory.h"
#include "base/plugin/NativePluginManager.h"
#include "base/scene/ApplicationManager.h"
#include "client/developer/DebugConsolePopup.h"
#include "client/developer/DebugControlHandler.h"
#include "client/player/MyUserData.h"
#include "data/Option.h"
#include "data/UserData.h"
#include "data/texts/ClientStringScript.h"
#include "data/user/DeviceData.h"
#include "data/user/LastLoginData.h"
#include "engine/basics/Log.h"
#include "engine/basics/Text.h"
#include "engine/codec/ZipReader.h"
#include "engine/core/TextAsset.h"
#include "engine/files/Files.h"
#include "engine/net/IoThreads.h"
#include "engine/net/TcpSocket.h"
#include "engine/view/Camera.h"
#include "engine/view/Label.h"
#include "engine/view/TextField.h"
#include "engine/view/TextLog.h"
#include "protocol/ProfileMessages.h"
#include "standin/web/WebServer.h"
#include "tests/LogLines.h"
#include "tests/client/Settings.h"
#include "tests/ui/PopupTest.h"
#include "ui/popup/PopupType.h"

using testing::Contains;
using testing::ElementsAre;
using testing::EndsWith;
using testing::HasSubstr;
using testing::IsEmpty;
using testing::Not;
using testing::SizeIs;
using testing::StartsWith;

namespace {
// Makes a new cipher for each call, so every line is deciphered by itself. The key must be the one
// handed to the rolling log channel in the fixture, or no text could be compared.
std::string Decipher(std::string_view text)
{
    Kuv::Common::DESCrypt cipher;
    cipher.SetKey(AsBytes(ApplicationManager::globalKey()));
    return cipher.Decrypt(text);
}

// A client with its log, its keys and a server that takes reports. Base is a fixture.
template <class Base> class ReporterTest : public Base {
protected:
    // The order counts: the report address is set before the reporter starts, and UserData is
    // created before the login and the device token are put into it.
    ReporterTest()
    {
        GameScript::Create();
        GameScript::clientStringData->ReloadStringList("en");
        settings.Set("DUMP_LOG_API_URL", server.Address("/report"));
        server.Answer("/report", { .Body = "thanks" });
        UserData::Create();
        // This key and the token below share the word "secret", so that one search through a
        // report's files finds either of them.
        UserData::lastLogin->SetLastLogin("Guest", "7", "secret-key");
        UserData::device->SetValue("PushDeviceToken", "secret-token");
        const auto config = AssetCast<TextAsset>(this->app.Assets.Load("Config", "rollingFileCfg", AssetKind::Text));
        // Writes below Folder with the same key that Decipher uses.
        LogWriter::Create(LogChannelType::RollingFile,
            LogChannelRollingFile::Data { config, ApplicationManager::globalKey(), true, Folder });
        NativePluginManager::Instance()->Init();
        reporter->Init();
        reporter->LoadData();
        this->Step(0.1f);
    }
    // The channel was created by a static call and is no member, so it has to be removed by hand.
    ~ReporterTest() override { LogWriter::Remove(LogChannelType::RollingFile); }

    std::vector<WebQuestion> Reports() const { return server.Questions(); }
    // The files of a report, by name. The log and the description are deciphered.
    static std::map<std::string, std::string> Open(const WebQuestion& report)
    {
        std::map<std::string, std::string> files;
        const std::string archive = report.Part("svfile")->Value;
        const ZipReader reader(AsBytes(archive));
        for (const ZipReader::Entry& entry : reader.Entries()) {
            const Bytes content = reader.Read(entry, 10 << 20);
            std::string& text = files[entry.Name];
            // The database is taken as it is. The other files are enciphered line by line, so they
            // are split first and get their line ends back afterwards.
            if (entry.Name == "_user.db") {
                text = AsText(content);
                continue;
            }
            for (const std::string_view line : SplitDroppingEmpty(AsText(content), "\n"))
                text += Decipher(line) + "\n";
        }
        return files;
    }
    // Relies on the map's order by name: 'L' sorts before '_' and 's', so a "Log/" file comes
    // ahead of "_user.db" and "sysinfo.txt". A report without a log gives an empty string. The
    // report must hold at least one file, as the first entry is read without a check.
    static std::string LogOf(const WebQuestion& report)
    {
        const auto files = Open(report);
        return files.begin()->first.starts_with("Log/") ? files.begin()->second : "";
    }

    // Has to stand before settings, whose initializer reads it, since members are initialized in
    // the order of their declaration.
    const std::string& Folder = this->setup.Folders.Data;
    WebServer server;
    Settings settings { Folder };
    BugReporter* const reporter = BugReporter::Instance();
};

using CrashTest = ReporterTest<PopupTest>;
using EarlyCrashTest = ReporterTest<GameTest>;

struct Thrower : Component {
    void OnFrame() override
    {
        // Comes before the throw because nothing after it would run; still enabled, the hook would
        // throw again in the next frame.
        SetEnabled(false);
        throw std::runtime_error("in a hook");
    }
    Routine Run()
    {
        // Puts the throw behind a suspension, so that it happens when the routine is resumed and
        // not in the call that starts it.
        co_await NextFrame();
        throw std::runtime_error("in a routine");
    }
};

// Connects to the test's own web server only to have a completion handler that throws. An ASSERT
// that fails in here ends just this helper, not the test that called it.
void ThrowOnSocketThread(const WebServer& server)
{
    const std::string address = server.Address();
    const auto operation = std::make_shared<SocketOperation>();
    // 0x7F000001 is the IPv4 loopback address. The port is the text behind the last colon, so an
    // address that ends in ":8080" gives 8080.
    operation->RemoteEndPoint = { 0x7F000001, uint16_t(std::stoi(address.substr(address.rfind(':') + 1))) };
    operation->Completed = [](const auto&) { throw std::runtime_error("on a socket thread"); };
    TcpSocket socket;
    ASSERT_TRUE(socket.Connect(operation));
    // Waits until the handler has run, so that the exception is already there when the caller
    // steps on. The socket stays alive for as long.
    while (IoThreads::IsBusy())
        std::this_thread::yield();
}

TEST_F(CrashTest, EveryCrashEndsInTheLogAndInAReportWithoutSecrets)
{
    auto& thrower = SceneObject::Create().AddComponent<Thrower>();
    // The first entry does nothing itself: Thrower is enabled from the start, and its hook throws
    // in the frames of the first Step.
    const std::pair<const char*, std::function<void()>> crashes[] = {
        { "in a hook", [] {} },
        { "in a routine", [&] { thrower.StartRoutine(thrower.Run()); } },
        { "on a socket thread", [&] { ThrowOnSocketThread(server); } },
    };
    for (const auto& [what, crash] : crashes) {
        SCOPED_TRACE(what);
        crash();
        Step(0.5f);
        // Exactly one exception per round, which also shows that Thrower's hook didn't throw a
        // second time.
        EXPECT_THAT(TakeExceptions(), ElementsAre(HasSubstr(what)));
        EXPECT_THAT(log.Take(), Contains(AllOf(StartsWith("[Fatal] [Fatal] Exception: "), HasSubstr(what))));
        // The flag is up while the question is open and goes down once it is answered, as the
        // check after the tap shows.
        EXPECT_EQ(Option::GetValue("is_crashed_last_app_state"), "True");

        IPopup* question = manager->GetOpenedFirstPopup(PopupType::BugReport);
        ASSERT_TRUE(question);
        EXPECT_EQ(question->Object().FindPart<Label>("title")->Text(), "Sorry about that!");
        finger.Tap(*question->Object().FindPart("yes"));
        Step(1);
        EXPECT_EQ(Option::GetValue("is_crashed_last_app_state"), "False");
        EXPECT_FALSE(ui->IsOpenedPopupCommon(PopupType::BugReport, true));
        ASSERT_FALSE(Reports().empty());
        EXPECT_THAT(LogOf(Reports().back()), HasSubstr(what));
    }
    ASSERT_THAT(Reports(), SizeIs(3));

    const WebQuestion report = Reports().back();
    EXPECT_THAT(*report.Part("svfile")->FileName, EndsWith("_crash.zip"));
    // Nobody has logged in here, so the id is 0 both in the form and in sysinfo.txt.
    EXPECT_EQ(report.Part("id")->Value, "0");
    EXPECT_EQ(report.Part("projectname")->Value, "HOLDEM");
    const auto files = Open(report);
    EXPECT_THAT(files, SizeIs(3));
    EXPECT_THAT(files.at("sysinfo.txt"), HasSubstr("PlayerUid: 0\r\n"));
    // Includes the raw bytes of the database, where a value stored as plain text would show up.
    for (const auto& [name, content] : files)
        EXPECT_EQ(content.find("secret"), std::string::npos) << name;
}

TEST_F(CrashTest, AFaultInEachFrameIsAskedAboutOnce)
{
    struct Failing : Component {
        // The time makes each message different, so the faults can't be recognized as one by
        // comparing their texts.
        void OnFrame() override { throw std::runtime_error("at " + std::to_string(Clock::RealTime())); }
    };
    auto& failing = SceneObject::Create().AddComponent<Failing>();
    // The ASSERT leaves only the lambda; without it a missing question would be a null dereference
    // in the next line.
    const auto answerNo = [this] {
        IPopup* const question = manager->GetOpenedFirstPopup(PopupType::BugReport);
        ASSERT_TRUE(question);
        finger.Tap(*question->Object().FindPart("no"));
    };
    // Only the first second's question is answered. One that came up later would still be open
    // after the loop and fail the check there.
    for (int second = 0; second < 6; ++second) {
        Step(1);
        if (second == 0)
            answerNo();
    }
    EXPECT_FALSE(ui->IsOpenedPopupCommon(PopupType::BugReport, true));
    EXPECT_EQ(Option::GetValue("is_crashed_last_app_state"), "False");
    const size_t times = TakeExceptions().size();
    EXPECT_GT(times, 100u);
    const auto lines = log.Take();
    // More than a hundred exceptions leave five fatal lines, so repeated ones are mostly counted
    // instead of written.
    EXPECT_EQ(std::count_if(lines.begin(), lines.end(), [](auto& line) { return line.starts_with("[Fatal]"); }), 5);
    EXPECT_THAT(lines, Contains(EndsWith("100 times by now")));

    // Two seconds without a fault are enough for the next one to be asked about again; answerNo
    // fails if no question is there.
    failing.SetEnabled(false);
    Step(2);
    failing.SetEnabled(true);
    Step(0.5f);
    answerNo();
    // Clears away the exceptions of the last half second, whose number doesn't matter.
    TakeExceptions();
}

TEST_F(CrashTest, TheLogGoesOnAfterAReport)
{
    Response::LoginHoldemGame me;
    me.PlayerUid = 42;
    MyUserData::Instance()->UpdateLoginData(me);
    LogWriter::WriteInfoAll("before");
    // The late answer keeps the first upload open while the next line is logged.
    server.Answer("/report", { .Body = "thanks", .Delay = std::chrono::milliseconds(50) });
    bool isSent = false;
    // The callback writes to a local by reference, so the report has to end within this test,
    // which the Step below allows for.
    reporter->Report("_crash", Delegate<bool>([&isSent](bool sent) { isSent = sent; }));
    LogWriter::WriteInfoAll("during the upload");
    Step(1);
    EXPECT_TRUE(isSent);
    EXPECT_EQ(Reports().back().Part("id")->Value, "42");
    LogWriter::WriteInfoAll("after");
    reporter->Report("_crash");
    Step(1);
    ASSERT_THAT(Reports(), SizeIs(2));
    EXPECT_THAT(LogOf(Reports()[0]), HasSubstr("before"));
    // What was sent once isn't sent again. The second log begins with what was written while the
    // first was under way, and also holds the server's answer, "thanks".
    EXPECT_THAT(LogOf(Reports()[1]),
        AllOf(Not(HasSubstr("before")), HasSubstr("during the upload"), HasSubstr("thanks"), HasSubstr("recreated"),
            HasSubstr("after")));
}

TEST_F(CrashTest, AReportGoesOutWithoutAUserDbThatCantBeOpened)
{
    // With the user data gone the report has to leave out "_user.db" but must still be sent.
    UserData::Release();
    reporter->Report("_crash");
    Step(1);
    ASSERT_THAT(Reports(), SizeIs(1));
    EXPECT_FALSE(Open(Reports()[0]).contains("_user.db"));
}

TEST_F(CrashTest, ARefusedReportStays)
{
    server.Answer("/report", { .Status = 500 });
    LogWriter::WriteInfoAll("before");
    SceneObject& buttons = SceneObject::Create();
    // Goes by way of the developers' button, which asks first and then tells how the upload ended.
    buttons.AddComponent<DebugControlHandler>().OnSendTodayLog();
    Step(0.5f);
    const Ref<IPopup> question = manager->GetOpenedFirstPopup(PopupType::TopMsgYesNo);
    finger.Tap(*question->FindPart("yes"));
    Step(1);
    const Ref<IPopup> message = manager->GetOpenedFirstPopup(PopupType::MsgOk);
    EXPECT_EQ(message->FindPart<Label>("msg")->Text(), "Failed sending Today log");
    EXPECT_THAT(log.Take(), Contains("[Info] [BugReporter] Failed sending log file: HTTP 500"));
    server.Answer("/report", { .Body = "thanks" });
    reporter->Report("_crash");
    Step(1);
    // The refused upload didn't use up the log: "before" is in the next report, whereas after a
    // successful one it would be missing.
    EXPECT_THAT(LogOf(Reports().back()), HasSubstr("before"));
}

TEST_F(CrashTest, TheNextStartAsksOnce)
{
    // Without the flag of an earlier crash there is nothing to ask.
    reporter->TryToReport();
    Step(0.5f);
    EXPECT_FALSE(ui->IsOpenedPopupCommon(PopupType::BugReport, true));
    BugReporter::SetCrashed(true);
    reporter->TryToReport();
    reporter->TryToReport();
    ui->CloseAllPopups(true, false); // as a login does that ends while it loads
    Step(0.5f);
    // Two calls make one question, and it still appears although all pop-ups were closed right
    // after the calls.
    ASSERT_EQ(manager->GetOpenedCount(PopupType::BugReport, true), 1);
    finger.Tap(*manager->GetOpenedFirstPopup(PopupType::BugReport)->Object().FindPart("no"));
    Step(0.5f);
    // The "no" has cleared the flag, so a further try stays silent.
    reporter->TryToReport();
    Step(0.5f);
    EXPECT_FALSE(ui->IsOpenedPopupCommon(PopupType::BugReport, true));
    EXPECT_THAT(Reports(), IsEmpty());
}

// Before there are pop-ups the host asks, once at a time.
TEST_F(EarlyCrashTest, TheHostAsks)
{
    host.Script.Alerts = { "Yes" };
    // Both are raised before a frame passes, while the host's question about the first can't have
    // been answered yet. They share one alert and one report.
    LogWriter::RaiseException("first");
    LogWriter::RaiseException("second");
    EngineLog::Error("no exception");
    Step(1);
    // The plain engine error is counted here as well, but it leaves no trace in the report.
    EXPECT_THAT(TakeExceptions(), SizeIs(3));
    ASSERT_THAT(host.Alerts(), SizeIs(1));
    EXPECT_EQ(host.Alerts()[0].Tag, 3);
    ASSERT_THAT(Reports(), SizeIs(1));
    EXPECT_THAT(LogOf(Reports()[0]), AllOf(HasSubstr("first"), HasSubstr("second"), Not(HasSubstr("no exception"))));
    EXPECT_EQ(Option::GetValue("is_crashed_last_app_state"), "True"); // only the pop-up settles it
    LogWriter::RaiseException("third");
    Step(0.5f);
    TakeExceptions();
    // The first question has been answered by now, so a new crash may ask again.
    EXPECT_THAT(host.Alerts(), SizeIs(2));
}

TEST(BugReporter, ChoosesLogsByTheirDay)
{
    LogLines log;
    const std::vector<std::string> files { "Log/2024-03-04.txt", "Log/2024-03-05_Debug.txt", "Log/2024-03-06.txt",
        "Log/2024-13-06.txt", "Log/notes" };
    // Only the day counts: at 23:59 on the 5th the file of the 5th is still taken, along with the
    // later one, and that of the 4th is not. A suffix such as "_Debug" does no harm.
    EXPECT_THAT(BugReporter::FilterFilesByTargetDateTime(LocalDateTime(2024, 3, 5, 23, 59), files),
        ElementsAre(files[1], files[2]));
    // Month 13 looks like a date but is none, so it is passed over with a line in the log.
    // "Log/notes" is passed over without one.
    EXPECT_THAT(log.Take(), ElementsAre(HasSubstr("2024-13-06")));
}

TEST_F(CrashTest, TheConsoleShowsAndCopiesLines)
{
    const auto add = [](int first, int end) {
        for (int i = first; i < end; ++i)
            DebugConsolePopup::AddLog("line " + std::to_string(i));
    };
    add(1, 100);
    auto& buttons = SceneObject::Create().AddComponent<DebugControlHandler>();
    buttons.OnDebugConsole();
    Step(0.5f);
    // A second press while the console is open must not open another; the count below is 1.
    buttons.OnDebugConsole();
    add(100, 121);
    Step(0.5f);
    ASSERT_EQ(manager->GetOpenedCount(PopupType::DebugConsole, true), 1);
    SceneObject& console = manager->GetOpenedFirstPopup(PopupType::DebugConsole)->Object();
    // 99 lines from before the opening and 21 from after it, so the console shows old lines and
    // follows new ones.
    EXPECT_EQ(console.FindPart<TextLog>("textArea")->Count(), 120);
    finger.Tap(*console.FindPart("bar/last"));
    Step(0.1f);
    // The last 50 of 120 lines: 120 - 50 + 1 = 71.
    EXPECT_THAT(desktop.Clipboard(), AllOf(StartsWith("line 71\n"), EndsWith("line 120\n")));
    finger.Tap(*console.FindPart("bar/all"));
    Step(0.1f);
    EXPECT_THAT(desktop.Clipboard(), StartsWith("line 1\n"));
    // It hangs from the screen's upper edge.
    const Rect& back = *Rect::Of(*console.FindPart("background"));
    const Camera& camera = *Camera::ForLayer(console.Layer());
    // Y grows upwards on the screen, so the upper edge is at 720 and not at 0.
    EXPECT_NEAR(camera.ToScreen(back.WorldCorners()[1]).Y, 720, 1);
    finger.Tap(*console.FindPart("bar/ok"));
    Step(0.5f);
    EXPECT_FALSE(ui->IsOpenedPopupCommon(PopupType::DebugConsole, true));
}

TEST_F(CrashTest, DevelopersSeeTheirServers)
{
    // Set before the pop-up opens, because that is when its fields are filled. The login port is
    // left unset and shows as an empty field.
    Option::SetValue("debug_login_ip", "10.0.0.1");
    Option::SetValue("debug_game_port", "4101");
    const Ref<IPopup> login = PopupTest::Open(PopupType::DebugLogin);
    EXPECT_EQ(login->Object().FindPart<TextField>("loginIpInput")->Value(), "10.0.0.1");
    EXPECT_EQ(login->Object().FindPart<TextField>("loginPortInput")->Value(), "");
    EXPECT_EQ(login->Object().FindPart<TextField>("gamePortInput")->Value(), "4101");
    finger.Tap(*login->Object().FindPart("done"));
    Step(0.5f);
    EXPECT_FALSE(IsOpen(login));
}
} // namespace
