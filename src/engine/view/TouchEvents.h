#pragma once
#include "engine/core/Component.h"
#include "engine/view/TouchReceiver.h"

// Handlers for what happens to an object that is no button. They are given the object.
class TouchEvents : public Component, public TouchReceiver {
public:
    static void Describe(ComponentInfo& info);

    Event<SceneObject&> Pressed, Released, Clicked;

private:
    void OnPress(bool pressed) override { (pressed ? Pressed : Released)(Object()); }
    void OnClick() override { Clicked(Object()); }
};
