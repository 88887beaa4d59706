/*
 * Fills one row of the achievement list; the same row is given other achievements later. SetData
 * turns on one of three looks, remembers it in _look, and lets UpdateProgress set the stamp, the
 * light, the button and the count from the state. Taps work through _look and _idx, so they act on
 * what the row was given last. A claim only sends a request: the row changes when SetData is
 * called again.
 */
#include "profile/ProfileAchievementSlot.h"

#include "client/TapRequests.h"
#include "data/GameScript.h"
#include "data/texts/ScriptStringScript.h"
#include "engine/core/ComponentInfo.h"
#include "engine/view/Button.h"
#include "engine/view/Label.h"
#include "engine/view/TweenTrigger.h"
#include "profile/RewardRow.h"
#include "ui/UIManager.h"
#include "ui/popup/data/AwardPopupData.h"
#include "ui/widget/UISpriteAnimationEx.h"

static constexpr float kCategoryMedal = 80, kMedal = 70, kItemMargin = 5;

void ProfileAchievementSlot::Describe(ComponentInfo& info)
{
    info.Handler("OnClaim", &ProfileAchievementSlot::OnClaim);
    info.Handler("OnDetailInfo", &ProfileAchievementSlot::OnDetailInfo);
}

// Null makes a gap: _look then points to the hidden item, _idx is 0, and nothing more is filled
// in.
void ProfileAchievementSlot::SetData(const AchievementSystem::Data* data, bool justChanged)
{
    const bool isCategory = data && data->depth == 0;
    SceneObject &category = *FindPart("category"), &item = *FindPart("item");
    category.SetActive(isCategory);
    item.SetActive(data && !isCategory);
    FindPart("gap")->SetActive(!data);
    _look = isCategory ? &category : &item;
    _idx = data ? data->scriptData->idx : 0;
    if (!data)
        return;
    if (!isCategory) {
        const bool isLast = data->slotPos == AchievementSystem::SlotPosition::Bottom;
        // Set in both cases, since a reused row may still wear the other sprite.
        item.GetComponent<Button>()->SetSprite(
            Button::Look::Normal, isLast ? "right_box_bottom2" : "right_box_bottom1");
    }
    _look->FindPart<Label>("title")->SetText(GameScript::scriptStringData->GetTitle(data->scriptData->titleIdx));
    ShowMedal(*_look, *data->scriptData, isCategory ? kCategoryMedal : kMedal);
    ShowReward(*_look, *data->scriptData, kItemMargin);
    UpdateProgress(*data, justChanged);
}

void ProfileAchievementSlot::UpdateProgress(const AchievementSystem::Data& data, bool justChanged)
{
    const bool isCompleted = data.state == AchievementStates::Complete;
    const bool isClaimable = data.state == AchievementStates::Claim;
    ShowCompleted(isCompleted, justChanged);
    ShowClaimable(isClaimable);
    // A category is no achievement: nothing of it can be claimed.
    Button& claim = *_look->FindPart<Button>("claim");
    // The button is seen but cannot be pressed while the goal is not reached, and it goes once the
    // achievement is complete.
    claim.Object().SetActive(data.depth > 0 && !isCompleted);
    claim.SetEnabled(isClaimable);
    Label& progress = *_look->FindPart<Label>("progress");
    progress.Object().SetActive(data.scriptData->maxValueView && !isCompleted);
    // With 3 of 10 reached it reads (3/10).
    progress.SetText("(" + std::to_string(data.currValue) + "/" + std::to_string(data.scriptData->maxValue) + ")");
}

void ProfileAchievementSlot::ShowCompleted(bool isCompleted, bool justChanged)
{
    SceneObject& stamp = *_look->FindPart("completed");
    stamp.SetActive(isCompleted);
    _look->FindPart("completed_post")->SetActive(isCompleted && justChanged);
    // A stamp earned just now plays its animation. One earned before is put straight to its end,
    // so that a row scrolled into view does not play it again.
    if (isCompleted && justChanged)
        stamp.GetComponent<TweenTrigger>()->PlayForward();
    for (Tween* const tween : stamp.GetComponents<Tween>()) {
        if (isCompleted && !justChanged) {
            tween->SetToEnd();
            tween->SetEnabled(false);
        }
    }
}

void ProfileAchievementSlot::ShowClaimable(bool isClaimable)
{
    SceneObject& light = *_look->FindPart("claimable_effect");
    // Has to be read before the next line overwrites it.
    const bool wasClaimable = light.IsActive();
    light.SetActive(isClaimable);
    // A light that was on already runs on; starting it anew with each update would make it jump.
    if (!isClaimable || wasClaimable)
        return;
    for (const char* const edge : { "effect_up", "effect_down" }) {
        auto* const run = light.FindPart<UISpriteAnimationEx>(edge);
        run->ResetToBeginning();
        run->PlayForward();
    }
}

// The new state comes with the server's answer; until then there is nothing to press.
void ProfileAchievementSlot::OnClaim()
{
    // The button is disabled only if the request could be sent. If it fails later, ShowAgain sets
    // the row from the stored state, which enables the button again if the reward still waits.
    if (TapRequests::Send(
            Request::GetAchievementReward { _idx }, { .OnFailed = { this, &ProfileAchievementSlot::ShowAgain } }))
        _look->FindPart<Button>("claim")->SetEnabled(false);
    UIManager::Instance()->PlayClickSFX();
}

// The row may have been given another achievement meanwhile.
void ProfileAchievementSlot::ShowAgain() { SetData(AchievementSystem::Instance()->GetDataByAchievementIdx(_idx)); }

void ProfileAchievementSlot::OnDetailInfo()
{
    UIManager::Instance()->OpenPopupCurrentTable(AchievementInfoPopupData { _idx });
    UIManager::Instance()->PlayClickSFX();
}
