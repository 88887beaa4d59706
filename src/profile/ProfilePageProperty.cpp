/*
 * Asks the server for a player's items and shows them in rows of three, with the description of
 * the chosen one and, on one's own profile, its resale price and sell button. LoadPageData sends
 * the request and waits until OnPropertyList has moved _requestListState on; then
 * RefreshPropertyList sizes the row list, which has its rows filled by OnUpdatePropertySlot.
 * Count, rows and cells all come from _propertyList, so a change to it has to be followed by a
 * refresh. The choice is changed through Select, which keeps the texts, buttons and marks in step
 * with _selected.
 */
#include "profile/ProfilePageProperty.h"

#include "base/time/TimerOld.h"
#include "client/TapRequests.h"
#include "client/device/AppUpdate.h"
#include "data/GameScript.h"
#include "data/GlobalDataTableScript.h"
#include "data/tables/ItemScript.h"
#include "data/texts/ItemStringScript.h"
#include "data/texts/TextId.h"
#include "engine/core/ComponentInfo.h"
#include "engine/view/Label.h"
#include "engine/view/RowList.h"
#include "engine/view/ScrollArea.h"
#include "profile/ProfilePropertySlot.h"
#include "protocol/ResultCode.h"
#include "protocol/ShopMessages.h"
#include "ui/UIManager.h"
#include "ui/popup/data/MsgYesNoPopupData.h"

static constexpr int kThingsInLine = 3;
static constexpr float kAnswerSeconds = 5;
static constexpr float kBeginSeconds = 0.2f; // the pop-up has opened by then

void ProfilePageProperty::Describe(ComponentInfo& info)
{
    info.Handler("OnSellProperty", &ProfilePageProperty::OnSellProperty);
}

void ProfilePageProperty::Init(IProfilePopup* profilePopup)
{
    IProfilePage::Init(profilePopup);
    _toggle = FindPart("toggle");
    _scrollView = FindPart<ScrollArea>("toggle/view");
    _wrapContent = FindPart<RowList>("toggle/view/startPos");
    _wrapContent->FillRow.Add(this, &ProfilePageProperty::OnUpdatePropertySlot);
    _count = FindPart<Label>("toggle/count");
    _empty = FindPart<Label>("toggle/empty");
    _desc = FindPart<Label>("toggle/desc");
    _price = FindPart("toggle/price");
    _resalePrice = FindPart<Label>("toggle/price/value");
    _resaleButton = FindPart("toggle/sell");
}

Routine ProfilePageProperty::LoadPageData()
{
    _toggle->SetActive(false);
    Select({});
    // Set before the packet goes out, because OnPropertyList drops an answer that arrives in
    // another state.
    _requestListState = RequestListState::Request;
    GameClient::Instance()->SendPacket(Request::InventoryInfo { _profilePopup->fromPlayerUid() });
    // Success and refusal both end the wait. If the time runs out the state is still Request,
    // which the check below treats like a refusal.
    co_await TimerOld::WaitForFinish(
        [this] { return _requestListState != RequestListState::Request; }, TimeFuncType::RealTime, kAnswerSeconds);
    co_await Seconds { kBeginSeconds };
    if (_requestListState == RequestListState::Succeeded)
        RefreshPropertyList();
    else
        UIManager::Instance()->OpenMessage(TextId::SomethingWentWrong);
}

// Several profiles may be open: each takes the answer that it has asked for. A refusal need not say of whom.
void ProfilePageProperty::OnPropertyList(const Response::InventoryInfo& message)
{
    // Only a refusal may come with the id 0; a success has to name this page's player. An answer
    // that doesn't fit leaves the list and the state alone, so the wait goes on.
    const bool isNobodys = ResultCode(message.Result) != ResultCode::Success && message.UniqueID == 0;
    if ((message.UniqueID != _profilePopup->fromPlayerUid() && !isNobodys)
        || _requestListState != RequestListState::Request)
        return;
    _propertyList.clear();
    if (LogIfRefused(message.Result, "info OnPropertyList", Refusal::Usual)) {
        _requestListState = RequestListState::Failed;
        return;
    }
    for (const Struct::ItemInfo& item : message.ItemInfoList)
        _propertyList.push_back({ item.ItemIndex, item.SlotNo });
    _requestListState = RequestListState::Succeeded;
}

