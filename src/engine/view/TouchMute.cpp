/*
 * Tells whether an object is muted or when it last was, by climbing its parents. A brief mute is a
 * timer that OnFrame ends through SetEnabled, so that its end is noted for LastOn like that of any
 * other.
 */
#include "engine/view/TouchMute.h"

#include <algorithm>

#include "engine/core/App.h"

static constexpr double kMoment = 0.3; // seconds

bool TouchMute::IsOn(const SceneObject& object)
{
    for (const SceneObject* one = &object; one; one = one->Parent()) {
        const auto* const mute = one->GetComponent<TouchMute>();
        if (mute && mute->IsEnabled())
            return true;
    }
    return false;
}

double TouchMute::LastOn(const SceneObject& object)
{
    double last = 0;
    for (const SceneObject* one = &object; one; one = one->Parent()) {
        // One that is still on gives the present time, which is later than any that has ended.
        if (const auto* const mute = one->GetComponent<TouchMute>())
            last = std::max(last, mute->IsEnabled() ? Clock::RealTime() : mute->_endedAt);
    }
    return last;
}

void TouchMute::Briefly(SceneObject& object, double slide)
{
    TouchMute& mute = object.GetOrAddComponent<TouchMute>();
    // Must come first: it clears the mark for a brief one, which is set after it.
    mute.SetEnabled(true);
    mute._isBrief = true;
    mute._frame = App::Get().FrameNumber();
    mute._seenSince = 0;
    mute._span = slide + kMoment;
}

void TouchMute::SetEnabled(bool enabled)
{
    _isBrief = false;
    // Only the change from on to off counts; disabling it again keeps the earlier time.
    if (IsEnabled() && !enabled)
        _endedAt = Clock::RealTime();
    Component::SetEnabled(enabled);
}

// Frames count and not only seconds: a slow phone takes taps that are older than what it shows.
void TouchMute::OnFrame()
{
    const double now = Clock::UnscaledTime();
    if (!_isBrief || App::Get().FrameNumber() == _frame)
        return;
    // The first frame after the call starts the clock. A slide of 0.2 makes a span of 0.5 seconds
    // from there.
    if (_seenSince == 0)
        _seenSince = now;
    else if (now - _seenSince >= _span)
        SetEnabled(false);
}
