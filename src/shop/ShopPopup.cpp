/*
 * Holds the shop's four pages behind tabs and tells the player how a purchase for money has ended.
 * OnInit creates the pages once, OnOpen sets receiver and forbidden groups and then picks the
 * first tab. Pages load through TabView, which calls LoadPage with the group as its number, so tab
 * numbers and the keys of _pages must agree. OnCashBuyCallback is static and works without an open
 * shop, but reloads the packs in those that are open.
 */
#include "shop/ShopPopup.h"

#include <algorithm>

#include "base/scene/SceneManager.h"
#include "client/player/MyUserData.h"
#include "data/texts/TextId.h"
#include "engine/basics/EnumNames.h"
#include "engine/core/ComponentInfo.h"
#include "shop/ProductPicture.h"
#include "shop/ShopPageCash.h"
#include "shop/ShopPageFreeChips.h"
#include "shop/ShopPageTable.h"
#include "shop/TapjoyPlacementLoader.h"
#include "ui/UIManager.h"
#include "ui/popup/PopupManager.h"
#include "ui/popup/PopupType.h"
#include "ui/popup/data/MsgOkPopupData.h"
#include "ui/widget/TabView.h"

void ShopPopup::Describe(ComponentInfo& info)
{
    IPopup::Describe(info);
    info.Handler("OnTab", &ShopPopup::OnTab);
    info.Handler("OnFreeChips", &ShopPopup::OnFreeChips);
    info.Handler("OnPlayVideo", &ShopPopup::OnPlayVideo);
    info.Handler("OnOpenAchievement", &ShopPopup::OnOpenAchievement);
    info.Handler("OnPromoCode", &ShopPopup::OnPromoCode);
}

void ShopPopup::OnInit()
{
    _tabView = &Object().AddComponent<TabView>();
    SceneObject* const firstTab = FindPart("common/menu/table");
    const Vector3 first = firstTab->LocalPosition();
    SceneObject* const bar = FindPart("common/menu/currentbar");
    // The bar takes X and Z from the first tab and keeps its own height.
    _tabView->Init(FindPart("load"), bar, { first.X, bar->LocalPosition().Y, first.Z });
    const auto add = [this](Group group, IShopPage& page) {
        SceneObject& object = page.Object();
        _pages[group] = &page;
        page.Init(*this, group);
        // The tab is found by the name of the page's object, so the names below "contents" and
        // "common/menu" have to match.
        _tabView->AddTab(int(group), FindPart("common/menu/" + object.Name()), &object);
    };
    add(Group::Table, FindPart("contents/table")->GetOrAddComponent<ShopPageTable>());
    add(Group::Property, FindPart("contents/property")->GetOrAddComponent<ShopPageProperty>());
    add(Group::Cash, FindPart("contents/cash")->GetOrAddComponent<ShopPageCash>());
    add(Group::FreeChips, FindPart("contents/freeChips")->GetOrAddComponent<ShopPageFreeChips>());
}

void ShopPopup::OnOpen(const ShopPopupData& data)
{
    for (const auto& [group, page] : _pages)
        page->OnOpenPopup();
    UIManager::Instance()->CloseAllPopups(PopupType::ShopBuyConfirm, false, false);
    // 0 means that no receiver was named, and the player buys for himself.
    _fromPlayerUid = data.fromPlayerUid != 0 ? data.fromPlayerUid : MyUserData::Instance()->playerUid();
    _receiverName = data.receiverName;
    _disableIds.clear();
    if (data.disableGroups)
        _disableIds.insert(data.disableGroups->begin(), data.disableGroups->end());
    // The caller asked for a group that it also forbade. The shop closes before any page is
    // loaded.
    if (_disableIds.contains(data.initGroup)) {
        LogWriter::WriteErrorAll("[Shop] given group {} not allowed. currscene={}", EnumName(data.initGroup),
            EnumName(SceneManager::Instance()->CurrScene()));
        Close();
        return;
    }
    // It loads also when it was shown last.
    _tabView->ResetLoadingProcess();
    // Going to another tab first makes the next change a real one: for Table it passes through
    // Cash, for any other group through Table. The stopover has no loader, so it requests nothing.
    _tabView->ChangeTab(int(data.initGroup == Group::Table ? Group::Cash : Group::Table), {}, false);
    _tabView->ChangeTab(
        int(data.initGroup), [this](int page) { return LoadPage(page); }, true);
}

