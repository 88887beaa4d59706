/*
 * Shows a player's profile as tabbed pages, with a menu whose buttons depend on whether he is the
 * viewer, a friend or a stranger. OnOpen stores the data and switches the tab; the tab view calls
 * OnLoadTabPage to build a page from its template and OnChangeTab to show and fill it. Built pages
 * stay in _pages, through which server messages reach the profile and property pages. _data tells
 * pages and actions which player is meant.
 */
#include "profile/ProfilePopup.h"

#include "base/resource/ResourceLoader.h"
#include "client/photo/UserPhotoLoader.h"
#include "client/player/MyUserData.h"
#include "engine/basics/EnumNames.h"
#include "engine/core/ComponentInfo.h"
#include "engine/core/ObjectTemplate.h"
#include "engine/view/Button.h"
#include "engine/view/Sprite.h"
#include "profile/ProfilePageProfile.h"
#include "profile/ProfilePageProperty.h"
#include "social/FriendListData.h"
#include "social/MailBoxManager.h"
#include "ui/UIManager.h"
#include "ui/popup/PopupType.h"
#include "ui/popup/data/FriendPopupData.h"
#include "ui/popup/data/PhotoPopupData.h"
#include "ui/popup/data/ShopPopupData.h"
#include "ui/popup/data/UserReportPopupData.h"
#include "ui/widget/TabViewVer2.h"

static constexpr float kDisabledIcon = 0.45f; // alpha

void ProfilePopup::Describe(ComponentInfo& info)
{
    IPopup::Describe(info);
    info.Handler("OnTab", &ProfilePopup::OnTab);
    info.Handler("OnPhoto", &ProfilePopup::OnPhoto);
    info.Handler("OnGift", &ProfilePopup::OnGift);
    info.Handler("OnFriend", &ProfilePopup::OnFriend);
    info.Handler("OnAddFriend", &ProfilePopup::OnAddFriend);
    info.Handler("OnMail", &ProfilePopup::OnMail);
    info.Handler("OnSendMail", &ProfilePopup::OnMail);
    info.Handler("OnCashShop", &ProfilePopup::OnCashShop);
    info.Handler("OnSecurity", &ProfilePopup::OnSecurity);
    info.Handler("OnReport", &ProfilePopup::OnReport);
}

void ProfilePopup::OnInit()
{
    _loadObj = FindPart("load");
    _pagesRoot = FindPart("contents/detail/pages");
    _menu = FindPart("contents/menu");
    _photoLoader = FindPart<UserPhotoLoader>("contents/menu/photo");
    _editPhoto = FindPart("contents/menu/photo/edit");
    FriendListData::Instance()->onUpdateFriends.Add(this, &ProfilePopup::OnFriendsChanged);

    _tabView = FindPart<TabViewVer2>("common/menu");
    _tabView->onLoadTabPage = [this](int index, TabViewVer2::PageLoaded onLoaded) {
        return OnLoadTabPage(index, std::move(onLoaded));
    };
    _tabView->onChangeTab = [this](int previous, int index) { return OnChangeTab(previous, index); };
}

void ProfilePopup::OnOpen(const ProfilePopupData& data)
{
    // Comes first, because the pages started by ChangeTab and the menu set up by SetMemuBtn both
    // ask whose profile this is.
    _data = data;
    _tabView->ChangeTab(int(data.initGroup), true);
    _photoLoader->ChangeTo(data.fromPlayerUid, data.playerAvatarType, data.playerAvatarUrl);
    SetMemuBtn();
}

void ProfilePopup::OnClose()
{
    // The pages themselves stay in _pages; only what they registered for the time they are open is
    // dropped.
    for (const auto& [page, component] : _pages)
        component->whileOpen.Clear();
}

bool ProfilePopup::IsMyProfile() const { return MyUserData::IsMe(_data.fromPlayerUid); }

// --- tabs and their pages

// The last one may be another than that of the last tab, which the player left before it had loaded.
void ProfilePopup::HidePages()
{
    // Goes through all the built pages instead of trusting the tab view's previous index.
    for (const auto& [_, page] : _pages) {
        if (!page->Object().IsActive())
            continue;
        page->whileOpen.Clear();
        page->Object().SetActive(false);
    }
}

