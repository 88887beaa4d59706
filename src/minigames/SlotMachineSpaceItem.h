#pragma once
#include "table/space/IGameSpaceItem.h"

// The slot machine's place beside the tables. From aside it shows only its case and reels.
class SlotMachineSpaceItem : public IGameSpaceItem {
public:
    void OnShow() override { Show(true); }
    void OnHide() override { Show(false); }

private:
    void Show(bool isInFront);
};
