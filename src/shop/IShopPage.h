#pragma once
#include "protocol/GameTypes.h"
#include "shop/ShopProductManager.h"
#include "ui/popup/PopupRecord.h"
#include "ui/popup/data/ShopPopupData.h"

class ShopPopup;

// A page of the shop. It loads when it is shown for the first time since the shop was opened.
class IShopPage : public Component {
public:
    // Once, with the pop-up.
    virtual void Init(ShopPopup& shopPopup, ShopGroup group);
    void OnOpenPopup() { _isOnceLoadedPage = false; }
    // Each time that it is shown.
    Routine LoadPageData();

protected:
    // False when something didn't come.
    virtual RoutineOf<bool> Load() = 0;
    // Another player has logged in.
    virtual void Empty() { }

    // Asks the shop's manager for a list and waits for it.
    using ListCallback = ShopProductManager::ListCallback;
    RoutineOf<bool> WaitForList(std::function<void(ListCallback onResult)> request);
    // Where the shop is open, if he hasn't left the page: what a page loads may come late.
    void OpenAbove(PopupRecord record);
    // The player may try once more.
    void AskToReload(std::function<void()> reload);

    ItemGroup GetItemGroup() const;

    Ref<ShopPopup> _shopPopup;
    ShopGroup _group {};

private:
    Routine LoadOnce();

    RoutineHandle _load; // while one is under way
    bool _isOnceLoadedPage = false;
};
