/*
 * Runs the file functions against real files in a temporary folder that each test gets for itself
 * and that is removed with everything in it afterwards. Besides plain reading and writing it
 * covers what happens when something is in the way, when a writer dies halfway and when a path
 * can't be used. Many checks list the folder at the end, so that a forgotten draft or a file too
 * many shows up as well.
 */
#include "engine/files/Files.h"

#include <csignal>
#include <filesystem>
#include <gmock/gmock.h>
#include <sys/wait.h>
#include <unistd.h>

#include "engine/files/DraftFile.h"

using testing::ElementsAre;

class FilesTest : public testing::Test {
protected:
    FilesTest()
    {
        // mkdtemp replaces the X's within the buffer it is given, so it needs a string of its own
        // that it may change.
        std::string name = testing::TempDir() + "files-XXXXXX";
        _folder = mkdtemp(name.data());
    }
    ~FilesTest() override { std::filesystem::remove_all(_folder); }

    std::string At(const std::string& name) const { return _folder + "/" + name; }
    std::string Read(const std::string& name) const { return std::string(AsText(Files::ReadAll(At(name)))); }

    std::string _folder;
};

TEST_F(FilesTest, WriteReadCopyDelete)
{
    const std::string text = "first\n" + std::string(100'000, 'x');
    Files::WriteText(At("a"), text);
    Files::WriteText(At("b"), "something longer that is replaced as a whole");
    // The new content is shorter than the old, so a leftover tail would show.
    Files::ReplaceFile(At("b"), AsBytes("short"));
    EXPECT_EQ(Read("a"), text);
    EXPECT_EQ(Read("b"), "short");
    EXPECT_EQ(Files::Size(At("a")), text.size());
    EXPECT_LT(std::abs(Files::LastWriteTime(At("a")) - UtcDateTime(std::chrono::seconds(time(nullptr)))), 60);

    Files::Copy(At("a"), At("b"));
    // The same file under another spelling. Emptying the target before reading the source would
    // lose the content here.
    Files::Copy(At("a"), _folder + "/./a");
    EXPECT_EQ(Read("b"), text);
    EXPECT_EQ(Read("a"), text);

    Files::Delete(At("a"));
    // Deleting what is already gone is no error.
    Files::Delete(At("a"));
    EXPECT_THAT(Files::ListFiles(_folder), ElementsAre(At("b")));
}

TEST_F(FilesTest, Folders)
{
    Files::CreateFolder(At("z/inner"));
    Files::CreateFolder(At("z/inner"));
    Files::CreatePrivateFolder(At("a"));
    Files::WriteText(At("m"), "");
    // Sorted by name although z was created first, without the file m and without the folder
    // inside z.
    EXPECT_THAT(Files::ListFolders(_folder), ElementsAre(At("a"), At("z")));
    EXPECT_EQ(std::filesystem::status(At("a")).permissions(), std::filesystem::perms::owner_all);
    Files::DeleteTree(At("z"));
    EXPECT_FALSE(Files::Exists(At("z")));
}

TEST_F(FilesTest, WhatLiesInAnothersPlaceIsPutAside)
{
    // In the second round the name a.broken is taken, so a number is added. The rounds also differ
    // in the function used, so that both ReplaceFile and WriteAll are seen to make room.
    for (const char* const aside : { "a.broken", "a.broken2" }) {
        Files::CreateFolder(At("a/inner"));
        (aside == std::string("a.broken") ? &Files::ReplaceFile : &Files::WriteAll)(At("a"), AsBytes("file"));
        EXPECT_EQ(Read("a"), "file");
        EXPECT_TRUE(Files::IsFolder(At(aside) + "/inner"));
        Files::Delete(At("a"));
    }
    Files::WriteText(At("b"), "file");
    Files::CreateFolder(At("b/"));
    EXPECT_TRUE(Files::IsFolder(At("b")));
    EXPECT_EQ(Read("b.broken"), "file");
}

TEST_F(FilesTest, WhatAKilledWriterLeftGoesWithTheNextDraft)
{
    const pid_t writer = fork();
    if (writer == 0) {
        for (int i = 0; i < 9; ++i)
            Files::ReplaceFile(At("a"), {});
        DraftFile draft(At("a"));
        draft.Add(AsBytes("half of something long"));
        // SIGKILL can't be caught, so no destructor runs and the half-written draft stays on disk.
        raise(SIGKILL);
    }
    waitpid(writer, nullptr, 0);
    Files::CreateFolder(At("a.new2"));
    // The two are the finished file and the draft of the killed process. The nine replacements
    // left nothing behind, and the folder isn't counted.
    EXPECT_EQ(Files::ListFiles(_folder).size(), 2u);

    // Up to three writers for the same path are at work at once from here on, and none may touch
    // another's draft.
    DraftFile first(At("a"));
    first.Add(AsBytes("first"));
    {
        DraftFile dropped(At("a"));
        dropped.Add(AsBytes("dropped"));
        Files::ReplaceFile(At("a"), AsBytes("second"));
        // The unfinished drafts don't show under the real name. The dropped one vanishes at the
        // end of this block, as Finish was never called.
        EXPECT_EQ(Read("a"), "second");
    }
    first.Finish();
    EXPECT_EQ(Read("a"), "first");
    // The dead process's draft is gone too, while the live ones were spared.
    EXPECT_THAT(Files::ListFiles(_folder), ElementsAre(At("a")));
}

TEST_F(FilesTest, FailuresNameThePath)
{
    const std::string missing = At("none/file");
    const std::function<void()> failures[] = {
        [&] { Files::ReadAll(missing); },
        [&] { Files::WriteText(missing, "x"); },
        [&] { Files::ReplaceFile(missing, {}); },
        [&] { Files::Copy(missing, At("b")); },
        [&] { Files::Size(missing); },
        [&] { Files::ListFiles(missing); },
        [&] { Files::ReadAll(_folder); },
    };
    for (const auto& failure : failures) {
        try {
            failure();
            // Reached only if the call didn't throw.
            ADD_FAILURE();
        } catch (const std::exception& exception) {
            EXPECT_THAT(exception.what(), testing::HasSubstr(_folder));
        }
    }
}

TEST_F(FilesTest, Paths)
{
    EXPECT_EQ(Files::FullPath("/data/./Log/../user.db"), "/data/user.db");
    EXPECT_EQ(Files::LastComponent("/data/Log/a.txt"), "a.txt");
    // A slash at the end of the base makes no difference, and a path outside the base is reached
    // by going up.
    EXPECT_EQ(Files::RelativePath("/data/", "/data/Log/a.txt"), "Log/a.txt");
    EXPECT_EQ(Files::RelativePath("/data", "/other/a"), "../other/a");

    EXPECT_EQ(Files::ChildPath("/data", "0a1b"), "/data/0a1b");
    EXPECT_EQ(Files::ChildPath("/data/", "..."), "/data/...");
    using namespace std::string_view_literals;
    // The sv suffix keeps the length, so the name with a zero byte arrives with all three
    // characters instead of ending at "a". A backslash is refused although Linux would allow it in
    // a name.
    for (const std::string_view name : { ""sv, "."sv, ".."sv, "a/b"sv, "/etc"sv, "..\\a"sv, "a\0b"sv })
        EXPECT_THROW(Files::ChildPath("/data", name), std::invalid_argument) << name;
}
