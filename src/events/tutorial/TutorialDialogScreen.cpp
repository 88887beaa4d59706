/*
 * Lays out a step's screen and passes the player's answer back. Show writes the text, picks the
 * side and fits the box to the text; after that OnFrame keeps the cover as large as the camera's
 * view. OnSkip and OnConfirm only tell the step, which then ends itself and destroys the screen.
 */
#include "events/tutorial/TutorialDialogScreen.h"

#include "base/log/LogWriter.h"
#include "data/texts/ClientStringScript.h"
#include "data/texts/LanguageManager.h"
#include "engine/core/ComponentInfo.h"
#include "engine/view/Camera.h"
#include "engine/view/Label.h"
#include "engine/view/Picture.h"
#include "engine/view/Sprite.h"

// Interface units.
static constexpr int kBoxAroundText = 50;
static constexpr float kTextBelowTop = 30, kSkipBelowBottom = 10;

void TutorialDialogScreen::Describe(ComponentInfo& info)
{
    info.Handler("OnSkip", &TutorialDialogScreen::OnSkip);
    info.Handler("OnConfirm", &TutorialDialogScreen::OnConfirm);
}

void TutorialDialogScreen::OnSkip()
{
    if (item)
        item->Skip();
}

void TutorialDialogScreen::OnConfirm()
{
    if (item)
        item->Confirm();
}

void TutorialDialogScreen::OnCreated()
{
    Component::OnCreated();
    // The parts are looked up on creation because Show, called right after the screen is made,
    // already uses them.
    _backScreen = FindPart<Picture>("screen");
    _guide = FindPart<Sprite>("guide");
    _dialog = FindPart<Sprite>("dialog");
    _pointer = FindPart<Sprite>("dialog/pointer");
    _message = FindPart<Label>("dialog/message");
}

void TutorialDialogScreen::OnStarted()
{
    Component::OnStarted();
    if (!item) {
        LogWriter::WriteErrorAll("[Tutorial] You must setting Item for FocusScreen. name: {}", Object().Name());
        return;
    }
    FitBackScreen();
}

void TutorialDialogScreen::OnFrame()
{
    if (item)
        FitBackScreen();
}

void TutorialDialogScreen::FitBackScreen()
{
    const Camera* const camera = Camera::ForLayer(Object().Layer());
    if (!camera)
        return;
    const auto view = camera->Corners(camera->Object().LocalPosition().Z);
    // Corners 0 and 2 lie opposite each other, lower left and upper right. In local units their
    // distance is the size that the cover needs.
    const Vector3 low = Object().ToLocal(view[0]), high = Object().ToLocal(view[2]);
    // The cast cuts off fractions, and the 2 more than makes up for it: 1279.6 becomes 1279 + 2 =
    // 1281, so no gap stays at the edge.
    _backScreen->SetSize(int(high.X - low.X) + 2, int(high.Y - low.Y) + 2);
}

void TutorialDialogScreen::Show(TutorialDialog& step)
{
    item = &step;
    // The text must be in place before ResizeDialog measures it.
    _message->SetText(LanguageManager::Instance()->stringTable()->GetString(item->dlgMessageIdx));
    SetDirection(item->dlgDir);
    ResizeDialog();
}

// The pointer's drawing points down; the file turns it to the left, so that its own height lies along the screen's
// width.
void TutorialDialogScreen::SetDirection(TutorialDialog::DialogDirection direction)
{
    const bool isRight = direction == TutorialDialog::DialogDirection::Right;
    _pointer->SetFlip(isRight ? Flip::Both : Flip::Horizontally);
    if (!isRight)
        return;
    _guide->SetFlip(Flip::Horizontally);
    // Changes the sign of X, -300 to 300, so it may run only once for a screen; a second time
    // would undo it. The pointer is a part of the dialog and is mirrored within the box.
    for (SceneObject* const part : { &_guide->Object(), &_dialog->Object(), &_pointer->Object() }) {
        const Vector3 left = part->LocalPosition();
        part->SetLocalPosition({ -left.X, left.Y, left.Z });
    }
}

// The box is as high as its text asks for.
void TutorialDialogScreen::ResizeDialog()
{
    _dialog->SetHeight(int(_message->PrintedSize().Y) + kBoxAroundText);
    // Read after the new height is set, since both places below depend on it.
    const Rectangle box = _dialog->LocalArea();
    const auto place = [](SceneObject& part, float y) {
        const Vector3 at = part.LocalPosition();
        part.SetLocalPosition({ at.X, y, at.Z });
    };
    // Y grows upwards. If the box runs from -85 to 85, the message goes to 85 - 30 = 55 and the
    // skip button to -85 - 10 = -95.
    place(_message->Object(), box.Y + box.Height - kTextBelowTop);
    place(*_dialog->FindPart("skip"), box.Y - kSkipBelowBottom);
}
