/*
 * Shows subgroups in a menu and the products of the chosen one beside it, for the table page and
 * for property. Load fetches the menu first, since LoadMenu chooses the subgroup whose products
 * LoadDetail then asks for. A later choice goes through SelectSubGroup and ReloadDetail instead.
 * _selectedSubGroup is what ties them together: after each wait for products it is compared with
 * the subgroup that was asked for, so a late answer can't replace the products of a newer choice.
 */
#include "shop/ShopPageTable.h"

#include <algorithm>

#include "base/scene/SceneManager.h"
#include "data/GameScript.h"
#include "data/GlobalDataTableScript.h"
#include "data/tables/ItemGroupScript.h"
#include "data/texts/TextId.h"
#include "engine/core/ComponentInfo.h"
#include "engine/view/Panel.h"
#include "engine/view/RowList.h"
#include "engine/view/ScrollArea.h"
#include "shop/ShopPopup.h"
#include "shop/ShopSubGroupButton.h"
#include "shop/ShopTableProductSlot.h"
#include "table/model/SeatRequest.h"
#include "ui/UIManager.h"

void ShopPageTable::Describe(ComponentInfo& info)
{
    IShopPage::Describe(info);
    info.Handler("OnQuickJoin", &ShopPageTable::OnQuickJoin);
}

void ShopPageTable::Init(ShopPopup& shopPopup, ShopGroup group)
{
    IShopPage::Init(shopPopup, group);
    _contents = Object().Find("contents");
    _notice = Object().Find("notice");
    // Without "contents" the parts hang directly below the page's own object.
    const SceneObject& root = _contents ? *_contents : Object();
    _menuScrollView = root.FindPart<ScrollArea>("menu/view");
    _menuWrapContent = root.FindPart<RowList>("menu/view/startPos");
    _menuWrapContent->FillRow.Add(this, &ShopPageTable::OnUpdateMenuSlot);
    _detailScrollView = root.FindPart<ScrollArea>("detail/view");
    _detailWrapContent = root.FindPart<RowList>("detail/view/startPos");
    _detailWrapContent->FillRow.Add(this, &ShopPageTable::OnUpdateDetailSlot);
    _detailSpinner = root.FindPart("detail/load");
    // At least 1, because LoadDetail divides by it.
    _lineSize = std::max(GameScript::globalData->GetInt(LineSizeCode()), 1);
    Empty();
}

// Nothing can be tapped before the lists have come.
void ShopPageTable::Empty()
{
    for (RowList* const rows : { _menuWrapContent.Get(), _detailWrapContent.Get() }) {
        // From 0 to -1 is a range without rows.
        rows->SetRange(0, -1);
        rows->Refill();
    }
}

RoutineOf<bool> ShopPageTable::Load()
{
    _detailSpinner->SetActive(false); // the shop may have been closed while it turned
    if (_notice) {
        const bool isAtTable = SceneManager::Instance()->CurrScene() == SceneType::HoldemGame;
        _contents->SetActive(isAtTable);
        _notice->SetActive(!isAtTable);
    }
    // The order matters: LoadMenu sets _selectedSubGroup, which is read after it. Having no
    // subgroups counts as loaded, with nothing to show.
    co_return co_await LoadMenu() && (_availableSubGroups.empty() || co_await LoadDetail(_selectedSubGroup));
}

void ShopPageTable::ShowFromStart(ScrollArea& view, RowList& rows, size_t count)
{
    rows.SetRange(0, int(count) - 1);
    view.StopSpring();
    view.GoToStart();
    rows.Refill();
    // What goes on below the frame ends softly.
    const bool isLonger = float(count) * rows.RowSize() > view.GetPanel().BaseClipRegion().W;
    view.Object().Parent()->FindPart("end")->SetActive(isLonger);
}

// --- groups

