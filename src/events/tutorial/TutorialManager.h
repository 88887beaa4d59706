#pragma once
#include <vector>

#include "base/shared/SingletonComponent.h"

class ITutorial;

// Leads new players through the main menu: runs the steps that its objects carry one at a time, while nothing else
// wants the player's attention. Whole tutorials that he has done or skipped don't come back.
class TutorialManager : public SingletonComponent<TutorialManager> {
public:
    // While a scene is shown.
    void StartToOpen();
    void StopToOpen();
    bool IsInProgress() const { return !_lastRunningTutorialID.empty(); }

    // --- for the steps
    void RegisterTutorial(const Ref<ITutorial>& item);
    // One that runs ends with its object, and is not done: it begins anew with the next menu.
    void UnregisterTutorial(const Ref<ITutorial>& item);
    void OnComplete(const Ref<ITutorial>& item, bool isSkip);

protected:
    void OnCreated() override;

private:
    Routine ProcStart();
    bool CanStart() const;
    void StartNextTutorial();
    void Start(const Ref<ITutorial>& item);
    void CompleteTutorial(const std::string& id);
    void OnQuit();

    bool _canProc = false;
    std::string _lastRunningTutorialID; // while one runs
    std::vector<Ref<ITutorial>> _readyList; // the most important first
};
