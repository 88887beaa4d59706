#pragma once
#include "engine/core/Component.h"
#include "engine/core/Maths.h"
#include "engine/view/TouchReceiver.h"

class ToggleGroup;
class Widget;

// Something that is on or off. Set by code it acts as set by the player; disabled it takes no touches and shows neither
// on nor off.
class Toggle : public Component, public TouchReceiver {
public:
    static void Describe(ComponentInfo& info);

    bool Value() const { return _value; }
    void SetValue(bool value);
    void SetEnabled(bool enabled) override;
    ToggleGroup* Group() const;

    // Runs at once after each change, for the one that goes on and the one that goes off.
    Event<Toggle&> Changed;

private:
    void OnCreated() override { ShowValue(); }
    void OnBeforeClick() override;
    void ShowValue();

    Ref<SceneObject> _on, _off, _disabled; // what is shown then
    Ref<Widget> _label;
    Colour _onColour, _offColour, _disabledColour = Colour::Hex(0x7F93A2); // of the label
    bool _value = false;
    int _changes = 0;
};
