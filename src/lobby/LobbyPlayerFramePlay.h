#pragma once
#include "engine/core/Component.h"

// Takes any free seat at a table of the list.
class LobbyPlayerFramePlay : public Component {
public:
    static void Describe(ComponentInfo& info);

    void SetData(uint32_t tableNumber, int32_t buyinIdx);
    void OnRequestJoin();

private:
    uint32_t _tableNumber = 0;
    int32_t _buyinIdx = 0;
};
