#include "engine/view/Sprite.h"

#include <numbers>

#include "engine/core/App.h"
#include "engine/core/ComponentInfo.h"
#include "engine/view/Brush.h"

void Sprite::Describe(ComponentInfo& info)
{
    Widget::Describe(info);
    info.Field("atlas", &Sprite::SetAtlas);
    info.Field("sprite", &Sprite::SetSprite);
    info.Field("flip", &Sprite::_flip);
    info.Field("fill", &Sprite::_fill);
    info.Field("amount", &Sprite::_amount);
    info.Field("offset", &Sprite::_offset);
}

template <class T> static bool Change(T& field, const T& value)
{
    if (field == value)
        return false;
    field = value;
    App::Changed();
    return true;
}

void Sprite::SetAtlas(const Asset<ObjectTemplate>& file)
{
    if (Change(_atlasFile, file)) {
        _atlas = Atlas::Of(file);
        _entryKnown = false;
    }
}

void Sprite::SetSprite(const std::string& name)
{
    if (Change(_sprite, name))
        _entryKnown = false;
}

void Sprite::SetFlip(Flip flip) { Change(_flip, flip); }
void Sprite::SetOffset(Vector2 offset) { Change(_offset, offset); }
void Sprite::SetFill(SpriteFill fill) { Change(_fill, fill); }
void Sprite::SetFillAmount(float amount) { Change(_amount, std::clamp(amount, 0.0f, 1.0f)); }

const Atlas::Entry* Sprite::Entry() const
{
    if (!std::exchange(_entryKnown, true))
        _entry = _atlas ? _atlas->Find(_sprite) : nullptr;
    return _atlasFile ? _entry : nullptr;
}

void Sprite::Measure() const
{
    if ((_width < 0 || _height < 0) && Entry())
        MeasureFrom(NaturalSize());
}

Vector2 Sprite::NaturalSize() const
{
    const Atlas::Entry* entry = Entry();
    return entry ? _atlas->NaturalSize(*entry) : Widget::NaturalSize();
}

// One direction of a sprite: where its outer edges and the two lines of its border lie, and what they show there.
struct SpriteAxis {
    float Place[4]; // in the widget's space, or in pixels
    float Part[4]; // in the texture
    float From, Size; // the widget itself

    // As a share of the widget.
    uint16_t Inside(float place) const
    {
        return Size == 0 ? 0 : uint16_t(std::clamp((place - From) / Size, 0.0f, 1.0f) * 65535);
    }

    // Widths and places are those of the picture's pixels; edge is where the drawing begins in the texture.
    void Lay(float from, float size, float pixelSize, float paddingLow, float paddingHigh, float borderLow,
        float borderHigh, float drawing, bool flip)
    {
        From = from;
        Size = size;
        if (flip) {
            std::swap(paddingLow, paddingHigh);
            std::swap(borderLow, borderHigh);
        }
        const bool hasBorder = borderLow + borderHigh > 0;
        const float own = (drawing + paddingLow + paddingHigh) * pixelSize;
        // At its own size, which was made whole and even, a picture is drawn pixel for pixel.
        float scale = pixelSize;
        if (!hasBorder) {
            if (std::abs(own - size) < 1.6f)
                from += (size - own) / 2;
            else
                scale = own > 0 ? pixelSize * size / own : 0;
        }
        Place[0] = from + paddingLow * scale;
        Place[3] = hasBorder ? from + size - paddingHigh * scale : Place[0] + drawing * scale;
        const float room = Place[3] - Place[0], borders = (borderLow + borderHigh) * scale;
        const float fit = borders > room && borders > 0 ? std::max(room, 0.0f) / borders : 1;
        Place[1] = Place[0] + borderLow * scale * fit;
        Place[2] = Place[3] - borderHigh * scale * fit;
        const float parts[4] = { 0, borderLow, drawing - borderHigh, drawing };
        for (int i = 0; i < 4; ++i)
            Part[i] = flip ? drawing - parts[i] : parts[i];
    }