// Who has left the shop may be in the middle of a hand when his advert comes.
void ShopPopup::OnClose()
{
    // An answer about today's videos that comes after closing finds no button in OnLoadADInfo and
    // starts no advert.
    _playVideoButton = nullptr;
    if (!_heldButtons.empty())
        TapjoyPlacementLoader::Instance()->Cancel();
    while (!_heldButtons.empty())
        Release(_heldButtons.back());
}

// --- tabs

ShopPopup::Group ShopPopup::currentGroup() const { return Group(_tabView->currentTabID()); }

// A number without a page throws here. TabView gets its numbers from the groups added in OnInit,
// so there is a page for each.
Routine ShopPopup::LoadPage(int id) { return _pages.at(Group(id))->LoadPageData(); }

void ShopPopup::OnTab(Ref<SceneObject> tab)
{
    const int id = _tabView->GetTabID(tab.Get());
    if (id == TabView::INVALID_ID)
        return;
    // A forbidden tab stays where it is and answers with the click sound alone.
    if (!_disableIds.contains(Group(id)))
        _tabView->ChangeTab(
            id, [this](int page) { return LoadPage(page); }, true);
    UIManager::Instance()->PlayClickSFX();
}

void ShopPopup::OnRequestReloadPage()
{
    _tabView->ReloadCurrentPage([this](int page) { return LoadPage(page); }, true);
}

// One that is sold once has gone.
void ShopPopup::ReloadPacks()
{
    // The cash page is prepared as at opening, even behind another tab. It is loaded again at once
    // only if it is the one on show.
    _pages[Group::Cash]->OnOpenPopup();
    if (currentGroup() == Group::Cash)
        OnRequestReloadPage();
}

// --- how a purchase has ended

static std::string TextOf(const std::string& storeProductIdx, ShopProductManager::CashProductBuyState state)
{
    using State = ShopProductManager::CashProductBuyState;
    switch (state) {
    case State::Succeeded: {
        const auto* const pack = ShopProductManager::Instance()->GetCashProductDatas(storeProductIdx);
        // The pack may be missing from the list, for instance when no list has been fetched. Then
        // the text names no quantity.
        return pack ? FillPlaceholders(Text(TextId::PurchaseThanks), { pack->quantity.ToShortString() })
                    : Text(TextId::DealDone);
    }
    case State::InProgress:
        return Text(TextId::PurchaseUnderWay);
    case State::RequestTransactionIDFailed:
        return Text(TextId::PurchaseNotStarted);
    case State::RequestInitProductForBuyFailed:
    case State::RequestBuyFailed:
        return Text(TextId::PurchaseNotCompleted);
    case State::RequestCheckReceiptTimeout:
        return Text(TextId::PurchaseTakesLonger);
    case State::RequestCheckReceiptFailed:
        return Text(TextId::PurchaseNotConfirmed);
    default:
        return ""; // the player has ended it himself
    }
}

void ShopPopup::OnCashBuyCallback(const std::string& storeProductIdx, ShopProductManager::CashProductBuyState state)
{
    MsgOkPopupData message { TextOf(storeProductIdx, state) };
    // An empty text from TextOf means that there is nothing to tell, so sound, reload and message
    // are all skipped.
    if (message.Text.empty())
        return;
    if (state == ShopProductManager::CashProductBuyState::Succeeded) {
        // Looked up before the packs are reloaded, because the next list may no longer contain a
        // pack that was just sold. The picture is taken here, as the pointer is good only until
        // that list arrives.
        if (const auto* const pack = ShopProductManager::Instance()->GetCashProductDatas(storeProductIdx))
            message.Arrived = PictureOfProduct(pack->index);
        UIManager::Instance()->PlayStackingChipsSFX();
        for (ShopPopup* const shop : OpenPopups<ShopPopup>())
            shop->ReloadPacks();
    }
    // After a timeout the receipt is checked again once the player closes the message. The result
    // comes back to this same method, so he may get a further message.
    if (state == ShopProductManager::CashProductBuyState::RequestCheckReceiptTimeout)
        message.OnClosed = [] { ShopProductManager::Instance()->RecheckPurchaseReceipt(&OnCashBuyCallback); };
    else if (state == ShopProductManager::CashProductBuyState::RequestCheckReceiptFailed)
        message.OnClosed = [] { ShopProductManager::Instance()->SendReceipts(); }; // it may have been a passing trouble
    UIManager::Instance()->OpenPopupCurrentTable(message);
}
