/*
 * Draws a texture or one of the effects as a single quad over the widget's rectangle. The setters
 * store a value and ask for a new picture only when it differs; Paint then puts what the chosen
 * effect needs into the draw state, so effect and parameters may be set in any order.
 */
#include "engine/view/Picture.h"

#include "engine/core/App.h"
#include "engine/core/ComponentInfo.h"
#include "engine/view/Brush.h"

void Picture::Describe(ComponentInfo& info)
{
    Widget::Describe(info);
    info.Field("texture", &Picture::_texture);
    info.Field("effect", &Picture::_effect);
    info.Field("photo", &Picture::_photo);
    info.Field("focus", &Picture::_focus);
}

template <class T> static void Change(T& field, const T& value)
{
    if (field == value)
        return;
    field = value;
    App::Changed();
}

void Picture::SetTexture(const Asset<Texture>& texture) { Change(_texture, texture); }
void Picture::SetEffect(Effect effect) { Change(_effect, effect); }

void Picture::SetParameter(std::string_view name, const Asset<Texture>& texture)
{
    // Other names are passed over in silence, here and in the overload for numbers.
    if (name == "_Photo")
        Change(_photo, texture);
}

void Picture::SetParameter(std::string_view name, Vector4 value)
{
    if (name == "_FocusPos")
        Change(_focus, value);
    else if (name == "_AccTime")
        Change(_time, value.X);
}

void Picture::Measure() const
{
    // The constructor sets both sizes to -1, so the texture decides the size once there is one,
    // unless both were given.
    if ((_width < 0 || _height < 0) && _texture)
        MeasureFrom(NaturalSize());
}

Vector2 Picture::NaturalSize() const
{
    if (!_texture)
        return Widget::NaturalSize();
    const float size = _texture->PixelSize();
    return { std::round(float(_texture->Width()) * size), std::round(float(_texture->Height()) * size) };
}

// The light crosses in a third of its round and rests in between. Worked out here: a phone's shader may hold the
// growing time too coarsely.
static float LightPlace(float time)
{
    static constexpr float kRound = 12;
    // The time starts again after 12, and the place grows by 0.5 for each unit of it, from -0.4 up
    // to nearly 5.6: time 2 gives 0.6.
    return std::fmod(time, kRound) / kRound * 3 * 2 - 0.4f;
}

// The middle of a photo that fills a square.
static Vector4 SquarePart(const Texture& photo)
{
    // The result is the share of each side that the square covers: a photo of 400 by 300 gives
    // 0.75 and 1.
    const float width = float(photo.Width()), height = float(photo.Height()), side = std::min(width, height);
    return { side / width, side / height, 0, 0 };
}

void Picture::Paint(Brush& brush) const
{
    DrawState state = brush.State(_texture.Get());
    state.Kind = _effect;
    switch (_effect) {
    case Effect::None:
        // Without an effect there is nothing to show but the texture, and a masked photo waits for
        // its photo. The light and the hole go on to the quad even without a texture.
        if (!_texture)
            return;
        break;
    case Effect::MaskedPhoto:
        if (!_photo)
            return;
        state.Photo = _photo.Get();
        state.Values = SquarePart(*_photo);
        break;
    case Effect::LightBand:
        state.Values = { LightPlace(_time), 0, 0, 0 };
        break;
    case Effect::FocusHole:
        state.Values = _focus;
    }

    const Rectangle area = LocalArea();
    const uint32_t tint = brush.Tint(_colour);
    Vertex* quad = brush.Target.Quads(state);
    for (int corner = 0; corner < 4; ++corner) {
        const bool right = corner >= 2, top = corner == 1 || corner == 2;
        Vector2 pixel = brush.ToPixels(area.X + (right ? area.Width : 0), area.Y + (top ? area.Height : 0));
        // Corners are rounded one by one, not the size, so two pictures that share an edge meet on
        // the same pixel.
        if (brush.IsSharp())
            pixel = { ToWholePixel(pixel.X), ToWholePixel(pixel.Y) };
        // The texture's v is 0 at the top, while the last two numbers give the place within the
        // quad, from 0 at the bottom left to 65535 at the top right.
        quad[corner] = { pixel.X, pixel.Y, right ? 1.0f : 0.0f, top ? 0.0f : 1.0f, tint, uint16_t(right ? 65535 : 0),
            uint16_t(top ? 65535 : 0) };
    }
}
