/*
 * Shows one owned item as a cell of the property page. The page fills it through SetProductData,
 * which also stores the page and the item's two numbers; ShowSelected and OnClickSlot then work
 * with these, so filling has to come first.
 */
#include "profile/ProfilePropertySlot.h"

#include "data/GameScript.h"
#include "data/tables/ItemGroupScript.h"
#include "data/tables/ItemScript.h"
#include "engine/core/ComponentInfo.h"
#include "engine/view/Sprite.h"
#include "profile/ProfilePageProperty.h"
#include "shop/ProductPicture.h"
#include "ui/UIManager.h"

void ProfilePropertySlot::Describe(ComponentInfo& info)
{
    info.Handler("OnClickSlot", &ProfilePropertySlot::OnClickSlot);
}

void ProfilePropertySlot::SetProductData(ProfilePageProperty& page, uint32_t itemIndex, uint16_t slotNo)
{
    _propertyPage = &page;
    _itemIndex = itemIndex;
    _slotNo = slotNo;
    const std::string group = GameScript::itemData->GetSubGroup(itemIndex);
    ShowItemPicture(*FindPart<Sprite>("icon"), GameScript::itemData->GetIcon(itemIndex));
    ShowPictureBack(*FindPart<Sprite>("iconBack"), int16_t(GameScript::itemGroupData->ToSubGroupIdx(group)));
}

void ProfilePropertySlot::ShowSelected(uint32_t itemIndex, uint16_t slotNo)
{
    // Both numbers must match: if item 12 lies in slots 3 and 5, choosing the one in slot 3 leaves
    // the other unmarked.
    FindPart("chosen")->SetActive(itemIndex == _itemIndex && slotNo == _slotNo);
}

void ProfilePropertySlot::OnClickSlot()
{
    _propertyPage->OnShowDetail(_itemIndex, _slotNo);
    UIManager::Instance()->PlayClickSFX();
}