    // Into pixels, with the widget's edges on whole ones.
    void Snap(float origin, float way, bool hasBorder)
    {
        const float low = origin + way * From, high = origin + way * (From + Size);
        const float first = std::round(low);
        const float last = hasBorder ? std::round(high) : first + std::round(high - low);
        if (hasBorder) {
            const float shifts[4] = { first - low, first - low, last - high, last - high };
            for (int i = 0; i < 4; ++i)
                Place[i] = origin + way * Place[i] + shifts[i];
        } else {
            const float start = origin + way * Place[0], size = way * (Place[3] - Place[0]);
            Place[0] = std::round(start);
            Place[3] = Place[0] + (std::abs(size) > 4 ? std::round(size) : size);
            Place[1] = Place[0];
            Place[2] = Place[3];
        }
        From = first;
        Size = last - first;
    }

    // Leaves the part between two shares of the widget.
    void Cut(float low, float high)
    {
        const float from = From + Size * low, to = From + Size * high;
        const SpriteAxis whole = *this;
        for (int i = 0; i < 4; ++i) {
            const float place = Size >= 0 ? std::clamp(Place[i], from, to) : std::clamp(Place[i], to, from);
            Part[i] = whole.PartAt(place);
            Place[i] = place;
        }
    }

    float PartAt(float place) const
    {
        for (int i = 0; i < 3; ++i) {
            const float span = Place[i + 1] - Place[i], share = span == 0 ? -1 : (place - Place[i]) / span;
            if (share >= 0 && share <= 1)
                return Part[i] + (Part[i + 1] - Part[i]) * share;
        }
        return (place < Place[0]) == (Place[0] < Place[3]) ? Part[0] : Part[3];
    }
};

struct SpriteGrid {
    SpriteAxis X, Y;
    Vector2 Origin, Right, Up; // from places to pixels
    Vector2 PartStart, PartScale; // from the drawing's pixels, y down, to the texture's 0 to 1
    float Height; // of the drawing

    void Put(Vertex& vertex, float x, float y, float partX, float partY, uint32_t tint) const
    {
        vertex = { Origin.X + Right.X * x + Up.X * y, Origin.Y + Right.Y * x + Up.Y * y,
            PartStart.X + partX * PartScale.X, PartStart.Y + (Height - partY) * PartScale.Y, tint, X.Inside(x),
            Y.Inside(y) };
    }
};

