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
    if (_heightFollowsWidth && _width > 0 && width != _width)
        height = int(std::lround(float(width) * float(_height) / float(_width)));
    Rect::SetSize(width, height);
}

void Widget::TakeNaturalSize()
{
    const Vector2 size = NaturalSize();
    Rect::SetSize(int(size.X), int(size.Y));
}

Panel* Widget::GetPanel() const { return Object().GetComponentAbove<Panel>(); }
