#include "events/EventTimeWinLoseBonusUI.h"

#include "client/GameClient.h"
#include "engine/core/Clock.h"
#include "engine/core/ComponentInfo.h"
#include "engine/core/Layers.h"
#include "engine/view/Label.h"
#include "engine/view/Sprite.h"
#include "engine/view/Tweens.h"
#include "protocol/EventMessages.h"
#include "ui/UIManager.h"
#include "ui/screen/ScreenManager.h"
#include "ui/widget/UIRectLayout.h"

void EventTimeWinLoseBonusUI::Describe(ComponentInfo& info)
{
    info.Handler("GetReward", &EventTimeWinLoseBonusUI::GetReward);
    info.Handler("SetIsAddChipEffectDone", &EventTimeWinLoseBonusUI::SetIsAddChipEffectDone);
}

void EventTimeWinLoseBonusUI::Create()
{
    UIManager* const ui = UIManager::Instance();
    SceneObject& object = UIManager::AddOverlay(*ui->commonLayer(), "base/object/event", "event_timewinlosebonus");
    object.ResetPlacement();
    auto* const widget = object.GetComponent<EventTimeWinLoseBonusUI>();
    widget->Init();
    ui->eventTimeWinLoseBonusUI = widget;
}

void EventTimeWinLoseBonusUI::Init()
{
    SceneObject& frame = *FindPart("timewinlosebonus");
    for (UIRectLayout* const layout : frame.GetComponents<UIRectLayout>())
        _layouts.push_back(layout);
    _time = frame.FindPart("time");
    for (size_t i = 0; i < _digits.size(); ++i)
        _digits[i] = _time->FindPart<Sprite>("time" + std::to_string(i + 1));
    _rewardButton = frame.FindPart("reward_button");
    _chips = frame.FindPart<Label>("chips/text");
    _addChipsEffect = frame.FindPart<TweenScale>("chips/add_effect");
    _addChipsEffect->Object().SetActive(false);
    Object().SetActive(false);
    ScreenManager::Instance()->AddScreenResizeEventObserver(
        { this, [this](Vector2) { SetUiPosition(SceneManager::Instance()->CurrScene()); } });
}

// --- place

void EventTimeWinLoseBonusUI::SetActiveObj(bool isActive)
{
    Object().SetActive(isActive);
    if (isActive)
        SetUiPosition(SceneManager::Instance()->CurrScene());
}

void EventTimeWinLoseBonusUI::SetUiPosition(SceneType scene)
{
    if (!Object().IsActive())
        return;
    const bool isMenu = scene == SceneType::MainMenu;
    Object().SetLayer(isMenu ? Layers::kMenu : Layers::kHud); // below all pop-ups there
    const size_t chosen = ScreenManager::Instance()->IsTablet() ? (isMenu ? 2 : 3) : (isMenu ? 1 : 0);
    for (size_t i = 0; i < _layouts.size(); ++i)
        _layouts[i]->SetEnabled(i == chosen);
}

// --- what it shows

static std::string Print(Money chips)
{
    const bool isShort = chips >= Money(1'000'000);
    return "$" + (isShort ? chips.ToString(",", Money::Unit::Maximum, 100'001) : chips.ToString(","));
}

void EventTimeWinLoseBonusUI::DrawChips() { _chips->SetText(Print(_rewardChips)); }

void EventTimeWinLoseBonusUI::SetActiveUI(bool isClaim, int32_t rewardTime, uint64_t rewardChips)
{
    _rewardChips = rewardChips;
    SetActiveUI(isClaim, rewardTime);
}

void EventTimeWinLoseBonusUI::SetActiveUI(bool isClaim, int32_t rewardTime)
{
    StopRoutine(CoRewardTime);
    _rewardTime = rewardTime;
    SetActiveUI(isClaim);
    if (!isClaim)
        CoRewardTime = StartRoutine(CountDown());
}

void EventTimeWinLoseBonusUI::SetActiveUI(bool isClaim)
{
    SetUiPosition(SceneManager::Instance()->CurrScene());
    DrawChips();
    _time->SetActive(!isClaim);
    _rewardButton->SetActive(isClaim);
}

// Hours aren't shown. At its end it waits for the server to offer the bonus.
Routine EventTimeWinLoseBonusUI::CountDown()
{
    const double start = Clock::RealTime();
    for (int shown = 0;;) {
        co_await NextFrame();
        const double elapsed = Clock::RealTime() - start;
        if (int(elapsed) == shown)
            continue;
        shown = int(elapsed);
        const int left = int(double(_rewardTime) - elapsed);
        if (left < 0)
            continue;
        const int minutes = left / 60 % 60, seconds = left % 60;
        const int digits[] = { minutes / 10, minutes % 10, seconds / 10, seconds % 10 };
        for (size_t i = 0; i < _digits.size(); ++i)
            _digits[i]->SetSprite(std::to_string(digits[i]));
    }
}

// --- chips

void EventTimeWinLoseBonusUI::AddChips(EventTimeWinLoseBonusRewardType rewardType, uint64_t addChips, uint64_t totChips)
{
    StopRoutine(CoAddChipsEffect);
    _addChipsEffect->Object().SetActive(false);
    DrawChips(); // the sum before, until the new chips have arrived
    _rewardChips = totChips;
    if (totChips == 0)
        DrawChips();
    else
        CoAddChipsEffect = StartRoutine(PlayAddChips(rewardType, addChips));
}

Routine EventTimeWinLoseBonusUI::PlayAddChips(EventTimeWinLoseBonusRewardType rewardType, uint64_t addChips)
{
    using Type = EventTimeWinLoseBonusRewardType;
    SceneObject& effect = _addChipsEffect->Object();
    const std::pair<Type, const char*> kTitles[] = { { Type::PlayTime, "title/titletime" },
        { Type::GameWin, "title/titlewin" }, { Type::GameLose, "title/titleplay" } };
    for (const auto& [type, title] : kTitles)
        effect.Find(title)->SetActive(type == rewardType);
    effect.FindPart<Label>("addchips")->SetText("+" + Print(addChips));

    _isAddChipEffectDone = false;
    effect.SetActive(true);
    _addChipsEffect->Rewind();
    _addChipsEffect->PlayForward();
    while (!_isAddChipEffectDone)
        co_await NextFrame();
    effect.SetActive(false);
    DrawChips();
}

void EventTimeWinLoseBonusUI::GetReward()
{
    GameClient::Instance()->SendPacket(Request::EventTimeWinLoseBonusGetReward {});
    UIManager::Instance()->PlayClickSFX();
}
