#include "engine/time/WallClock.h"
#include "protocol/RankingMessages.h"
#include "standin/game/Features.h"
#include "standin/game/account/PlayerAccount.h"
#include "tests/standin/game/StandInTest.h"

namespace {
class BoardsTest : public StandInTest {
protected:
    BoardsTest()
    {
        Keep(game, hot);
        Keep(game, won);
        Keep(game, pots);
    }
    // The clock is shared by the whole program, so a date set here would reach the tests that
    // follow.
    ~BoardsTest() override { WallClock::Reset(); }

    template <class T> static const T* Find(const Struct::List<T>& board, uint64_t uid)
    {
        // Returns null for a player who isn't on the board. The pointer leads into the kept answer
        // and is good only until the next one replaces it.
        const auto* const found =
            std::find_if(board.begin(), board.end(), [uid](const T& user) { return user.UniqueID == uid; });
        return found == board.end() ? nullptr : found;
    }

    std::optional<Response::GetRankWeeklyHotPlayer> hot;
    std::optional<Response::GetRankWeeklyWon> won;
    std::optional<Response::GetRankWeeklyMaxWonMoney> pots;
};
} // namespace

TEST_F(BoardsTest, EachWeekBeginsAnew)
{
    // Set before the server exists, so that it starts in this week.
    WallClock::Set(UtcDateTime(2026, 12, 27, 23, 59, 59)); // a Sunday
    StandIn servers;
    LogIn(servers);
    const uint64_t me = profile->PlayerUid;
    servers.ForEachPlayer([](Player& player) {
        for (const uint64_t chips : { 300, 900, 200 })
            CountWin(player.Account, chips);
        for (int i = 0; i < 40; ++i)
            CountWin(player.Account, 100);
    });
    Send(game, Request::GetRankWeeklyWon());
    EXPECT_EQ(won->YearWeek, "202650");
    ASSERT_TRUE(Find(won->UserInfoList, me));
    const Struct::RankWonUserInfo best = *won->UserInfoList.begin();
    // 3 and 40 hands make 43 won, whatever the chips were.
    EXPECT_EQ(std::tie(best.UniqueID, best.Rank, best.RankChange, best.Won), std::tuple(me, 1u, 0u, 43u));

    // One second later it is Monday, and the number of the week goes from 50 to 51. The wins of
    // the week before no longer count.
    WallClock::Set(UtcDateTime(2026, 12, 28));
    Send(game, Request::GetRankWeeklyWon());
    EXPECT_EQ(won->YearWeek, "202651");
    EXPECT_GT(won->UserInfoList.size(), 5u) << "the regulars have won already";
    EXPECT_FALSE(Find(won->UserInfoList, me));

    WallClock::Set(UtcDateTime(2027, 1, 1)); // the same week
    servers.ForEachPlayer([](Player& player) { CountWin(player.Account, 10000000); });
    Send(game, Request::GetRankWeeklyMaxWonMoney());
    // A Friday in the week that began on 28 December: the year in front changes with the calendar,
    // the number of the week stays 51.
    EXPECT_EQ(pots->YearWeek, "202751");
    EXPECT_EQ(pots->UserInfoList.begin()->UniqueID, me);
    EXPECT_EQ(pots->UserInfoList.begin()->MaxWonMoney, 10000000u);
    // Ranks count up from 1 without gaps or shared places.
    for (uint64_t rank = 1; const Struct::RankMaxWonMoneyUserInfo& user : pots->UserInfoList)
        EXPECT_EQ(user.Rank, rank++);
}

TEST_F(BoardsTest, PresentsMakePopular)
{
    StandIn servers;
    LogIn(servers);
    Send(game, Request::GetRankWeeklyHotPlayer());
    // Whoever is last has the longest way up, and 20 presents must be enough for it.
    const uint64_t last = (*hot->UserInfoList)[hot->UserInfoList.size() - 1].UniqueID;
    servers.ForEachPlayer([&](Player& player) {
        for (int i = 0; i < 20; ++i)
            CountPresent(servers, player, last);
        // Far more than the 20 above, so the player would lead the board if these counted.
        for (int i = 0; i < 90; ++i)
            CountPresent(servers, player, player.Account.Uid());
    });
    Send(game, Request::GetRankWeeklyHotPlayer());
    EXPECT_EQ(hot->UserInfoList.begin()->UniqueID, last);
    EXPECT_FALSE(Find(hot->UserInfoList, profile->PlayerUid)) << "who gives to himself";
}
