/*
 * Starts the game against a local content server and checks what it downloads, stores, asks the
 * player and survives. StartTest packs small text bundles, publishes them into a folder that its
 * WebServer serves, and puts an empty scene where loading would begin, so reaching that scene
 * means the patch is done. The order is Pack, Publish, Start, then WaitUntilReady. The PlayTest
 * cases run whole clients one after another over the same data folder, and RestartTest does the
 * same with child processes, so that nothing but the stored files passes from one start to the
 * next.
 */
#include <csignal>
#include <filesystem>
#include <fstream>
#include <sys/resource.h>

#include "app/LoadBaseResourcesScene.h"
#include "app/Scenes.h"
#include "app/Stage.h"
#include "base/resource/ResourceLoader.h"
#include "base/scene/ApplicationManager.h"
#include "base/scene/IScene.h"
#include "base/scene/SceneFactory.h"
#include "base/scene/SceneManager.h"
#include "client/player/MyUserData.h"
#include "data/GameScript.h"
#include "data/Option.h"
#include "data/UserData.h"
#include "data/patch/DLCRepository.h"
#include "data/user/DeviceData.h"
#include "data/user/LastLoginData.h"
#include "engine/codec/Crc32.h"
#include "engine/codec/JsonValue.h"
#include "engine/codec/Md5.h"
#include "engine/core/TextAsset.h"
#include "engine/files/Files.h"
#include "engine/time/WallClock.h"
#include "engine/view/Label.h"
#include "engine/view/Panel.h"
#include "standin/web/WebServer.h"
#include "tests/GameTest.h"
#include "tests/app/OneRun.h"
#include "tests/app/PlayTest.h"
#include "tools/publish/Publish.h"

using OneRun::WaitFor;
using testing::Contains;
using testing::ElementsAre;
using testing::HasSubstr;
using testing::IsEmpty;
using testing::SizeIs;
using testing::UnorderedElementsAre;

namespace {
constexpr char kServerVariable[] = "START_TEST_SERVER", kDataVariable[] = "START_TEST_DATA";

struct NextScene : IScene { };

// The start of the game against a content server.
class StartTest : public GameTest {
protected:
    StartTest()
    {
        RegisterScenes();
        // Has to follow RegisterScenes, whose own scene for this type it replaces.
        SceneFactory::Register<NextScene>(SceneType::LoadBaseResources);
        setup.Server = server.Address();
        server.ServeFolder("/", content);
    }

    // A slash in the name makes a subfolder here and becomes a dot on the server: "base/a" is
    // packed as base/a.bundle and served as base.a.bytes.
    void Pack(const std::string& name, const std::string& text)
    {
        const std::string file = packed + "/" + name + ".bundle";
        Files::CreateFolder(std::filesystem::path(file).parent_path());
        Files::WriteText(file, Bundle::Write(name, { { "text", "txt", text } }));
    }
    // The version names the folder, with an underscore for the dot, so "1.7" is served under /1_7.
    // The list is enciphered with the key that the game itself uses, or the client couldn't read
    // it.
    void Publish(const std::string& version = "1.0")
    {
        PublishContent(
            { .Packed = packed, .Folder = content, .Version = version, .Key = ApplicationManager::globalKey() });
    }
    void Start()
    {
        app.LoadScene("start");
        // Run is posted to the main thread, so the start goes on in the frames that a test steps
        // afterwards. The repository type is set before it, since Run must already find the
        // patched bundles chosen as the source.
        App::PostToMain([] {
            ResourceLoader::Instance()->ResourceRepoType = ResourceLoader::RepositoryType::kAssetBundle;
            ApplicationManager::Instance()->Run();
        });
    }
    bool WaitUntilReady(double seconds = 30)
    {
        // A game that has quit doesn't count as ready, whatever scene it had reached.
        const auto isReady = [this] {
            return !app.HasQuit() && SceneManager::Instance()->CurrScene() == SceneType::LoadBaseResources;
        };
        return app.StepUntil(isReady, seconds);
    }
    std::string Text(const std::string& bundle)
    {
        // A bundle that can't be loaded gives "none", which lets a test compare one string for
        // both outcomes.
        const auto text = ResourceLoader::Instance()->Load<TextAsset>(bundle, "text");
        return text ? text->Bytes : "none";
    }
    std::vector<std::string> Alerts() const
    {
        std::vector<std::string> messages;
        for (const DesktopHost::Alert& alert : host.Alerts())
            messages.push_back(alert.Message);
        return messages;
    }

