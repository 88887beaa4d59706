#pragma once
#include <algorithm>
#include <map>

#include "protocol/ResultCode.h"
#include "protocol/TableNotifications.h"
#include "standin/game/account/Player.h"
#include "standin/game/table/Bot.h"

class StandIn;
namespace Response {
struct LoginHoldemGame;
}

// Who sits at a table, and which players are there, sitting or watching.
class TableCompany {
public:
    TableCompany(StandIn& servers, uint32_t number, Struct::TableConditionData condition);

    uint32_t Number() const { return _number; }
    const Struct::TableConditionData& Condition() const { return _condition; }
    std::vector<Struct::PlayerData> Sitters() const; // without their cards
    bool HasFreeSeat() const { return int(_sitters.size()) < _condition.Players; }
    bool Has(uint64_t uid) const { return std::find(_guests.begin(), _guests.end(), uid) != _guests.end(); }
    bool HasGuests() const { return !_guests.empty(); }

    void Chat(uint64_t uid, const Struct::Text& name, const std::string& text);
    // Puts an item at these players' seats; false when one of them doesn't sit here.
    bool Serve(uint64_t sender, uint32_t item, const std::vector<uint64_t>& receivers);

protected:
    struct Sitter {
        Struct::PlayerData Data; // as all others see him
        std::shared_ptr<Bot> Mind; // none for a player
        int MissedTurns = 0;
        uint64_t Buyin = 0;
        bool IsBuyingAgain = false, IsToppingUp = false; // by themselves
        std::optional<uint64_t> NextStack; // asked for in a hand
    };

    // The wanted one if it is free; for -1 any.
    std::optional<int> FreeSeat(int wanted = -1);
    Sitter& AddSitter(int seat, const Response::LoginHoldemGame& profile, uint64_t stack);
    // One of the regulars who isn't here yet.
    void AddBot(uint64_t stack);
    void RemoveSitter(int seat, LeaveReason reason);
    Sitter* Find(uint64_t uid);
    void ChangeState(Sitter& sitter, PlayerState state);

    // To everybody here.
    template <class T> void Tell(T message)
    {
        if constexpr (requires { message.TableNumber; })
            message.TableNumber = _number;
        for (const auto& player : Audience())
            player->Send(message);
    }
    std::vector<std::shared_ptr<Player>> Audience() const;

    StandIn& _servers;
    const uint32_t _number;
    const Struct::TableConditionData _condition;
    std::map<int, Sitter> _sitters; // by their seats
    std::vector<uint64_t> _guests; // user ids of the players
    Random _random;
};
