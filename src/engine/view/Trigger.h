#pragma once
#include "engine/core/Animated.h"
#include "engine/view/TouchReceiver.h"

class Toggle;

// Which of its object's events starts something. Hover, Press, Toggle and Select do so at their begin and their end.
enum class TriggerKind {
    Click,
    Hover,
    Press,
    HoverIn,
    HoverOut,
    PressDown,
    PressUp,
    Toggle,
    ToggledOn,
    ToggledOff,
    DoubleClick,
    Select,
    Selected,
    Deselected,
    None
};

// Waits for one kind of event on its object, while it is enabled.
class Trigger : public Animated, public TouchReceiver {
public:
    static void Describe(ComponentInfo& info);

    TriggerKind Kind = TriggerKind::Click;

protected:
    // False at the end of what has a begin and an end.
    virtual void OnTriggered(bool begins) = 0;

    void OnEnabled() override;
    void OnDisabled() override;

private:
    void OnPress(bool pressed) final;
    void OnPressTaken() final;
    void OnClick() final { Tell(true, TriggerKind::Click); }
    void OnDoubleClick() final { Tell(true, TriggerKind::DoubleClick); }
    void OnHover(bool over) final { Tell(over, TriggerKind::Hover, TriggerKind::HoverIn, TriggerKind::HoverOut); }
    void OnDragOver() final { OnHover(true); }
    void OnSelect(bool selected) final;
    void OnToggled(Toggle& toggle);
    void Tell(
        bool begins, TriggerKind either, TriggerKind begin = TriggerKind::None, TriggerKind end = TriggerKind::None);

    bool _pressEnded = false; // before the finger was lifted
};
