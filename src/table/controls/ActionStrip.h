#pragma once
#include <functional>
#include <map>
#include <string>
#include <vector>

#include "engine/core/Component.h"
#include "protocol/GameTypes.h"

class Label;
class TweenScale;
class TweenTrigger;

// One set of betting controls, a control for each action. It slides in and out with the tweens of its parent object.
class ActionStrip : public Component {
public:
    void Init(SceneObject& parent);

    // Ends when the strip has arrived. Out of sight it stays active.
    Routine Show(bool isActive);

    // Now, or when the strip is out of sight: what it offers doesn't change while it slides away.
    void WhenSettled(std::function<void()> change);

    // What the parent has no control for is ignored.
    virtual void Enable(GameAction action, bool isEnable);

    // The amounts on the controls. A new one jumps into view.
    void SetCallHint(const std::string& text) { SetHint(GameAction::Call, _callHint, text); }
    void SetAllinHint(const std::string& text) { SetHint(GameAction::Allin, _allinHint, text); }

protected:
    SceneObject* Control(GameAction action) const;
    virtual void OnShowing() { }
    virtual void OnHidden() { }

private:
    struct Hint {
        Ref<Label> Text;
        Ref<TweenScale> Pop;
        void Play() const;
    };
    void SetHint(GameAction action, const Hint& hint, const std::string& text);
    void OnPlayed();
    void Settle();

    Ref<SceneObject> _parent;
    std::map<GameAction, Ref<SceneObject>> _controls;
    Hint _callHint, _allinHint;
    Ref<TweenTrigger> _play;
    std::vector<std::function<void()>> _changes; // that wait
    bool _isShown = false;
    bool _isPlaying = false;
};
