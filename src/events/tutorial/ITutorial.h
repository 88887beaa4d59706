#pragma once
#include <vector>

#include "engine/core/Component.h"
#include "events/tutorial/ITutorialTrigger.h"

// A step of a tutorial, on the object that it explains. It runs at most once for a player, when TutorialManager lets
// it:
//
//   <TutorialDialog _id="welcome" _subID="1" _nextConnectionSubID="2" dlgMessageIdx="14201"/>
class ITutorial : public Component {
public:
    static void Describe(ComponentInfo& info);

    enum class Priority : int32_t { Normal, Important, VeryImportant };
    struct TutorialTriggerInitData {
        static void Describe(ComponentInfo& info);
        TutorialTriggerType type = TutorialTriggerType::None;
        std::string data;
    };

    const std::string& id() const { return _id; } // of the whole tutorial
    const std::string& subID() const { return _subID; }
    const std::string& nextConnectionSubID() const { return _nextConnectionSubID; } // empty for the last step
    Priority priority = Priority::Normal;

    bool CanRun() const { return CheckTrigger(_runTriggers); }
    void Run();
    bool IsRunning() const { return _isRunning; }
    // What the player does with it. Skipping ends the whole tutorial.
    void Skip() { _isSkipped = true; }
    void Confirm() { _isPassiveConfirmed = true; }

protected:
    void OnStarted() override;
    void OnFrame() override;
    void OnDestroyed() override;
    virtual void OnRun() = 0; // show it
    virtual void OnCompleted() { }

private:
    using Triggers = std::vector<std::unique_ptr<ITutorialTrigger>>;
    Triggers CreateTriggers(const std::vector<TutorialTriggerInitData>& settings);
    void BeginAnew();
    static bool CheckTrigger(const Triggers& triggers);

    bool _isRunning = false, _isSkipped = false, _isPassiveConfirmed = false;
    std::string _id, _subID, _nextConnectionSubID;
    std::vector<TutorialTriggerInitData> _runTriggersData, _completeTriggersData;
    Triggers _runTriggers; // all must hold
    Triggers _completeTriggers; // as well; without any the player confirms
};