Routine ProfilePopup::OnLoadTabPage(int32_t desireTabIndex, std::function<void(SceneObject*)> onResult)
{
    // The template is found by the tab object's name, but the page is stored under its index as a
    // ProfilePage. The order of the tabs must therefore match that enum.
    const std::string name = _tabView->tabs[size_t(desireTabIndex)]->Name();
    LogWriter::WriteDebugAll("[Profile] OnLoadTabPage. desireTabIndex: {}", EnumName(ProfilePage(desireTabIndex)));
    HidePages();
    _loadObj->SetActive(true);
    const auto file = co_await ResourceLoader::Instance()->Await<ObjectTemplate>("base/object/ui/popup/profile", name);
    if (!file) {
        // OnChangeTab takes the load sign down once a page is filled; with no page to fill it has
        // to go here. Nothing is added to _pages, so the tab counts as not built.
        _loadObj->SetActive(false);
        onResult(nullptr);
        co_return;
    }
    SceneObject& page = AddChild(*_pagesRoot, file);
    page.SetName("tp_" + EnumName(ProfilePage(desireTabIndex)));
    auto* const component = page.GetComponent<IProfilePage>();
    // The page gets its parts and its pop-up before it enters _pages, from where FindPage may hand
    // it server messages.
    component->Init(this);
    _pages[ProfilePage(desireTabIndex)] = component;
    onResult(&page);
}

Routine ProfilePopup::OnChangeTab(int32_t, int32_t desireTabIndex)
{
    HidePages();
    // Relies on OnLoadTabPage having stored the page under this key.
    const Ref<IProfilePage> page = _pages[ProfilePage(desireTabIndex)];
    _loadObj->SetActive(true);
    page->Object().SetActive(true);
    // OnOpen runs on the active page before its data is loaded, and the load sign stays up until
    // LoadPageData has finished, including any wait for the server.
    page->OnOpen();
    co_await page->LoadPageData();
    _loadObj->SetActive(false);
}

template <class Page> Page* ProfilePopup::FindPage(ProfilePage page) const
{
    const auto found = _pages.find(page);
    // The cast isn't checked, so Page must be the class that the template for this key carries. A
    // tab that was not opened yet gives null, and the callers then drop the message.
    return found == _pages.end() ? nullptr : static_cast<Page*>(found->second.Get());
}

void ProfilePopup::OnUserProfile(const Response::UserProfile& message)
{
    if (auto* const page = FindPage<ProfilePageProfile>(ProfilePage::Profile))
        page->OnUserProfile(message);
}

void ProfilePopup::OnPropertyList(const Response::InventoryInfo& message)
{
    if (auto* const page = FindPage<ProfilePageProperty>(ProfilePage::Property))
        page->OnPropertyList(message);
}

void ProfilePopup::OnUpdateProperty(const Notify::InventoryItemInfo& message)
{
    // The notice is about the viewer's own items. Passed to another player's page, it could remove
    // whatever lies under the same slot number there.
    if (auto* const page = FindPage<ProfilePageProperty>(ProfilePage::Property); page && IsMyProfile())
        page->OnUpdateProperty(message);
}

void ProfilePopup::OnTab(Ref<SceneObject> tab)
{
    _tabView->ChangeTab(_tabView->GetTabIndex(tab.Get()), true);
    UIManager::Instance()->PlayClickSFX();
}

// --- what one can do with the player

void ProfilePopup::SetMemuBtn()
{
    // Exactly one of the three cases holds. For a friend the "(friend)" gift and mail buttons are
    // shown and enabled, and so is chipgift; for a stranger those are greyed, while security and
    // report are enabled.
    const bool isMine = IsMyProfile(), isFriend = !isMine && FriendListData::Instance()->isFriend(_data.fromPlayerUid);
    const bool isStranger = !isMine && !isFriend;
    // Remembered so that OnFriendsChanged can tell whether this player's standing has changed.
    _isFriend = isFriend;
    const auto show = [this](const char* name, bool isShown) { _menu->FindPart(name)->SetActive(isShown); };
    show("ingamegift", isMine);
    show("ingamegift(friend)", !isMine);
    show("friend", !isStranger);
    show("friend(friend)", isStranger);
    show("mail", isMine);
    show("mail(friend)", !isMine);
    EnableButton("ingamegift(friend)", isFriend);
    EnableButton("mail(friend)", isFriend);
    EnableButton("chipgift", isFriend);
    EnableButton("security", isStranger);
    EnableButton("report", isStranger);
    show("friendEmblem", isFriend);
    _editPhoto->SetActive(isMine);
}

