#pragma once
#include <string>
#include <vector>

#include "table/model/HoldemUIEvent.h"
#include "table/model/ITableChat.h"

// Tells the course of each hand in the table's chat window, and who comes and goes. Without a window it is silent.
class TablePlayLog {
public:
    void Init(TablePtr table, Ref<ITableChat> chat);

    void SetPlayLogGameRound(GameRound round) const;
    void SetPlayLogGmaeAction(const BettingData& data) const;
    void SetPlayLogCommCard(const std::string& cards) const; // all that lie open: "Ah Kd 2c"
    // Everybody who was still in the hand, and what he has won.
    void SetPlayLogGameResult(const std::vector<PlayerResultData>& results) const;
    void NotePlayer(const IHoldemPlayerData& player, bool hasJoined) const;

private:
    void Write(const std::string& text, PlayLogType type) const;

    TablePtr _table;
    Ref<ITableChat> _chat;
};
