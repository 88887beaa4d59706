#include "social/friends/friendPopup.h"

#include "engine/core/ComponentInfo.h"
#include "engine/view/Label.h"
#include "social/MailBoxManager.h"
#include "social/friends/IFriendPage.h"
#include "ui/UIManager.h"
#include "ui/widget/TabViewVer2.h"

void friendPopup::Describe(ComponentInfo& info)
{
    IPopup::Describe(info);
    info.Handler("OnTab", &friendPopup::OnTab);
}

void friendPopup::OnInit()
{
    for (const char* const window : { "friends", "message", "present", "addfriends" }) {
        _windows.push_back(FindPart(window));
        _windows.back()->SetActive(false);
    }
    _tabs = FindPart<TabViewVer2>("common/menu");
    _tabs->currentBar = _tabs->FindPart("currentbar");
    _tabs->onLoadTabPage = [this](int index, TabViewVer2::PageLoaded onLoaded) {
        return OnLoadPage(index, std::move(onLoaded));
    };
    _tabs->onChangeTab = [this](int previous, int index) { return OnChangePage(previous, index); };
    std::vector<Ref<SceneObject>> tabs;
    for (const char* const tab : { "friends", "message", "present", "addfriends" })
        tabs.push_back(_tabs->FindPart(tab));
    _tabs->SetTabs(std::move(tabs));
    MailBoxManager::Instance()->onUpdateMailBoxInfo.Add(this, &friendPopup::onUpdateMailBoxCountInfo);
}

void friendPopup::OnOpen(const FriendPopupData& data)
{
    onUpdateMailBoxCountInfo();
    if (data.initGrop == friendPage::message)
        MailBoxManager::Instance()->StartConversation(data.messagePlayerUid);
    ShowPage(data.initGrop, false);
}

void friendPopup::onUpdateMailBoxCountInfo()
{
    const MailBoxInfo& counts = MailBoxManager::Instance()->_mailBoxInfo;
    const auto show = [this](const std::string& tab, int count) {
        _tabs->FindPart(tab + "/count")->SetActive(count > 0);
        _tabs->FindPart<Label>(tab + "/count/text")->SetText(count > 0 ? std::to_string(count) : "");
    };
    show("message", counts.NewMessageMailCount);
    show("present", counts.NewPostalMailCount);
}

// --- pages

void friendPopup::ShowPage(friendPage page, bool isAnimated) { _tabs->ChangeTab(int(page), isAnimated); }

Routine friendPopup::OnLoadPage(int index, std::function<void(SceneObject*)> onLoaded)
{
    onLoaded(_windows[size_t(index)].Get());
    co_return;
}

Routine friendPopup::OnChangePage(int, int index)
{
    for (size_t i = 0; i < _windows.size(); ++i)
        _windows[i]->SetActive(int(i) == index);
    _windows[size_t(index)]->GetComponent<IFriendPage>()->OnShown();
    co_return;
}

void friendPopup::OnTab(Ref<SceneObject> tab)
{
    ShowPage(friendPage(_tabs->GetTabIndex(tab.Get())));
    UIManager::Instance()->PlayClickSFX();
}

void friendPopup::MessageUserAddOnClient(uint64_t uniqueID)
{
    MailBoxManager::Instance()->StartConversation(uniqueID);
    ShowPage(friendPage::message);
}
