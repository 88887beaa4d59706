/*
 * Players collect chocolates while the Valentine's Day event is on, and trade ten of them for a
 * box with a random prize. GiveChocolates adds to the balance in the player's account; OpenBox
 * takes the price from that balance and may add to it again. Players and bots draw their prizes
 * through Draw with one shared Random, which the handler and the timer keep alive. Prizes other
 * than chocolates are announced to the players.
 */
#include "engine/basics/Random.h"
#include "protocol/EventMessages.h"
#include "protocol/ServiceMessages.h"
#include "standin/game/Features.h"
#include "standin/game/StandIn.h"
#include "standin/game/account/PlayerAccount.h"

namespace {
constexpr uint64_t kForWin = 3, kForLoss = 1; // chocolates
constexpr uint64_t kBox = 10;
constexpr uint32_t kChips = HoldemConst::ITEM_IDX_CHIP, kChocolate = 165;
constexpr uint32_t kItems[] = { 101, 102, 111 };
constexpr double kBotsWinEvery = 45; // seconds

struct Prize {
    uint32_t Item;
    uint64_t Count;
};

Prize Draw(Random& random)
{
    // Range leaves out its upper bound, so luck is 0 to 99: below 60 gives chips, 99 alone gives
    // one of kItems, and the 39 numbers between give three chocolates. A luck of 75 ends at the
    // last line, with item 165, 166 or 167.
    const int luck = random.Range(0, 100);
    if (luck < 60)
        return { kChips, 2000 };
    if (luck == 99)
        return { kItems[random.Range(0, int(std::size(kItems)))], 1 };
    return { kChocolate + uint32_t(random.Range(0, 3)), 3 };
}

void Announce(StandIn& servers, const std::string& name, Prize prize)
{
    const std::string text = "0|0|" + name + "|" + std::to_string(prize.Item) + "|" + std::to_string(prize.Count);
    servers.ForEachPlayer([&](Player& player) {
        player.Send(Notify::Notification { int16_t(NotificationType::Prize), text });
    });
}

// Now and then one of the others has luck, too.
void LetBotsWin(StandIn& servers, std::shared_ptr<Random> random)
{
    if (servers.IsEventOn(EventCode::ValentinesDay)) {
        const Prize prize = Draw(*random);
        const int bot = random->Range(0, Bot::kCount);
        if (prize.Item < kChocolate)
            Announce(servers, servers.FindAccount(Bot::UidOf(bot))->Profile.AccountName.value_or(""), prize);
    }
    // Set again even while the event is off, so that bots start to win when it is switched on
    // later.
    servers.After(kBotsWinEvery, [&servers, random] { LetBotsWin(servers, random); });
}

Response::EventValentinesDayUse OpenBox(StandIn& servers, Player& player, Random& random)
{
    // A reference into the account, so price and prize change the stored balance directly: 12
    // chocolates become 2, and a prize of three makes them 5.
    uint64_t& chocolates = player.Account.Events.Chocolates;
    if (!servers.IsEventOn(EventCode::ValentinesDay) || chocolates < kBox)
        return { .Result = int16_t(ResultCode::InvalidState) };
    chocolates -= kBox;
    Prize prize = Draw(random);
    const bool isItem = prize.Item != kChips && prize.Item < kChocolate;
    // The prize is replaced before the bankroll, the announcement and the answer use it, so they
    // agree on what he got.
    if (isItem && !servers.GiveItem(player.Account.Uid(), prize.Item))
        prize = { kChips, 2000 }; // he has no room for it
    if (prize.Item == kChips)
        player.ChangeBankroll(int64_t(prize.Count));
    else if (prize.Item >= kChocolate)
        chocolates += prize.Count;
    if (prize.Item < kChocolate)
        player.Then([&servers, prize](
                        Player& player) { Announce(servers, player.Account.Profile.AccountName.value_or(""), prize); });
    return { int16_t(ResultCode::Success), kBox, chocolates, prize.Item, prize.Count };
}
} // namespace

void AddValentinesDay(StandIn& servers)
{
    const auto random = std::make_shared<Random>();
    servers.After(kBotsWinEvery, [&servers, random] { LetBotsWin(servers, random); });
    servers.On<Request::EventValentinesDayInfo>([](Player& player, const Request::EventValentinesDayInfo&) {
        return Response::EventValentinesDayInfo { int16_t(ResultCode::Success), player.Account.Events.Chocolates };
    });
    servers.On<Request::EventValentinesDayUse>(
        [&servers, random](
            Player& player, const Request::EventValentinesDayUse&) { return OpenBox(servers, player, *random); });
}

void GiveChocolates(StandIn& servers, Player& player, bool hasWon)
{
    if (!servers.IsEventOn(EventCode::ValentinesDay))
        return;
    const uint64_t count = hasWon ? kForWin : kForLoss;
    player.Account.Events.Chocolates += count;
    player.Save();
    player.Send(
        Notify::EventValentinesDayAdd { .AddCount = count, .CurRemainCount = player.Account.Events.Chocolates });
}
