/*
 * A hand of five cards is dealt and rated within one request. The handler pays the hand before,
 * takes the bet, rates the first five cards of the deck and leaves the win with OwedWins. No
 * message closes a hand here, so its chips come with the timer, the next deal or the next start.
 * Both tables are read once, and without content the handler isn't added.
 */
#include <numeric>

#include "engine/basics/Random.h"
#include "protocol/MiniGameMessages.h"
#include "standin/game/Features.h"
#include "standin/game/NumberTable.h"
#include "standin/game/StandIn.h"
#include "standin/game/account/PlayerAccount.h"
#include "standin/game/minigame/OwedWins.h"
#include "table/hand/Hand.h"

using pelnarpoker_hand::Hand;
using pelnarpoker_hand::HandConst;

namespace {
constexpr double kDealTime = 2; // seconds
// The rank of the pair stands above the lower 16 bits, so a pair of tens, with 10 in that place,
// stays below this and a pair of jacks reaches it.
constexpr uint32_t kPairOfJacks = HandConst::HandValuePairBegin + (11u << 16);

struct VideoPoker {
    std::vector<std::vector<uint64_t>> Bets; // with 1 for those that may be placed
    std::vector<std::vector<uint64_t>> Rates; // from jacks up to the royal flush
    OwedWins Wins;
    Random Luck;

    // Times the bet.
    uint64_t Rate(const std::string& cards) const
    {
        const uint32_t value = Hand::Evaluate(Hand::Parse(cards));
        // The table has no row for hands below a pair, so the row is the type less one: a pair,
        // type 1, reads row 0.
        return value < kPairOfJacks ? 0 : Rates.at(size_t(Hand::GetHandType(value)) - 1)[0];
    }
};
} // namespace

void AddVideoPoker(StandIn& servers)
{
    if (servers.Content().empty())
        return;
    const std::string tables = servers.Content() + "/tables/";
    const auto game = std::make_shared<VideoPoker>(
        VideoPoker { .Bets = ReadNumbers(tables + "mini_jacks_betting_info.csv", { "bet_money", "for_use" }),
            .Rates = ReadNumbers(tables + "mini_jacks_reward_rate_table.csv", { "reward_rate" }),
            .Wins { servers, &GamesAccount::Cards } });
    servers.On<Request::DealJacksOrBetter>([&, game](Player& player, const Request::DealJacksOrBetter& request) {
        const auto refuse = [](ResultCode result) { return Response::DealJacksOrBetter { .Result = int16_t(result) }; };
        // A bet that the table lists with a for_use other than 1 is refused like an unknown one.
        if (std::find(game->Bets.begin(), game->Bets.end(), std::vector<uint64_t> { request.BetMoney, 1 })
            == game->Bets.end())
            return refuse(ResultCode::InvalidParam);
        const uint64_t uid = player.Account.Uid();
        game->Wins.Pay(uid); // the hand before this one
        if (player.Account.Profile.Bankroll < request.BetMoney)
            return refuse(ResultCode::ShortMoney);
        player.ChangeBankroll(-int64_t(request.BetMoney));

        std::vector<std::string> deck = servers.Play().NextDeck(game->Luck);
        // Starts with card 0 and appends cards 1 to 4, each after a space, so the deck must hold
        // at least five.
        const std::string cards = std::accumulate(deck.begin() + 1, deck.begin() + 5, deck[0],
            [](std::string text, const std::string& card) { return std::move(text) + " " + card; });
        game->Wins.Owe(uid, game->Rate(cards) * request.BetMoney, kDealTime);
        return Response::DealJacksOrBetter { int16_t(ResultCode::Success), request.BetMoney, 1, cards };
    });
}
