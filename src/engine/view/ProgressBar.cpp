/*
 * Holds a share and stretches the foreground widgets to match it. SetValue stores the number,
 * resizes the foregrounds and only then raises Changed, so handlers find both up to date.
 */
#include "engine/view/ProgressBar.h"

#include "engine/core/ComponentInfo.h"
#include "engine/view/Widget.h"

void ProgressBar::Describe(ComponentInfo& info)
{
    info.Field("value", &ProgressBar::_value);
    info.Field("foreground", &ProgressBar::_foregrounds);
    info.Field("margin", &ProgressBar::_margin);
    info.Field("onChange", &ProgressBar::Changed);
    info.Handler("SetValue", &ProgressBar::SetValue);
}

void ProgressBar::SetValue(float value)
{
    value = value > 0 ? std::min(value, 1.0f) : 0; // no number counts as 0
    // Also ends the round when a handler of Changed sets the same value again.
    if (value == _value)
        return;
    _value = value;
    ShowValue();
    Changed(*this);
}

void ProgressBar::ShowValue()
{
    const Rect* rect = Rect::Of(Object());
    if (!rect)
        return;
    const Rectangle area = rect->LocalArea();
    for (const Ref<Widget>& foreground : _foregrounds) {
        if (!foreground)
            continue;
        const Vector3 place = foreground->Object().LocalPosition();
        foreground->Object().SetLocalPosition({ area.X + _margin, place.Y, place.Z });
        // An area 200 wide with a margin of 10 gives 90 at a value of 0.5, and 180 at 1, which
        // ends 10 before the right edge.
        foreground->SetWidth(int(std::lround((area.Width - 2 * _margin) * _value)));
    }
}
