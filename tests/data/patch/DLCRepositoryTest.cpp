#include "data/patch/DLCRepository.h"

#include <filesystem>

#include "engine/files/Files.h"
#include "engine/time/WallClock.h"
#include "tests/GameTest.h"

using testing::ElementsAre;
using testing::IsEmpty;

namespace {
class DLCRepositoryTest : public GameTest {
protected:
    DLCRepositoryTest() { SetTime(9, 5, 7); }

    void SetTime(int hour, int minute = 0, int second = 0)
    {
        WallClock::Set(UtcDateTime(2016, 12, 18, hour, minute, second));
    }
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
    EXPECT_EQ(Read(root + "/c0ffee/_info"),
        R"({"dlcFileName":"font.bytes","hash":"c0ffee","regDate":"161218090507","size":5})");

    repository.Initialize();
    EXPECT_TRUE(repository.IsVersioned("font.bytes", "c0ffee"));
    EXPECT_FALSE(repository.IsVersioned("font.bytes", "other"));
    EXPECT_FALSE(repository.IsVersioned("other", "c0ffee"));

    SetTime(10);
    EXPECT_TRUE(repository.MarkAsUsed("font.bytes", "c0ffee"));
    EXPECT_EQ(repository.GetDLCInfo("c0ffee")->regDate, "161218100000");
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
        Files::WriteText(repository.GetInfoPath(hash), record);
        expected.push_back(std::string("[Error] [DLCRepository] ") + error);
    }
    Store("a", "good");
    Store("a", "z_no_record");
    Files::Delete(repository.GetInfoPath("z_no_record"));
    expected.push_back("[Error] [DLCRepository] info == null. hash: z_no_record");

    repository.Initialize();
    EXPECT_EQ(log.Take(), expected);
    EXPECT_THAT(Folders(), ElementsAre("good"));
}

TEST_F(DLCRepositoryTest, BeyondTheCapTheLongestUnusedGo)
{
    const auto store = [this](const char* hash, int hour, uintmax_t size) {
        SetTime(hour);
        Store("a", hash, "");
        std::filesystem::resize_file(repository.GetDataPath(hash), size); // takes no room
        Files::Delete(repository.GetInfoPath(hash));
        repository.WriteDLCInfo("a", hash);
    };
    store("old", 1, 1'500'000'000);
    store("middle", 2, 600'000'000);
    store("new", 3, 100'000'000);
    repository.Initialize();
    EXPECT_THAT(Folders(), ElementsAre("middle", "new"));
    EXPECT_FALSE(repository.IsVersioned("a", "old"));

    // Used again, it outlives the others.
    SetTime(4);
    repository.MarkAsUsed("a", "middle");
    store("huge", 5, 1'500'000'000);
    repository.Initialize();
    EXPECT_THAT(Folders(), ElementsAre("huge", "middle"));

    repository.expirationDelaySec = 3600;
    SetTime(5, 30);
    repository.Initialize();
    EXPECT_THAT(Folders(), ElementsAre("huge"));
}

TEST_F(DLCRepositoryTest, ChecksumsFromOutsideStayInTheFolder)
{
    for (const char* hash : { "../x", "..", "", "a/b", "/tmp/x" })
        EXPECT_THROW(Store("a", hash), std::exception) << hash;
    EXPECT_THAT(Folders(), IsEmpty());
    EXPECT_FALSE(Files::Exists(setup.Folders.Data + "/x"));
}
} // namespace
