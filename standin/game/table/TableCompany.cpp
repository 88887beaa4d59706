/*
 * Keeps who is at a table: guests, who get its messages, and sitters, who have a seat, chips and
 * perhaps a bot's mind. A player can be both, and a bot sits without being a guest. Changes to
 * seats and states are told to the clients here, so that derived tables needn't do it.
 */
#include "standin/game/table/TableCompany.h"

#include "protocol/ChatMessages.h"
#include "standin/game/StandIn.h"
#include "standin/game/account/PlayerAccount.h"

TableCompany::TableCompany(StandIn& servers, uint32_t number, Struct::TableConditionData condition)
    : _servers(servers)
    , _number(number)
    , _condition(condition)
{
}

std::vector<Struct::PlayerData> TableCompany::Sitters() const
{
    std::vector<Struct::PlayerData> sitters;
    for (const auto& [seat, sitter] : _sitters)
        sitters.push_back(sitter.Data);
    return sitters;
}

// Any free seat at random for -1, otherwise the wanted one. A seat that is taken or beyond the
// table's size gives none.
std::optional<int> TableCompany::FreeSeat(int wanted)
{
    std::vector<int> free;
    for (int seat = 0; seat < _condition.Players; ++seat) {
        if (!_sitters.contains(seat) && (wanted == -1 || seat == wanted))
            free.push_back(seat);
    }
    return free.empty() ? std::nullopt : std::optional(free[size_t(_random.Range(0, int(free.size())))]);
}

// A guest whose player isn't found is passed over but stays on the list.
std::vector<std::shared_ptr<Player>> TableCompany::Audience() const
{
    std::vector<std::shared_ptr<Player>> players;
    for (const uint64_t uid : _guests) {
        if (auto player = _servers.FindPlayer(uid))
            players.push_back(std::move(player));
    }
    return players;
}

TableCompany::Sitter* TableCompany::Find(uint64_t uid)
{
    for (auto& [seat, sitter] : _sitters) {
        if (sitter.Data.PlayerUid == uid)
            return &sitter;
    }
    return nullptr;
}

// The seat must be free, as whoever is there would be overwritten. A newcomer waits for the next
// hand, and his stack counts as his buy-in until he chooses another.
TableCompany::Sitter& TableCompany::AddSitter(int seat, const Response::LoginHoldemGame& profile, uint64_t stack)
{
    const Struct::PlayerData data { .PlayerUid = profile.PlayerUid,
        .SeatNumber = seat,
        .AccountName = profile.AccountName,
        .AvatarUrl = profile.AvatarUrl,
        .AvatarType = profile.AvatarType,
        .PlayerState = uint16_t(PlayerState::Wait),
        .StackMoney = stack };
    Tell(Notify::GameJoinPlayer { .JoinPlayer = data });
    return _sitters[seat] = { .Data = data, .Buyin = stack };
}

void TableCompany::AddBot(uint64_t stack)
{
    int number = _random.Range(0, Bot::kCount);
    // Starts at random and takes the next bot not sitting here, going round from the last to the
    // first. At least one must be absent, or this won't end.
    while (Find(Bot::UidOf(number)))
        number = (number + 1) % Bot::kCount;
    const PlayerAccount account = _servers.FindAccount(Bot::UidOf(number)).value();
    // Needs a free seat, since value() throws without one. Only the mind makes this sitter a bot.
    AddSitter(FreeSeat().value(), account.Profile, stack).Mind = std::make_shared<Bot>();
}

void TableCompany::RemoveSitter(int seat, LeaveReason reason)
{
    // Read before erasing, as the message needs it. An empty seat makes at() throw.
    const uint64_t uid = _sitters.at(seat).Data.PlayerUid;
    _sitters.erase(seat);
    if (Has(uid)) // and stays to watch
        Tell(Notify::GameStandUpPlayer { .SeatNumber = seat, .PlayerUid = uid, .Reason = int16_t(reason) });
    else
        Tell(Notify::GameLeavePlayer { .SeatNumber = seat, .PlayerUid = uid, .Reason = int16_t(reason) });
}

void TableCompany::ChangeState(Sitter& sitter, PlayerState state)
{
    sitter.Data.PlayerState = uint16_t(state);
    Notify::GameChangePlayerState message;
    message.PlayersState.Add({ sitter.Data.PlayerUid, sitter.Data.PlayerState, sitter.Data.PlayState });
    Tell(message);
}

void TableCompany::Chat(uint64_t uid, const Struct::Text& name, const std::string& text)
{
    Tell(Notify::ChatMessage {
        .UniqueID = uid, .AccountName = name, .Param = std::to_string(_number), .Message = text });
}

bool TableCompany::Serve(uint64_t sender, uint32_t item, const std::vector<uint64_t>& receivers)
{
    // All receivers are checked before the first is served, so a refusal changes nothing.
    if (!std::ranges::all_of(receivers, [this](uint64_t uid) { return Find(uid); }))
        return false;
    for (const uint64_t uid : receivers)
        Find(uid)->Data.TableItemIndex = item;
    if (Find(sender))
        Tell(Notify::BuyTableItemInfo { .ItemIndex = item, .SenderID = sender, .ReceiverList = receivers });
    else // who only watches has no seat that it could come from
        Tell(Notify::GiftTableItemByDealer { .ItemIndex = item, .ReceiverList = receivers });
    return true;
}
