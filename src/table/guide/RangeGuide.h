#pragma once
#include <map>
#include <string>
#include <vector>

#include "engine/core/Entity.h"
#include "protocol/GameTypes.h"
#include "table/model/HoldemUIEvent.h"

class TableUI;

// The starting hands that the player means to play, one range for ring games and one for tournaments. The server keeps
// them. At a table it marks the player's pocket cards while a hand of his range can still be played, and tells how
// strong it is.
//
// A hand is "AA", "AKs" (suited) or "AKo". A range travels as the hands in a row: "AAAKsAKo".
class RangeGuide : public Entity {
public:
    using Range = std::vector<std::string>;

    // Puts it into UIManager.
    static void Create();
    RangeGuide();

    // Asks the server until it has answered since the login; from then on only the open editors are told.
    void RequestToLoad();
    void RequestToSave(HandRangeType type, Range checkRangeList);
    const Range* GetHandRangeList(HandRangeType type) const; // none when the server has none
    bool ExistsInGuide(HandRangeType type, const std::string& hand) const;

    // --- answers
    void OnLoadedHandRange(const Struct::Map<Struct::Text>& ranges);

    static Range Parse(std::string_view text);
    // "AKo" for "Kd" and "As".
    static std::string NameOf(const PocketCards& cards);
    // "Top 0.6%" for 0.006.
    static std::string TopShare(float share);

private:
    void OnLogin();
    void Forget() { _savedRanges.clear(); }
    void OnCreateTable(uint32_t tableNumber);
    void OnOpenCard(TableUI* table, int32_t seatNumber, PocketCards cards);
    void OnChangeRoundState(TableUI* table, GameRound round, GameBettingRound bettingRound);
    void OnUpdatePlayerState(TableUI* table, int32_t seatNumber, PlayerState state, PlayerPlayState playState);
    void FlushToPopup();
    void UpdateTables();
    void Focus(TableUI& table, int32_t seatNumber, bool focus);
    // False while the ranges aren't there; the tables are looked at again when they are.
    bool IsReady();

    std::map<HandRangeType, Range> _savedRanges; // as the server has them
    bool _isRequestedLoad = false; // and received
    bool _isNeedUpdateTable = false;
};
