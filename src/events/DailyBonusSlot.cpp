/*
 * Shows one day by switching on one of four child objects and filling in its texts. SetData has to
 * come first: it finds the children and sets the current look, which the connector arrows and the
 * width are taken from. For today, CheckToday plays the check mark, and the end of its scale tween
 * leads on to the effect and the sound.
 */
#include "events/DailyBonusSlot.h"

#include "data/GameScript.h"
#include "data/tables/DailyBonusScript.h"
#include "engine/view/Label.h"
#include "engine/view/Tweens.h"
#include "ui/UIManager.h"

void DailyBonusSlot::FindLooks()
{
    // Runs its body once per slot, however often SetData is called; a second run would add the
    // finish handler again and play the effect twice.
    if (std::exchange(_isInited, true))
        return;
    const std::pair<DayType, const char*> kNames[] = { { DayType::Past, "past" }, { DayType::Today, "today" },
        { DayType::Future, "future" }, { DayType::FutureGoal, "future_goal" } };
    for (const auto& [type, name] : kNames)
        _looks[size_t(type)] = Object().Find(name);
    _todayCheck = FindPart("today/check");
    _todayCheckEffect = FindPart("today/check_effect");
    if (_todayCheck)
        _todayCheck->GetComponent<TweenScale>()->OnFinished.Add(Callback(this, [this] { OnChecked(); }));
}

void DailyBonusSlot::SetData(DayType type, int32_t day, Money reward)
{
    FindLooks();
    _dayType = type;
    // The entry for None is never filled, hence the test for null here; for the same reason
    // SetData must not be called with None.
    for (const Ref<SceneObject>& look : _looks) {
        if (look)
            look->SetActive(false);
    }
    _currentTypeObj = _looks[size_t(type)];
    _currentTypeObj->SetActive(true);
    if (type == DayType::Today) {
        // Both stay hidden until CheckToday, so that the mark appears with its animation and not
        // with the popup.
        _todayCheck->SetActive(false);
        _todayCheckEffect->SetActive(false);
    }
    const bool isFuture = type == DayType::Future || type == DayType::FutureGoal;
    if (Label* const label = _currentTypeObj->Find<Label>("badge/day"))
        label->SetText((isFuture ? "" : "Day") + std::to_string(day));
    if (Label* const label = _currentTypeObj->Find<Label>("money"))
        label->SetText("$" + reward.ToString(","));
}

void DailyBonusSlot::UpdateFutureConnector(int32_t day, bool isUp)
{
    // The arrow leads to the next day, so the last day of the event hides both; any other day
    // shows the one that isUp picks.
    const bool isLast = day == GameScript::events.dailyBonus->GetEndDayIdx();
    if (SceneObject* const arrow = _currentTypeObj->Find("arrow_up"))
        arrow->SetActive(!isLast && isUp);
    if (SceneObject* const arrow = _currentTypeObj->Find("arrow_down"))
        arrow->SetActive(!isLast && !isUp);
}

int DailyBonusSlot::GetWidth() const
{
    // Gives 0 before the first SetData and for a look without a Widget.
    const Rect* const rect = _currentTypeObj ? _currentTypeObj->GetComponent<Widget>() : nullptr;
    return rect ? rect->Width() : 0;
}

static void PlayFromStart(SceneObject& object)
{
    object.SetActive(true);
    for (Tween* const tween : object.GetComponents<Tween>()) {
        // A tween that has run before would stand at its end, so each is rewound before it plays.
        tween->Rewind();
        tween->PlayForward();
    }
}

void DailyBonusSlot::CheckToday()
{
    if (_todayCheck)
        PlayFromStart(*_todayCheck);
}

void DailyBonusSlot::OnChecked()
{
    PlayFromStart(*_todayCheckEffect);
    UIManager::Instance()->PlayStackingChipsSFX();
}
