/*
 * Runs bundle downloads from the list's text to a loadable asset, against a web server inside the
 * test. Offer puts a bundle on the server and a line for it into the list, Install hands the whole
 * list to the download manager, and Download steps frames until one downloader has ended. Text and
 * TakeQuestions then show what can be loaded and what was really requested. The order matters: an
 * offered entry reaches the manager only with the next Install. The list's text grows through a
 * test, so entries are cleared first where a bundle's line is to be replaced.
 */
#include "base/scene/ApplicationManager.h"
#include "data/patch/DLCDownloadManager.h"
#include "data/patch/DLCManager.h"
#include "data/patch/DLCRepository.h"
#include "engine/codec/Md5.h"
#include "engine/core/TextAsset.h"
#include "engine/files/Files.h"
#include "engine/web/WebRequest.h"
#include "standin/web/WebServer.h"
#include "tests/GameTest.h"

using testing::Contains;
using testing::ElementsAre;
using testing::HasSubstr;
using testing::IsEmpty;
using testing::SizeIs;
using testing::UnorderedElementsAre;
using namespace std::chrono_literals;

namespace {
using ListResult = DLCDownloadManager::PackageDownloadResultType;

// One line of the list, nine fields parted by colons: Entry("b", "x") gives
// "b:b.bytes:3:7:x:False:true::0". Several dependencies go into the one field, parted by
// semicolons.
std::string Entry(const std::string& name, const std::string& checksum, const std::string& dependencies = {})
{
    return name + ":" + name + ".bytes:3:7:" + checksum + ":False:true:" + dependencies + ":0\r\n";
}

class DLCDownloadTest : public GameTest {
protected:
    DLCDownloadTest() { setup.Server = server.Address(); }

    // Gives the server a bundle with one text, and the list an entry for it.
    void Offer(const std::string& name, const std::string& text, std::optional<std::string> checksum = std::nullopt)
    {
        const std::string bytes = Bundle::Write(name, { { "text", "txt", text } });
        server.Answer("/1_0/Android/" + name + ".bytes", { .Body = bytes });
        // Without a checksum of its own the entry gets the MD5 of the served bytes, so list and
        // server agree. Tests that want them to differ pass a checksum or replace the server's
        // answer afterwards.
        entries += Entry(name, checksum.value_or(Md5(AsBytes(bytes))));
    }
    // The three lines in front are the version, the editor's version and the key. Calling it again
    // with unchanged entries stands for a start with the same list.
    void Install() { manager().SetDLCDataPackage("1.0\n1\n12345678\n" + entries); }

    // Downloads everything; the result, and what progress said.
    DLCDownloadResultType Download(float timeout = 3600, int atOnce = 5)
    {
        const int handle = manager().CreateDownloader("");
        manager().SetDownloaderCfg(handle, { .concurrentDownloadCnt = atOnce });
        // Begins as neither success nor failure, so a downloader that ends without calling back
        // fails the expectation. The callbacks write to this local by reference, which is why the
        // loop below has to outlast the job.
        DLCDownloadResultType result = DLCDownloadResultType::kReady;
        RoutineHandle job;
        manager().StartDownload(
            handle, [this](DLCDownloader* downloader) { listed = downloader->DownloadList().size(); },
            [&](DLCDownloader* downloader) { result = downloader->Result; }, timeout, job);
        // What the server holds back is not waited for.
        while (job) {
            // Gives the server's side and the workers some time between two frames, which would
            // otherwise follow each other without a pause.
            std::this_thread::sleep_for(100us);
            app.StepFrame();
        }
        manager().RemoveDownloader(handle);
        return result;
    }
    std::string Text(const std::string& bundle)
    {
        const auto text = AssetCast<TextAsset>(manager().Load(bundle, "text"));
        // "none" stands for both a bundle that can't be opened and an asset that isn't there.
        return text ? text->Bytes : "none";
    }
    // What was asked of the server since the last call.
    std::vector<std::string> TakeQuestions()
    {
        std::vector<std::string> paths;
        // Keeps what follows the last slash: "/1_0/Android/b.bytes" becomes "b.bytes".
        for (const WebQuestion& question : server.Questions())
            paths.push_back(question.Path.substr(question.Path.rfind('/') + 1));
        // The server's record only grows, so what earlier calls returned is cut off the front.
        // With three requests taken before and one new, paths holds four, exchange returns 3 and
        // stores 4, and the new one remains.
        paths.erase(paths.begin(), paths.begin() + int(std::exchange(_taken, paths.size())));
        return paths;
    }
    static DLCDownloadManager& manager() { return *DLCDownloadManager::Instance(); }

