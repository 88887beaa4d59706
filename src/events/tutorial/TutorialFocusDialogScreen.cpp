/*
 * Keeps an opening in the cover over the step's control and stops touches around it. The focus
 * comes from the step as fractions of the view and is turned into the cover's units. The touch
 * boxes take its final place from the start, while the visible opening and its frame shrink to it
 * over maxElapsedSec.
 */
#include "events/tutorial/TutorialFocusDialogScreen.h"

#include <algorithm>

#include "engine/core/Clock.h"
#include "engine/core/ComponentInfo.h"
#include "engine/view/Picture.h"
#include "engine/view/Sprite.h"
#include "engine/view/TouchBox.h"
#include "events/tutorial/TutorialFocusDialog.h"

void TutorialFocusDialogScreen::Describe(ComponentInfo& info)
{
    TutorialDialogScreen::Describe(info);
    info.Field("maxElapsedSec", &TutorialFocusDialogScreen::maxElapsedSec);
}

void TutorialFocusDialogScreen::OnStarted()
{
    TutorialDialogScreen::OnStarted();
    _frame = FindPart<Sprite>("frame");
    if (!item)
        return;
    // They sit on the cover's own object, so their centres and sizes are in the units of its
    // LocalArea.
    for (Ref<TouchBox>& cover : _covers)
        cover = &_backScreen->Object().AddComponent<TouchBox>();
    CoverWithoutFocus();
}

void TutorialFocusDialogScreen::OnFrame()
{
    // Fits the cover to the view first; the touch boxes and the frame are reckoned from its size.
    TutorialDialogScreen::OnFrame();
    if (!item)
        return;
    CoverWithoutFocus();
    UpdateFocusAnimation();
}

Rectangle TutorialFocusDialogScreen::FocusRect() const
{
    // A step of another kind has no focus and gets an empty rectangle.
    const auto* const dialog = dynamic_cast<const TutorialFocusDialog*>(item.Get());
    return dialog ? dialog->GetFocusRect() : Rectangle();
}

Rectangle TutorialFocusDialogScreen::OnScreen(const Rectangle& focus) const
{
    const Rectangle all = _backScreen->LocalArea();
    // On a cover from -640 to 640, a focus at 0.25 with width 0.5 begins at -640 + 320 = -320 and
    // is 640 wide.
    return { all.X + all.Width * focus.X, all.Y + all.Height * focus.Y, all.Width * focus.Width,
        all.Height * focus.Height };
}

// Above, below, left and right of the opening: every touch there ends at the cover.
void TutorialFocusDialogScreen::CoverWithoutFocus()
{
    const Rectangle all = _backScreen->LocalArea(), focus = OnScreen(FocusRect());
    const float right = focus.X + focus.Width, top = focus.Y + focus.Height;
    // The upper and lower areas take the full width, the side ones only the opening's height, so
    // they meet without overlapping. With a cover from -360 to 360 and an opening from -100 to 50,
    // the upper is 310 high and the lower 260.
    const Rectangle covered[] = {
        { all.X, top, all.Width, all.Y + all.Height - top },
        { all.X, all.Y, all.Width, focus.Y - all.Y },
        { all.X, focus.Y, focus.X - all.X, focus.Height },
        { right, focus.Y, all.X + all.Width - right, focus.Height },
    };
    for (size_t i = 0; i < _covers.size(); ++i) {
        const Rectangle& area = covered[i];
        _covers[i]->SetCentre({ area.X + area.Width / 2, area.Y + area.Height / 2, 0 });
        _covers[i]->SetSize({ area.Width, area.Height, 0 });
    }
}

// From one view wider and higher than the control.
void TutorialFocusDialogScreen::UpdateFocusAnimation()
{
    _elapsedSec += Clock::UnscaledDelta();
    // Falls from 1 to 0. Halfway, 0.15 of 0.3 seconds, it is 0.5: a control 0.2 wide gets an
    // opening of 0.7, moved back by 0.25 to keep its centre. A duration of 0 gives 0 at once,
    // without dividing.
    const float beyond = _elapsedSec >= maxElapsedSec ? 0 : 1 - _elapsedSec / maxElapsedSec;
    Rectangle focus = FocusRect();
    focus = { focus.X - beyond / 2, focus.Y - beyond / 2, focus.Width + beyond, focus.Height + beyond };
    // The material takes the centre and the size, not a corner.
    _backScreen->SetParameter(
        "_FocusPos", Vector4 { focus.X + focus.Width / 2, focus.Y + focus.Height / 2, focus.Width, focus.Height });
    const Rectangle frame = OnScreen(focus);
    _frame->SetRect(frame.X, frame.Y, frame.Width, frame.Height);
}
