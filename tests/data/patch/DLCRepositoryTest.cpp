/*
 * Checks how bundles are kept on disk, and when they are dropped. Each has a folder named after
 * its hash, with the bytes in _data, a record in _info and a checksum in _sum. Initialize stands
 * for the next start and judges folders by their records, sizes and dates; DropDamaged is a
 * routine that looks at the bytes themselves. Tests store bundles, spoil or age them, run one of
 * the two and see which folders remain. The clock is set by hand because the records hold dates.
 */
#include "data/patch/DLCRepository.h"

#include <filesystem>

#include "engine/codec/Md5.h"
#include "engine/files/Files.h"
#include "engine/time/WallClock.h"
#include "tests/GameTest.h"

using testing::ElementsAre;
using testing::IsEmpty;
using testing::UnorderedElementsAre;

namespace {
class DLCRepositoryTest : public GameTest {
protected:
    DLCRepositoryTest() { SetDay(18); }

    // Minute and second are fixed, so a date can be foretold: day 18 at the usual hour is written
    // as "161218090507", from year to second with two digits each.
    void SetDay(int day, int hour = 9) { WallClock::Set(UtcDateTime(2016, 12, day, hour, 5, 7)); }
    void Store(const std::string& name, const std::string& hash, std::string_view bytes = "12345")
    {
        repository.Write(name, hash, AsBytes(bytes));
    }
    std::string Read(const std::string& path) const { return std::string(AsText(Files::ReadAll(path))); }
    std::vector<std::string> Folders() const
    {
        std::vector<std::string> names;
        for (const std::string& path : Files::ListFolders(root))
            names.push_back(Files::LastComponent(path));
        return names;
    }

