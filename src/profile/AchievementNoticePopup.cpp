/*
 * Runs one notice from slide-in to slide-out. OnInit looks up the parts, OnOpen fills them and
 * starts the countdown, and BeginOpen plays the entrance and then the stamp. Either the countdown
 * in ProcClose or a tap asks PopupManager to close the popup, and BeginClose runs the slide
 * backwards.
 */
#include "profile/AchievementNoticePopup.h"

#include "client/player/MyProfile.h"
#include "data/GameScript.h"
#include "data/texts/ScriptStringScript.h"
#include "engine/core/Clock.h"
#include "engine/core/ComponentInfo.h"
#include "engine/view/Label.h"
#include "engine/view/Particles.h"
#include "engine/view/Picture.h"
#include "engine/view/TweenTrigger.h"
#include "engine/view/Tweens.h"
#include "profile/RewardRow.h"
#include "ui/UIManager.h"
#include "ui/popup/IPopupBackground.h"
#include "ui/popup/PopupManager.h"
#include "ui/widget/UISpriteAnimationEx.h"

static constexpr float kMedal = 70, kItemMargin = 5;
static constexpr float kStampDelay = 0.5f; // seconds after it has slid in
static constexpr float kLightSpeed = 3;

void AchievementNoticePopup::Describe(ComponentInfo& info)
{
    IPopup::Describe(info);
    info.Handler("OnOpenAchievementPopup", &AchievementNoticePopup::OnOpenAchievementPopup);
    info.Handler("OnFinishedCompleteStamp", &AchievementNoticePopup::OnFinishedCompleteStamp);
}

void AchievementNoticePopup::OnInit()
{
    _plate = FindPart("plate");
    _tweenPos = _plate->GetComponent<TweenPosition>();
    _completedPlayTween = _plate->FindPart<TweenTrigger>("completed");
    _completedParticle = _plate->FindPart<Particles>("completed/particle");
    _highlightTex = _plate->FindPart<Picture>("highlight");
    SetClosable(false); // the back key is for what covers the screen
}

void AchievementNoticePopup::OnOpen(const AchievementNoticePopupData& data)
{
    const auto* const achievement = GameScript::contents.achievementSystemData->GetData(data.AchievementIdx);
    if (!achievement)
        throw std::invalid_argument("there is no achievement " + std::to_string(data.AchievementIdx));
    _plate->FindPart<Label>("title")->SetText(GameScript::scriptStringData->GetTitle(achievement->titleIdx));
    ShowMedal(*_plate, *achievement, kMedal);
    ShowReward(*_plate, *achievement, kItemMargin);
    // The countdown starts here and does not wait for the slide-in to end.
    StartRoutine(ProcClose(data.Seconds));
}

Routine AchievementNoticePopup::ProcClose(float seconds)
{
    co_await Seconds { seconds };
    PopupManager::Instance()->ClosePopup(this);
}

Routine AchievementNoticePopup::BeginOpen()
{
    // Started without waiting, so the background goes away while the plate slides in.
    StartRoutine(popupBackground->BeginClose());
    _highlightPosFactor = 0;
    // The stamp stays hidden until the plate has arrived; a reopened popup would otherwise show it
    // from the last time.
    _completedPlayTween->Object().SetActive(false);
    for (const char* const edge : { "effect_up", "effect_down" }) {
        auto* const run = _plate->FindPart<UISpriteAnimationEx>(edge);
        run->ResetToBeginning();
        run->PlayForward();
    }
    _tweenPos->Rewind();
    co_await _tweenPos->PlayToEnd(true);
    co_await Seconds { kStampDelay };
    _completedPlayTween->Object().SetActive(true);
    _completedPlayTween->PlayForward();
}

Routine AchievementNoticePopup::BeginClose()
{
    // Put at the end first, so that the plate leaves over the whole way even when it is closed
    // halfway through the slide-in.
    _tweenPos->SetToEnd();
    return _tweenPos->PlayToEnd(false);
}

void AchievementNoticePopup::OnFrame()
{
    if (!_highlightTex)
        return;
    // Grows by 3 per second of game time, so a frame of 0.02 seconds adds 0.06; BeginOpen sets it
    // back to 0.
    _highlightPosFactor += kLightSpeed * Clock::GameDelta();
    _highlightTex->SetParameter("_AccTime", _highlightPosFactor);
}

// The particles are started from here and not in BeginOpen, so that they go off when the stamp
// lands rather than when it starts to move.
void AchievementNoticePopup::OnFinishedCompleteStamp() { _completedParticle->Play(); }

void AchievementNoticePopup::OnOpenAchievementPopup()
{
    UIManager::Instance()->OpenPopupCurrentTable(MyProfile(ProfilePage::Achievement));
    UIManager::Instance()->PlayClickSFX();
    PopupManager::Instance()->ClosePopup(this);
}
