#pragma once
#include "engine/core/Component.h"
#include "protocol/TableCondition.h"
#include "table/model/TableData.h"

class Label;
class LobbyPlayerFrame;
class LobbyPlayerFramePlay;

// The seats of a table in the list, for one number of seats: a frame below it for each, in their order.
class LobbyPlayerFrameContainer : public Component {
public:
    static void Describe(ComponentInfo&) { }

    int seatsCount() const; // also before it was ever shown
    // Shows itself.
    void SetData(uint32_t tableNumber, const TableCondition& condition, int currPlayers);
    void SetStack(Money stack); // of all players
    void SetPlayInfo(const PlayerInfoData& info, const PlayerMoneyData& money);
    // In a moment, so that a list that is scrolled past asks for nothing.
    void RequestTablePlayInfo();

private:
    void OnCreated() override;
    Routine SendRequest();
    void RaiseDescription(bool isRaised);

    std::vector<Ref<LobbyPlayerFrame>> _seats;
    Ref<Label> _desc, _totalStack;
    Ref<LobbyPlayerFramePlay> _play;
    uint32_t _tableNumber = 0;
};
