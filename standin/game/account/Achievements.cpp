/*
 * Follows each player's progress towards the goals in the game's levels and pays the rewards.
 * Progress is a number per Feat in his account; StateOf turns it into what the client sees. On
 * entry Herald sends the full list and remembers it, and before later saves it sends only what
 * differs. Pay hands out a reward once, when its goal is reached.
 */
#include "protocol/RankingMessages.h"
#include "standin/game/Features.h"
#include "standin/game/StandIn.h"
#include "standin/game/account/PlayerAccount.h"

namespace {
using States = std::vector<Struct::AchievementData>;
using Goal = GameLevels::Achievement;

// These go to the client as numbers, so their order must stay.
enum State : uint16_t { InProgress, Reached, Paid };

// What his account tells by itself; it never goes back.
void Raise(PlayerAccount& account)
{
    const std::pair<Feat, uint64_t> values[] = {
        { Feat::Level, account.Profile.Level },
        { Feat::Chips, account.Profile.Bankroll },
        { Feat::Friend, account.Friends.Uids.size() },
        { Feat::Hand, account.Stats.HandCnt },
    };
    // Keeps the highest value seen: a bankroll that falls from 25000 to 9000 still counts as
    // 25000.
    for (const auto& [feat, value] : values)
        account.Achievements[feat] = std::max(account.Achievements[feat], value);
}

Struct::AchievementData StateOf(AchievementsAccount& account, const Goal& goal)
{
    const Feat feat = Feat(goal.Index);
    // Cut off at the goal: of 100, a value of 40 is InProgress with 40, and 250 is Reached with
    // 100. Further gains then change nothing, so Tell stays silent. The goal's index serves as its
    // Feat, so the two numberings must agree.
    const uint64_t value = std::min(account[feat], goal.Goal);
    return { goal.Index, uint16_t(account.IsPaid(feat) ? Paid : value < goal.Goal ? InProgress : Reached), value };
}

// Tells each player what has changed since he was told last.
class Herald {
public:
    explicit Herald(const std::vector<Goal>& goals)
        : _goals(goals)
    {
    }

    void Begin(Player& player)
    {
        Raise(player.Account);
        States& told = _told[player.Account.Uid()] = {};
        for (const Goal& goal : _goals)
            told.push_back(StateOf(player.Account.Achievements, goal));
        Notify::AchievementList list;
        list.Achievement = told;
        player.Send(list);
    }
    void Tell(Player& player)
    {
        Raise(player.Account);
        const auto told = _told.find(player.Account.Uid());
        // Before Begin there is no list to compare with, and nothing is sent. Entry i of the list
        // belongs to goal i, so the goals must keep their order and number.
        for (size_t i = 0; told != _told.end() && i < _goals.size(); ++i) {
            const Struct::AchievementData now = StateOf(player.Account.Achievements, _goals[i]);
            Struct::AchievementData& before = told->second[i];
            if (now.State == before.State && now.CurrentValue == before.CurrentValue)
                continue;
            // Remembered through the reference, so the next call doesn't send the same change
            // again.
            before = now;
            player.Send(Notify::ChangeAchievement { now });
        }
    }

private:
    // Not a copy: the goals must outlive the herald.
    const std::vector<Goal>& _goals;
    std::map<uint64_t, States> _told; // by user id
};

void CountDay(AchievementsAccount& account)
{
    const std::string today = Today();
    // Several logins on one day count once, and the days need not follow each other.
    if (account.LastDay != today)
        ++account[Feat::Day];
    account.LastDay = today;
}

ResultCode Pay(StandIn& servers, Player& player, uint16_t index)
{
    const auto& goals = servers.Levels().Achievements;
    const auto goal = std::find_if(goals.begin(), goals.end(), [&](const Goal& one) { return one.Index == index; });
    AchievementsAccount& account = player.Account.Achievements;
    if (goal == goals.end() || account.IsPaid(Feat(index)))
        return ResultCode::NotExistData;
    if (StateOf(account, *goal).State != Reached)
        return ResultCode::NotYet;
    // The item goes first because it can fail. With a full inventory the goal stays unpaid, and he
    // can ask again once a slot is free.
    if (goal->Item != 0 && !servers.GiveItem(player.Account.Uid(), goal->Item))
        return ResultCode::OverTheLimit;
    account.Paid.Add(index);
    if (goal->Chips != 0)
        player.ChangeBankroll(int64_t(goal->Chips));
    return ResultCode::Success;
}
} // namespace

void AddAchievements(StandIn& servers)
{
    const auto herald = std::make_shared<Herald>(servers.Levels().Achievements);
    servers.OnEntry([herald](Player& player) {
        // Counted before the list is made, so that it already includes today.
        CountDay(player.Account.Achievements);
        herald->Begin(player);
    });
    servers.Accounts().BeforeSave = [herald](Player& player) { herald->Tell(player); };
    servers.On<Request::GetAchievementReward>([&](Player& player, const Request::GetAchievementReward& request) {
        return Response::GetAchievementReward { int16_t(Pay(servers, player, request.AchievementIdx)) };
    });
}
