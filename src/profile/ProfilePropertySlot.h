#pragma once
#include "engine/core/SceneObject.h"

class ProfilePageProperty;

// One thing that the player owns.
class ProfilePropertySlot : public Component {
public:
    static void Describe(ComponentInfo& info);

    void SetProductData(ProfilePageProperty& page, uint32_t itemIndex, uint16_t slotNo);
    void ShowSelected(uint32_t itemIndex, uint16_t slotNo); // whether it is this one
    void OnClickSlot();

private:
    Ref<ProfilePageProperty> _propertyPage;
    uint32_t _itemIndex = 0;
    uint16_t _slotNo = 0;
};
