/*
 * Checks that the player's saved data in user.db survives restarts, kills, damaged files, full
 * disks and other processes holding the file. UserData::Create opens or repairs the file and fills
 * the shared static tables, Release closes it, and those tables go on answering from memory
 * afterwards. StoreRest writes later what could not be stored at once. Crashes are staged in
 * forked children, so the parent must have released its own connection before it forks or changes
 * the file. Tests that loop over cases delete the folder between rounds, so that no case inherits
 * the state of another.
 */
#include "data/UserData.h"

#include <csignal>
#include <filesystem>
#include <fstream>
#include <sys/resource.h>
#include <sys/wait.h>

#include "data/Option.h"
#include "data/user/DeletedLoginData.h"
#include "data/user/DeviceData.h"
#include "data/user/LastLoginData.h"
#include "data/user/TutorialData.h"
#include "engine/files/Files.h"
#include "tests/GameTest.h"

using testing::AllOf;
using testing::Contains;
using testing::Each;
using testing::ElementsAre;
using testing::HasSubstr;
using testing::IsEmpty;
using testing::Not;
using testing::UnorderedElementsAre;

namespace {
// Each test works on user.db in the data folder of its GameTest setup, and nothing is opened until
// the test itself calls Create.
class UserDataTest : public GameTest {
protected:
    const std::string& Folder = setup.Folders.Data;