    // Both folders lie beside the data folder and not in it, so the game doesn't meet the server's
    // files among its own.
    const std::string content = setup.Folders.Data + "-server", packed = setup.Folders.Data + "-packed";
    WebServer server;
    struct Cleanup {
        const std::vector<std::string> Folders;
        // Being the last member, this is destroyed first, while the server still stands. It holds
        // copies of the paths and so doesn't depend on the order of the others.
        ~Cleanup() { std::for_each(Folders.begin(), Folders.end(), &Files::DeleteTree); }
    } const cleanup { { content, packed } };
};

TEST_F(StartTest, ShowsLogoAndVersionsThenPatches)
{
    Pack("base/a", "first");
    Pack("other", "later");
    Publish("1.7");
    // The game asks for the folder of its own version, 1.0, and finds a list there that says 1.7.
    // The label therefore shows 1.0 before the patch and 1.7 after it.
    std::filesystem::rename(content + "/1_7", content + "/1_0");
    // The clock is set before Start because the install date is written in the first frames.
    WallClock::Set(UtcDateTime(2024, 3, 5, 14, 7, 9));
    Start();
    for (int frame = 0; frame < 10; ++frame) {
        app.StepFrame();
        if (!app.FindObject("/Logo/UI Root")->IsActive()) {
            EXPECT_EQ(app.FindObject("/Loading/UI Root")->GetComponent<Panel>()->Alpha(), 0) << "the logo comes first";
        }
    }
    const Label& version = *app.FindObject("/Loading/UI Root/version")->GetComponent<Label>();
    EXPECT_EQ(version.Text(), "1.0.7 / 1.0");
    EXPECT_EQ(SceneManager::Instance()->CurrScene(), SceneType::Init);
    EXPECT_TRUE(app.FindObject("/Logo/UI Root")->IsActive());
    EXPECT_EQ(Option::GetValue("install_date"), "2024-03-05 14:07:09");

    ASSERT_TRUE(WaitUntilReady());
    EXPECT_EQ(version.Text(), "1.0.7 / 1.7");
    // The count is 1 of 1 although two bundles are published: "other" isn't under base/, and the
    // start leaves it on the server.
    EXPECT_EQ(
        app.FindObject("/Loading/UI Root/bar/progress")->GetComponent<Label>()->Text(), "Downloading contents...1/1");
    EXPECT_EQ(Text("base/a"), "first");
    EXPECT_EQ(Text("other"), "none");
    EXPECT_EQ(Option::GetValue("bundle_cache_version"), "5");
    Step(1);
    EXPECT_FALSE(app.FindObject("/Logo"));
    EXPECT_THAT(Alerts(), IsEmpty());
}

TEST_F(StartTest, AsksForAnUpdateWhenTheContentIsForAnother)
{
    Pack("base/a", "first");
    Publish("2.0");
    // Content 2.0 in the place of 1.0 calls for a new game, whereas the 1.7 of the test above was
    // accepted.
    std::filesystem::rename(content + "/2_0", content + "/1_0");
    // One answer for two alerts: the first opens the page, the second finds nobody and ends the
    // game.
    host.Script.Alerts = { "OK" };
    Start();
    EXPECT_FALSE(WaitUntilReady(3));
    EXPECT_THAT(Alerts(), SizeIs(2)); // it is there again when the player comes back
    EXPECT_THAT(Alerts(), testing::Each("Update required. Please update Pelnar poker."));
    EXPECT_THAT(desktop.OpenedPages(), ElementsAre(server.Address("/appURL/HOLDEM/url.php")));
    EXPECT_TRUE(app.HasQuit()) << "nobody has answered the second one, and there is nothing behind it";
}

TEST_F(StartTest, RetriesWhatFailed)
{
    Pack("base/a", "first");
    Pack("base/b", std::string(20000, 'b'));
    Publish();
    const std::string list = "/1_0/Android/_dlcdata.txt", bundle = "/1_0/Android/base.b.bytes";
    // Used up from the front, one for each failed try. The last one has the full 20000 bytes to
    // send but breaks off after 500, which must not be taken for a whole file.
    std::vector<std::pair<std::string, WebAnswer>> faults {
        { list, { .Status = 0 } }, // closes without a word
        { list, { .Status = 500 } },
        { bundle, { .Status = 404 } },
        { bundle, { .Body = std::string(20000, 'b'), .CutAfter = 500 } },
    };
    // Taken now, because the script empties the list as the faults are served.
    const size_t count = faults.size();
    std::mutex mutex; // connections have threads of their own
    server.SetScript([&](const WebQuestion& question, WebAnswer& answer, const auto&) {
        const std::lock_guard lock(mutex);
        // Leaving the answer untouched lets the real file through, so a question that isn't the
        // next fault's succeeds.
        if (faults.empty() || faults.front().first != question.Path)
            return;
        answer = faults.front().second;
        faults.erase(faults.begin());
    });
    host.Script.Alerts.assign(count, "Yes");
    Start();
    ASSERT_TRUE(WaitUntilReady());
    EXPECT_THAT(Alerts(), SizeIs(count));
    EXPECT_THAT(Alerts(), testing::Each("Patch Failed. Retry?"));
    EXPECT_EQ(Text("base/b").size(), 20000u);
}

TEST_F(StartTest, NoRetryEndsTheGame)
{
    host.Script.Alerts = { "No" };
    // Relies on nothing listening at port 1 of this machine, so that the connection is refused.
    setup.Server = "http://127.0.0.1:1";
    Start();
    WaitUntilReady(3);
    EXPECT_THAT(Alerts(), ElementsAre("Patch Failed. Retry?"));
    EXPECT_TRUE(app.HasQuit());
}

TEST_F(StartTest, FullDiskIsAFailedPatch)
{
    Pack("base/a", std::string(3'000'000, 'a'));
    Publish();
    // By default this signal ends the process. Ignored, it lets the write fail with an error that
    // the game can report.
    signal(SIGXFSZ, SIG_IGN);
    rlimit before {};
    getrlimit(RLIMIT_FSIZE, &before);
    // A file may grow to 1,000,000 bytes and the bundle needs 3,000,000. Only the soft limit is
    // lowered; with the hard one kept, the alert below can raise it again. Publish had to come
    // before, as its own files are larger than the limit.
    const rlimit full { 1'000'000, before.rlim_max };
    setrlimit(RLIMIT_FSIZE, &full);
    host.Replace("openAlert", [&](const NativeHost::Arguments&) {
        setrlimit(RLIMIT_FSIZE, &before); // the player makes room
        host.RaiseEvent("ui_select_alert", { { "tag", "1" }, { "caption", "Yes" } });
    });
    Start();
    EXPECT_TRUE(WaitUntilReady());
    EXPECT_THAT(log.Take(), Contains(HasSubstr("File too large")));
    EXPECT_EQ(Text("base/a").size(), 3'000'000u);
}

// A list may name one file twice; the old one is stored already.
TEST_F(StartTest, TwoEntriesWithOneFileName)
{
    Pack("base/a", "first");
    Pack("base/b", "second");
    Publish();
    const std::string folder = content + "/1_0/Android";
    const std::string a = Md5(Files::ReadAll(folder + "/base.a.bytes")),
                      b = Md5(Files::ReadAll(folder + "/base.b.bytes"));
    // Stored under the checksum of the first bundle, as an earlier patch would have left it. The
    // next line gives the same name on the server to the second bundle, so the first can come only
    // from the store and the second only from the server.
    DLCRepository::Instance()->Write("one.bytes", a, Files::ReadAll(folder + "/base.a.bytes"));
    Files::WriteAll(folder + "/one.bytes", Files::ReadAll(folder + "/base.b.bytes"));
    UserData::Create();
    // The value that a finished start leaves behind, so the store looks like one of this game's
    // own.
    Option::SetValue("bundle_cache_version", "5");
    const auto entry = [](const std::string& name, const std::string& checksum) {
        return name + ":one.bytes:1:0:" + checksum + ":False:False::0\r\n";
    };
    Kuv::Common::DESCrypt cipher;
    cipher.SetKey(AsBytes(ApplicationManager::globalKey()));
    // Replaces the published list, which gives each bundle a file name of its own. The version
    // stays readable in the first line and the entries after it are enciphered.
    Files::WriteText(
        folder + "/_dlcdata.txt", "1.0\n" + cipher.Encrypt("1\r\n\r\n" + entry("base/a", a) + entry("base/b", b)));
    Start();
    ASSERT_TRUE(WaitUntilReady());
    EXPECT_EQ(Text("base/a"), "first");
    EXPECT_EQ(Text("base/b"), "second");
}

TEST_F(StartTest, AStartThatFailsWithItsContentCanBeTriedAgain)
{
    // Puts the real scene back in place of the empty one, so that loading starts and fails on a
    // bundle without game data.
    SceneFactory::Register<LoadBaseResourcesScene>(SceneType::LoadBaseResources);
    Pack("base/a", "no game data");
    Publish();
    host.Script.Alerts = { "Yes" };
    Start();
    EXPECT_TRUE(app.StepUntil([this] { return app.HasQuit(); }));
    EXPECT_THAT(Alerts(), ElementsAre("Patch Failed. Retry?"));
    // Here "Yes" doesn't repeat the patch within the run: the game quits and leaves word that it
    // wants to be started anew.
    EXPECT_TRUE(Stage::HasToStartAgain());
    EXPECT_THAT(TakeExceptions(), SizeIs(1));
}

TEST_F(StartTest, TellsHowTheLastRunCrashed)
{
    const std::string note = setup.Folders.Data + "/crash.txt";
    Files::WriteText(note, "SIGSEGV at 0x10\n+0x1a2b\n");
    Pack("base/a", "first");
    Publish();
    Start();
    ASSERT_TRUE(WaitUntilReady());
    EXPECT_THAT(log.Take(), Contains("[Fatal] [Fatal] The last run ended by SIGSEGV at 0x10\n+0x1a2b\n"));
    EXPECT_EQ(Option::GetValue("is_crashed_last_app_state"), "True");
    // The note has to go once it is told, or the same crash would be reported at each later start.
    EXPECT_FALSE(Files::Exists(note));
}

// Writes nonsense over part of a file.
void Damage(const std::string& path, size_t offset, size_t size)
{
    // Opened for reading as well as writing, which keeps the rest of the file; writing alone would
    // empty it. A missing file isn't created, and the check below then fails.
    std::fstream file(path, std::ios::in | std::ios::out | std::ios::binary);
    file.seekp(std::streamoff(offset));
    file << std::string(size, '?');
    ASSERT_TRUE(file.good()) << path;
}

TEST_F(StartTest, ADamagedUserDbIsReplacedByWhatIsLeftOfIt)
{
    Pack("base/a", "first");
    Publish();
    const std::string path = setup.Folders.Data + "/user.db";
    UserData::Create();
    UserData::lastLogin->SetLastLogin("Guest", "7", "key7");
    Option::SetValue("language", "ko");
    UserData::device->SetValue("PushDeviceToken", "token");
    // The database must be closed before the test opens and damages the file behind its back.
    UserData::Release();
    Database file(path);
    RowReader place =
        file.Query("select rootpage, page_size from sqlite_master, pragma_page_size where name='user_device'");
    ASSERT_TRUE(place.Read());
    const int page = place.Get<int>(0), pageSize = place.Get<int>(1);
    place.Close();
    file.Close();
    // Pages are counted from 1, so with 4096 bytes a page, page 3 begins at 8192. Only the root
    // page of user_device is lost; the login and the options lie in others and must survive.
    Damage(path, size_t((page - 1) * pageSize), size_t(pageSize));

    Start();
    ASSERT_TRUE(WaitUntilReady());
    EXPECT_EQ(UserData::lastLogin->GetData("Guest")->AccessKey, "key7");
    EXPECT_EQ(Option::GetValue("language"), "ko");
    EXPECT_EQ(UserData::device->GetValue("PushDeviceToken"), std::nullopt);
    EXPECT_THAT(log.Take(), Contains(HasSubstr("[UserData] user.db is damaged: ")));

    // Nothing can be read of this one, but the next is sound.
    UserData::Release();
    Damage(path, 0, Files::Size(path));
    UserData::Create();
    Option::SetValue("language", "en");
    UserData::Release();
    // Opened a second time to show that the new file was really stored and isn't just held in
    // memory.
    UserData::Create();
    EXPECT_EQ(Option::GetValue("language"), "en");
    EXPECT_EQ(UserData::lastLogin->GetData("Guest"), std::nullopt);
}

// A card may lose pages while the game runs.
TEST_F(PlayTest, AMenuThatCantBeReadIsMendedByTheNextStart)
{
    {
        Client client(folder);
        const auto isPatched = [] {
            return !App::Get().HasQuit() && SceneManager::Instance()->CurrScene() == SceneType::LoadBaseResources;
        };
        ASSERT_TRUE(client.WaitFor(isPatched));
        for (const std::string& stored : Files::ListFolders(folder + "/data/_DlcRepo")) {
            const auto bundle = Bundle::Open(stored + "/_data");
            if (bundle && bundle->Name() == "base/object/ui/menu") {
                // The damage begins at the first entry, so the bundle still opens and tells its
                // name while its contents can't be read.
                const uint64_t begin = bundle->Entries().front().Offset;
                Damage(stored + "/_data", begin, Files::Size(stored + "/_data") - begin);
            }
        }
        EXPECT_TRUE(client.WaitFor([] { return App::Get().HasQuit(); })) << "nobody answers the question";
    }
    // The first client has to be gone by now, as both use the same folder and singletons.
    Client client(folder);
    EXPECT_TRUE(client.WaitForMenu());
}

// The server had another file under this address, and it was stored as what it should have been.
TEST_F(PlayTest, AWrongAnswerIsFetchedAgainWhenThePlayerAsks)
{
    {
        Client client(folder);
        ASSERT_TRUE(client.WaitForMenu());
    }
    for (const std::string& stored : Files::ListFolders(folder + "/data/_DlcRepo")) {
        const std::string data = stored + "/_data";
        if (Bundle::Open(data)->Name() != "base/object/ui/menu")
            continue;
        const std::string other =
            Bundle::Write("base/object/ui/menu", { { "other", "txt", std::string(Files::Size(data), 'x') } });
        Files::WriteText(data, other);
        // The checksum is made to fit the wrong contents, so comparing the two finds nothing. Only
        // the missing menu gives it away.
        Files::WriteText(stored + "/_sum", std::to_string(Crc32(AsBytes(other))));
    }
    {
        Client client(folder);
        // Set after the client exists, because the current host is the one that it brought along.
        static_cast<DesktopHost*>(NativeHost::Current())->Script.Alerts = { "Yes" };
        EXPECT_TRUE(client.WaitFor([] { return App::Get().HasQuit(); }));
    }
    EXPECT_TRUE(Stage::HasToStartAgain());
    Client client(folder);
    EXPECT_TRUE(client.WaitForMenu());
}

TEST_F(PlayTest, AGuestWhoCouldntBeStoredIsTheSameAtTheNextStart)
{
    uint64_t player = 0;
    {
        Client client(folder, 1280, 720, true);
        ASSERT_TRUE(client.WaitFor(&GameScript::IsOpen));
        // A second connection that takes the write lock, before the guest has come in. The client
        // can still read but each write fails.
        Database other(folder + "/data/user.db");
        other.Execute("begin immediate"); // to this client like a full disk
        ASSERT_TRUE(client.WaitForMenu());
        // Closing gives up the lock before he plays, so what the client writes from here on can
        // succeed.
        other.Close();
        player = MyUserData::Instance()->playerUid();
        client.Tap("bottom/play");
        ASSERT_TRUE(client.WaitFor([] { return SceneManager::Instance()->CurrScene() == SceneType::HoldemGame; }));
        client.Step(1);
    }
    Client client(folder);
    ASSERT_TRUE(client.WaitForMenu());
    EXPECT_EQ(MyUserData::Instance()->playerUid(), player);
}

TEST_F(PlayTest, NothingInTheDataFolderKeepsAPlayerOut)
{
    {
        Client client(folder);
        ASSERT_TRUE(client.WaitForMenu());
    }
    const std::string data = folder + "/data";
    // Each kind strikes the files that the client before it left behind, so the folder has been
    // through the earlier kinds too.
    const std::pair<const char*, std::function<void(const std::string&, Bytes)>> damages[] = {
        { "a wrong byte",
            [](const std::string& file, Bytes bytes) {
                // One byte in the middle changes and the size stays: of 10 bytes it is the one at
                // index 5. Empty files are left out below, since they have no such byte.
                ++bytes[bytes.size() / 2];
                Files::WriteAll(file, bytes);
            } },
        { "cut in half",
            [](const std::string& file, Bytes bytes) {
                bytes.resize(bytes.size() / 2);
                Files::WriteAll(file, bytes);
            } },
        { "empty", [](const std::string& file, const Bytes&) { Files::WriteAll(file, {}); } },
        { "a folder",
            [](const std::string& file, const Bytes&) {
                Files::Delete(file);
                // The inner folder keeps it from being empty, so a plain removal of the directory
                // isn't enough to clear the way.
                Files::CreateFolder(file + "/inner");
            } },
    };
    for (const auto& [what, happen] : damages) {
        std::vector<std::string> files;
        // The paths are collected first, because the damage changes the tree while an iterator
        // would still be walking it.
        for (const auto& entry : std::filesystem::recursive_directory_iterator(data)) {
            if (entry.is_regular_file() && entry.file_size() > 0)
                files.push_back(entry.path());
        }
        for (const std::string& file : files)
            happen(file, Files::ReadAll(file));
        Client client(folder);
        EXPECT_TRUE(client.WaitForMenu()) << what;
    }
}

// --- whole runs, in processes of their own

class RestartTest : public StartTest {
protected:
    // Returns at once with the process id; the caller has to wait for it. The child learns the
    // server and the data folder from its environment.
    pid_t Launch() const
    {
        return OneRun::Launch("StartTest.DISABLED_OneRun",
            { std::string(kServerVariable) + "=" + server.Address(),
                std::string(kDataVariable) + "=" + setup.Folders.Data });
    }
    // The last parts of the paths asked for since the previous call. The server keeps all its
    // questions, so _taken remembers how many were handed out: after a run with 3 and another with
    // 1, the second call drops the first 3 and returns one.
    std::vector<std::string> TakeQuestions()
    {
        std::vector<std::string> paths;
        for (const WebQuestion& question : server.Questions())
            paths.push_back(question.Path.substr(question.Path.rfind('/') + 1));
        paths.erase(paths.begin(), paths.begin() + int(std::exchange(_taken, paths.size())));
        return paths;
    }

private:
    size_t _taken = 0;
};

// Run by the others alone.
TEST_F(StartTest, DISABLED_OneRun)
{
    const char *const address = getenv(kServerVariable), *const data = getenv(kDataVariable);
    ASSERT_TRUE(address && data);
    // The fixture has made a server and a folder of its own; both are exchanged for the parent's
    // before the start reads them.
    setup.Server = address;
    setup.Folders.Data = data;
    Start();
    ASSERT_TRUE(WaitUntilReady());
    EXPECT_NE(Text("base/a"), "none");
    // Counting makes each run read and write the user database once, beginning at 0 when there is
    // no value yet.
    const int runs = std::stoi(Option::GetValue("runs").value_or("0"));
    Option::SetValue("runs", std::to_string(runs + 1));
}

TEST_F(RestartTest, FetchesWhatHasChanged)
{
    Pack("base/a", "first");
    Pack("base/b", "first");
    Publish();
    EXPECT_TRUE(WaitFor(Launch()));
    // In any order, as the test makes no claim about which bundle is fetched first.
    EXPECT_THAT(TakeQuestions(), UnorderedElementsAre("_dlcdata.txt", "base.a.bytes", "base.b.bytes"));
    EXPECT_TRUE(WaitFor(Launch()));
    EXPECT_THAT(TakeQuestions(), ElementsAre("_dlcdata.txt"));
    Pack("base/b", "second");
    Publish();
    EXPECT_TRUE(WaitFor(Launch()));
    EXPECT_THAT(TakeQuestions(), ElementsAre("_dlcdata.txt", "base.b.bytes"));
}

TEST_F(RestartTest, FetchesDamagedBundlesAgain)
{
    Pack("base/a", std::string(20000, 'a'));
    Publish();
    EXPECT_TRUE(WaitFor(Launch()));
    const std::string stored =
        setup.Folders.Data + "/_DlcRepo/" + Md5(Files::ReadAll(packed + "/base/a.bundle")) + "/_data";
    // Once in the middle, among the contents, and once in the very first byte. Each run must fetch
    // the bundle again, which also makes the file whole for the next round.
    for (const size_t place : { 10000, 0 }) {
        Damage(stored, place, 1);
        // Throws away the questions of the run before, so that only those of the next one are
        // compared.
        TakeQuestions();
        EXPECT_TRUE(WaitFor(Launch()));
        EXPECT_THAT(TakeQuestions(), ElementsAre("_dlcdata.txt", "base.a.bytes"));
    }
}

TEST_F(RestartTest, AFullDiskKeepsNobodyOutWhoHasEverything)
{
    Pack("base/a", "first");
    Publish();
    EXPECT_TRUE(WaitFor(Launch()));
    signal(SIGXFSZ, SIG_IGN);
    rlimit before {};
    getrlimit(RLIMIT_FSIZE, &before);
    // With a limit of 0 no file can be written to. The child inherits this and the ignored signal,
    // so the parent may take back its own limit right after the launch.
    const rlimit full { 0, before.rlim_max };
    setrlimit(RLIMIT_FSIZE, &full);
    const pid_t process = Launch();
    setrlimit(RLIMIT_FSIZE, &before);
    EXPECT_TRUE(WaitFor(process));
    TakeQuestions();
    EXPECT_TRUE(WaitFor(Launch()));
    // The list alone is asked for, so the run without space has thrown nothing away.
    EXPECT_THAT(TakeQuestions(), ElementsAre("_dlcdata.txt"));
}

TEST_F(RestartTest, KilledAtAnyMomentTheNextStartIsSound)
{
    server.SetScript([](const WebQuestion&, WebAnswer& answer, const auto&) {
        answer.PieceSize = 200'000; // a slow line: many are killed in the middle
        answer.PieceDelay = std::chrono::milliseconds(5);
    });
    // A fixed seed gives the same pauses in each run of the test. The upper 16 bits serve as
    // microseconds: 16838 in the first round, 65535 at the most.
    uint32_t random = 1;
    int killed = 0, halfBundles = 0;
    for (int round = 0; round < 25; ++round) {
        // The round's number makes the contents new each time, so there is something to download
        // whenever the process is killed.
        for (const char* name : { "base/a", "base/b", "base/c" })
            Pack(name, std::to_string(round) + std::string(2'000'000, *name));
        Publish();
        const pid_t process = Launch();
        for (int i = 0; i < 10'000 && TakeQuestions().empty(); ++i)
            usleep(1000); // most of what can go wrong happens from its first question on
        random = random * 1103515245 + 12345;
        usleep((random >> 16) % 150'000);
        kill(process, SIGKILL);
        // A process that finished before the signal counts as a success and not as killed.
        killed += !WaitFor(process);

        // Whoever has a record is whole.
        for (const std::string& folder : Files::ListFolders(setup.Folders.Data)) {
            if (!folder.ends_with("_DlcRepo"))
                continue;
            for (const std::string& entry : Files::ListFolders(folder)) {
                // The folder is named after the checksum of its data. A record beside data that
                // don't match would make a later start trust half a bundle; data without a record
                // are harmless and only counted.
                if (Files::Exists(entry + "/_info"))
                    ASSERT_EQ(Md5(Files::ReadAll(entry + "/_data")), Files::LastComponent(entry));
                else
                    ++halfBundles;
            }
        }
    }
    // Without enough kills, and some of them in the middle of a bundle, the checks above would
    // have proved nothing.
    EXPECT_GT(killed, 5);
    EXPECT_GT(halfBundles, 0);
    EXPECT_TRUE(WaitFor(Launch()));
}
} // namespace
