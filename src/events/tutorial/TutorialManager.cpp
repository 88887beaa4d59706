/*
 * Decides which step runs and records whole tutorials as done. Steps wait in _readyList; a routine
 * looks in each frame for the first that can run, and Start takes it out and notes its tutorial's
 * id. When the step ends, OnComplete starts the one linked to it or marks the tutorial as
 * completed. The noted id, empty in between, keeps a second tutorial from starting.
 */
#include "events/tutorial/TutorialManager.h"

#include <algorithm>

#include "base/scene/ApplicationManager.h"
#include "base/scene/SceneManager.h"
#include "client/player/MyUserData.h"
#include "data/UserData.h"
#include "data/user/TutorialData.h"
#include "events/tutorial/ITutorial.h"
#include "ui/UIManager.h"
#include "ui/popup/EventPopupQueue.h"
#include "ui/popup/PopupManager.h"
#include "ui/popup/PopupType.h"
#include "ui/screen/SceneLoadingUI.h"

// The bar keeps "a" with "bc" apart from "ab" with "c".
static std::string GetTutorialKey(const ITutorial& item) { return item.id() + "|" + item.subID(); }

// By the player who is there now.
static bool IsDone(const ITutorial& item)
{
    return UserData::tutorial->IsCompleted(MyUserData::Instance()->playerUid(), item.id());
}

void TutorialManager::OnCreated()
{
    SingletonComponent::OnCreated();
    ApplicationManager::Instance()->onQuit.Add(this, &TutorialManager::OnQuit);
}

// Who closes the app in the middle has seen enough.
void TutorialManager::OnQuit()
{
    if (IsInProgress())
        CompleteTutorial(std::exchange(_lastRunningTutorialID, ""));
}

// --- the steps

void TutorialManager::RegisterTutorial(const Ref<ITutorial>& item)
{
    const std::string& name = item->Object().Name();
    if (item->id().empty() || item->subID().empty()) {
        LogWriter::WriteErrorAll("[Tutorial] You must setting Id and subID. name: {}", name);
        return;
    }
    const std::string key = GetTutorialKey(*item);
    if (std::any_of(_readyList.begin(), _readyList.end(), [&](auto& ready) { return GetTutorialKey(*ready) == key; })) {
        LogWriter::WriteErrorAll("[Tutorial] the item has already been completed. name: {}, key: {}", name, key);
        return;
    }
    // Where nothing can be kept, as on pictures of the menu, nobody is taught.
    if (!UserData::tutorial)
        return;
    _readyList.push_back(item);
    // Stable, so steps of equal priority keep the order in which they registered.
    std::stable_sort(_readyList.begin(), _readyList.end(),
        [](const auto& first, const auto& second) { return first->priority > second->priority; });
}

void TutorialManager::UnregisterTutorial(const Ref<ITutorial>& item)
{
    std::erase(_readyList, item);
    // A step that only waits must not free the id, since another of the same tutorial may be
    // running.
    if (item->IsRunning() && item->id() == _lastRunningTutorialID)
        _lastRunningTutorialID.clear();
}

// --- one after the other

void TutorialManager::StartToOpen()
{
    // Called twice in a row, this still leaves just one routine.
    StopAllRoutines();
    _canProc = true;
    StartRoutine(ProcStart());
}

void TutorialManager::StopToOpen()
{
    StopAllRoutines();
    _canProc = false;
}

Routine TutorialManager::ProcStart()
{
    // Asks again each frame because triggers don't report: a waiting time is only noticed when
    // checked.
    while (_canProc) {
        StartNextTutorial();
        co_await NextFrame();
    }
}

bool TutorialManager::CanStart() const
{
    const UIManager& ui = *UIManager::Instance();
    // _canProc is tested here too, as OnComplete gets here without the routine.
    return _canProc && !IsInProgress() && SceneManager::Instance()->CurrScene() == SceneType::MainMenu
        && !ui.eventPopupQueue()->IsInProgress() && !PopupManager::Instance()->IsOpenedPopup(PopupType::None, true)
        && !ui.sceneLoadingUI()->IsLoading(SceneLoadingUI::kTableJoin); // he is on his way to a table
}

void TutorialManager::StartNextTutorial()
{
    if (!CanStart())
        return;
    // Whether it is done is asked now and not on registering: later steps of a skipped tutorial
    // stay in the list, and the player may change.
    const auto next = std::find_if(
        _readyList.begin(), _readyList.end(), [](const auto& item) { return item->CanRun() && !IsDone(*item); });
    if (next != _readyList.end())
        Start(*next);
}

void TutorialManager::Start(const Ref<ITutorial>& item)
{
    // Erasing moves the following steps up, so the reference could then mean another step, and Run
    // would start the wrong one.
    const Ref<ITutorial> started = item; // which may lie in the list
    _lastRunningTutorialID = started->id();
    std::erase(_readyList, started);
    started->Run();
}

void TutorialManager::OnComplete(const Ref<ITutorial>& item, bool isSkip)
{
    // After OnQuit has cleared the id, a step that still ends changes nothing.
    if (item->id() != _lastRunningTutorialID)
        return;
    const std::string& nextSubID = item->nextConnectionSubID();
    // The linked step starts without CanStart, so an open pop-up doesn't hold it back. If it isn't
    // in the list or its triggers don't hold, the whole tutorial counts as completed.
    if (!isSkip && !nextSubID.empty() && nextSubID != item->subID()) {
        const auto next = std::find_if(_readyList.begin(), _readyList.end(), [&](const auto& ready) {
            return ready->id() == item->id() && ready->subID() == nextSubID && ready->CanRun();
        });
        if (next != _readyList.end()) {
            Start(*next);
            return;
        }
    }
    // The exchange empties the id first; otherwise StartNextTutorial would find a tutorial in
    // progress and do nothing.
    CompleteTutorial(std::exchange(_lastRunningTutorialID, ""));
    StartNextTutorial();
}

void TutorialManager::CompleteTutorial(const std::string& id)
{
    UserData::tutorial->SetCompleted(MyUserData::Instance()->playerUid(), id, true);
}
