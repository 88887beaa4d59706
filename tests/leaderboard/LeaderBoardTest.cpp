/*
 * Checks the weekly boards: how a week is numbered, how rows, drums and the time left are shown,
 * and which places a player holds. No server takes part. The tests build answers with BoardOf and
 * hand them to the dispatcher, from where they reach LeaderBoardManager and the pop-up. The wall
 * clock is set by hand, because an answer counts only if its YearWeek is that of the current week.
 */
#include "client/player/MyUserData.h"
#include "data/texts/LanguageManager.h"
#include "engine/time/WallClock.h"
#include "engine/view/Label.h"
#include "leaderboard/LeaderBoardAnswers.h"
#include "leaderboard/LeaderBoardManager.h"
#include "protocol/BoardWeek.h"
#include "protocol/ProfileMessages.h"
#include "protocol/ResultCode.h"
#include "social/FriendListData.h"
#include "tests/ui/PopupTest.h"
#include "ui/popup/data/PlainPopupData.h"

using testing::ElementsAre;
using testing::IsEmpty;
using enum LeaderBoardManager::leaderBoarType;

// The number is the year of the moment followed, without padding, by the week before, counted from
// the first Monday of that week's own year. So 12 January 2026 gives 20261, as the week before
// began on Monday the 5th. The 5th itself gives 202652: the year is already 2026, but the week
// before was the 52nd of 2025.
TEST(BoardWeekTest, TurnsWithMondaysAndYears)
{
    // The last value is the seconds until the next Monday at midnight. 31 December 2026 is a
    // Thursday, so its last second has three more days after it.
    const std::tuple<UtcDateTime, int, double> kMoments[] = {
        { UtcDateTime(2026, 1, 4, 23, 59, 59), 202651, 1 }, // a Sunday before the year's first Monday
        { UtcDateTime(2026, 1, 5), 202652, 7 * 86400 },
        { UtcDateTime(2026, 1, 12), 20261, 7 * 86400 },
        { UtcDateTime(2026, 3, 22, 23, 59, 30), 202610, 30 },
        { UtcDateTime(2026, 3, 23), 202611, 7 * 86400 },
        { UtcDateTime(2026, 12, 31, 23, 59, 59), 202651, 3 * 86400 + 1 },
        { UtcDateTime(2027, 1, 1), 202751, 3 * 86400 }, // the year alone has changed
        { UtcDateTime(2027, 1, 11), 20271, 7 * 86400 },
        { UtcDateTime(2024, 12, 30), 202452, 7 * 86400 }, // of a year with 53 weeks
        { UtcDateTime(2025, 1, 6), 202553, 7 * 86400 },
    };
    for (const auto& [now, week, left] : kMoments) {
        EXPECT_EQ(BoardWeek(now), week) << now.Print("yyyy-MM-dd HH:mm:ss");
        EXPECT_EQ(NextBoardWeek(now) - now, left) << now.Print("yyyy-MM-dd HH:mm:ss");
    }
}

namespace {
// Only kMe is logged in and only kFriend is in the friend list, which decides how their rows and
// drums are marked.
constexpr uint64_t kMe = 17, kFriend = 18, kStranger = 19;

class LeaderBoardTest : public PopupTest {
protected:
    LeaderBoardTest()
    {
        LanguageManager::Instance()->Init("en");
        // A Wednesday in week 202611, so the fixed weeks 202510 and 202609 used below are of other
        // weeks.
        WallClock::Set(UtcDateTime(2026, 3, 25, 12));
        MyUserData::Instance()->UpdateLoginData({ .PlayerUid = kMe });
        FriendListData::Instance()->addFriend({ .FriendUniqueID = kFriend });
    }
    // The clock is shared by the whole process, so the set time must not reach the next test.
    ~LeaderBoardTest() override { WallClock::Reset(); }

