#pragma once
#include "engine/core/Component.h"
#include "table/model/HoldemUIEvent.h"

// Hands a hand's results to the table one pot after the other, with a pause between them.
class TableResultNotifier : public Component {
public:
    void Init(Ref<IHoldemUIEventHandler> receiver) { _holdemUIEventReceiver = receiver; }
    void Notify(std::vector<PlayerResultData> results);
    void OnEndRoundState() { StopAllRoutines(); } // what still waits isn't shown

private:
    Routine Pace(std::vector<PlayerResultData> results);
    Ref<IHoldemUIEventHandler> _holdemUIEventReceiver;
};
