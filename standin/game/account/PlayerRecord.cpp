/*
 * Books a played hand to the account of whoever sat at a seat. WonBy first adds up the seat's
 * chips, and any gain above 0 counts as a win. For a person, CountHand then updates statistics,
 * feats and wins, sends the statistics, lets Learn add experience and pay for new levels, and
 * saves at the end. CountBotsHand stops after statistics and wins.
 */
#include "standin/game/account/PlayerRecord.h"

#include "standin/game/Features.h"
#include "standin/game/account/GameLevels.h"
#include "standin/game/account/Player.h"
#include "standin/game/account/PlayerAccount.h"
#include "standin/game/table/HoldemHand.h"
#include "table/hand/Hand.h"

using pelnarpoker_hand::Hand;
using pelnarpoker_hand::HandConst;

namespace {
constexpr uint64_t kForPlaying = 2, kForWinning = 5; // experience
constexpr uint64_t kLevelReward = 500; // chips, times the level

void CountStats(Notify::HoldemPlayStats& stats, const HoldemHand& hand, const HoldemHand::Player& me, uint64_t won)
{
    // For someone who folded, the street where he did so, not the one that the hand reached: a
    // fold before the flop doesn't count as a flop seen, even if the others played on.
    const GameBettingRound last = me.HasFolded() ? me.FoldedOn : hand.Street();
    // Staying in isn't enough: when the others have all folded, nothing is shown and it is no
    // showdown.
    const bool isShown = !me.HasFolded() && !hand.IsWonUncontested();
    stats.HandCnt += 1;
    stats.WinCnt += won > 0;
    stats.FlopCnt += last >= GameBettingRound::Flop;
    stats.SdCnt += isShown;
    stats.SdWinCnt += isShown && won > 0;
    stats.FoldCnt += me.HasFolded();
    // FoldedOn is compared here without asking HasFolded, so for a player who stayed in it must
    // hold none of these four streets.
    stats.PreflopFoldCnt += me.FoldedOn == GameBettingRound::Preflop;
    stats.FlopFoldCnt += me.FoldedOn == GameBettingRound::Flop;
    stats.TurnFoldCnt += me.FoldedOn == GameBettingRound::Turn;
    stats.RiverFoldCnt += me.FoldedOn == GameBettingRound::River;
    stats.MaxWonMoney = std::max(stats.MaxWonMoney, won);
    if (isShown) {
        const Hand mine(me.Cards + " " + hand.Board());
        if (mine.HandValue > Hand(stats.BestHand.value_or("")).HandValue)
            stats.BestHand = Hand::Parse(mine.BestHandCardMask);
    }

    // Clients show them as they are.
    const auto percent = [](uint32_t part, uint32_t whole) {
        // Rounds to a tenth of a percent: 1 of 3 is 333.3 per thousand, rounded to 333, which
        // gives 33.3. A whole of 0 gives 0 instead of a division by zero.
        return whole ? std::round(float(part) * 1000 / float(whole)) / 10 : 0;
    };
    stats.WinRate = percent(stats.WinCnt, stats.HandCnt);
    stats.FlopRate = percent(stats.FlopCnt, stats.HandCnt);
    stats.WTSD = percent(stats.SdCnt, stats.HandCnt);
    // Measured against his showdowns, not against all hands as the other rates are.
    stats.WSD = percent(stats.SdWinCnt, stats.SdCnt);
    stats.FoldRate = percent(stats.FoldCnt, stats.HandCnt);
    stats.PreflopFoldRate = percent(stats.PreflopFoldCnt, stats.HandCnt);
    stats.FlopFoldRate = percent(stats.FlopFoldCnt, stats.HandCnt);
    stats.TurnFoldRate = percent(stats.TurnFoldCnt, stats.HandCnt);
    stats.RiverFoldRate = percent(stats.RiverFoldCnt, stats.HandCnt);
}

// Adds the experience and carries the rest over each level that it fills, so one call can raise
// several. At level 1 with 95, and 100 needed, 5 more lead to level 2 with 0 left and a reward of
// 500 * 2 = 1000 chips. Beyond the end of the table the level stays and experience piles up. Level
// must be at least 1, since Level - 1 is the index.
bool Learn(Player& player, uint64_t experience, const GameLevels& levels)
{
    auto& profile = player.Account.Profile;
    Notify::UserChangeLevelExp change { .BeforeExp = profile.Exp, .BeforeLevel = profile.Level };
    Notify::UserLevelUpReward rewards;
    profile.Exp += experience;
    // The experience counts from the last level on.
    while (profile.Level <= levels.Experience.size() && profile.Exp >= levels.Experience[profile.Level - 1u]) {
        profile.Exp -= levels.Experience[profile.Level - 1u];
        ++profile.Level;
        rewards.Reward.Add({ profile.Level, kLevelReward * profile.Level });
    }
    change.AfterExp = profile.Exp;
    change.AfterLevel = profile.Level;
    player.Send(change);
    // Pays level by level, so the client gets a bankroll message for each before the list of
    // rewards.
    for (const auto& [level, chips] : rewards.Reward)
        player.ChangeBankroll(int64_t(chips));
    if (rewards.Reward.size() > 0)
        player.Send(rewards);
    return rewards.Reward.size() > 0;
}
} // namespace

static uint64_t WonBy(const HoldemHand& hand, int seat)
{
    // A seat may stand in Wins more than once: entries of 300 and 200 make 500.
    uint64_t won = 0;
    for (const HoldemHand::Win& win : hand.Wins())
        won += win.Seat == seat ? win.Chips : 0;
    return won;
}

static void CountFeats(AchievementsAccount& account, const HoldemHand& hand, const HoldemHand::Player& me, uint64_t won)
{
    account[Feat::HandWon] += won > 0;
    // Holds only while the stack is without the winnings, since with them it couldn't be 0.
    account[Feat::AllinWon] += won > 0 && me.Stack == 0;
    // Evaluated for those who folded as well, hence the second condition below; a showdown isn't
    // required.
    const bool isRoyal = Hand(me.Cards + " " + hand.Board()).HandValue == HandConst::HandValueRoyalStraightFlush;
    account[Feat::RoyalFlush] += isRoyal && !me.HasFolded();
}

// Neither sends nor saves anything, so storing the bot's account is left to the caller.
void CountBotsHand(PlayerAccount& bot, const HoldemHand& hand, int seat)
{
    const uint64_t won = WonBy(hand, seat);
    CountStats(bot.Stats, hand, hand.At(seat), won);
    if (won > 0)
        CountWin(bot, won);
}

bool CountHand(Player& player, const HoldemHand& hand, int seat, const GameLevels& levels)
{
    const uint64_t won = WonBy(hand, seat);
    CountStats(player.Account.Stats, hand, hand.At(seat), won);
    CountFeats(player.Account.Achievements, hand, hand.At(seat), won);
    if (won > 0)
        CountWin(player.Account, won);
    player.Send(player.Account.Stats);
    const bool hasRisen = Learn(player, won > 0 ? kForWinning : kForPlaying, levels);
    // Comes after Learn, so that the new level and its chips are saved along with the statistics.
    player.Save();
    return hasRisen;
}
