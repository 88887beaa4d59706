#pragma once
#include "engine/core/Component.h"
#include "engine/core/Maths.h"
#include "engine/view/TouchReceiver.h"

class ToggleGroup;
class Widget;

// Something that is on or off. Set by code it acts as set by the player; disabled it takes no touches.
class Toggle : public Component, public TouchReceiver {
public:
    static void Describe(ComponentInfo& info);

    bool Value() const { return _value; }
    void SetValue(bool value);
    ToggleGroup* Group() const;

    // Runs at once after each change, for the one that goes on and the one that goes off.
    Event<Toggle&> Changed;

private:
    void OnCreated() override { ShowValue(); }
    void OnBeforeClick() override;
    void ShowValue();

    Ref<SceneObject> _on, _off; // shown while it is on, while it is off
    Ref<Widget> _label;
    Colour _onColour, _offColour; // of the label
    bool _value = false;
    int _changes = 0;
};
