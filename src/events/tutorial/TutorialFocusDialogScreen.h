#pragma once
#include <array>

#include "engine/core/Maths.h"
#include "events/tutorial/TutorialDialogScreen.h"

class TouchBox;

// The cover of this one has an opening, which closes in on the control that the step is about.
class TutorialFocusDialogScreen : public TutorialDialogScreen {
public:
    static void Describe(ComponentInfo& info);

protected:
    void OnStarted() override;
    void OnFrame() override;

private:
    Rectangle FocusRect() const;
    // In the screen's own units.
    Rectangle OnScreen(const Rectangle& focus) const;
    void CoverWithoutFocus();
    void UpdateFocusAnimation();

    float maxElapsedSec = 0.3f, _elapsedSec = 0;
    Ref<Sprite> _frame; // round the opening
    std::array<Ref<TouchBox>, 4> _covers;
};
