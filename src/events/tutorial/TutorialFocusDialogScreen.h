#pragma once
#include "events/tutorial/TutorialDialogScreen.h"

// The cover of this one has an opening, which closes in on the control that the step is about.
class TutorialFocusDialogScreen : public TutorialDialogScreen {
public:
    static void Describe(ComponentInfo& info);

protected:
    void OnStarted() override;
    void OnFrame() override { UpdateFocusAnimation(); }

private:
    Rectangle FocusRect() const;
    // In the screen's own units.
    Rectangle OnScreen(const Rectangle& focus) const;
    void CreateColliderCoveringWithoutFocus();
    void UpdateFocusAnimation();

    float maxElapsedSec = 0.3f, _elapsedSec = 0;
    bool _skipUpdateAnimation = false; // it has arrived
    Ref<Sprite> _frame; // round the opening
};
