#pragma once
#include <memory>
#include <string>

class ITutorial;

enum class TutorialTriggerType : int32_t { None, Level, WaitForSecs, UIButtonClick, CompletedTutorial };

// A condition under which a step of a tutorial begins or ends.
class ITutorialTrigger {
public:
    explicit ITutorialTrigger(ITutorial& tutorial)
        : _tutorial(tutorial)
    {
    }
    virtual ~ITutorialTrigger() = default;

    // Whatever it waits for is to happen from now on.
    virtual void Init() { }
    virtual bool CheckCondition() const = 0;

    ITutorial& GetTutorial() const { return _tutorial; }

private:
    ITutorial& _tutorial; // owns it
};

namespace TutorialTriggerFactory {
// Level: the level that the player has reached. WaitForSecs: seconds. UIButtonClick: none, it is the button on the
// step's own object. CompletedTutorial: the id of another. What is no number always holds; for None there is no
// trigger.
std::unique_ptr<ITutorialTrigger> Create(ITutorial& tutorial, TutorialTriggerType type, const std::string& data);
} // namespace TutorialTriggerFactory