void Sprite::Paint(Brush& brush) const
{
    const Atlas::Entry* entry = Entry();
    const Texture* texture = entry ? _atlas->Picture() : nullptr;
    if (!texture || _amount <= 0)
        return;

    SpriteGrid grid;
    const Rectangle area = LocalArea();
    const Atlas::Sides &padding = entry->Padding, &border = entry->Border;
    const float pixelSize = _atlas->PixelSize();
    const bool mirrored = _flip == Flip::Horizontally || _flip == Flip::Both;
    const bool upsideDown = _flip == Flip::Vertically || _flip == Flip::Both;
    grid.X.Lay(area.X + _offset.X, area.Width, pixelSize, padding.Left, padding.Right, border.Left, border.Right,
        entry->Width, mirrored);
    grid.Y.Lay(area.Y + _offset.Y, area.Height, pixelSize, padding.Bottom, padding.Top, border.Bottom, border.Top,
        entry->Height, upsideDown);
    grid.Height = entry->Height;
    grid.PartScale = { 1 / float(texture->Width()), 1 / float(texture->Height()) };
    grid.PartStart = { entry->X * grid.PartScale.X, entry->Y * grid.PartScale.Y };
    const bool stretchesX = border.Left + border.Right > 0, stretchesY = border.Top + border.Bottom > 0;
    if (brush.IsUpright()) {
        grid.X.Snap(brush.Origin.X, brush.Right.X, stretchesX);
        grid.Y.Snap(brush.Origin.Y, brush.Up.Y, stretchesY);
        grid.Origin = {};
        grid.Right = { 1, 0 };
        grid.Up = { 0, 1 };
    } else {
        grid.Origin = brush.Origin;
        grid.Right = brush.Right;
        grid.Up = brush.Up;
    }

    const DrawState state = brush.State(texture);
    const uint32_t tint = brush.Tint(_colour);
    switch (_fill) {
    case SpriteFill::Whole:
        break;
    case SpriteFill::FromLeft:
        grid.X.Cut(0, _amount);
        break;
    case SpriteFill::FromRight:
        grid.X.Cut(1 - _amount, 1);
        break;
    case SpriteFill::FromBottom:
        grid.Y.Cut(0, _amount);
        break;
    case SpriteFill::FromTop:
        grid.Y.Cut(1 - _amount, 1);
        break;
    case SpriteFill::UpToTwelve:
    case SpriteFill::FromTwelve:
        if (_amount < 1)
            return PaintRing(brush, grid, state, tint);
    }

    for (int row = stretchesY ? 0 : 1, rowEnd = stretchesY ? 3 : 2; row < rowEnd; ++row) {
        const int low = stretchesY ? row : 0, high = stretchesY ? row + 1 : 3;
        for (int column = stretchesX ? 0 : 1, columnEnd = stretchesX ? 3 : 2; column < columnEnd; ++column) {
            const int left = stretchesX ? column : 0, right = stretchesX ? column + 1 : 3;
            const float x0 = grid.X.Place[left], x1 = grid.X.Place[right];
            const float y0 = grid.Y.Place[low], y1 = grid.Y.Place[high];
            if (x0 == x1 || y0 == y1)
                continue;
            Vertex* quad = brush.Target.Quads(state);
            grid.Put(quad[0], x0, y0, grid.X.Part[left], grid.Y.Part[low], tint);
            grid.Put(quad[1], x0, y1, grid.X.Part[left], grid.Y.Part[high], tint);
            grid.Put(quad[2], x1, y1, grid.X.Part[right], grid.Y.Part[high], tint);
            grid.Put(quad[3], x1, y0, grid.X.Part[right], grid.Y.Part[low], tint);
        }
    }
}

// A fan round the middle; a corner of the square stands at each odd eighth of the turn.
void Sprite::PaintRing(Brush& brush, const SpriteGrid& grid, const DrawState& state, uint32_t tint) const
{
    const float begin = _fill == SpriteFill::UpToTwelve ? 1 - _amount : 0, end = begin + _amount;
    const float halfX = (grid.X.Place[3] - grid.X.Place[0]) / 2, halfY = (grid.Y.Place[3] - grid.Y.Place[0]) / 2;
    const float midX = grid.X.Place[0] + halfX, midY = grid.Y.Place[0] + halfY;
    const auto put = [&](Vertex& vertex, float turn) {
        const float angle = turn * 2 * std::numbers::pi_v<float>;
        const float x = std::sin(angle), y = std::cos(angle), reach = std::max(std::abs(x), std::abs(y));
        const float placeX = midX + x / reach * halfX, placeY = midY + y / reach * halfY;
        grid.Put(vertex, placeX, placeY, grid.X.PartAt(placeX), grid.Y.PartAt(placeY), tint);
    };
    for (float from = begin; from < end;) {
        const float corner = (std::floor(from * 4 + 0.5f + 1e-4f) + 0.5f) / 4;
        const float to = std::min(corner, end);
        Vertex* quad = brush.Target.Quads(state);
        grid.Put(quad[0], midX, midY, grid.X.PartAt(midX), grid.Y.PartAt(midY), tint);
        put(quad[1], from);
        put(quad[2], to);
        quad[3] = quad[2];
        from = to;
    }
}
