#include "profile/ProfilePropertySlot.h"

#include "client/ItemPicture.h"
#include "engine/core/ComponentInfo.h"
#include "engine/view/Sprite.h"
#include "profile/ProfilePageProperty.h"
#include "ui/UIManager.h"

static constexpr float kSide = 85.2f; // of a cell

void ProfilePropertySlot::Describe(ComponentInfo& info)
{
    info.Handler("OnClickSlot", &ProfilePropertySlot::OnClickSlot);
}

void ProfilePropertySlot::SetProductData(ProfilePageProperty& page, uint32_t itemIndex, uint16_t slotNo)
{
    _propertyPage = &page;
    _itemIndex = itemIndex;
    _slotNo = slotNo;
    ShowItem(*FindPart<Sprite>("icon"), itemIndex, ItemSideInShop(itemIndex));
    ShowItemBack(*FindPart<Sprite>("iconBack"), itemIndex, kSide);
}

void ProfilePropertySlot::ShowSelected(uint32_t itemIndex, uint16_t slotNo)
{
    FindPart("chosen")->SetActive(itemIndex == _itemIndex && slotNo == _slotNo);
}

void ProfilePropertySlot::OnClickSlot()
{
    _propertyPage->OnShowDetail(_itemIndex, _slotNo);
    UIManager::Instance()->PlayClickSFX();
}
