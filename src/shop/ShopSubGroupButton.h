#pragma once
#include "engine/core/Component.h"

class ShopPageTable;

// A group of things in the shop's menu.
class ShopSubGroupButton : public Component {
public:
    static void Describe(ComponentInfo& info);

    void SetGroupData(int16_t group, int16_t subGroup, ShopPageTable& pageTable);
    void Toggle(bool isOn);
    void OnClickSlot();

private:
    int16_t _group = 0, _subGroup = 0;
    Ref<ShopPageTable> _pageTable;
};
