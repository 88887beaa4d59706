/*
 * Lists the posts that can still earn chips, and invites players without a social login to link
 * their account. OnOpen filters the posts, RefreshList sets up the rows, and the row list calls
 * OnUpdateSlot for each row it fills. When the server confirms a reward, the post leaves
 * _postInfoList and the rows are filled anew. Each popup closes itself when it has nothing to
 * offer.
 */
#include "social/facebook/SocialPlayerBonusPopup.h"

#include "client/GameClient.h"
#include "client/facebook/FacebookManager.h"
#include "client/login/GameLogin.h"
#include "data/texts/TextId.h"
#include "engine/basics/Text.h"
#include "engine/core/ComponentInfo.h"
#include "engine/view/RowList.h"
#include "engine/view/ScrollArea.h"
#include "social/facebook/SocialPlayerBonusSlot.h"
#include "ui/UIManager.h"
#include "ui/popup/data/ToastPopupData.h"

void SocialPlayerBonusPopup::OnInit()
{
    _slotScrollView = FindPart<ScrollArea>("view");
    _wrapContent = FindPart<RowList>("view/startPos");
    _wrapContent->FillRow.Add(this, &SocialPlayerBonusPopup::OnUpdateSlot);
}

void SocialPlayerBonusPopup::OnOpen(const SocialPlayerBonusPopupData& data)
{
    _postInfoList.clear();
    // Without a login the list stays empty, and RefreshList then closes the popup.
    if (FacebookManager::Instance()->IsLogin())
        std::ranges::copy_if(data.PostInfoList, std::back_inserter(_postInfoList),
            [](const Struct::FacebookPostInfo& post) { return !post.IsRewarded; });
    RefreshList();
}

void SocialPlayerBonusPopup::RefreshList()
{
    if (_postInfoList.empty()) {
        Close();
        return;
    }
    // Both ends count: three posts give 0 to 2. An empty list would give -1, hence the return
    // above.
    _wrapContent->SetRange(0, int(_postInfoList.size()) - 1);
    _slotScrollView->StopSpring();
    _slotScrollView->GoToStart();
    // Needed after a removal too, because the later posts have moved up by one index.
    _wrapContent->Refill();
}

void SocialPlayerBonusPopup::OnUpdateSlot(SceneObject& slot, int, int index)
{
    SocialPlayerBonusSlot& post = *slot.GetComponent<SocialPlayerBonusSlot>();
    post.ShowBar(index % 2 == 1);
    // A row that already shows this post returns at once, so refilling doesn't load it again.
    post.OpenSlot(_postInfoList[size_t(index)].PostID.value_or(""));
}

void SocialPlayerBonusPopup::OnRewardFromServer(const std::string& nodeId, Money rewardChips)
{
    const auto post = std::ranges::find_if(
        _postInfoList, [&](const Struct::FacebookPostInfo& info) { return info.PostID == nodeId; });
    // A post that is already gone brings no second toast.
    if (post == _postInfoList.end())
        return;
    _postInfoList.erase(post);
    // A post without chips is removed silently.
    if (rewardChips > 0) {
        UIManager* const ui = UIManager::Instance();
        ui->OpenPopupCommon(
            ToastPopupData { "", FillPlaceholders(Text(TextId::ChipsReceived), { rewardChips.ToString() }) });
        ui->PlayStackingChipsSFX();
    }
    RefreshList();
}

void NonSocialPlayerBonusPopup::Describe(ComponentInfo& info)
{
    IPopup::Describe(info);
    info.Handler("ShareBtnClick", &NonSocialPlayerBonusPopup::ShareBtnClick);
}

void NonSocialPlayerBonusPopup::OnOpen(const AnyValue&, const AnyValue&)
{
    // The popup waits in a queue, so the player may have signed in since it was reserved.
    if (FacebookManager::Instance()->IsLogin())
        Close();
}

void NonSocialPlayerBonusPopup::ShareBtnClick()
{
    GameClient::Instance()->gameLogin()->LinkAccount(LoginUserType::Facebook);
    Close();
}
