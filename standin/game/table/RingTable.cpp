/*
 * Gives the table its chips: players pay for a stack from their bankroll, change it or buy again,
 * and take it back when they go. Paying moves between bankroll and stack go through SetStack once
 * a player sits, while Sit and CashOut cover the first and last. Wishes made during a hand wait in
 * the sitter until SettleHand, which also removes bots without chips. PrepareHand then removes
 * players who stayed without chips too long and fills up the bots before the next deal.
 */
#include "standin/game/table/RingTable.h"

#include "standin/game/StandIn.h"
#include "standin/game/account/PlayerAccount.h"

// Hands that a player without chips keeps his seat.
static constexpr int kMostHandsWithoutChips = 3;

RingTable::RingTable(
    StandIn& servers, uint32_t number, Struct::TableConditionData condition, GameLevels::Ring level, int bots)
    : PlayTable(servers, number, condition)
    , _level(level)
    , _bots(bots)
{
    // Only seats them; no hand is planned until Begin is called.
    for (int i = 0; i < bots; ++i)
        AddBot(RandomStack());
}

// Draws a whole number of big blinds between the least and the most buy-in. With a small blind of
// 50 and a buy-in from 1000 to 5000, that is 10 to 50 big blinds of 100; the + 1 lets the 50 be
// drawn.
uint64_t RingTable::RandomStack()
{
    const uint64_t bigBlind = _level.SmallBlind * 2, least = _level.LeastBuyin / bigBlind;
    return (least + uint64_t(_random.Range(0, int(_level.MostBuyin / bigBlind - least) + 1))) * bigBlind;
}

ResultCode RingTable::Sit(Player& player, int seat, uint64_t chips)
{
    const auto& profile = player.Account.Profile;
    if (chips == 0) {
        // For a buy-in of 1000 to 5000 the middle is 3000. With big blinds of 100, a bankroll of
        // 2370 gives 2300. One of 400 is raised to 1000 and then refused as ShortMoney.
        chips = std::min(profile.Bankroll, (_level.LeastBuyin + _level.MostBuyin) / 2);
        chips = std::max(chips - chips % (_level.SmallBlind * 2), _level.LeastBuyin);
    }
    const std::optional<int> free = FreeSeat(seat);
    if (Find(profile.PlayerUid))
        return ResultCode::AlreadyExists;
    // Tells a seat that can't be had from a table that is full.
    if (!free)
        return HasFreeSeat() ? ResultCode::InvalidSeat : ResultCode::NotExistEmptySeat;
    if (chips < _level.LeastBuyin || chips > _level.MostBuyin)
        return ResultCode::InvalidBuyin;
    if (chips > profile.Bankroll)
        return ResultCode::ShortMoney;
    _servers.MoveChips(profile.PlayerUid, -int64_t(chips), Number(), chips);
    AddSitter(*free, profile, chips);
    Begin();
    return ResultCode::Success;
}

ResultCode RingTable::BuyIn(Player& player, const Request::BuyinGame& request)
{
    Sitter* sitter = Find(player.Account.Uid());
    if (!sitter) {
        if (const ResultCode result = Sit(player, request.SeatNumber, request.BuyinMoney);
            result != ResultCode::Success)
            return result;
        // Sit has added him just now, so he is found.
        sitter = Find(player.Account.Uid());
    } else if (sitter->Data.StackMoney > 0 || PaidInHand(*sitter) > 0) {
        // An empty stack alone isn't enough: who is all in has chips in the hand and may still
        // win.
        return ResultCode::InvalidPlayerState;
    } else if (request.BuyinMoney < _level.LeastBuyin || request.BuyinMoney > _level.MostBuyin) {
        return ResultCode::InvalidBuyin;
    } else if (request.BuyinMoney > player.Account.Profile.Bankroll) {
        return ResultCode::ShortMoney;
    } else {
        SetStack(*sitter, request.BuyinMoney);
    }
    sitter->Buyin = request.BuyinMoney;
    sitter->IsBuyingAgain = request.AutoRebuyin;
    sitter->IsToppingUp = request.AutoTopOff;
    return ResultCode::Success;
}