    WebServer server;
    std::string entries;
    // Length of the download list as the first callback of StartDownload saw it, before anything
    // was fetched.
    size_t listed = 0;

private:
    size_t _taken = 0;
};

TEST_F(DLCDownloadTest, ReadsTheListOrRejectsIt)
{
    // Mixes the kinds of line ends on purpose. The empty line that "\r\r" makes inside the head
    // must be skipped and not be taken for the key.
    const std::string head = "1.2\r\n2016\r\r12345678\n";
    // Blanks around a number are allowed, and so are both spellings of true and false. What
    // follows the empty line has two fields and would be refused as an entry, yet the list is
    // read.
    const auto package = DLCDownloadManager::ParseRawToDLCData(
        head + "base/font:font.bytes: 3 :4294967295:c0ffee:True:false:a;b:tree\r" + Entry("b", "x") + "\r\nnot:read");
    ASSERT_TRUE(package);
    EXPECT_EQ(package->version + "|" + package->editorVersion + "|" + *package->encKey, "1.2|2016|12345678");
    ASSERT_THAT(package->dlcDatas, SizeIs(2));
    const DLCData& font = package->dlcDatas[0];
    EXPECT_EQ(font.ToString(), "base/font/font.bytes");
    EXPECT_EQ(font.bundleVersion, 3);
    // The largest value of 32 bits, which a signed number of that size could not hold.
    EXPECT_EQ(font.bundleCrc, 4294967295u);
    EXPECT_TRUE(font.isEncrypted);
    EXPECT_FALSE(font.isCompressed);
    EXPECT_EQ(font.depenBundleFileNames, "a;b");

    EXPECT_THAT(DLCDownloadManager::ParseRawToDLCData(head)->dlcDatas, IsEmpty());
    // In order: no text, only blanks, a head that is too short (twice), eight fields, ten fields,
    // a word for a number, a negative checksum, and a flag that is neither true nor false.
    for (const char* wrong : { "", " \r\n ", "1.0", "1.0\n2016", "1\n2\nkey\na:b:1:2:3:True:True:4",
             "1\n2\nkey\na:b:1:2:3:True:True:4:5:6", "1\n2\nkey\na:b:one:2:3:True:True:4:5",
             "1\n2\nkey\na:b:1:-2:3:True:True:4:5", "1\n2\nkey\na:b:1:2:3:Yes:True:4:5" }) {
        // A list may be refused by an empty result or by an exception; both count.
        try {
            EXPECT_FALSE(DLCDownloadManager::ParseRawToDLCData(wrong)) << wrong;
        } catch (const std::exception&) {
        }
    }
}

TEST_F(DLCDownloadTest, TellsWhyAListIsMissing)
{
    Kuv::Common::DESCrypt cipher;
    cipher.SetKey(AsBytes(ApplicationManager::globalKey()));
    // On the server the version is plain text and the rest is one cipher text, so the head's other
    // two lines are inside it. The second body deciphers well but ends in an entry of two fields,
    // which must be reported like a cipher that can't be read.
    const std::string body = cipher.Encrypt(std::string_view("2016\r\n12345678\r\n"));
    const std::string broken = cipher.Encrypt(std::string_view("2016\r\n12345678\r\na:b"));
    // A line break and a blank inside the cipher text must not disturb the decoding.
    const std::vector<std::pair<WebAnswer, ListResult>> answers {
        { { .Body = "1.0\r\n" + body.substr(0, 10) + "\n " + body.substr(10) }, ListResult::kSucceeded },
        { { .Body = "1.0\n" + broken }, ListResult::kFailedDecoding },
        { { .Body = "1.0\nno cipher" }, ListResult::kFailedDecoding },
        { { .Body = "one line" }, ListResult::kFailed },
        { { .Status = 404 }, ListResult::kInvalidURL },
        { { .Status = 403 }, ListResult::kInvalidURL },
        { { .Status = 500 }, ListResult::kFailed },
        { { .Body = "1.0\n" + body, .CutAfter = 9 }, ListResult::kFailed },
    };
    Component& caller = SceneObject::Create().AddComponent<DLCManager>();
    for (const auto& [answer, expected] : answers) {
        server.Answer("/1_0/Android/_dlcdata.txt", answer);
        std::optional<ListResult> result;
        caller.StartRoutine(manager().DownloadDLCDataPackage(
            [&](ListResult one) { result = one; }, ApplicationManager::globalKey(), 10));
        app.StepUntil([&] { return result.has_value(); });
        EXPECT_EQ(result, expected) << answer.Status << answer.Body;
        // The first answer succeeds, so this also shows that a later failure leaves the manager
        // without a list instead of keeping the earlier one.
        EXPECT_EQ(manager().IsInitDLCDataPackage(), expected == ListResult::kSucceeded);
    }
    log.Take();
    TakeExceptions();
}

TEST_F(DLCDownloadTest, FetchesOnlyWhatIsNotStored)
{
    for (const char* name : { "a", "b", "c" })
        Offer(name, "old");
    Install();
    EXPECT_EQ(Download(), DLCDownloadResultType::kSucceeded);
    EXPECT_THAT(TakeQuestions(), UnorderedElementsAre("a.bytes", "b.bytes", "c.bytes"));
    // Held across the next list, to see below that replacing a bundle also takes the objects
    // loaded from it.
    const auto old = manager().Load("b", "text");
    ASSERT_TRUE(old);

    entries.clear();
    // a and c are written with the same text, so their checksums stay as they were; only b gets a
    // new one.
    for (const char* name : { "a", "b", "c" })
        Offer(name, name == std::string("b") ? "new" : "old");
    Install();
    EXPECT_EQ(Download(), DLCDownloadResultType::kSucceeded);
    EXPECT_THAT(TakeQuestions(), ElementsAre("b.bytes"));
    EXPECT_EQ(listed, 1u);
    EXPECT_FALSE(old);
    EXPECT_EQ(Text("b"), "new");
    EXPECT_EQ(Text("a"), "old");

    // With nothing left to fetch the download still succeeds. An empty list, by contrast, fails,
    // as EndsAtTheFirstFailureAndAtItsTimeOut shows.
    Install();
    EXPECT_EQ(Download(), DLCDownloadResultType::kSucceeded);
    EXPECT_THAT(TakeQuestions(), IsEmpty());
}

// Neither checksum is the MD5 of its bundle. The bytes are stored under it all the same, and the
// second round finds them by that name and asks for nothing.
TEST_F(DLCDownloadTest, TheListsChecksumOnlyNamesABundle)
{
    Offer("other", "other bytes", std::string(32, '0'));
    Offer("any", "any name", "crc-17");
    for (const size_t fetched : { 2, 0 }) {
        Install();
        EXPECT_EQ(Download(), DLCDownloadResultType::kSucceeded);
        EXPECT_THAT(TakeQuestions(), SizeIs(fetched));
        EXPECT_EQ(Text("other"), "other bytes");
        EXPECT_EQ(Text("any"), "any name");
    }

    // But it is the name of a folder.
    entries.clear();
    // Joined to the repository's folder, this name would lead to a place beside the data folder.
    // The download has to fail without creating anything there.
    Offer("outside", "x", "../../outside");
    Install();
    EXPECT_EQ(Download(), DLCDownloadResultType::kFailed);
    EXPECT_FALSE(Files::Exists(setup.Folders.Data + "/../outside"));
}

// The entries for a, b and c carry the MD5 of the "right" bundles, but the server hands out other
// bytes for b. They are stored and usable, the next start asks for b once more, and after that the
// same list leaves it alone. A changed list allows one more try.
TEST_F(DLCDownloadTest, OtherBytesAreFetchedAgainOnceForEachList)
{
    const std::string other = Bundle::Write("b", { { "text", "txt", "other" } });
    for (const char* name : { "a", "b", "c" })
        Offer(name, "right");
    // One start with the current list: the requests it should cause, in any order, and the text b
    // should give afterwards.
    const auto expect = [&](const std::vector<std::string>& fetched, const std::string& text) {
        Install();
        EXPECT_EQ(Download(), DLCDownloadResultType::kSucceeded);
        EXPECT_THAT(TakeQuestions(), testing::UnorderedElementsAreArray(fetched));
        EXPECT_EQ(Text("b"), text);
    };
    server.Answer("/1_0/Android/b.bytes", { .Body = other });
    expect({ "a.bytes", "b.bytes", "c.bytes" }, "other");
    expect({ "b.bytes" }, "other");
    expect({}, "other");

    // What can't be fetched stays.
    Offer("d", "right");
    // The added d makes this a different list, so b is tried again. The 404 neither fails the
    // download nor costs the stored copy.
    server.Answer("/1_0/Android/b.bytes", { .Status = 404 });
    expect({ "b.bytes", "d.bytes" }, "other");
    expect({}, "other");

    entries.clear();
    for (const char* name : { "e", "a", "b", "c" })
        Offer(name, "right");
    // Offer has put the right b back on the server, so this try heals it. Of the others only e is
    // new.
    expect({ "b.bytes", "e.bytes" }, "right");
    expect({}, "right");
}

TEST_F(DLCDownloadTest, ADamagedBundleIsSoundAfterTheNextStart)
{
    Offer("a", "right");
    Offer("b", "right");
    Install();
    EXPECT_EQ(Download(), DLCDownloadResultType::kSucceeded);
    const std::string folder = setup.Folders.Data + "/_DlcRepo/" + manager().GetDLCData("a.bytes")->checksum;
    // Where there is no file to read, the change works on nine bytes of its own, so that a missing
    // file or a folder in its place can be "changed" too.
    const auto change = [](const std::string& path, const std::function<Bytes(Bytes)>& change) {
        Files::WriteAll(path, change(Files::IsFolder(path) || !Files::Exists(path) ? Bytes(9) : Files::ReadAll(path)));
    };
    const std::pair<const char*, std::function<void(const std::string&)>> damages[] = {
        { "one wrong byte",
            [&](const std::string& path) {
                // Raises the byte in the middle by one and leaves the length alone, so comparing
                // sizes can't find it.
                change(path, [](Bytes bytes) { return ++bytes[bytes.size() / 2], bytes; });
            } },
        { "half",
            [&](const std::string& path) {
                change(path, [](Bytes bytes) { return bytes.resize(bytes.size() / 2), bytes; });
            } },
        { "empty", [&](const std::string& path) { change(path, [](const Bytes&) { return Bytes(); }); } },
        { "a folder",
            [](const std::string& path) {
                Files::DeleteTree(path);
                // The inner folder makes sure that what is in the way isn't empty.
                Files::CreateFolder(path + "/inner");
            } },
        { "gone", [](const std::string& path) { Files::DeleteTree(path); } },
    };
    // Every damage is done to the bytes, the checksum, the record, a file that doesn't belong
    // there and the bundle's folder itself: five places with five damages each.
    for (const char* const file : { "/_data", "/_sum", "/_info", "/_other", "" }) {
        for (const auto& [what, happen] : damages) {
            SCOPED_TRACE(std::string(file) + ": " + what);
            happen(folder + file);
            Install();
            EXPECT_EQ(Download(), DLCDownloadResultType::kSucceeded);
            EXPECT_EQ(Text("a"), "right");
            // How much is fetched for the repair depends on the damage, so it isn't checked. What
            // counts is that the second start finds everything in order.
            TakeQuestions();
            Install();
            EXPECT_EQ(Download(), DLCDownloadResultType::kSucceeded);
            EXPECT_THAT(TakeQuestions(), IsEmpty());
        }
    }
}

TEST_F(DLCDownloadTest, AllIsFetchedAgainWhenTheGameCantStartWithIt)
{
    Offer("a", "wrong", "crc-1");
    Offer("b", "wrong", "crc-2");
    Install();
    EXPECT_EQ(Download(), DLCDownloadResultType::kSucceeded);
    TakeQuestions();
    server.Answer("/1_0/Android/a.bytes", { .Body = Bundle::Write("a", { { "text", "txt", "right" } }) });
    server.Answer("/1_0/Android/b.bytes", { .Status = 404 });
    // The first doubt fetches both: a is replaced, while b, answered with 404, keeps its stored
    // bytes. The second doubt over the same list fetches nothing, so a game that keeps failing
    // doesn't download everything at each start.
    for (const size_t fetched : { 2, 0 }) {
        DLCRepository::DoubtAll();
        Install();
        EXPECT_EQ(Download(), DLCDownloadResultType::kSucceeded);
        EXPECT_THAT(TakeQuestions(), SizeIs(fetched));
        EXPECT_EQ(Text("a"), "right");
        EXPECT_EQ(Text("b"), "wrong");
    }
}

TEST_F(DLCDownloadTest, EndsAtTheFirstFailureAndAtItsTimeOut)
{
    Offer("missing", "");
    server.Answer("/1_0/Android/missing.bytes", { .Status = 404 });
    Offer("slow", "slow");
    // Would take an hour, so Download can only return soon if the other bundle's failure ends it.
    server.Answer("/1_0/Android/slow.bytes", { .Body = "x", .Delay = 1h });
    Install();
    EXPECT_EQ(Download(), DLCDownloadResultType::kFailed);
    Step(0.1f);
    EXPECT_FALSE(WebRequest::IsAnyRunning()); // the slow one was given up

    entries = Entry("slow", "x");
    Install();
    // One second for an answer that takes an hour. Running out of time is logged and gives
    // kFailed, but throws nothing; the empty list below does throw.
    EXPECT_EQ(Download(1), DLCDownloadResultType::kFailed);
    EXPECT_THAT(log.Take(), Contains(HasSubstr("[DLCDownloader] Timed out!")));
    EXPECT_THAT(TakeExceptions(), IsEmpty());

    entries.clear();
    Install();
    EXPECT_EQ(Download(), DLCDownloadResultType::kFailed);
    EXPECT_THAT(TakeExceptions(), ElementsAre(HasSubstr("[DLCDownloader] Download list is empty")));
}

TEST_F(DLCDownloadTest, OneRequestAFrameAndSoManyAtOnce)
{
    for (char name = 'a'; name <= 'g'; ++name) {
        Offer(std::string(1, name), "x");
        // Replaces the answer from Offer by one that doesn't come during the test, so no request
        // ends and frees its place for another.
        server.Answer(std::string("/1_0/Android/") + name + ".bytes", { .Body = "x", .Delay = 1h });
    }
    Install();
    const int handle = manager().CreateDownloader("");
    manager().SetDownloaderCfg(handle, { .concurrentDownloadCnt = 5 });
    RoutineHandle job;
    EXPECT_TRUE(manager().StartDownload(handle, {}, {}, 60, job));
    // Taking the log empties it, so each call counts only the starts since the call before.
    const auto takeStarted = [this] {
        int count = 0;
        for (const std::string& line : log.Take())
            count += line.find("Start download DLC. ") != line.npos;
        return count;
    };
    std::vector<int> started { 0 };
    EXPECT_TRUE(app.StepUntil([&] { return (started[0] = takeStarted()) > 0; })); // once what is stored was looked at
    while (started.size() < 7) {
        app.StepFrame();
        started.push_back(takeStarted());
    }
    // Five of the seven start, one in each frame. Then the limit holds the last two back, since
    // none of the five has ended.
    EXPECT_THAT(started, ElementsAre(1, 1, 1, 1, 1, 0, 0));

    // A new list ends all of it.
    Install();
    app.StepFrame();
    EXPECT_FALSE(manager().IsExistDownloader(handle));
    EXPECT_FALSE(manager().StartDownload(handle, {}, {}, 60, job));
    EXPECT_EQ(app.CountLiving().Routines, 0);
    // The number of an ended downloader isn't given out again, so an old handle can't reach a
    // newer downloader.
    EXPECT_EQ(manager().CreateDownloader("b"), handle + 1);
}

TEST_F(DLCDownloadTest, ShippedContentNeedsNoServer)
{
    setup.Folders.Shipped = setup.Folders.Data + "/shipped";
    Files::CreateFolder(setup.Folders.Shipped);
    const std::string bytes = Bundle::Write("a", { { "text", "txt", "shipped" } });
    Files::WriteText(setup.Folders.Shipped + "/a.bytes", bytes);
    // The shipped list is plain text throughout, unlike the server's, which is enciphered after
    // its first line.
    Files::WriteText(setup.Folders.Shipped + "/_dlcdata.txt", "1.0\n1\n12345678\n" + Entry("a", Md5(AsBytes(bytes))));
    Make("<object name='content'><DLCDownloadManager DownloadRepoType='kStreamingAssets'/></object>");
    std::optional<ListResult> result;
    SceneObject::Create().AddComponent<DLCManager>().StartRoutine(
        manager().DownloadDLCDataPackage([&](ListResult one) { result = one; }, "", 10));
    // No frame was stepped since StartRoutine: with the files at hand, the routine gets to its
    // result at once.
    EXPECT_EQ(result, ListResult::kSucceeded);
    EXPECT_EQ(Download(), DLCDownloadResultType::kSucceeded);
    EXPECT_EQ(Text("a"), "shipped");
    EXPECT_THAT(TakeQuestions(), IsEmpty());
}
} // namespace
