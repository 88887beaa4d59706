#pragma once
#include <map>

#include "profile/IProfilePage.h"
#include "ui/popup/PopupOf.h"
#include "ui/popup/data/ProfilePopupData.h"

enum class friendPage : int32_t;
class TabViewVer2;
class UserPhotoLoader;
namespace Notify {
struct InventoryItemInfo;
}
namespace Response {
struct InventoryInfo;
struct UserProfile;
} // namespace Response

// Who a player is, what he owns and has reached, and what one can do with him. It has three faces: the player's own
// profile, a friend's and a stranger's.
class ProfilePopup : public PopupOf<ProfilePopupData>, public IProfilePopup {
public:
    static void Describe(ComponentInfo& info);

    void OnInit() override;
    void OnOpen(const ProfilePopupData& data) override;
    void OnClose() override;

    // --- from the server
    void OnUserProfile(const Response::UserProfile& message);
    void OnPropertyList(const Response::InventoryInfo& message);
    void OnUpdateProperty(const Notify::InventoryItemInfo& message); // of the player's own things

    // --- for the pages
    uint64_t fromPlayerUid() const override { return _data.fromPlayerUid; }
    bool IsMyProfile() const override;
    void SetchipGiftBtn(bool isSend) override;

    void OnTab(Ref<SceneObject> tab);
    void OnPhoto();
    void OnGift();
    void OnFriend();
    void OnAddFriend();
    void OnMail();
    void OnCashShop();
    void OnSecurity();
    void OnReport();

private:
    void SetMemuBtn();
    void OnFriendsChanged();
    void OpenFriends(friendPage page);
    void EnableButton(const std::string& name, bool isEnabled);
    void HidePages();
    Routine OnLoadTabPage(int32_t desireTabIndex, std::function<void(SceneObject*)> onResult);
    Routine OnChangeTab(int32_t prevTabIndex, int32_t desireTabIndex);
    template <class Page> Page* FindPage(ProfilePage page) const;

    ProfilePopupData _data;
    bool _isFriend = false; // as the buttons show it
    std::map<ProfilePage, Ref<IProfilePage>> _pages; // those opened once
    Ref<TabViewVer2> _tabView;
    Ref<SceneObject> _pagesRoot, _loadObj, _editPhoto, _menu;
    Ref<UserPhotoLoader> _photoLoader;
};