ResultCode RingTable::ExchangeStack(Player& player, uint64_t stack)
{
    Sitter* const sitter = Find(player.Account.Uid());
    if (!sitter)
        return ResultCode::InvalidPlayerState;
    // Who has won more than the most buy-in may keep it: at a limit of 5000, a stack of 8000 may
    // become anything from 1000 to 8000, but not 9000.
    if (stack < _level.LeastBuyin || stack > std::max(_level.MostBuyin, sitter->Data.StackMoney))
        return ResultCode::InvalidBuyin;
    if (stack > player.Account.Profile.Bankroll + sitter->Data.StackMoney)
        return ResultCode::ShortMoney;
    sitter->Buyin = std::min(stack, _level.MostBuyin); // or topping up would undo it
    // During a hand the stack is copied from the hand again and again, which would undo a change,
    // so BuyAgain makes it afterwards.
    if (IsInHand(*sitter))
        sitter->NextStack = stack;
    else
        SetStack(*sitter, stack);
    return ResultCode::Success;
}

// The difference comes from his bankroll, or goes there.
void RingTable::SetStack(Sitter& sitter, uint64_t stack)
{
    // Going from 1200 to 3000 moves -1800 to the bankroll, and the way back 1800. The casts come
    // first because the unsigned difference can't be negative.
    _servers.MoveChips(sitter.Data.PlayerUid, int64_t(sitter.Data.StackMoney) - int64_t(stack), Number(), stack);
    sitter.Data.StackMoney = stack;
    sitter.NextStack.reset(); // his last wish counts
    sitter.MissedTurns = 0;
    Tell(Notify::GameExchangeStackPlayer {
        .SeatNumber = sitter.Data.SeatNumber, .PlayerUid = sitter.Data.PlayerUid, .StackMoney = stack });
    if (sitter.Data.PlayerState == uint16_t(PlayerState::Standby))
        ChangeState(sitter, PlayerState::Wait);
    // A table that rested for want of two stacks may now go on.
    Begin();
}

bool RingTable::PrepareHand()
{
    // Collected first, since StandUp erases from the sitters walked through here.
    std::vector<uint64_t> away;
    int bots = 0;
    for (auto& [seat, sitter] : _sitters) {
        bots += sitter.Mind != nullptr;
        // Counts each hand prepared while he has no chips: at 3 he stays, at 4 he goes. Missed
        // turns share this counter, and a new stack resets it.
        if (sitter.Data.StackMoney == 0 && ++sitter.MissedTurns > kMostHandsWithoutChips)
            away.push_back(sitter.Data.PlayerUid);
    }
    for (const uint64_t uid : away)
        StandUp(uid, LeaveReason::Away);
    // At most one bot joins before each hand, so lost ones come back gradually.
    if (bots < _bots && HasFreeSeat())
        AddBot(RandomStack());
    return true;
}

void RingTable::SettleHand(const HoldemHand&)
{
    // Removed after the loop, as erasing would disturb it. They have nothing to cash out.
    std::vector<int> broke;
    for (auto& [seat, sitter] : _sitters) {
        if (!sitter.Mind)
            BuyAgain(sitter);
        else if (sitter.Data.StackMoney == 0)
            broke.push_back(seat);
    }
    for (const int seat : broke)
        RemoveSitter(seat, LeaveReason::ByHimself);
}

// A wish for another stack goes first, then buying by itself, and last the question to a player
// without chips. Each needs stack and bankroll together to cover it.
void RingTable::BuyAgain(Sitter& sitter)
{
    const uint64_t stack = sitter.Data.StackMoney,
                   bankroll = _servers.FindAccount(sitter.Data.PlayerUid)->Profile.Bankroll;
    // With a buy-in of 2000, a stack of 1500 is topped up by 500. An empty one depends on
    // IsBuyingAgain alone.
    const bool isByItself = stack == 0 ? sitter.IsBuyingAgain : sitter.IsToppingUp && stack < sitter.Buyin;
    const auto wanted = std::exchange(sitter.NextStack, std::nullopt);
    if (wanted && *wanted <= stack + bankroll) {
        SetStack(sitter, *wanted);
    } else if (isByItself && sitter.Buyin <= stack + bankroll) {
        SetStack(sitter, sitter.Buyin);
    } else if (stack == 0 && sitter.Data.PlayerState != uint16_t(PlayerState::Standby)) {
        // Standby keeps the question from being sent again after every hand.
        ChangeState(sitter, PlayerState::Standby);
        if (const auto player = _servers.FindPlayer(sitter.Data.PlayerUid))
            player->Send(Notify::NeedRebuyin { Number(), sitter.Data.PlayerUid, _level.Index });
    } else if (wanted) { // he can't pay it any more: his client learns that all stays as it was
        SetStack(sitter, stack);
    }
}

void RingTable::CashOut(const Sitter& sitter, bool)
{
    // Only the stack is paid out; what he bet in a hand stays there.
    _servers.MoveChips(sitter.Data.PlayerUid, int64_t(sitter.Data.StackMoney), Number(), 0);
}
