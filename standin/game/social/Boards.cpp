/*
 * Keeps the accounts' weekly scores and answers the requests for the leaderboards. CountWin and
 * CountPresent go through Count, which rewrites the two weeks an account holds. MakeBoard ranks a
 * copy of all accounts by one member of Scores, passed as a pointer to member. Scores are looked
 * up by week number, so nothing has to be reset when a week ends: without a record ScoresOf falls
 * back to Beginning.
 */
#include "engine/basics/Random.h"
#include "engine/time/WallClock.h"
#include "protocol/BoardWeek.h"
#include "protocol/RankingMessages.h"
#include "protocol/ResultCode.h"
#include "standin/game/Features.h"
#include "standin/game/StandIn.h"
#include "standin/game/account/PlayerAccount.h"

namespace {
using Scores = BoardsAccount::Scores;
using Score = uint64_t Scores::*;

constexpr size_t kMostPlaces = 100;

uint32_t WeekNow()
{
    const auto days = std::chrono::floor<std::chrono::days>(WallClock::UtcNow().Since1970()).count();
    // Days 0 to 3 give week 0, and day 4, a Monday, gives (4 + 3) / 7 = 1. So weeks change on
    // Mondays at midnight UTC.
    return uint32_t((days + 3) / 7); // 1970 began with a Thursday
}

// Bots have won a few hands before anybody looks.
Scores Beginning(const PlayerAccount& account, uint32_t week)
{
    if (!account.IsBot())
        return { .Week = week };
    // Seeded by bot and week, so that repeated calls agree although nothing is stored yet. The
    // draws below must keep their order for that.
    Random random { account.Uid() * 1000 + week };
    const uint64_t hands = uint64_t(random.Range(1, 12)), pot = uint64_t(random.Range(20, 900)) * 100;
    // Each further hand adds a ninth of the biggest pot: 4 hands with a pot of 9000 make 9000 + 3
    // * 9000 / 9 = 12000 chips.
    return { week, hands, pot, pot + (hands - 1) * pot / 9, uint64_t(random.Range(0, 12)) };
}

Scores ScoresOf(const PlayerAccount& account, uint32_t week)
{
    for (const Scores& scores : account.Boards.Weeks) {
        if (scores.Week == week)
            return scores;
    }
    return Beginning(account, week);
}

void Count(PlayerAccount& account, const std::function<void(Scores&)>& work)
{
    const uint32_t week = WeekNow();
    Scores scores = ScoresOf(account, week);
    work(scores);
    // Must be read before the list is replaced below, which leaves just these two weeks and drops
    // older ones.
    const Scores before = ScoresOf(account, week - 1);
    account.Boards.Weeks.emplace({ before, scores });
}

// The better half, the best first: a place is worth something.
std::vector<std::pair<uint64_t, const PlayerAccount*>> Rank(
    const std::vector<PlayerAccount>& accounts, uint32_t week, Score score)
{
    std::vector<std::pair<uint64_t, const PlayerAccount*>> board;
    for (const PlayerAccount& account : accounts) {
        // A score of 0 gets no place. The board points into accounts, which must outlive it.
        if (const uint64_t value = ScoresOf(account, week).*score)
            board.emplace_back(value, &account);
    }
    std::stable_sort(board.begin(), board.end(), [](const auto& a, const auto& b) { return a.first > b.first; });
    // Half of all accounts, not of those with a score: of 7 accounts, 5 of them scoring, 4 stay.
    // Among equal scores the earlier account comes first, as the sort is stable.
    board.resize(std::min({ board.size(), (accounts.size() + 1) / 2, kMostPlaces }));
    return board;
}

template <class Response> Response MakeBoard(StandIn& servers, Score score, auto setValue)
{
    // Both rankings must use this one copy, since last week's places are looked up by an account's
    // address.
    const std::vector<PlayerAccount> accounts = servers.Accounts().All();
    std::map<const PlayerAccount*, uint64_t> before;
    for (const auto& [value, account] : Rank(accounts, WeekNow() - 1, score))
        before.emplace(account, before.size() + 1);
    Response board { .Result = int16_t(ResultCode::Success),
        .YearWeek = std::to_string(BoardWeek(WallClock::UtcNow())) };
    for (const auto& [value, account] : Rank(accounts, WeekNow(), score)) {
        auto& user = board.UserInfoList.Add();
        user.Rank = board.UserInfoList.size();
        // Last week's place, or 0 for somebody who wasn't on that board, as the map then adds a
        // zero.
        user.RankChange = before[account];
        user.UniqueID = account->Uid();
        user.AccountName = account->Profile.AccountName;
        user.AvatarType = account->Profile.AvatarType;
        user.AvatarUrl = account->Profile.AvatarUrl;
        user.Level = account->Profile.Level;
        setValue(user, value);
    }
    return board;
}
} // namespace

void CountWin(PlayerAccount& account, uint64_t chips)
{
    Count(account, [chips](Scores& scores) {
        ++scores.HandsWon;
        scores.BiggestPot = std::max(scores.BiggestPot, chips);
        scores.ChipsWon += chips;
    });
}

void CountPresent(StandIn& servers, Player& giver, uint64_t receiver)
{
    // The giver gains an achievement and the receiver a point for the week; a present to oneself
    // counts for neither.
    if (receiver == giver.Account.Uid())
        return;
    ++giver.Account.Achievements[Feat::Present];
    servers.ChangeAccount(
        receiver, [](PlayerAccount& account) { Count(account, [](Scores& scores) { ++scores.Presents; }); });
}

void AddBoards(StandIn& servers)
{
    servers.On<Request::GetRankWeeklyHotPlayer>([&](Player&, const Request::GetRankWeeklyHotPlayer&) {
        return MakeBoard<Response::GetRankWeeklyHotPlayer>(servers, &Scores::Presents, [](auto&, uint64_t) {});
    });
    servers.On<Request::GetRankWeeklyWon>([&](Player&, const Request::GetRankWeeklyWon&) {
        return MakeBoard<Response::GetRankWeeklyWon>(
            servers, &Scores::HandsWon, [](auto& user, uint64_t value) { user.Won = value; });
    });
    servers.On<Request::GetRankWeeklyMaxWonMoney>([&](Player&, const Request::GetRankWeeklyMaxWonMoney&) {
        return MakeBoard<Response::GetRankWeeklyMaxWonMoney>(
            servers, &Scores::BiggestPot, [](auto& user, uint64_t value) { user.MaxWonMoney = value; });
    });
    servers.On<Request::GetRankWeeklySumWonMoney>([&](Player&, const Request::GetRankWeeklySumWonMoney&) {
        return MakeBoard<Response::GetRankWeeklySumWonMoney>(
            servers, &Scores::ChipsWon, [](auto& user, uint64_t value) { user.SumWonMoney = value; });
    });
}
