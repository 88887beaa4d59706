#include "profile/LevelUpRewardPopup.h"

#include "client/MyUserData.h"
#include "engine/view/Label.h"
#include "engine/view/RowList.h"
#include "engine/view/ScrollArea.h"

void LevelUpRewardPopup::OnInit()
{
    _levelUpRewardWrapContent = FindPart<RowList>("rewardBox/reward/rewardtype3/startPos");
    _levelUpRewardWrapContent->FillRow.Add(this, &LevelUpRewardPopup::OnUpdateHandsWonSlot);
}

void LevelUpRewardPopup::OnOpen(const LevelUpRewardPopupData& data)
{
    _data = data;
    std::reverse(_data.Reward.begin(), _data.Reward.end());
    const size_t levels = _data.Reward.size();
    SceneObject& reward = *FindPart("rewardBox/reward");
    reward.FindPart("rewardtype1")->SetActive(levels == 1);
    reward.FindPart("rewardtype2")->SetActive(levels == 2);
    reward.FindPart("rewardtype3")->SetActive(levels > 2);
    FindPart("frame")->SetActive(levels <= 2);
    FindPart("frame_high")->SetActive(levels > 2);
    if (levels == 1) {
        SetRewardInfo(*reward.FindPart("rewardtype1"), 0);
    } else if (levels == 2) {
        SetRewardInfo(*reward.FindPart("rewardtype2/reward1"), 0);
        SetRewardInfo(*reward.FindPart("rewardtype2/reward2"), 1);
    } else if (levels > 2) {
        _levelUpRewardWrapContent->SetRange(0, int(levels) - 1);
        reward.FindPart<ScrollArea>("rewardtype3")->GoToStart();
        _levelUpRewardWrapContent->Refill();
    }

    // Who plays as a guest is reminded now and then of what may get lost.
    const bool isSignedIn = MyUserData::Instance()->loginUserType() == LoginUserType::Facebook;
    const bool isReminded = !isSignedIn && _random.Range(1, 10) % 2 == 1;
    FindPart("explain/typeDefault")->SetActive(!isReminded);
    FindPart("explain/typefacebook")->SetActive(isReminded);
}

void LevelUpRewardPopup::OnUpdateHandsWonSlot(SceneObject& line, int, int index) { SetRewardInfo(line, size_t(index)); }

void LevelUpRewardPopup::SetRewardInfo(SceneObject& box, size_t index) const
{
    const auto& [level, chips] = _data.Reward[index];
    box.FindPart<Label>("reward_level")->SetText("Lv." + std::to_string(level));
    box.FindPart<Label>("chips/reward_chips")->SetText("$" + chips.ToString(",", Money::Unit::Maximum, 10001, 1));
}