void ProfilePopup::OnFriendsChanged()
{
    // The list also changes because of other players. Setting up the menu each time would enable
    // chipgift again for a friend whose gift is still on its way.
    if (_isFriend != FriendListData::Instance()->isFriend(_data.fromPlayerUid))
        SetMemuBtn();
}

void ProfilePopup::SetchipGiftBtn(bool isSend)
{
    // For anyone but a friend SetMemuBtn has disabled the button, and giving it back must not
    // enable it.
    if (FriendListData::Instance()->isFriend(_data.fromPlayerUid))
        EnableButton("chipgift", !isSend);
}

void ProfilePopup::EnableButton(const std::string& name, bool isEnabled)
{
    _menu->FindPart<Button>(name)->SetEnabled(isEnabled);
    _menu->FindPart<Sprite>(name + "/face/icon")->SetAlpha(isEnabled ? 1 : kDisabledIcon);
}

void ProfilePopup::OnPhoto()
{
    UIManager* const ui = UIManager::Instance();
    if (IsMyProfile())
        ui->OpenPopupCurrentTable(EditPhotoPopupData { _photoLoader->photoTex() });
    else
        ui->OpenPopupCurrentTable(ViewPhotoPopupData { _photoLoader->photoTex() });
    ui->PlayClickSFX();
}

// At a table things for the table, elsewhere something that lasts.
void ProfilePopup::OnGift()
{
    UIManager* const ui = UIManager::Instance();
    // A table leads to the table goods and the main menu to lasting property. From other scenes
    // the tap only clicks, and the profile stays open.
    const bool isAtTable = _data.fromScene == SceneType::HoldemGame;
    if (isAtTable || _data.fromScene == SceneType::MainMenu) {
        ui->OpenPopupCurrentTable(ShopPopupData { isAtTable ? ShopGroup::Table : ShopGroup::Property,
            _data.fromPlayerUid, {}, IsMyProfile() ? "" : _data.playerName });
        Close();
    }
    ui->PlayClickSFX();
}

void ProfilePopup::OnFriend() { OpenFriends(friendPage::friends); }
void ProfilePopup::OnMail() { OpenFriends(friendPage::message); }

void ProfilePopup::OpenFriends(friendPage page)
{
    UIManager::Instance()->OpenPopupCurrentTable(FriendPopupData { page, _data.fromPlayerUid });
    Close();
    UIManager::Instance()->PlayClickSFX();
}

void ProfilePopup::OnAddFriend()
{
    UIManager* const ui = UIManager::Instance();
    // Further taps don't pile up the same question.
    if (!ui->IsOpenedPopupCurrentTable(PopupType::FriendYesNo, false))
        ui->OpenPopupCurrentTable(FriendYesNoPopupData { FriendYesNoPopupType::AddFriendYesOrNo, _data.playerName,
            _data.fromPlayerUid, 0, _data.playerAvatarType, _data.playerAvatarUrl, _photoLoader->photoTex() });
    ui->PlayClickSFX();
}

void ProfilePopup::OnCashShop()
{
    if (FriendListData::Instance()->isFriend(_data.fromPlayerUid)) {
        // Disabled before the request goes out, so that a second tap can't send another gift
        // meanwhile.
        SetchipGiftBtn(true);
        // The pop-up may show someone else when the result comes, so the player's id is kept and
        // compared. After AlreadyExists the button stays disabled; another result passed in here
        // enables it again.
        const auto giveBack = [this, uid = _data.fromPlayerUid](ResultCode result) {
            if (uid == _data.fromPlayerUid && result != ResultCode::AlreadyExists)
                SetchipGiftBtn(false);
        };
        MailBoxManager::SendFreeChip(_data.fromPlayerUid, { this, giveBack });
    }
    UIManager::Instance()->PlayClickSFX();
}

void ProfilePopup::OnSecurity() { UIManager::Instance()->PlayClickSFX(); }

void ProfilePopup::OnReport()
{
    UIManager::Instance()->OpenPopupCurrentTable(UserReportPopupData { _data.fromPlayerUid });
    Close();
    UIManager::Instance()->PlayClickSFX();
}