    // The next start of the game.
    void Restart()
    {
        // Closing first makes Create read everything back from the file, so a value that was only
        // held in memory would be missing.
        UserData::Release();
        UserData::Create();
    }
    // All rows of a query on user.db, each as its columns joined by "|".
    std::vector<std::string> Rows(const std::string& statement)
    {
        std::vector<std::string> rows;
        RowReader reader = Database(Folder + "/user.db").Query(statement);
        // Only column 0 is taken, so a query for several columns has to join them in SQL, as
        // user_id||login_type||acc_key does.
        while (reader.Read())
            rows.push_back(reader.Get<std::string>(0));
        return rows;
    }
    std::vector<std::string> Tables() { return Rows("select name from sqlite_master where type='table'"); }
    // Makes the file that an earlier run has left.
    void Leave(std::initializer_list<const char*> statements)
    {
        // The folder must exist before SQLite can create a file in it, and at this point no Create
        // has made it.
        std::filesystem::create_directories(Folder);
        Database file(Folder + "/user.db");
        for (const char* const statement : statements)
            file.Execute(statement);
    }
};

TEST_F(UserDataTest, FirstStartMakesAllTables)
{
    UserData::Create();
    EXPECT_THAT(Tables(),
        UnorderedElementsAre("user_option", "user_device", "user_tutorial2", "deleted_user_login", "last_user_login"));
    EXPECT_THAT(log.Take(), IsEmpty());
    // The folder holds login keys, so neither the group nor others may have any permission on it.
    const auto others = std::filesystem::perms::group_all | std::filesystem::perms::others_all;
    EXPECT_EQ(std::filesystem::status(Folder).permissions() & others, std::filesystem::perms::none);
}

TEST_F(UserDataTest, TablesOfOtherVersionsAreBroughtToThisOne)
{
    // An older table, a newer one and an unknown one: all three must go, and the five current
    // tables must be there.
    Leave({ "create table user_tutorial (code varchar primary key, is_completed tinyint)",
        "create table user_option2 (code varchar)", "create table old_experience_counter (code varchar)" });
    UserData::Create();
    EXPECT_THAT(Tables(),
        UnorderedElementsAre("user_option", "user_device", "user_tutorial2", "deleted_user_login", "last_user_login"));
}

TEST_F(UserDataTest, OfSeveralVersionsTheNewestStays)
{
    // Both versions of the tutorial table exist. The older is dropped with a log entry, and the
    // row in user_tutorial2 must still be readable, so the newer one isn't made anew.
    Leave({ "create table user_tutorial (code varchar primary key, is_completed tinyint)",
        "create table user_tutorial2 (user_id varchar, code varchar, is_completed tinyint, primary key (user_id, "
        "code))",
        "insert into user_tutorial2 values ('7', 'bet', 1)" });
    UserData::Create();
    EXPECT_THAT(
        log.Take(), Contains(HasSubstr("[UserData] UserData identifier was overlapped. identifier: user_tutorial")));
    EXPECT_THAT(Tables(), Not(Contains("user_tutorial")));
    EXPECT_TRUE(UserData::tutorial->IsCompleted(7, "bet"));
}

TEST_F(UserDataTest, OptionsSurviveARestart)
{
    // Reading before Create is allowed and gives nullopt, the same answer as for an option that
    // was never set.
    EXPECT_EQ(Option::GetValue("language"), std::nullopt);
    UserData::Create();
    EXPECT_EQ(Option::GetValue("language"), std::nullopt);
    Option::SetValue("language", "en");
    // The second write replaces the first. The empty "music" must come back as an empty text, not
    // as unset.
    Option::SetValue("language", "ko");
    Option::SetValue("music", "");
    UserData::device->SetValue("PushDeviceToken", "t2");
    Restart();
    EXPECT_EQ(Option::GetValue("language"), "ko");
    EXPECT_EQ(Option::GetValue("music"), "");
    EXPECT_EQ(UserData::device->GetValue("PushDeviceToken"), "t2");
}

TEST_F(UserDataTest, WhatCantBeStoredHoldsForThisRun)
{
    UserData::Create();
    Option::SetValue("sound", "0.5");
    UserData::lastLogin->SetLastLogin("Guest", "7", "old");
    // From here on there is no connection. Each change must still show in the next read, and the
    // failed write of "sound" is logged once.
    UserData::Release();
    Option::SetValue("sound", "0.7");
    EXPECT_EQ(Option::GetValue("sound"), "0.7");
    EXPECT_THAT(log.Take(), ElementsAre(HasSubstr("[UserData] error using OptionData SetValue Query: [GameDB] conn")));

    UserData::tutorial->SetCompleted(7, "bet", true);
    EXPECT_TRUE(UserData::tutorial->IsCompleted(7, "bet"));
    LastLoginData& logins = *UserData::lastLogin;
    logins.SetLastLogin("Guest", "7", "new");
    EXPECT_EQ(logins.GetData("Guest")->AccessKey, "new");
    // Linking also has to work in memory alone: the Guest entry goes and Facebook takes its place
    // with the new key.
    logins.ChangeGuestUserType("Guest", "Facebook", "7", "linked");
    EXPECT_FALSE(logins.GetData("Guest"));
    EXPECT_EQ(logins.GetData("Facebook")->AccessKey, "linked");
    logins.DeleteData("Facebook");
    EXPECT_FALSE(logins.GetData("Facebook"));
}

TEST_F(UserDataTest, DroppedLoginIsArchivedAndItsMarksGo)
{
    // Debug entries are switched on so that the check at the end covers as much of the log as
    // possible.
    LogWriter::CanLogDebug(true);
    UserData::Create();
    UserData::lastLogin->SetLastLogin("Guest", "7", "key7");
    UserData::lastLogin->SetLastLogin("Pelnar", "8", "key8");
    UserData::tutorial->SetCompleted(7, "bet", true);
    UserData::tutorial->SetCompleted(8, "bet", true);

    // Deleting a login that doesn't exist must archive nothing; the archive holds just the row of
    // player 7 afterwards.
    UserData::lastLogin->DeleteData("Facebook");
    UserData::lastLogin->DeleteData("Guest");
    EXPECT_FALSE(UserData::lastLogin->GetData("Guest"));
    EXPECT_THAT(Rows("select user_id||login_type||acc_key from deleted_user_login"), ElementsAre("7Guestkey7"));
    EXPECT_FALSE(UserData::tutorial->IsCompleted(7, "bet"));
    EXPECT_TRUE(UserData::tutorial->IsCompleted(8, "bet"));

    Restart();
    EXPECT_FALSE(UserData::lastLogin->GetData("Guest"));
    EXPECT_EQ(UserData::lastLogin->GetData("Pelnar")->AccessKey, "key8");
    // No entry may contain "key", which both saved keys start with. The log must not be empty,
    // since Each also accepts an empty list.
    EXPECT_THAT(log.Take(), AllOf(Not(IsEmpty()), Each(Not(HasSubstr("key")))));
    LogWriter::CanLogDebug(false);
}

TEST_F(UserDataTest, CopiesForReportsHoldNoKeys)
{
    UserData::Create();
    Option::SetValue("language", "ko");
    UserData::lastLogin->SetLastLogin("Guest", "7", "secret-key");
    UserData::lastLogin->DeleteData("Guest");
    UserData::lastLogin->SetLastLogin("Pelnar", "8", "secret-key");
    UserData::device->SetValue("PushDeviceToken", "secret-token");
    const std::string copy = Folder + "/_user.db";
    UserData::CopyWithoutKeys(copy);
    // The raw bytes are searched instead of the rows, because SQLite can leave the text of deleted
    // rows in unused parts of a file. The secrets cover a current login, an archived one and a
    // device token.
    const Bytes bytes = Files::ReadAll(copy);
    EXPECT_EQ(AsText(bytes).find("secret"), std::string::npos);
    RowReader option = Database(copy).Query("select value from user_option");
    EXPECT_TRUE(option.Read() && option.Get<std::string>(0) == "ko");
}

TEST_F(UserDataTest, LinkedGuestKeepsHisMarksOnlyAsTheSamePlayer)
{
    UserData::Create();
    // Linked to id 7, the guest is the same player and keeps the mark; linked to id 9, he is
    // another and it goes. The second round starts with Facebook still holding 7, so saving Guest
    // 7 takes that id over first.
    for (const auto& [linkedId, keeps] : { std::pair("7", true), std::pair("9", false) }) {
        UserData::lastLogin->SetLastLogin("Guest", "7", "guest");
        UserData::tutorial->SetCompleted(7, "bet", true);
        UserData::lastLogin->ChangeGuestUserType("Guest", "Facebook", linkedId, "linked");
        EXPECT_EQ(UserData::tutorial->IsCompleted(7, "bet"), keeps);
        EXPECT_FALSE(UserData::lastLogin->GetData("Guest"));
        EXPECT_EQ(UserData::lastLogin->GetData("Facebook")->UniqueId, linkedId);
    }
}

TEST_F(UserDataTest, APlayerHasOneSavedLogin)
{
    UserData::Create();
    UserData::lastLogin->SetLastLogin("Guest", "7", "a");
    // The same id under another login type replaces the Guest row, so one player never has two.
    UserData::lastLogin->SetLastLogin("Pelnar", "7", "b");
    EXPECT_FALSE(UserData::lastLogin->GetData("Guest"));
    EXPECT_THAT(Rows("select login_type from last_user_login"), ElementsAre("Pelnar"));
}

TEST_F(UserDataTest, ArchiveKeepsTheNewest)
{
    UserData::Create();
    // The days are inserted out of order, so keeping the last three inserted (05, 02, 04) would
    // fail: the newest by time are 03, 04 and 05.
    for (const char* const day : { "03", "01", "05", "02", "04" })
        UserData::gameDB().NonQuery("insert into deleted_user_login values (?, 'Guest', '', ?)", day,
            std::string("2024-01-") + day + " 10:00:00");
    // Zero and negative limits delete nothing instead of emptying the archive.
    UserData::deletedLoginData->DeleteRemainingUpTo(0);
    UserData::deletedLoginData->DeleteRemainingUpTo(-1);
    EXPECT_EQ(Rows("select user_id from deleted_user_login").size(), 5);
    UserData::deletedLoginData->DeleteRemainingUpTo(3);
    EXPECT_THAT(Rows("select user_id from deleted_user_login"), UnorderedElementsAre("03", "04", "05"));
}

TEST_F(UserDataTest, TutorialMarksBelongToTheirPlayer)
{
    UserData::Create();
    TutorialData& tutorial = *UserData::tutorial;
    // Id 0 stands for no player here: the call is accepted, but the mark reads back as not
    // completed.
    tutorial.SetCompleted(0, "bet", true);
    tutorial.SetCompleted(1, "bet", true);
    EXPECT_FALSE(tutorial.IsCompleted(2, "bet"));
    EXPECT_TRUE(tutorial.IsCompleted(1, "bet"));
    EXPECT_FALSE(tutorial.IsCompleted(0, "bet"));
    tutorial.SetCompleted(1, "bet", false);
    EXPECT_FALSE(tutorial.IsCompleted(1, "bet"));
    // One row is expected after three writes: id 0 adds none, and taking back the mark of player 1
    // changes his row instead of adding another.
    EXPECT_EQ(Rows("select code from user_tutorial2").size(), 1);
}

// Does this in a run of its own that is killed at its end.
void RunAndDie(const std::function<void()>& work)
{
    // _exit skips destructors and exit handlers, so the child's database is never closed and its
    // write-ahead log stays behind, as after a crash. The status starts at -1 so that a failed
    // wait counts as an error too.
    const pid_t child = fork();
    if (child == 0) {
        work();
        _exit(0);
    }
    int status = -1;
    waitpid(child, &status, 0);
    ASSERT_EQ(status, 0);
}

void Overwrite(const std::string& path, size_t place, std::string_view text)
{
    // Opening for reading as well keeps the content; with out alone the file would be emptied.
    std::fstream file(path, std::ios::in | std::ios::out | std::ios::binary);
    file.seekp(std::streamoff(place));
    file << text;
    ASSERT_TRUE(file.good()) << path;
}

// Writes over the first match, starting at its first byte, without changing the file's length
// there: "TA?LE" over "TABLE user_device" gives "TA?LE user_device". The new text may also be
// longer than the match and run into what follows. A text that isn't found fails here, as the case
// would otherwise test an undamaged file.
void OverwriteIn(const std::string& path, std::string_view found, std::string_view text)
{
    const size_t place = AsText(Files::ReadAll(path)).find(found);
    ASSERT_NE(place, std::string::npos) << path;
    Overwrite(path, place, text);
}

TEST_F(UserDataTest, ALoginThatCanBeReadOutlivesDamage)
{
    const std::string path = Folder + "/user.db";
    // Each case damages one spot and says what must follow. The login has to survive in all of
    // them.
    struct {
        const char* What;
        std::function<void()> Happen;
        bool HasLog = false; // of the last run's changes; otherwise the file holds everything
        // Stands for two results at once: noticed damage is logged and "language" is recovered.
        // Damage to the log alone goes unnoticed, and "language", which was only there, is lost.
        bool IsNoticed = true;
    } const damages[] = {
        { "the log of the last run", [&] { Overwrite(path + "-wal", 40, "??"); }, true, false },
        { "the first page", [&] { Overwrite(path, 0, std::string(4096, '?')); } },
        { "the first page, with a log", [&] { Overwrite(path, 0, std::string(100, '?')); }, true },
        { "the number of the format", [&] { Overwrite(path, 47, "?"); } },
        { "the number that allows to write", [&] { Overwrite(path, 18, "?"); } },
        { "the name of the table", [&] { OverwriteIn(path, "TABLE last_user_login", "TABLE last_user_logic"); } },
        { "the name of a column", [&] { OverwriteIn(path, "acc_key varchar)", "acc_kez"); } },
        { "the name of another table's column", [&] { OverwriteIn(path, "code varchar", "cod?"); } },
        { "a missing page", [&] { std::filesystem::resize_file(path, Files::Size(path) - 4096); } },
        { "another table's definition", [&] { OverwriteIn(path, "TABLE user_device", "TA?LE"); } },
        { "another table's rows", [&] { OverwriteIn(path, "PushDeviceToken", std::string(30, '\xff')); } },
        { "a name in an index", [&] { Overwrite(path, AsText(Files::ReadAll(path)).rfind("language"), "langu?ge"); } },
        { "an index", [&] { Overwrite(path, Files::Size(path) - 4096, std::string(4096, '?')); } },
    };
    for (const auto& [what, happen, hasLog, isNoticed] : damages) {
        RunAndDie([] {
            UserData::Create();
            UserData::lastLogin->SetLastLogin("Guest", "7", "key7");
            UserData::device->SetValue("PushDeviceToken", "token");
        });
        // The login is saved one run earlier than the language, so losing the last run's log may
        // cost the language but not the login.
        RunAndDie([] {
            UserData::Create();
            Option::SetValue("language", "ko");
        });
        // Opening and closing properly moves the log into the main file. Otherwise intact pages in
        // the log could hide the damage done to the file.
        if (!hasLog) {
            UserData::Create();
            UserData::Release();
        }
        happen();
        // Drops what the preparation logged, so that the check below sees only the Create that
        // meets the damage.
        log.Take();
        UserData::Create();
        const auto login = UserData::lastLogin->GetData("Guest");
        EXPECT_TRUE(login && login->AccessKey == "key7") << what;
        EXPECT_EQ(Option::GetValue("language") == "ko", isNoticed) << what;
        EXPECT_EQ(!log.Take().empty(), isNoticed) << what;
        // A second start must be silent and still have the login, which shows that the repair was
        // stored and isn't repeated each time.
        Restart();
        EXPECT_TRUE(UserData::lastLogin->GetData("Guest")) << what;
        EXPECT_THAT(log.Take(), IsEmpty()) << what;
        UserData::Release();
        Files::DeleteTree(Folder);
    }
}

// Leaves a damaged file with a login that can be read.
void LeaveDamaged(const std::string& path)
{
    UserData::Create();
    UserData::lastLogin->SetLastLogin("Guest", "7", "key7");
    UserData::Release();
    // Only the definition of another table is broken, so the login's own rows stay readable and a
    // repair can bring them over.
    OverwriteIn(path, "TABLE user_device", "TA?LE");
}

TEST_F(UserDataTest, ARepairCanBeCutOffAnywhere)
{
    const std::string path = Folder + "/user.db";
    LeaveDamaged(path);
    // Kept so that each round starts from the same damage, as a finished repair replaces the file.
    const Bytes damaged = Files::ReadAll(path);
    const auto begin = std::chrono::steady_clock::now();
    // Times one complete repair, including the start of the child; the kills below are spread over
    // this span.
    RunAndDie(&UserData::Create);
    const std::chrono::duration<double, std::micro> whole = std::chrono::steady_clock::now() - begin;
    constexpr int kRounds = 50;
    int unfinished = 0;
    // Runs at least 50 rounds and goes on until four repairs were really interrupted, with a limit
    // of 1000 rounds so that the test can't run forever.
    for (int round = 0; round < kRounds || unfinished < 4; ++round) { // a busy machine may miss the right moments
        ASSERT_LT(round, 20 * kRounds) << "hardly one was cut off";
        Files::DeleteTree(Folder);
        Files::CreateFolder(Folder);
        Files::WriteAll(path, damaged);
        const pid_t child = fork();
        if (child == 0) {
            UserData::Create();
            _exit(0);
        }
        // The delay grows in steps of a fiftieth of the measured time: round 0 kills at once,
        // round 25 about halfway, round 49 at 98 percent, and round 50 starts again at zero.
        usleep(useconds_t(whole.count() * (round % kRounds) / kRounds));
        kill(child, SIGKILL);
        waitpid(child, nullptr, 0);
        // Has to be counted before the next Create, which deals with these leftovers. Either file
        // shows that the kill came during a repair.
        unfinished += Files::Exists(path + ".copy") || Files::Exists(path + ".repaired");
        UserData::Create();
        const auto login = UserData::lastLogin->GetData("Guest");
        ASSERT_TRUE(login && login->AccessKey == "key7") << round;
        UserData::Release();
    }
}

// SQLite would play it into whatever file has its name.
TEST_F(UserDataTest, TheLogOfADamagedFileGoesWithIt)
{
    const std::string path = Folder + "/user.db";
    UserData::Create();
    UserData::lastLogin->SetLastLogin("Guest", "7", "repaired");
    UserData::Release();
    const Bytes repaired = Files::ReadAll(path);
    RunAndDie([] {
        UserData::Create();
        UserData::lastLogin->SetLastLogin("Guest", "7", "damaged");
    });
    // Without a log left by the child the test would pass without proving anything.
    ASSERT_GT(Files::Size(path + "-wal"), 0);
    // Stages a stop after the repaired file was complete but before it took the place of user.db.
    // Create must use it and drop the old log, or the login would read "damaged".
    Files::WriteAll(path + ".repaired", repaired);
    UserData::Create();
    const auto login = UserData::lastLogin->GetData("Guest");
    ASSERT_TRUE(login);
    EXPECT_EQ(login->AccessKey, "repaired");
}

TEST_F(UserDataTest, AFullDiskPutsOffTheRepair)
{
    LeaveDamaged(Folder + "/user.db");
    // Writing past the size limit normally kills the process by this signal. Ignored, the write
    // just fails, much as on a full disk.
    signal(SIGXFSZ, SIG_IGN);
    rlimit before {};
    getrlimit(RLIMIT_FSIZE, &before);
    // With 0 nothing can be written. 20000 bytes have room for four pages of 4096 but not a fifth,
    // so a copy breaks off midway. The last value is the normal limit, under which the repair
    // succeeds.
    for (const rlim_t room : { rlim_t(0), rlim_t(20'000), before.rlim_cur }) {
        const rlimit limit { room, before.rlim_max };
        setrlimit(RLIMIT_FSIZE, &limit);
        UserData::Create();
        // Raised again before the checks, so that the test's own output isn't cut off. Only the
        // soft limit was lowered, which is why this is permitted.
        setrlimit(RLIMIT_FSIZE, &before);
        const auto login = UserData::lastLogin->GetData("Guest");
        EXPECT_TRUE(login && login->AccessKey == "key7") << room;
        UserData::Release();
    }
    log.Take();
    // The repair put off twice was done in the third round, so this start finds nothing to report.
    UserData::Create();
    EXPECT_THAT(log.Take(), IsEmpty());
}

// The file must be left alone while another connection uses it, even if it looks damaged: a repair
// now could lose what that connection still writes.
TEST_F(UserDataTest, WhatAnotherRunHoldsIsThereWhenItHasEnded)
{
    const std::string path = Folder + "/user.db";
    const std::pair<const char*, std::function<void(Database&)>> cases[] = {
        { "locked", [](Database& other) { other.Execute("pragma locking_mode=exclusive"); } },
        { "damaged", [&](Database&) { OverwriteIn(path, "TABLE user_device", "TA?LE"); } },
    };
    for (const auto& [what, happen] : cases) {
        UserData::Create();
        UserData::lastLogin->SetLastLogin("Guest", "7", "key7");
        UserData::Release();
        Database other(path);
        // Writing once before the damage lets this connection read the table definitions, so it
        // can still store "key9" after one of them is broken in the file.
        other.Execute("update last_user_login set acc_key='key8'");
        happen(other);
        other.Execute("update last_user_login set acc_key='key9'");
        EXPECT_THROW(UserData::Create(), UnavailableDatabase) << what;
        other.Close();
        // After the failed Create the new guest lives in memory only, and StoreRest must not put
        // him into the file.
        UserData::lastLogin->SetLastLogin("Guest", "9", "of a new guest");
        UserData::StoreRest();
        EXPECT_EQ(UserData::lastLogin->GetData("Guest")->UniqueId, "9") << what;
        // Now that the file is free, its own login counts: player 7 with "key9", the other run's
        // last write, replaces guest 9.
        UserData::Create();
        const auto login = UserData::lastLogin->GetData("Guest");
        EXPECT_TRUE(login && login->UniqueId == "7" && login->AccessKey == "key9") << what;
        UserData::Release();
        Files::DeleteTree(Folder);
    }
}

TEST_F(UserDataTest, AFolderInItsPlaceIsPutAside)
{
    // The empty suffix means user.db itself; the others are the files that SQLite or the repair
    // keeps beside it.
    for (const char* const place : { "", "-wal", "-shm", "-journal", ".copy", ".repaired" }) {
        const std::string path = Folder + "/user.db" + place;
        // True for any suffix but the empty one. Only then could a login be saved beforehand, so
        // only then is one expected after Create.
        const bool isBeside = *place;
        if (isBeside) {
            UserData::Create();
            UserData::lastLogin->SetLastLogin("Guest", "7", "key7");
            UserData::Release();
        }
        // The inner folder makes it more than an empty directory, and finding it under ".broken"
        // later shows that it was moved, not deleted.
        Files::CreateFolder(path + "/inner");
        UserData::Create();
        EXPECT_EQ(UserData::lastLogin->GetData("Guest").has_value(), isBeside) << place;
        UserData::lastLogin->SetLastLogin("Guest", "8", "key8");
        // Reading the new login after a restart proves that the path is usable again and the login
        // didn't just stay in memory.
        Restart();
        EXPECT_EQ(UserData::lastLogin->GetData("Guest")->UniqueId, "8") << place;
        EXPECT_TRUE(Files::IsFolder(path + ".broken/inner")) << place;
        UserData::Release();
        Files::DeleteTree(Folder);
    }
}

TEST_F(UserDataTest, WhatAFullDiskRefusesIsStoredLater)
{
    signal(SIGXFSZ, SIG_IGN);
    rlimit before {};
    getrlimit(RLIMIT_FSIZE, &before);
    // Three first starts without room, with less than one 4096-byte page, and with room for a few
    // pages; in the last case the file exists before space runs out.
    for (const auto& [isFirstStart, room] : { std::pair(true, 0), { true, 4'000 }, { true, 40'000 }, { false, 0 } }) {
        if (!isFirstStart)
            UserData::Create();
        const rlimit full { rlim_t(room), before.rlim_max };
        setrlimit(RLIMIT_FSIZE, &full);
        if (isFirstStart)
            UserData::Create();
        UserData::lastLogin->SetLastLogin("Guest", "7", "key7");
        Option::SetValue("language", "ko");
        // Tried while the disk is still full: this may fail and log, but must not forget what is
        // waiting.
        UserData::StoreRest();
        setrlimit(RLIMIT_FSIZE, &before);
        log.Take();
        // With room again, all that was refused is written without a complaint. The restart below
        // then reads it from the file.
        UserData::StoreRest();
        EXPECT_THAT(log.Take(), IsEmpty());
        Restart();
        EXPECT_TRUE(UserData::lastLogin->GetData("Guest")) << isFirstStart << room;
        EXPECT_EQ(Option::GetValue("language"), "ko") << isFirstStart << room;
        UserData::Release();
        Files::DeleteTree(Folder);
    }
}

// The child saves and reports each save; killed at any moment, it must have lost none, and nothing may be half done.
TEST_F(UserDataTest, KilledAtAnyMomentNothingSavedIsLost)
{
    int saved = 0;
    for (int round = 0; round < 40; ++round) {
        int ends[2];
        ASSERT_EQ(pipe(ends), 0);
        const pid_t child = fork();
        if (child == 0) {
            UserData::Create();
            // Goes on from the last number known to be stored and ends only when it is killed or
            // the pipe fails. A number is reported after its option is saved, so each reported
            // number must be found later.
            for (int number = saved + 1;; ++number) {
                UserData::lastLogin->SetLastLogin("Guest", std::to_string(number), "key");
                UserData::lastLogin->ChangeGuestUserType("Guest", "Facebook", std::to_string(number), "key");
                Option::SetValue("count", std::to_string(number));
                if (write(ends[1], &number, sizeof number) != sizeof number)
                    _exit(1);
            }
        }
        // The parent must give up its own writing end, or the loop that empties the pipe would
        // wait forever after the child's death.
        close(ends[1]);
        // Odd rounds wait for a first save, so some kills surely hit the saving; even rounds may
        // hit the opening of the file.
        if (round % 2 == 1) // the others may not even have opened the file
            ASSERT_EQ(read(ends[0], &saved, sizeof saved), ssize_t(sizeof saved));
        // The product is reduced before 1000 is added: round 5 waits 86000 microseconds, round 6
        // (102000 less 90000) only 13000. All 40 delays differ.
        usleep(useconds_t(1000 + round * 17'000 % 90'000));
        kill(child, SIGKILL);
        waitpid(child, nullptr, 0);
        // Reads the reports still in the pipe, so that saved ends as the last one sent.
        while (read(ends[0], &saved, sizeof saved) == sizeof saved) { }
        close(ends[0]);

        UserData::Create();
        const int found = std::stoi(Option::GetValue("count").value_or("0"));
        // One more than reported is right too: the kill can fall between storing the option and
        // sending its number.
        ASSERT_TRUE(found == saved || found == saved + 1) << found << " instead of " << saved;
        // Linking must be one step: once a number was saved, the login is found as Guest or as
        // Facebook, never as neither.
        ASSERT_TRUE(found == 0 || UserData::lastLogin->GetData("Guest") || UserData::lastLogin->GetData("Facebook"));
        ASSERT_THAT(log.Take(), IsEmpty());
        // The next child has to go on from what is stored, which can be one ahead of the reports.
        saved = found;
        UserData::Release();
    }
    // Guards against a run in which no child ever saved anything and the checks above had nothing
    // to compare.
    EXPECT_GT(saved, 0);
}
} // namespace
