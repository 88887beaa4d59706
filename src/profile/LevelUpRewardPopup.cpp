/*
 * Fills a pop-up with the chips for the levels just reached. OnOpen chooses one of three layouts
 * by the number of levels: a single box, a pair, or a scrolled list whose rows are filled through
 * FillRow. The layouts read from _data, so it is copied and turned round before anything is shown.
 * SetRewardInfo prints an entry with its level, ShowChips its chips alone.
 */
#include "profile/LevelUpRewardPopup.h"

#include "client/player/MyUserData.h"
#include "engine/view/Label.h"
#include "engine/view/Particles.h"
#include "engine/view/RowList.h"
#include "engine/view/ScrollArea.h"
#include "engine/view/Tweens.h"
#include "ui/UIManager.h"
#include "ui/popup/PopupManager.h"

void LevelUpRewardPopup::OnInit()
{
    _levelUpRewardWrapContent = FindPart<RowList>("rewardBox/reward/rewardtype3/startPos");
    _levelUpRewardWrapContent->FillRow.Add(this, &LevelUpRewardPopup::OnUpdateHandsWonSlot);
}

void LevelUpRewardPopup::OnOpen(const LevelUpRewardPopupData& data)
{
    _data = data;
    // Entry 0 goes on the medal and into the first box or row: levels 5, 6, 7 become 7, 6, 5.
    std::reverse(_data.Reward.begin(), _data.Reward.end());
    const size_t levels = _data.Reward.size();
    SceneObject& reward = *FindPart("rewardBox/reward");
    reward.FindPart("rewardtype1")->SetActive(levels == 1);
    reward.FindPart("rewardtype2")->SetActive(levels == 2);
    reward.FindPart("rewardtype3")->SetActive(levels > 2);
    FindPart("frame")->SetActive(levels <= 2);
    FindPart("frame_high")->SetActive(levels > 2);
    FindPart("frame/medal")->SetActive(levels > 0);
    // Celebrate reads entry 0, so an empty list must not get there.
    if (levels > 0)
        Celebrate(*FindPart(levels > 2 ? "frame_high" : "frame"));
    if (levels == 1) {
        // The single level stands on the medal already, so the box is given just its chips.
        ShowChips(*reward.FindPart("rewardtype1"), 0);
    } else if (levels == 2) {
        SetRewardInfo(*reward.FindPart("rewardtype2/reward1"), 0);
        SetRewardInfo(*reward.FindPart("rewardtype2/reward2"), 1);
    } else if (levels > 2) {
        // Both ends count: three levels give the rows 0 to 2, which are also the indices into
        // _data.
        _levelUpRewardWrapContent->SetRange(0, int(levels) - 1);
        reward.FindPart<ScrollArea>("rewardtype3")->GoToStart();
        _levelUpRewardWrapContent->Refill();
    }

    // Who plays as a guest is reminded now and then of what may get lost.
    const bool isSignedIn = MyUserData::Instance()->loginUserType() == LoginUserType::Facebook;
    // The number is drawn for guests alone, and an odd one shows the reminder.
    const bool isReminded = !isSignedIn && _random.Range(1, 10) % 2 == 1;
    FindPart("explain/typeDefault")->SetActive(!isReminded);
    FindPart("explain/typefacebook")->SetActive(isReminded);
}

static std::string PrintLevel(uint16_t level) { return "Lv." + std::to_string(level); }

void LevelUpRewardPopup::Celebrate(const SceneObject& frame) const
{
    frame.FindPart<Label>("medal/level")->SetText(PrintLevel(_data.Reward[0].first));
    auto& growth = *frame.FindPart<TweenScale>("medal");
    growth.Rewind();
    growth.PlayForward();
    frame.FindPart<Particles>("won/confetti")->Play();
    UIManager* const ui = UIManager::Instance();
    if (ui->GetCurrentTablePopupTarget() == PopupManager::Instance()->popupDefaultTarget())
        ui->PlaySound(SoundId::level_up); // at a table his seat plays it
}

void LevelUpRewardPopup::OnUpdateHandsWonSlot(SceneObject& line, int, int index) { SetRewardInfo(line, size_t(index)); }

void LevelUpRewardPopup::SetRewardInfo(const SceneObject& box, size_t index) const
{
    box.FindPart<Label>("reward_level")->SetText(PrintLevel(_data.Reward[index].first));
    ShowChips(box, index);
}

void LevelUpRewardPopup::ShowChips(const SceneObject& box, size_t index) const
{
    const Money chips = _data.Reward[index].second;
    box.FindPart<Label>("chips/reward_chips")->SetText("$" + chips.ToString(",", Money::Unit::Maximum, 10001, 1));
}
