/*
 * Holds the four friend pages behind tabs and keeps the counts on the message and present tabs up
 * to date. Opening, tapping a tab and writing to a player all end in ShowPage, and the tab view
 * then calls OnShown on the page.
 */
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
    _tabs = FindPart<TabViewVer2>("common/menu");
    // The order must match the numbers of friendPage, since ShowPage and OnTab convert between
    // page and index. Each page needs an IFriendPage component.
    _tabs->SetPages({ FindPart("friends"), FindPart("message"), FindPart("present"), FindPart("addfriends") },
        [](SceneObject& page) { page.GetComponent<IFriendPage>()->OnShown(); });
    MailBoxManager::Instance()->onUpdateMailBoxInfo.Add(this, &friendPopup::onUpdateMailBoxCountInfo);
}

void friendPopup::OnOpen(const FriendPopupData& data)
{
    onUpdateMailBoxCountInfo();
    // The conversation is chosen before the page is shown, so that the message page finds it when
    // it appears.
    if (data.initGrop == friendPage::message)
        MailBoxManager::Instance()->StartConversation(data.messagePlayerUid);
    ShowPage(data.initGrop, false);
}

void friendPopup::onUpdateMailBoxCountInfo()
{
    const MailBoxInfo& counts = MailBoxManager::Instance()->_mailBoxInfo;
    const auto show = [this](const std::string& tab, int count) {
        // A count of 0 hides the badge and empties its text.
        _tabs->FindPart(tab + "/count")->SetActive(count > 0);
        _tabs->FindPart<Label>(tab + "/count/text")->SetText(count > 0 ? std::to_string(count) : "");
    };
    show("message", counts.NewMessageMailCount);
    show("present", counts.NewPostalMailCount);
}

// --- pages

void friendPopup::ShowPage(friendPage page, bool isAnimated) { _tabs->ChangeTab(int(page), isAnimated); }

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
