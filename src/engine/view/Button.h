#pragma once
#include <string>

#include "engine/core/Component.h"
#include "engine/core/Maths.h"
#include "engine/view/TouchReceiver.h"

class Sprite;
class Widget;

// Something to press. Disabled it looks so and isn't clicked.
class Button : public Component, public TouchReceiver {
public:
    static void Describe(ComponentInfo& info);

    void SetEnabled(bool enabled) override;

    // Handlers are given the button's object.
    Event<SceneObject&> Clicked;
    // The same handler counts once, however often it is added.
    void AddClick(Delegate<SceneObject&> handler);
    // Only a press of the enabled button counts; its release always follows.
    Event<SceneObject&> Pressed, Released;

    // What it shows. Looks without a sprite of their own take the normal one.
    enum class Look { Normal, Hover, Pressed, Disabled };
    void SetSprite(Look look, std::string name);
    // Apart from what the player does, until that changes.
    void SetLook(Look look);
    Look GetLook() const { return _look; }

private:
    void OnCreated() override { ShowState(); }
    void OnPress(bool pressed) override;
    void OnPressTaken() override;
    void OnClick() override;
    void OnHover(bool over) override;
    void ShowState();
    std::string& SpriteOf(Look look);

    Ref<Sprite> _target; // until one is set, the object's own
    std::string _normal, _hover, _pressed, _disabled;
    Ref<Widget> _label, _icon;
    Ref<SceneObject> _face; // what lies on the button and sinks with it
    float _sinks = 0; // so far, while it is pressed
    Colour _disabledTint; // multiplies the sprite's colour
    Colour _disabledText { 0, 0, 0, 0 }; // the label's and icon's; transparent: they keep their own
    Colour _tint, _text, _iconColour; // of the enabled button, kept while it is disabled
    Look _look = Look::Normal;
    bool _held = false, _taken = false, _hovered = false;
};
