/*
 * Keeps a widget's colour apart from its alpha and lets its height follow its width without the
 * shape drifting.
 */
#include "engine/view/Widget.h"

#include "engine/core/App.h"
#include "engine/core/ComponentInfo.h"
#include "engine/view/Panel.h"

void Widget::Describe(ComponentInfo& info)
{
    Rect::Describe(info);
    info.Field("colour", &Widget::ReadColour);
    info.Field("heightFollowsWidth", &Widget::_heightFollowsWidth);
}

// The alpha goes to SetAlpha and the colour is kept with alpha 1, so a change of alpha alone ends
// at the comparison.
void Widget::SetColour(Colour colour)
{
    SetAlpha(colour.A);
    colour.A = 1;
    if (colour == _colour)
        return;
    _colour = colour;
    App::Changed();
}

void Widget::ReadColour(Colour colour) { SetColour(colour.A < 1 ? colour : colour.WithAlpha(_alpha)); }

void Widget::SetSize(int width, int height)
{
    // Rounded heights would add up to another shape.
    if (_heightFollowsWidth && Width() > 0 && _shape == 0)
        _shape = float(Height()) / float(Width());
    // A new width overrides the given height: 300 by 200 at width 100 becomes 67 high, and back at
    // 300 it is 200 again.
    if (_heightFollowsWidth && width != Width())
        height = int(std::lround(float(width) * _shape));
    else if (height != Height())
        _shape = 0;
    Rect::SetSize(width, height);
}

void Widget::TakeNaturalSize()
{
    const Vector2 size = NaturalSize();
    _shape = 0;
    Rect::SetSize(int(size.X), int(size.Y));
}

void Widget::MeasureFrom(Vector2 natural) const
{
    if (natural.X <= 0 || natural.Y <= 0)
        return;
    // A negative side is still to be filled in: natural 200 by 100 with height 50 gives width 100.
    if (_width < 0)
        _width = _height < 0 ? int(natural.X) : int(std::lround(float(_height) * natural.X / natural.Y));
    if (_height < 0)
        _height = int(std::lround(float(_width) * natural.Y / natural.X));
}
