/*
 * Shows a step as a screen made from a template. ShowScreen puts it under a root that all these
 * steps share and hands it the step; OnFrame hides it while pop-ups need the view, and OnCompleted
 * destroys it.
 */
#include "events/tutorial/TutorialDialog.h"

#include "base/resource/ResourceLoader.h"
#include "engine/core/ComponentInfo.h"
#include "engine/core/ObjectTemplate.h"
#include "engine/view/Tweens.h"
#include "events/tutorial/TutorialDialogScreen.h"
#include "ui/popup/PopupManager.h"
#include "ui/popup/PopupType.h"

static constexpr char kFolder[] = "base/object/tutorial";

void TutorialDialog::Describe(ComponentInfo& info)
{
    ITutorial::Describe(info);
    info.Field("dlgDir", &TutorialDialog::dlgDir);
    info.Field("dlgMessageIdx", &TutorialDialog::dlgMessageIdx);
    info.Field("fadesIn", &TutorialDialog::fadesIn);
}

void TutorialDialog::OnStarted()
{
    ITutorial::OnStarted();
    // The reference is static: the first step to start makes the root, later ones find it.
    if (!_tutorialTrans) {
        const auto root = ResourceLoader::Instance()->Load<ObjectTemplate>(kFolder, "tutorial_focus_root");
        _tutorialTrans = root->Instantiate().FindPart("UI Root");
    }
}

void TutorialDialog::ShowScreen(const std::string& file)
{
    const auto screen = ResourceLoader::Instance()->Load<ObjectTemplate>(kFolder, file);
    if (!screen) {
        // Only sets the flag, as the step is still within Run; ITutorial::OnFrame ends it
        // afterwards.
        Skip(); // or nothing else would ever open in the menu
        return;
    }
    _dialogScreen = screen->Instantiate(_tutorialTrans.Get()).GetComponent<TutorialDialogScreen>();
    _dialogScreen->Show(*this);
    if (TweenAlpha* const fade = fadesIn ? _dialogScreen->Object().GetComponent<TweenAlpha>() : nullptr) {
        fade->Rewind();
        fade->PlayForward();
    }
}

// A pop-up that opens meanwhile lies below the tutorial's camera, but comes first. Somebody's win goes by itself.
void TutorialDialog::OnFrame()
{
    const auto opened = [](PopupType type) { return PopupManager::Instance()->GetOpenedCount(type, true); };
    // Equal counts mean that nothing else is open: 0 and 0, or 1 and 1 for a lone ValentinesNoti.
    // With another beside it, 2 against 1 hides the screen.
    if (_dialogScreen)
        _dialogScreen->Object().SetActive(opened(PopupType::None) == opened(PopupType::ValentinesNoti));
    ITutorial::OnFrame();
}

void TutorialDialog::OnCompleted()
{
    if (_dialogScreen)
        _dialogScreen->Object().Destroy();
}

void TutorialDialog::OnDestroyed()
{
    // The screen hangs under the shared root, not under the step, so it wouldn't go with the
    // step's object.
    OnCompleted();
    ITutorial::OnDestroyed();
}
