/*
 * Holds the kinds of condition and the factory that picks one by its type. A trigger is made once,
 * when its step starts; Init sets back what it has gathered, and CheckCondition only reads. Level
 * and completed tutorial look at the player's present state, while waiting and clicking keep a
 * state of their own and depend on Init.
 */
#include "events/tutorial/ITutorialTrigger.h"

#include "client/player/MyUserData.h"
#include "data/UserData.h"
#include "data/user/TutorialData.h"
#include "engine/basics/Numbers.h"
#include "engine/core/Clock.h"
#include "engine/view/Button.h"
#include "engine/view/TouchEvents.h"
#include "events/tutorial/ITutorial.h"

namespace {
class TutorialTriggerLevel : public ITutorialTrigger {
public:
    TutorialTriggerLevel(ITutorial& tutorial, const std::string& data)
        : ITutorialTrigger(tutorial)
        , level(ParseNumber<int>(data))
    {
    }
    // With "5" a player of level 4 has to wait and one of level 5 passes.
    bool CheckCondition() const override { return !level || MyUserData::Instance()->level() >= *level; }

private:
    const std::optional<int> level;
};

class TutorialTriggerWaitSecs : public ITutorialTrigger {
public:
    TutorialTriggerWaitSecs(ITutorial& tutorial, const std::string& data)
        : ITutorialTrigger(tutorial)
        , _secs(ParseNumber<float>(data))
    {
    }
    void Init() override { _startTick = Clock::RealTime(); }
    // With "2.5" and Init at second 100, this holds from 102.5 on.
    bool CheckCondition() const override { return !_secs || Clock::RealTime() - _startTick >= *_secs; }

private:
    double _startTick = 0;
    const std::optional<float> _secs;
};

class TutorialTriggerUIButtonClick : public ITutorialTrigger {
public:
    explicit TutorialTriggerUIButtonClick(ITutorial& tutorial)
        : ITutorialTrigger(tutorial)
    {
        // Added here and not in Init, which is called again for the next player and would add it
        // twice. The trigger belongs to the tutorial that the delegate is bound to.
        const Delegate<SceneObject&> onClick(&tutorial, [this](SceneObject&) { _isClicked = true; });
        // The button goes first, touch events serve an object without one. With neither, the
        // condition never holds.
        if (Button* const button = tutorial.Object().GetComponent<Button>())
            button->AddClick(onClick);
        else if (TouchEvents* const touches = tutorial.Object().GetComponent<TouchEvents>())
            touches->Clicked.Add(onClick);
    }
    // Clicks from before don't count, such as one on the control before its step ran.
    void Init() override { _isClicked = false; }
    bool CheckCondition() const override { return _isClicked; }

private:
    bool _isClicked = false;
};

class TutorialTriggerCompletedTutorial : public ITutorialTrigger {
public:
    TutorialTriggerCompletedTutorial(ITutorial& tutorial, std::string id)
        : ITutorialTrigger(tutorial)
        , _tutorialId(std::move(id))
    {
    }
    bool CheckCondition() const override
    {
        // Asks for the player each time, so the answer follows a change of player. The manager
        // takes no steps while UserData::tutorial is null.
        return UserData::tutorial->IsCompleted(MyUserData::Instance()->playerUid(), _tutorialId);
    }

private:
    const std::string _tutorialId;
};
} // namespace

std::unique_ptr<ITutorialTrigger> TutorialTriggerFactory::Create(
    ITutorial& tutorial, TutorialTriggerType type, const std::string& data)
{
    switch (type) {
    case TutorialTriggerType::Level:
        return std::make_unique<TutorialTriggerLevel>(tutorial, data);
    case TutorialTriggerType::WaitForSecs:
        return std::make_unique<TutorialTriggerWaitSecs>(tutorial, data);
    case TutorialTriggerType::UIButtonClick:
        return std::make_unique<TutorialTriggerUIButtonClick>(tutorial);
    case TutorialTriggerType::CompletedTutorial:
        return std::make_unique<TutorialTriggerCompletedTutorial>(tutorial, data);
    case TutorialTriggerType::None:
        break;
    }
    return nullptr;
}
