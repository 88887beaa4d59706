#pragma once
#include "protocol/Money.h"
#include "ui/popup/PopupOf.h"
#include "ui/popup/data/SocialPlayerBonusPopupData.h"

class RowList;
class ScrollArea;

// Posts of the game's page, each of which earns chips once when the player shares it.
class SocialPlayerBonusPopup : public PopupOf<SocialPlayerBonusPopupData> {
public:
    static void Describe(ComponentInfo& info) { IPopup::Describe(info); }

    void OnInit() override;
    void OnOpen(const SocialPlayerBonusPopupData& data) override;

    void OnRewardFromServer(const std::string& nodeId, Money rewardChips);

private:
    void RefreshList();
    void OnUpdateSlot(SceneObject& slot, int number, int index);

    std::vector<Struct::FacebookPostInfo> _postInfoList; // not rewarded yet
    Ref<ScrollArea> _slotScrollView;
    Ref<RowList> _wrapContent;
};

// Invites the player to sign in with the social network.
class NonSocialPlayerBonusPopup : public IPopup {
public:
    static void Describe(ComponentInfo& info);

    void OnOpen(const AnyValue& data, const AnyValue& subData) override;
    void ShareBtnClick();
};
