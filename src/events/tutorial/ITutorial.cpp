/*
 * Takes a step through its life: it makes its triggers from the settings, registers with
 * TutorialManager, is run by it and then checks in OnFrame whether it is over. Skip and Confirm
 * only set flags, which OnFrame picks up.
 */
#include "events/tutorial/ITutorial.h"

#include <algorithm>

#include "client/player/MyUserData.h"
#include "engine/core/ComponentInfo.h"
#include "events/tutorial/TutorialManager.h"

void ITutorial::TutorialTriggerInitData::Describe(ComponentInfo& info)
{
    info.Field("type", &TutorialTriggerInitData::type);
    info.Field("data", &TutorialTriggerInitData::data);
}

void ITutorial::Describe(ComponentInfo& info)
{
    info.Field("_id", &ITutorial::_id);
    info.Field("_subID", &ITutorial::_subID);
    info.Field("_nextConnectionSubID", &ITutorial::_nextConnectionSubID);
    info.Field("priority", &ITutorial::priority);
    info.Field("_runTriggersData", &ITutorial::_runTriggersData);
    info.Field("_completeTriggersData", &ITutorial::_completeTriggersData);
}

void ITutorial::OnStarted()
{
    Component::OnStarted();
    _runTriggers = CreateTriggers(_runTriggersData);
    _completeTriggers = CreateTriggers(_completeTriggersData);
    // Waiting times count from here, so this comes before the manager can ask CanRun.
    for (const auto& trigger : _runTriggers)
        trigger->Init();
    TutorialManager::Instance()->RegisterTutorial(this);
    MyUserData::Instance()->onChangePlayer.Add(this, &ITutorial::BeginAnew);
}

// The next player has seen nothing of it, whatever has run already.
void ITutorial::BeginAnew()
{
    // Has to come before _isRunning is cleared: the manager gives up its running id only for a
    // step that still says it runs. Otherwise no further tutorial could start.
    TutorialManager::Instance()->UnregisterTutorial(this);
    if (std::exchange(_isRunning, false))
        OnCompleted();
    _isSkipped = _isPassiveConfirmed = false;
    for (const auto& trigger : _runTriggers)
        trigger->Init();
    TutorialManager::Instance()->RegisterTutorial(this);
}

void ITutorial::OnDestroyed()
{
    if (TutorialManager* const manager = TutorialManager::Instance())
        manager->UnregisterTutorial(this);
    Component::OnDestroyed();
}

ITutorial::Triggers ITutorial::CreateTriggers(const std::vector<TutorialTriggerInitData>& settings)
{
    Triggers triggers;
    for (const TutorialTriggerInitData& setting : settings) {
        // Type None gives no trigger and is left out, so a list of nothing else counts as empty.
        if (auto trigger = TutorialTriggerFactory::Create(*this, setting.type, setting.data))
            triggers.push_back(std::move(trigger));
    }
    return triggers;
}

bool ITutorial::CheckTrigger(const Triggers& triggers)
{
    // True for an empty list: a step without run triggers may run at once. OnFrame treats an empty
    // complete list apart, or such a step would end in its first frame.
    return std::all_of(triggers.begin(), triggers.end(), [](const auto& trigger) { return trigger->CheckCondition(); });
}

void ITutorial::Run()
{
    _isRunning = true;
    for (const auto& trigger : _completeTriggers)
        trigger->Init();
    OnRun();
}

void ITutorial::OnFrame()
{
    const auto isDone = [this] {
        return _completeTriggers.empty() ? _isPassiveConfirmed : CheckTrigger(_completeTriggers);
    };
    if (!_isRunning || !(_isSkipped || isDone()))
        return;
    _isRunning = false;
    // This may run the next step at once, so the next screen is there before OnCompleted takes
    // this one away.
    TutorialManager::Instance()->OnComplete(this, _isSkipped);
    OnCompleted();
}
