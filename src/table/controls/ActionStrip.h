#pragma once
#include <map>
#include <string>

#include "engine/core/Component.h"
#include "protocol/GameTypes.h"
#include "protocol/Money.h"

class Label;
class TweenScale;
class TweenTrigger;

// One set of betting controls, a control for each action. It slides in and out with the tweens of its parent object.
class ActionStrip : public Component {
public:
    void Init(SceneObject& parent);

    // Ends when the strip has arrived. Out of sight it stays active.
    Routine Show(bool isActive);

    // What the parent has no control for is ignored.
    virtual void Enable(GameAction action, bool isEnable);

    // The amounts on the controls. A new one jumps into view.
    void SetCallHint(const std::string& text) { SetHint(_callHint, text); }
    void SetAllinHint(const std::string& text) { SetHint(_allinHint, text); }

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
    static void SetHint(const Hint& hint, const std::string& text);
    void OnPlayed();

    Ref<SceneObject> _parent;
    std::map<GameAction, Ref<SceneObject>> _controls;
    Hint _callHint, _allinHint;
    Ref<TweenTrigger> _play;
    bool _isShown = false;
    bool _isPlaying = false;
};