    static std::string Week() { return std::to_string(BoardWeek(WallClock::UtcNow())); }
    // The default week is worked out at each call, so a board built after the clock was moved
    // belongs to the new week.
    template <class Message> static Message BoardOf(std::vector<uint64_t> players, std::string week = Week())
    {
        Message board { .Result = int16_t(ResultCode::Success), .YearWeek = std::move(week) };
        for (const uint64_t player : players) {
            auto& user = board.UserInfoList.Add();
            // The size already counts the new row, so ranks begin at 1 and follow the order of the
            // players given.
            user.Rank = board.UserInfoList.size();
            user.UniqueID = player;
            user.AccountName = "Player " + std::to_string(player);
            user.Level = 7;
        }
        return board;
    }
    static void TakeHot(std::vector<uint64_t> players)
    {
        GamePacketDispatcher_Response::GetRankWeeklyHotPlayer(
            BoardOf<Response::GetRankWeeklyHotPlayer>(std::move(players)));
    }
    static std::vector<std::string> ShownIn(const SceneObject& object)
    {
        // Only direct children are looked at, in the order the scene holds them.
        std::vector<std::string> names;
        for (const SceneObject* const child : object.Children()) {
            if (child->IsActive())
                names.push_back(child->Name());
        }
        return names;
    }
    // Of a list, from the top: place, change, name, value, and whose row it is.
    static std::vector<std::string> Rows(const SceneObject& page)
    {
        // Y grows upwards, so sorting from the greatest Y gives the rows from the top, whatever
        // their order in the scene. Two rows at the same height would count as one.
        std::map<float, std::string, std::greater<>> rows;
        for (const SceneObject* const row : page.FindPart("list/startPos")->Children()) {
            if (!row->IsActive())
                continue;
            const auto text = [&](const char* path) { return row->FindPart<Label>(path)->Text(); };
            // The first three places have a sticker instead of a number, so their lines begin with
            // a blank, as in " top1 same".
            std::string line = row->FindPart("Rank/text")->IsActive() ? text("Rank/text") : "";
            // Only up and down carry a number, which is put right after the name, as in "up3".
            for (const std::string& mark : ShownIn(*row->FindPart("Rank/stiker")))
                line += " " + mark
                    + (mark == "up" || mark == "down" ? text(("Rank/stiker/" + mark + "/text").c_str()) : "");
            line += ", " + text("name") + ", " + text("achievement/text");
            // The player's own background is asked for first, so his row is never told as dark.
            line += row->FindPart("meBackGround")->IsActive()  ? ", me"
                : row->FindPart("userBackground1")->IsActive() ? ", dark"
                                                               : "";
            rows[row->LocalPosition().Y] = line;
        }
        std::vector<std::string> lines;
        for (const auto& [place, line] : rows)
            lines.push_back(line);
        return lines;
    }

    LeaderBoardManager* const boards = LeaderBoardManager::Instance();
};
} // namespace

TEST_F(LeaderBoardTest, RowsTellPlaceAndChange)
{
    auto board = BoardOf<Response::GetRankWeeklyWon>({ kStranger, 20, 21, kMe });
    // RankChange holds the place of last week, not a difference. Second now and fifth before gives
    // up3, fourth now and second before gives down2, and 0 means that the player wasn't on the
    // board.
    const std::pair<uint64_t, uint64_t> kLastAndWon[] = { { 1, 1234567 }, { 5, 1000 }, { 0, 12 }, { 2, 1 } };
    for (size_t i = 0; i < 4; ++i)
        std::tie((*board.UserInfoList)[i].RankChange, (*board.UserInfoList)[i].Won) = kLastAndWon[i];
    // The board arrives before the pop-up is opened, so the pop-up has to find it already kept.
    GamePacketDispatcher_Response::GetRankWeeklyWon(board);

    const Ref<IPopup> popup = Open(LeaderBoardPopupData());
    finger.Tap(*popup->FindPart("tabMenu/handsWon"));
    Step(0.1f);
    EXPECT_THAT(Rows(*popup->FindPart("handsWon")),
        ElementsAre(" top1 same, Player 19, 1.2M Wins", " top2 up3, Player 20, 1000 Wins, dark",
            " top3 new, Player 21, 12 Wins", "4 down2, Player 17, 1 Wins, me"));
    EXPECT_FALSE(popup->FindPart("handsWon/empty")->IsActive());

    finger.Tap(*popup->FindPart("tabMenu/mostChips"));
    // A board that loaded without players shows the empty note, and the page of the other tab has
    // to go.
    GamePacketDispatcher_Response::GetRankWeeklySumWonMoney(BoardOf<Response::GetRankWeeklySumWonMoney>({}));
    Step(0.1f);
    EXPECT_THAT(Rows(*popup->FindPart("mostChips")), IsEmpty());
    EXPECT_TRUE(popup->FindPart("mostChips/empty")->IsActive());
    EXPECT_FALSE(popup->FindPart("handsWon")->IsActive());
}

