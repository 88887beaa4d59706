/*
 * Keeps the region that a panel shows, as a centre and size plus an offset. Both setters drop
 * equal values and otherwise end in ClipMoved, which marks the app as changed and then calls the
 * one handler.
 */
#include "engine/view/Panel.h"

#include "engine/core/App.h"
#include "engine/core/ComponentInfo.h"

void Panel::Describe(ComponentInfo& info)
{
    Rect::Describe(info);
    info.Field("clips", &Panel::_clips);
    info.Field("clipRegion", &Panel::_clipRegion);
    info.Field("clipOffset", &Panel::_clipOffset);
}

void Panel::SetBaseClipRegion(Vector4 centreAndSize)
{
    if (centreAndSize == _clipRegion)
        return;
    _clipRegion = centreAndSize;
    ClipMoved();
}

void Panel::SetClipOffset(Vector2 offset)
{
    if (offset == _clipOffset)
        return;
    _clipOffset = offset;
    ClipMoved();
}

void Panel::ClipMoved()
{
    App::Changed();
    // Calls a copy, so the handler may replace itself through SetOnClipMoved while it runs.
    if (const auto handler = _onClipMoved)
        handler(*this);
}

Vector4 Panel::BaseClipRegion() const
{
    // Both sizes must be above zero, or the panel's own area counts: one that starts at -50 and is
    // 100 wide has its centre at 0.
    if (_clipRegion.Z > 0 && _clipRegion.W > 0)
        return _clipRegion;
    const Rectangle area = LocalArea();
    return { area.X + area.Width / 2, area.Y + area.Height / 2, area.Width, area.Height };
}

Vector4 Panel::FinalClipRegion() const
{
    const Vector4 base = BaseClipRegion();
    return { base.X + _clipOffset.X, base.Y + _clipOffset.Y, base.Z, base.W };
}