    DLCRepository& repository = *DLCRepository::Instance();
    const std::string root = setup.Folders.Data + "/_DlcRepo";
};

TEST_F(DLCRepositoryTest, StoredBundlesAreThereAtTheNextStart)
{
    Store("font.bytes", "c0ffee");
    EXPECT_EQ(Read(root + "/c0ffee/_data"), "12345");
    // The size is that of the five bytes "12345". The whole text is compared, so the order of the
    // fields counts as well.
    EXPECT_EQ(Read(root + "/c0ffee/_info"),
        R"({"dlcFileName":"font.bytes","hash":"c0ffee","regDate":"161218090507","size":5})");

    repository.Initialize();
    EXPECT_TRUE(repository.IsVersioned("font.bytes", "c0ffee"));
    // Name and hash must both fit; one of them alone isn't enough.
    EXPECT_FALSE(repository.IsVersioned("font.bytes", "other"));
    EXPECT_FALSE(repository.IsVersioned("other", "c0ffee"));

    SetDay(19);
    EXPECT_TRUE(repository.MarkAsUsed("font.bytes", "c0ffee"));
    // Marking leaves work to a worker, so the test waits for it before it looks at the date and
    // the log.
    EXPECT_TRUE(app.StepUntil([] { return !Workers::IsBusy(); }));
    EXPECT_EQ(repository.GetDLCInfo("c0ffee")->regDate, "161219090507");
    EXPECT_THAT(log.Take(), IsEmpty());
    EXPECT_FALSE(repository.MarkAsUsed("font.bytes", "other"));
    EXPECT_THAT(log.Take(),
        ElementsAre("[Error] [DLCRepository] IsVersioned(dlcFileName, hash) == false. dlcFileName: font.bytes"));

    repository.CleanCache();
    EXPECT_FALSE(repository.IsVersioned("font.bytes", "c0ffee"));
    EXPECT_THAT(Folders(), IsEmpty());
}

TEST_F(DLCRepositoryTest, BrokenEntriesAreDropped)
{
    static constexpr char kGood[] = R"({"dlcFileName":"a","hash":"good","regDate":"161218090507","size":5})";
    // Folder, record and the message it should cause: a month 13, a negative size, a record cut
    // off in the middle, a record that names another folder, and a size of 6 where five bytes are
    // stored.
    const std::vector<std::array<const char*, 3>> entries {
        { "bad_date", R"({"dlcFileName":"a","hash":"bad_date","regDate":"161318090507","size":5})",
            "invalid RegDate. dlcFileName: a, regDate: 161318090507" },
        { "bad_size", R"({"dlcFileName":"a","hash":"bad_size","regDate":"161218090507","size":-1})",
            "invalid size. dlcFileName: a, size: -1" },
        { "half_record", R"({"dlcFileName":"a","ha)", "info == null. hash: half_record" },
        { "other_hash", kGood, "hash.Equals(info.hash) == false. dlcFileName: a" },
        { "short_data", R"({"dlcFileName":"a","hash":"short_data","regDate":"161218090507","size":6})",
            "_data is not whole. dlcFileName: a" },
    };
    std::vector<std::string> expected;
    for (const auto& [hash, record, error] : entries) {
        Store("a", hash);
        // Store has written a sound record first; only this file is replaced, so the bytes can't
        // be the reason for the drop, except where the size is meant to disagree.
        Files::WriteText(repository.GetInfoPath(hash), record);
        expected.push_back(std::string("[Error] [DLCRepository] ") + error);
    }
    Store("a", "good");
    for (const char* const hash : { "y_folder", "z_no_record" }) {
        Store("a", hash);
        Files::Delete(repository.GetInfoPath(hash));
        expected.push_back(std::string("[Error] [DLCRepository] info == null. hash: ") + hash);
    }
    // A folder where the record should be is reported just like a missing record.
    Files::CreateFolder(repository.GetInfoPath("y_folder"));

    repository.Initialize();
    // The messages are compared in order. The hashes above are in alphabetical order, and "y_" and
    // "z_" keep the last two at the end; a new case should fit into that.
    EXPECT_EQ(log.Take(), expected);
    EXPECT_THAT(Folders(), ElementsAre("good"));
}

TEST_F(DLCRepositoryTest, WhatIsNotAsItWasReceivedIsDropped)
{
    const std::string bundle = Bundle::Write("a", { { "text", "txt", std::string(100'000, 'a') } });
    const std::string old = Md5(AsBytes(bundle));
    // Writes over as many bytes as the text has, so the length stays and only the content differs.
    const auto overwrite = [this](const std::string& hash, size_t place, std::string_view text) {
        std::string bytes = Read(repository.GetDataPath(hash));
        Files::WriteText(repository.GetDataPath(hash), bytes.replace(place, text.size(), text));
    };
    const std::pair<std::string, std::function<void(const std::string&)>> entries[] = {
        { "good", [](const std::string&) {} },
        { "byte", [&](const std::string& hash) { overwrite(hash, 50'000, "?"); } },
        { "head", [&](const std::string& hash) { overwrite(hash, 0, "?"); } },
        { "short",
            [&](const std::string& hash) { std::filesystem::resize_file(repository.GetDataPath(hash), 90'000); } },
        { "gone", [&](const std::string& hash) { Files::Delete(repository.GetDataPath(hash)); } },
        { "unreadable",
            [&](const std::string& hash) {
                Files::Delete(repository.GetDataPath(hash));
                Files::CreateFolder(repository.GetDataPath(hash));
            } },
        // Of clients that kept no checksum of their own.
        { "old", [&](const std::string& hash) { Files::Delete(root + "/" + hash + "/_sum"); } },
        { old, [&](const std::string& hash) { Files::Delete(root + "/" + hash + "/_sum"); } },
        { std::string(32, '0'), [&](const std::string& hash) { Files::Delete(root + "/" + hash + "/_sum"); } },
    };
    for (const auto& [hash, happen] : entries) {
        Store("a", hash, bundle);
        happen(hash);
    }
    // Its bytes are just as they were stored, but they are no bundle, so it goes too.
    Store("a", "never_a_bundle", "12345");
    const RoutineHandle job = repository.StartRoutine(repository.DropDamaged());
    EXPECT_TRUE(app.StepUntil([&] { return !job; }));
    EXPECT_THAT(Folders(), UnorderedElementsAre(old, "good", "old"));
}

TEST_F(DLCRepositoryTest, BeyondTheCapTheLongestUnusedGo)
{
    const auto store = [this](const char* hash, int day, uintmax_t size) {
        SetDay(day);
        Store("a", hash, "");
        std::filesystem::resize_file(repository.GetDataPath(hash), size); // takes no room
        // The first record still has the size of the empty file. It is written anew after the
        // resizing, or Initialize would drop the entry because its data is not whole.
        Files::Delete(repository.GetInfoPath(hash));
        repository.WriteDLCInfo("a", hash);
    };
    store("old", 1, 1'500'000'000);
    store("middle", 2, 600'000'000);
    store("new", 3, 100'000'000);
    // Together 2.2 billion bytes, which is over the cap. Without the oldest, 700 million are left
    // and the other two may stay.
    repository.Initialize();
    EXPECT_THAT(Folders(), ElementsAre("middle", "new"));
    EXPECT_FALSE(repository.IsVersioned("a", "old"));

    // Used again, it outlives the others.
    SetDay(4);
    repository.MarkAsUsed("a", "middle");
    EXPECT_TRUE(app.StepUntil([] { return !Workers::IsBusy(); }));
    // Again 2.2 billion in all. Since "middle" was used on day 4, "new" from day 3 is now the
    // oldest and goes, and the 2.1 billion left are within the cap.
    store("huge", 5, 1'500'000'000);
    repository.Initialize();
    EXPECT_THAT(Folders(), ElementsAre("huge", "middle"));

    // Two hours, in seconds. At 10:05 on day 5 "huge" is one hour old and stays, while "middle"
    // was last used 25 hours ago and goes, though there is room.
    repository.expirationDelaySec = 7200;
    SetDay(5, 10);
    repository.Initialize();
    EXPECT_THAT(Folders(), ElementsAre("huge"));
}

TEST_F(DLCRepositoryTest, ChecksumsFromOutsideStayInTheFolder)
{
    // The hash becomes a folder's name, so one that is empty, leads upwards or has a slash must be
    // refused before anything is written.
    for (const char* hash : { "../x", "..", "", "a/b", "/tmp/x" })
        EXPECT_THROW(Store("a", hash), std::exception) << hash;
    EXPECT_THAT(Folders(), IsEmpty());
    EXPECT_FALSE(Files::Exists(setup.Folders.Data + "/x"));
}
} // namespace