void ProfilePageProperty::RefreshPropertyList()
{
    const int count = int(_propertyList.size());
    // Without an entry for the limit the part after the slash stays blank.
    _count->SetText(std::to_string(count) + "/" + GameScript::globalData->GetData("MAX_INVEN_SIZE").value_or(""));
    _empty->Object().SetActive(count == 0);
    _empty->SetText(Text(TextId::NoItems));
    // Select has left the hint to tap an item here, which makes no sense when there is none.
    if (count == 0)
        _desc->SetText("");
    _toggle->SetActive(true);
    // The second number is the last row's index, with the row count rounded up: 7 items give (7 +
    // 2) / 3 - 1 = 2, so rows 0 to 2, and no items give -1.
    _wrapContent->SetRange(0, (count + kThingsInLine - 1) / kThingsInLine - 1);
    _scrollView->StopSpring();
    _scrollView->GoToStart();
    _wrapContent->Refill();
}

void ProfilePageProperty::OnUpdatePropertySlot(SceneObject& line, int, int realIndex)
{
    // Row 2 begins with thing 6. Of 7 items its first cell shows the last one and its other two
    // cells are hidden.
    size_t thing = size_t(realIndex) * kThingsInLine;
    for (ProfilePropertySlot* const cell : line.GetComponentsBelow<ProfilePropertySlot>(true)) {
        cell->Object().SetActive(thing < _propertyList.size());
        if (thing < _propertyList.size()) {
            cell->SetProductData(*this, _propertyList[thing].itemIndex, _propertyList[thing].slotNo);
            // The cell compares the choice with its own item, so it must have been given that item
            // first.
            cell->ShowSelected(_selected.itemIndex, _selected.slotNo);
        }
        ++thing;
    }
}

void ProfilePageProperty::OnUpdateProperty(const Notify::InventoryItemInfo& message)
{
    const Struct::ItemInfo item = message.SlotItemInfo.value_or(Struct::ItemInfo());
    if (item.ItemIndex != 0)
        return; // what comes is there when the page is opened again
    // Item 0 means that the place is now empty. If the list holds nothing with that slot number,
    // there is nothing to redraw.
    if (std::erase_if(_propertyList, [&](const PropertySlotData& slot) { return slot.slotNo == item.SlotNo; }) == 0)
        return;
    // Before the refresh, since Select writes the hint that RefreshPropertyList blanks when the
    // last item has gone.
    if (_selected.slotNo == item.SlotNo)
        Select({});
    RefreshPropertyList();
}

// --- one of them

void ProfilePageProperty::OnShowDetail(uint32_t itemIndex, uint16_t slotNo)
{
    // Select looks up the item's texts and price, so an item that this client's table lacks must
    // not get there.
    if (GameScript::itemData->Exists(itemIndex))
        Select({ itemIndex, slotNo });
    else
        AskForUpdate();
}

void ProfilePageProperty::Select(PropertySlotData slot)
{
    _selected = slot;
    const bool isAny = slot.itemIndex != 0;
    const ItemScript& items = *GameScript::itemData;
    _desc->SetText(
        isAny ? GameScript::itemStringData->GetDesc(items.GetDescIdx(slot.itemIndex)) : Text(TextId::TapAnItem));
    _resalePrice->SetText("$" + items.GetResalePrice(slot.itemIndex).ToShortString());
    _price->SetActive(isAny && _profilePopup->IsMyProfile());
    _resaleButton->SetActive(isAny && _profilePopup->IsMyProfile());
    for (ProfilePropertySlot* const cell : _wrapContent->Object().GetComponentsBelow<ProfilePropertySlot>(true))
        cell->ShowSelected(slot.itemIndex, slot.slotNo);
}

void ProfilePageProperty::OnSellProperty()
{
    if (_selected.itemIndex == 0)
        return;
    // The slot is captured by value, so the answer sells the item that was asked about even if
    // another has been chosen meanwhile. The sale itself removes nothing from the list; that waits
    // for OnUpdateProperty.
    const auto answer = [this, slot = _selected](bool isYes) {
        if (isYes && TapRequests::Send(Request::ResalePropertyItem { slot.slotNo, slot.itemIndex }))
            Select({});
    };
    UIManager::Instance()->OpenPopupCurrentTable(MsgYesNoPopupData { Text(TextId::SellQuestion), { this, answer } });
    UIManager::Instance()->PlayClickSFX();
}
