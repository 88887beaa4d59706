/*
 * Shows one subgroup of the shop's menu with icon and name, and passes a click on to the page
 * table. SetGroupData has to come before the first click, for it sets the table and the subgroup
 * that OnClickSlot uses. A subgroup that the app's game data lacks is still shown, as a new item,
 * and a click on it asks for an update.
 */
#include "shop/ShopSubGroupButton.h"

#include "client/device/AppUpdate.h"
#include "data/GameScript.h"
#include "data/tables/ItemGroupScript.h"
#include "data/texts/ClientStringScript.h"
#include "data/texts/LanguageManager.h"
#include "data/texts/TextId.h"
#include "engine/core/ComponentInfo.h"
#include "engine/view/Label.h"
#include "engine/view/Sprite.h"
#include "engine/view/Toggle.h"
#include "shop/ProductPicture.h"
#include "shop/ShopPageTable.h"
#include "ui/UIManager.h"

void ShopSubGroupButton::Describe(ComponentInfo& info)
{
    info.Handler("OnClickSlot", &ShopSubGroupButton::OnClickSlot);
}

// The word class is needed: inside this class, Toggle alone means the method.
void ShopSubGroupButton::Toggle(bool isOn) { Object().GetComponent<class Toggle>()->SetValue(isOn); }

void ShopSubGroupButton::SetGroupData(int16_t group, int16_t subGroup, ShopPageTable& pageTable)
{
    _group = group;
    _subGroup = subGroup;
    _pageTable = &pageTable;
    const ItemGroupScript& groups = *GameScript::itemGroupData;
    // A subgroup without an icon passes on an empty AtlasSprite.
    ShowItemPicture(*FindPart<Sprite>("icon"), groups.TryGetSubGroupIcon(subGroup).value_or(AtlasSprite()));
    const int32_t name =
        groups.Exists(group, subGroup) ? groups.GetSubGroupNameIdx(subGroup) : int32_t(TextId::NewItem);
    FindPart<Label>("name")->SetText(LanguageManager::Instance()->stringTable()->GetString(name));
}

void ShopSubGroupButton::OnClickSlot()
{
    if (!GameScript::itemGroupData->Exists(_group, _subGroup)) {
        AskForUpdate();
        return;
    }
    _pageTable->SelectSubGroup(_subGroup);
    UIManager::Instance()->PlayClickSFX();
}
