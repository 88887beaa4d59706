#pragma once
#include <map>
#include <set>

#include "shop/ShopProductManager.h"
#include "ui/popup/PopupOf.h"
#include "ui/popup/data/ShopPopupData.h"

class IShopPage;
class TabView;
namespace Response {
struct ADInfo;
}

// The shop: things for the table and property for chips, chips for money, and free ones.
class ShopPopup : public PopupOf<ShopPopupData> {
public:
    static void Describe(ComponentInfo& info);
    using Group = ShopGroup;

    void OnInit() override;
    void OnOpen(const ShopPopupData& data) override;
    void OnClose() override;

    void OnTab(Ref<SceneObject> tab);

    // --- for the pages
    uint64_t fromPlayerUid() const { return _fromPlayerUid; } // who gets what is bought
    const std::string& receiverName() const { return _receiverName; }
    Group currentGroup() const;
    void OnRequestReloadPage();

    // --- free chips; these take their button out of use until they have ended
    void OnFreeChips(Ref<SceneObject> button);
    void OnPlayVideo(Ref<SceneObject> button);
    bool IsWaitingForADInfo() const { return bool(_playVideoButton); }
    void OnLoadADInfo(const Response::ADInfo& message);
    void OnOpenAchievement();
    void OnPromoCode();

    // Tells the player how his purchase of a chip pack has ended. The shop need not be open.
    static void OnCashBuyCallback(const std::string& storeProductIdx, ShopProductManager::CashProductBuyState state);

private:
    Routine LoadPage(int id);
    void ReloadPacks();
    void ShowAdvert(const std::string& placement, Ref<SceneObject> button);
    void Hold(const Ref<SceneObject>& button);
    // False when the shop was closed meanwhile.
    bool Release(const Ref<SceneObject>& button);

    Ref<TabView> _tabView;
    std::map<Group, Ref<IShopPage>> _pages;
    std::set<Group> _disableIds;
    uint64_t _fromPlayerUid = 0;
    std::string _receiverName;
    Ref<SceneObject> _playVideoButton; // while the server is asked whether there is another video today
    std::vector<Ref<SceneObject>> _heldButtons;
};
