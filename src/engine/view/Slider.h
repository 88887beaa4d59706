#pragma once
#include "engine/view/ProgressBar.h"
#include "engine/view/TouchReceiver.h"

// A progress bar that the player sets: by its thumb, or with a touch anywhere on the object's rectangle.
class Slider final : public ProgressBar, public TouchReceiver {
public:
    static void Describe(ComponentInfo& info);

private:
    void OnPress(bool pressed) override;
    void OnDrag(Vector2 way) override;
    void ShowValue() override;
    // The share at which the finger stands; it may lie outside of 0 and 1.
    float ShareUnderFinger() const;
    Rectangle Way() const;

    Ref<Widget> _thumb;
    float _inset = 0; // the thumb's middle stays this far inside the rectangle
    float _grip = 0; // from the finger to the thumb's middle, as a share
    bool _held = false;
};