TEST_F(LeaderBoardTest, DrumsAreForThoseThereAre)
{
    const Ref<IPopup> popup = Open(LeaderBoardPopupData());
    const SceneObject& page = *popup->FindPart("popularPlayers");
    EXPECT_THAT(ShownIn(*page.FindPart("popularPlayerList")), IsEmpty());
    // Gives the page a moment to take in the last answer. A hidden note reads as an empty text,
    // whatever its label holds.
    const auto note = [&] {
        Step(0.1f);
        const SceneObject& object = *page.FindPart("empty");
        return object.IsActive() ? object.GetComponent<Label>()->Text() : "";
    };
    EXPECT_EQ(note(), "") << "it may be on its way";
    GamePacketDispatcher_Response::GetRankWeeklyHotPlayer({ .Result = int16_t(ResultCode::Fail) });
    EXPECT_EQ(note(), "This list didn't load. Please try again later.");
    // An empty board of this week replaces the failure first, so the note checked next can come
    // only from the board of the other week.
    TakeHot({});
    GamePacketDispatcher_Response::GetRankWeeklyHotPlayer(
        BoardOf<Response::GetRankWeeklyHotPlayer>({ kFriend }, "202510"));
    EXPECT_EQ(note(), "This list didn't load. Please try again later.") << "of another week";
    TakeHot({});
    EXPECT_EQ(note(), "Presents make you popular. Nobody has received one this week.");
    TakeHot({ kFriend, kMe });
    EXPECT_EQ(note(), "");
    // Two players light two drums, and those of the lower places stay hidden.
    EXPECT_THAT(ShownIn(*page.FindPart("popularPlayerList")), ElementsAre("top1", "top2"));
    EXPECT_TRUE(page.FindPart("popularPlayerList/top1/pic/isFriend")->IsActive());
    EXPECT_TRUE(page.FindPart("popularPlayerList/top2/meBackground")->IsActive());
}

TEST_F(LeaderBoardTest, PlacesAreKnownForEveryPlayer)
{
    // The friend is second here and first on the next board. The other two answers give no place:
    // one is of another week, the other failed.
    TakeHot({ kStranger, kFriend });
    GamePacketDispatcher_Response::GetRankWeeklySumWonMoney(BoardOf<Response::GetRankWeeklySumWonMoney>({ kFriend }));
    GamePacketDispatcher_Response::GetRankWeeklyWon(BoardOf<Response::GetRankWeeklyWon>({ kFriend }, "202609"));
    GamePacketDispatcher_Response::GetRankWeeklyMaxWonMoney({ .Result = int16_t(ResultCode::Fail) });
    const auto places = boards->GetLeaderBoardInfo(kFriend);
    ASSERT_EQ(places.size(), 2u) << "a board of another week counts for nothing";
    EXPECT_EQ(places[0].type, type_popular);
    EXPECT_EQ(places[0].rank, 2u);
    EXPECT_EQ(places[1].type, type_mostchips);
    // A player who is on none of the boards gets an empty list.
    EXPECT_THAT(boards->GetLeaderBoardInfo(kMe), IsEmpty());
    EXPECT_FALSE(boards->IsLeaderBoardData());
}

TEST_F(LeaderBoardTest, TheWeekRunsOut)
{
    // The clock has to be set before the pop-up opens. The wait after closing lets it go before
    // the next one is opened.
    const auto open = [this](UtcDateTime now) {
        WallClock::Set(now);
        const Ref<IPopup> popup = Open(LeaderBoardPopupData());
        const std::string left = popup->FindPart<Label>("endTime/text")->Text();
        manager->ClosePopup(popup);
        Step(0.5f);
        return left;
    };
    // The time shown is one second short of the real one: a full week reads 6d 23h 59m, and 30
    // seconds read 29s. Seconds are shown only when less than a minute is left.
    EXPECT_EQ(open(UtcDateTime(2026, 3, 23)), "6d 23h 59m  Left!");
    EXPECT_EQ(open(UtcDateTime(2026, 3, 29, 22, 59, 30)), "1h 0m  Left!");
    EXPECT_EQ(open(UtcDateTime(2026, 3, 29, 23, 58, 30)), "1m  Left!");
    EXPECT_EQ(open(UtcDateTime(2026, 3, 29, 23, 59, 30)), "29s Left!");

    WallClock::Set(UtcDateTime(2026, 3, 29, 23, 59, 58));
    const Ref<IPopup> popup = Open(LeaderBoardPopupData());
    // The week turns while the pop-up is open. The old boards no longer count, so it says loading
    // until one of the new week arrives.
    WallClock::Set(UtcDateTime(2026, 3, 30));
    Step(3);
    EXPECT_EQ(popup->FindPart<Label>("endTime/text")->Text(), "loading");
    // BoardOf takes its week from the moved clock, so this board already belongs to the new week.
    TakeHot({ kStranger });
    Step(0.1f);
    EXPECT_EQ(popup->FindPart<Label>("endTime/text")->Text(), "6d 23h 59m  Left!");
}
