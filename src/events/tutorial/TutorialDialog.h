#pragma once
#include "events/tutorial/ITutorial.h"

class TutorialDialogScreen;

// A step in which the dealer says something, over the darkened screen.
class TutorialDialog : public ITutorial {
public:
    static void Describe(ComponentInfo& info);

    enum class DialogDirection : int32_t { Left, Right };
    DialogDirection dlgDir = DialogDirection::Left; // where the dealer stands
    int32_t dlgMessageIdx = -1; // what he says
    bool fadesIn = false; // once the start screen has gone

protected:
    void OnStarted() override;
    void OnFrame() override;
    void OnDestroyed() override;
    void OnRun() override { ShowScreen("tutorial_dialog_screen"); }
    void OnCompleted() override;
    void ShowScreen(const std::string& file);

private:
    Ref<TutorialDialogScreen> _dialogScreen; // while it runs
    static inline Ref<SceneObject> _tutorialTrans; // above all screens of tutorials
};
