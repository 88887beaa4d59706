#pragma once
#include "engine/core/Maths.h"
#include "events/tutorial/TutorialDialog.h"

class Camera;
class Rect;

// The same about the control that it stands on: only that one can be seen and touched.
class TutorialFocusDialog : public TutorialDialog {
public:
    static void Describe(ComponentInfo& info);

    // The control with some room around it, as a part of its camera's view: 0 to 1 from the bottom left.
    Rectangle GetFocusRect() const;

protected:
    void OnStarted() override;
    void OnRun() override { ShowScreen("tutorial_focus_dialog_screen"); }

private:
    float _room = 0.1f; // around the control, in the world, whose view is 2 high
    Ref<Camera> _camera;
    Ref<Rect> _uiRect;
};
