#pragma once
#include "engine/core/Component.h"
#include "events/tutorial/TutorialDialog.h"

class Label;
class Picture;
class Sprite;

// The screen of a step: a dark cover, the dealer, and what he says in a box. The object file shows it for the left
// side.
class TutorialDialogScreen : public Component {
public:
    static void Describe(ComponentInfo& info);

    // Called by the step as it makes the screen, which is seen in this very frame.
    void Show(TutorialDialog& step);

    void OnSkip();
    void OnConfirm();

protected:
    void OnCreated() override;
    void OnStarted() override;
    void OnFrame() override; // the window may turn or change its size

    Ref<TutorialDialog> item;
    Ref<Picture> _backScreen;

private:
    void FitBackScreen();
    void SetDirection(TutorialDialog::DialogDirection direction);
    void ResizeDialog();

    Ref<Sprite> _guide, _dialog, _pointer;
    Ref<Label> _message;
};