RoutineOf<bool> ShopPageTable::LoadMenu()
{
    ShopProductManager* const shop = ShopProductManager::Instance();
    const auto group = int16_t(GetItemGroup());
    if (!co_await WaitForList([=](ListCallback onResult) { shop->RequestAvailableSubGroupList(group, onResult); }))
        co_return false;
    _availableSubGroups = shop->GetAvailableSubGroups(group);
    // Subgroups with an equal view order stay in the order of the manager's list.
    std::ranges::stable_sort(_availableSubGroups, {},
        [group](int16_t subGroup) { return GameScript::itemGroupData->GetViewOrder(group, subGroup); });
    // A loaded menu starts with its first subgroup, whatever was chosen before. With none it is
    // -1.
    Choose(_availableSubGroups.empty() ? int16_t(-1) : _availableSubGroups.front());
    ShowFromStart(*_menuScrollView, *_menuWrapContent, _availableSubGroups.size());
    co_return true;
}

void ShopPageTable::OnUpdateMenuSlot(SceneObject& item, int, int index)
{
    const int16_t subGroup = _availableSubGroups[size_t(index)];
    auto* const button = item.GetComponent<ShopSubGroupButton>();
    button->SetGroupData(int16_t(GetItemGroup()), subGroup, *this);
    button->Toggle(subGroup == _selectedSubGroup);
}

void ShopPageTable::SelectSubGroup(int16_t subGroup)
{
    // Choose comes before Refill, because OnUpdateMenuSlot toggles the buttons by
    // _selectedSubGroup.
    Choose(subGroup);
    _menuWrapContent->Refill();
    _shopPopup->StartRoutine(ReloadDetail(subGroup)); // another tab may hide the page meanwhile
}

// --- products

// What is shown belongs to the group before.
void ShopPageTable::Choose(int16_t subGroup)
{
    // Choosing the same subgroup again keeps its products on show while they are fetched anew.
    if (std::exchange(_selectedSubGroup, subGroup) == subGroup)
        return;
    _productDatas.clear();
    ShowFromStart(*_detailScrollView, *_detailWrapContent, 0);
}

Routine ShopPageTable::ReloadDetail(int16_t subGroup)
{
    // Turns when there is nothing to look at. Products that stayed are refreshed without it.
    _detailSpinner->SetActive(_productDatas.empty());
    const bool hasCome = co_await LoadDetail(subGroup);
    if (subGroup != _selectedSubGroup)
        co_return; // the spinner turns for another one
    _detailSpinner->SetActive(false);
    // Trying again goes through SelectSubGroup, so the menu follows if another subgroup was chosen
    // before the player answered.
    if (!hasCome)
        AskToReload([this, subGroup] { SelectSubGroup(subGroup); });
}

RoutineOf<bool> ShopPageTable::LoadDetail(int16_t subGroup)
{
    ShopProductManager* const shop = ShopProductManager::Instance();
    const auto group = int16_t(GetItemGroup());
    if (!co_await WaitForList([=](ListCallback answer) { shop->RequestGameProductList(group, subGroup, answer); }))
        co_return false;
    // This isn't a failure, so the caller must not offer to reload. The products are dropped here,
    // and the newer choice brings its own.
    if (subGroup != _selectedSubGroup)
        co_return true; // another one has been chosen
    _productDatas = shop->GetGameProductDatas(group, subGroup);
    const size_t lineSize = size_t(_lineSize);
    // Rounded up to whole lines: 7 products at 3 in a line give (7 + 2) / 3 = 3 lines.
    ShowFromStart(*_detailScrollView, *_detailWrapContent, (_productDatas.size() + lineSize - 1) / lineSize);
    co_return true;
}

void ShopPageTable::OnUpdateDetailSlot(SceneObject& line, int, int index)
{
    size_t product = size_t(index) * size_t(_lineSize);
    for (ShopTableProductSlot* const slot : line.GetComponentsBelow<ShopTableProductSlot>(true)) {
        const bool isUsed = product < _productDatas.size();
        slot->Object().SetActive(isUsed);
        if (isUsed) {
            // The index moves on for used slots alone. Once it has reached the end it stays there,
            // and the rest of the line is hidden.
            slot->SetProductData(int16_t(GetItemGroup()), _selectedSubGroup, _productDatas[product++], *_shopPopup);
        }
    }
}

// --- the note in the menu

void ShopPageTable::OnQuickJoin()
{
    // A fast seat is requested from the main menu, elsewhere the player is told to go there.
    if (SceneManager::Instance()->CurrScene() == SceneType::MainMenu)
        RequestFastSeat();
    else
        UIManager::Instance()->OpenMessage(TextId::QuickJoinInMenu);
    UIManager::Instance()->PlayClickSFX();
}
