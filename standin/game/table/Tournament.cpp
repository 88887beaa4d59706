/*
 * Runs a tournament at one table, from the fee to the last prize. Sit takes the fee and gives a
 * fixed stack; PrepareHand adds bots until the seats are full and then starts the clock that
 * Blinds reads. After each hand SettleHand ranks and removes those without chips, and End pays the
 * last one and sends everybody home a little later. _began and _isOver mark the three phases, and
 * CashOut depends on them.
 */
#include "standin/game/table/Tournament.h"

#include "standin/game/StandIn.h"
#include "standin/game/account/PlayerAccount.h"

namespace {
constexpr uint64_t kStack = 2000;
constexpr uint64_t kSmallBlinds[] = { 10, 15, 25, 50, 75, 100, 150, 200, 300, 500, 750, 1000 };
constexpr double kBlindTime = 240, kFastBlindTime = 120; // seconds
constexpr double kUntilEverybodyLeaves = 10;
// Each list adds up to 100, and its length is the number of paid places.
constexpr uint64_t kPrizes[] = { 50, 30, 20 }, kSmallTablesPrizes[] = { 65, 35 }; // percent
} // namespace

Tournament::Tournament(
    StandIn& servers, uint32_t number, Struct::TableConditionData condition, GameLevels::Tournament level)
    : PlayTable(servers, number, condition)
    , _level(level)
{
}

ResultCode Tournament::Sit(Player& player, int seat, uint64_t)
{
    const auto& profile = player.Account.Profile;
    if (Find(profile.PlayerUid))
        return ResultCode::AlreadyExists;
    if (HasBegun() || !HasFreeSeat())
        return ResultCode::InvalidTableState;
    if (_level.Buyin > profile.Bankroll)
        return ResultCode::ShortMoney;
    // The fee leaves the bankroll here, while the stack is kStack for everybody and is never
    // exchanged for money.
    _servers.MoveChips(profile.PlayerUid, -int64_t(_level.Buyin), Number(), _level.Buyin);
    // The inner FreeSeat is evaluated even when the wanted seat is free. HasFreeSeat above makes
    // sure that it finds one.
    AddSitter(FreeSeat(seat).value_or(*FreeSeat()), profile, kStack);
    Begin();
    return ResultCode::Success;
}

Struct::TableBlindMoneyData Tournament::Blinds() const
{
    const bool isFast = Condition().Speed == int16_t(GameSpeed::Fast);
    const double time = _servers.Play().BlindTimeOr(isFast ? kFastBlindTime : kBlindTime);
    // Whole steps since the start: at 240 seconds each, 500 seconds give level 2, so blinds of 25
    // and 50. Past the end of the list the last level stays.
    const size_t level = _began ? size_t((_servers.Now() - *_began) / time) : 0;
    const uint64_t small = kSmallBlinds[std::min(level, std::size(kSmallBlinds) - 1)];
    return { small, small * 2 };
}

bool Tournament::PrepareHand()
{
    if (HasBegun()) {
        if (!_isOver && _sitters.size() == 1) // the others have left
            End();
        return !_isOver;
    }
    // The others come one by one, or in small groups.
    for (int coming = _random.Range(1, 4); coming > 0 && HasFreeSeat(); --coming)
        AddBot(kStack);
    // Until the table is full there is no hand, only another Begin. The clock starts when the last
    // seat is taken, so waiting doesn't raise the blinds.
    if (HasFreeSeat())
        Begin();
    else
        _began = _servers.Now();
    return HasBegun();
}

void Tournament::SettleHand(const HoldemHand& hand)
{
    // Collected first, because removing sitters inside the loop would change the map it walks.
    std::vector<int> out;
    for (const auto& [seat, sitter] : _sitters) {
        if (sitter.Data.StackMoney == 0)
            out.push_back(seat);
    }
    // Who had more chips before the hand comes before the others who lost in it.
    std::sort(out.begin(), out.end(), [&](int a, int b) { return hand.At(a).Paid < hand.At(b).Paid; });
    // The place is the number still seated, so each removal improves the next one's. If two of
    // four lose after paying 300 and 800, the first becomes fourth and the second third.
    for (const int seat : out) {
        Award(_sitters.at(seat), int(_sitters.size()), false);
        RemoveSitter(seat, LeaveReason::ByHimself);
    }
    if (_sitters.size() == 1)
        End();
}

void Tournament::CashOut(const Sitter& sitter, bool isLeaving)
{
    // Before the start the fee goes back in full. During play leaving counts as losing, with the
    // place taken from those still seated; after the end everything is already paid.
    if (!HasBegun())
        _servers.MoveChips(sitter.Data.PlayerUid, int64_t(_level.Buyin), Number(), 0);
    else if (!_isOver)
        Award(sitter, int(_sitters.size()), isLeaving);
}

void Tournament::Award(const Sitter& sitter, int place, bool isLeaving)
{
    if (sitter.Mind)
        return;
    const auto prizes = Condition().Players == int16_t(GamePlayers::Five)
        ? std::span<const uint64_t>(kSmallTablesPrizes)
        : std::span<const uint64_t>(kPrizes);
    // With a fee of 1000, five players and a tax of 10, the pool is 4500: 2925 for the first and
    // 1575 for the second. Bots' seats count as paid, and divisions round down.
    const uint64_t pool = _level.Buyin * uint64_t(Condition().Players) * (100 - _level.TaxRate) / 100;
    const uint64_t prize = size_t(place) <= prizes.size() ? pool * prizes[size_t(place) - 1] / 100 : 0;
    const uint64_t uid = sitter.Data.PlayerUid;
    _servers.MoveChips(uid, int64_t(prize), Number(), 0);
    if (prize > 0)
        _servers.ChangeAccount(uid, [](PlayerAccount& account) { ++account.Achievements[Feat::SitAndGoPrize]; });
    Notify::RewardTournamentPrize note { Number(), uid, int16_t(place), prize, isLeaving };
    if (const auto player = _servers.FindPlayer(uid)) {
        player->Send(note);
    } else {
        note.IsOnLeave = false; // shown at the table, the note outlasts the new login
        _servers.ChangeAccount(uid, [&](PlayerAccount& account) { account.Games.MissedPrize = note; });
    }
}

void Tournament::End()
{
    // The table goes soon: the winner's note must outlast it.
    Award(_sitters.begin()->second, 1, true);
    _isOver = true;
    // The table may be gone by then, so the timer holds only a weak pointer. The cast is right
    // because a Tournament set this timer.
    _servers.After(kUntilEverybodyLeaves, [weak = weak_from_this()] {
        if (const auto table = weak.lock())
            static_cast<Tournament&>(*table).SendHome();
    });
}

void Tournament::SendHome()
{
    // Audience returns a list of its own, so Leave can change the guests during the loop.
    for (const auto& player : Audience()) {
        const uint64_t uid = player->Account.Uid();
        const int seat = Leave(uid);
        player->Send(Notify::GameLeavePlayer { .TableNumber = Number(), .SeatNumber = seat, .PlayerUid = uid });
    }
}
