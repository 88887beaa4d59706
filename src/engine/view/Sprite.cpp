/*
 * Paints a picture from an atlas as one quad, as up to nine around a stretched middle, or as a fan
 * for ring fills. Setters go through Change, which drops the kept layout, and the atlas entry is
 * looked up when it is next needed. Paint sends whole sprites without a border to PaintPlain,
 * which keeps its numbers between frames. For the others it lays out each axis, snaps it to pixels
 * if the brush is sharp, and cuts it to the fill, in this order.
 */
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

template <class T> bool Sprite::Change(T& field, const T& value)
{
    if (field == value)
        return false;
    field = value;
    // Makes PaintPlain work out its numbers again, since offset and flip are not among the things
    // it compares.
    _plain.Width = -1;
    App::Changed();
    return true;
}

void Sprite::SetAtlas(const Asset<ObjectTemplate>& file)
{
    if (Change(_atlasFile, file)) {
        _atlas = Atlas::Of(file);
        // The old entry points into the old atlas, so it must not be used again.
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
// Clamped before the comparison, so 1.5 on a full sprite changes nothing.
void Sprite::SetFillAmount(float amount) { Change(_amount, std::clamp(amount, 0.0f, 1.0f)); }

const Atlas::Entry* Sprite::Entry() const
{
    // A failed search is remembered too, so an unknown name isn't looked for at each call. Waiting
    // until here lets atlas and name come in any order.
    if (!std::exchange(_entryKnown, true))
        _entry = _atlas ? _atlas->Find(_sprite) : nullptr;
    return _atlasFile ? _entry : nullptr;
}

void Sprite::Measure() const
{
    Widget::Measure();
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
    float Part[4]; // of the drawing, in its pixels
    // After Snap these are pixels too, and Size is below zero where the brush's axis runs
    // backwards.
    float From, Size; // the widget itself

    // Paddings, borders and the drawing's own size are in the picture's pixels.
    void Lay(float from, float size, float pixelSize, float paddingLow, float paddingHigh, float borderLow,
        float borderHigh, float drawing, bool flip)
    {
        From = from;
        Size = size;
        // Place still runs from low to high in a flipped picture, so its sides change over here
        // and Part runs backwards.
        if (flip) {
            std::swap(paddingLow, paddingHigh);
            std::swap(borderLow, borderHigh);
        }
        if (borderLow + borderHigh <= 0) {
            // At its own size, which was made whole and even, a picture is drawn pixel for pixel.
            const float own = (drawing + paddingLow + paddingHigh) * pixelSize;
            // A drawing of 100 with paddings 2 and 3, at pixel size 1, is 105 wide. In a widget of
            // 106 it stays 100 wide and is centred with its paddings; in one of 210 it is drawn at
            // scale 2, beginning 4 from the edge.
            const bool isOwn = std::abs(own - size) < 1.6f;
            const float scale = isOwn || own <= 0 ? pixelSize : pixelSize * size / own;
            Place[0] = Place[1] = (isOwn ? from + (size - own) / 2 : from) + paddingLow * scale;
            Place[2] = Place[3] = Place[0] + drawing * scale;
            Part[0] = Part[1] = flip ? drawing : 0;
            Part[2] = Part[3] = drawing - Part[0];
            return;
        }
        Place[0] = from + paddingLow * pixelSize;
        Place[3] = from + size - paddingHigh * pixelSize;
        // A sprite smaller than its border shrinks it.
        const float room = std::max(Place[3] - Place[0], 0.0f), borders = (borderLow + borderHigh) * pixelSize;
        // Two borders of 20 in a room of 30 get the scale 0.75: each takes 15, and nothing is left
        // for the middle.
        const float scale = borders > room ? pixelSize * room / borders : pixelSize;
        Place[1] = Place[0] + borderLow * scale;
        Place[2] = Place[3] - borderHigh * scale;
        // The borders are swapped already. A drawing of 100 with 10 at the left and 20 at the
        // right, flipped, has parts 0, 20, 90, 100 here and 100, 80, 10, 0 below, so its right
        // border shows at the left.
        const float parts[4] = { 0, borderLow, drawing - borderHigh, drawing };
        for (int i = 0; i < 4; ++i)
            Part[i] = flip ? drawing - parts[i] : parts[i];
    }

    // Into pixels, with the widget's edges on whole ones.
    void Snap(float origin, float way, bool hasBorder)
    {
        const float low = origin + way * From, high = origin + way * (From + Size);
        const float first = ToWholePixel(low);
        // Without a border the size is rounded by itself, so it doesn't change by a pixel as the
        // sprite moves.
        const float last = hasBorder ? ToWholePixel(high) : first + ToWholePixel(high - low);
        if (hasBorder) {
            // Each border moves with its own edge and keeps its width; the middle takes up the
            // difference. Edges at 10.3 and 50.6 that go to 10 and 51 make the middle 0.7 wider.
            const float shifts[4] = { first - low, first - low, last - high, last - high };
            for (int i = 0; i < 4; ++i)
                Place[i] = origin + way * Place[i] + shifts[i];
        } else {
            const float start = origin + way * Place[0], size = way * (Place[3] - Place[0]);
            Place[0] = ToWholePixel(start);
            // Thin pictures keep their exact size, as rounding could make them vanish or look much
            // thicker.
            Place[3] = Place[0] + (std::abs(size) > 4 ? ToWholePixel(size) : size);
            Place[1] = Place[0];
            Place[2] = Place[3];
        }
        From = first;
        Size = last - first;
    }

    // Leaves the part between two shares of the widget.
    void Cut(float low, float high)
    {
        // Shares count from the widget's edges, paddings included. In a widget of 100 whose
        // drawing of 80 starts at 10, a cut from 0 to 0.5 leaves places 10 to 50 and parts 0 to
        // 40.
        const float from = From + Size * low, to = From + Size * high;
        // Parts are read from this copy, because the loop changes the places that PartAt searches.
        const SpriteAxis whole = *this;
        for (int i = 0; i < 4; ++i) {
            // std::clamp needs its lower bound first, and on a backward axis that is the other
            // one.
            const float place = Size >= 0 ? std::clamp(Place[i], from, to) : std::clamp(Place[i], to, from);
            Part[i] = whole.PartAt(place);
            Place[i] = place;
        }
    }

    float PartAt(float place) const
    {
        for (int i = 0; i < 3; ++i) {
            // An empty span, as between the equal places of a borderless axis, is passed over
            // rather than divided by.
            const float span = Place[i + 1] - Place[i], share = span == 0 ? -1 : (place - Place[i]) / span;
            if (share >= 0 && share <= 1)
                return Part[i] + (Part[i + 1] - Part[i]) * share;
        }
        // Outside the drawing the nearer end counts, whichever way the places run.
        return (place < Place[0]) == (Place[0] < Place[3]) ? Part[0] : Part[3];
    }
};

struct SpriteGrid {
    const Brush& From;
    bool IsSnapped; // places are pixels already
    SpriteAxis X, Y;
    float PartX, PartY, PartWidth, PartHeight; // from the drawing's pixels to the texture's 0 to 1
    uint32_t Tint;

    // Field by field: this is where a picture's time goes.
    void Put(Vertex& vertex, float x, float y, float partX, float partY) const
    {
        // Snapping uses only Right.X and Up.Y, so it relies on a sharp brush not being turned.
        vertex.X = IsSnapped ? x : From.Origin.X + From.Right.X * x + From.Up.X * y;
        vertex.Y = IsSnapped ? y : From.Origin.Y + From.Right.Y * x + From.Up.Y * y;
        vertex.U = PartX + partX * PartWidth;
        vertex.V = PartY + partY * PartHeight;
        vertex.Tint = Tint;
        vertex.InX = vertex.InY = 0;
    }
};

void Sprite::Paint(Brush& brush) const
{
    const Atlas::Entry* entry = Entry();
    const Texture* texture = entry ? _atlas->Picture() : nullptr;
    if (!texture || _amount <= 0 || Width() == 0 || Height() == 0)
        return; // nor any glow around it

    const Atlas::Sides& border = entry->Border;
    const bool stretchesX = border.Left + border.Right > 0, stretchesY = border.Top + border.Bottom > 0;
    if (_fill == SpriteFill::Whole && !stretchesX && !stretchesY)
        return PaintPlain(brush, *entry, *texture);

    const Rectangle area = LocalArea();
    const Atlas::Sides& padding = entry->Padding;
    const float pixelSize = _atlas->PixelSize();
    // In a texture 256 high, an entry at 32 with height 64 has its bottom at V 0.375; going up by
    // 64 leads to 0.125.
    const float partWidth = 1 / float(texture->Width()), partHeight = 1 / float(texture->Height());
    // Textures count from the top, places from the bottom.
    SpriteGrid grid { brush, brush.IsSharp(), {}, {}, entry->X * partWidth, (entry->Y + entry->Height) * partHeight,
        partWidth, -partHeight, brush.Tint(_colour) };
    grid.X.Lay(area.X + _offset.X, area.Width, pixelSize, padding.Left, padding.Right, border.Left, border.Right,
        entry->Width, _flip == Flip::Horizontally || _flip == Flip::Both);
    grid.Y.Lay(area.Y + _offset.Y, area.Height, pixelSize, padding.Bottom, padding.Top, border.Bottom, border.Top,
        entry->Height, _flip == Flip::Vertically || _flip == Flip::Both);
    if (grid.IsSnapped) {
        // Comes before the cut, whose edge may then stand between pixels and move evenly as the
        // amount grows.
        grid.X.Snap(brush.Origin.X, brush.Right.X, stretchesX);
        grid.Y.Snap(brush.Origin.Y, brush.Up.Y, stretchesY);
    }

    const DrawState state = brush.State(texture);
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
        // A full ring is painted as an ordinary sprite below, borders included.
        if (_amount < 1)
            return PaintRing(brush, grid, state);
    }

    // Without a border the whole sprite is one quad.
    const int columns = stretchesX ? 3 : 1, rows = stretchesY ? 3 : 1;
    for (int row = 0; row < rows; ++row) {
        const int high = stretchesY ? row + 1 : 3;
        for (int column = 0; column < columns; ++column) {
            const int right = stretchesX ? column + 1 : 3;
            const float x0 = grid.X.Place[column], x1 = grid.X.Place[right];
            const float y0 = grid.Y.Place[row], y1 = grid.Y.Place[high];
            // Cells that a cut or a shrunken middle left empty take no quad.
            if (x0 == x1 || y0 == y1)
                continue;
            Vertex* quad = brush.Target.Quads(state);
            grid.Put(quad[0], x0, y0, grid.X.Part[column], grid.Y.Part[row]);
            grid.Put(quad[1], x0, y1, grid.X.Part[column], grid.Y.Part[high]);
            grid.Put(quad[2], x1, y1, grid.X.Part[right], grid.Y.Part[high]);
            grid.Put(quad[3], x1, y0, grid.X.Part[right], grid.Y.Part[row]);
        }
    }
}

void Sprite::PaintPlain(Brush& brush, const Atlas::Entry& entry, const Texture& texture) const
{
    Plain& plain = _plain;
    // What goes through Change has reset the width already; size and pivot are compared because
    // they can change elsewhere.
    if (plain.Width != _width || plain.Height != _height || plain.At != _pivot || _width < 0) {
        const Rectangle area = LocalArea();
        SpriteAxis x, y;
        x.Lay(area.X + _offset.X, area.Width, _atlas->PixelSize(), entry.Padding.Left, entry.Padding.Right, 0, 0,
            entry.Width, _flip == Flip::Horizontally || _flip == Flip::Both);
        y.Lay(area.Y + _offset.Y, area.Height, _atlas->PixelSize(), entry.Padding.Bottom, entry.Padding.Top, 0, 0,
            entry.Height, _flip == Flip::Vertically || _flip == Flip::Both);
        const float width = 1 / float(texture.Width()), height = 1 / float(texture.Height());
        const float bottom = entry.Y + entry.Height;
        // Flipping needs nothing more: U0 and U1, or V0 and V1, have then changed places.
        plain = { _width, _height, _pivot, x.Place[0], y.Place[0], x.Place[3] - x.Place[0], y.Place[3] - y.Place[0],
            (entry.X + x.Part[0]) * width, (bottom - y.Part[0]) * height, (entry.X + x.Part[3]) * width,
            (bottom - y.Part[3]) * height };
    }

    Vector2 from = brush.ToPixels(plain.X, plain.Y);
    Vector2 right = brush.Right * plain.SizeX, up = brush.Up * plain.SizeY;
    if (brush.IsSharp()) {
        // Must round as SpriteAxis::Snap does without a border, or a picture would shift when it
        // gets a fill.
        const auto whole = [](float size) { return std::abs(size) > 4 ? ToWholePixel(size) : size; };
        from = { ToWholePixel(from.X), ToWholePixel(from.Y) };
        right.X = whole(right.X);
        up.Y = whole(up.Y);
    }
    const uint32_t tint = brush.Tint(_colour);
    Vertex* quad = brush.Target.Quads(brush.State(&texture));
    const auto put = [&](Vertex& vertex, float x, float y, float u, float v) {
        vertex.X = x;
        vertex.Y = y;
        vertex.U = u;
        vertex.V = v;
        vertex.Tint = tint;
        vertex.InX = vertex.InY = 0;
    };
    put(quad[0], from.X, from.Y, plain.U0, plain.V0);
    put(quad[1], from.X + up.X, from.Y + up.Y, plain.U0, plain.V1);
    put(quad[2], from.X + up.X + right.X, from.Y + up.Y + right.Y, plain.U1, plain.V1);
    put(quad[3], from.X + right.X, from.Y + right.Y, plain.U1, plain.V0);
}

// A fan round the middle; a corner of the square stands at each odd eighth of the turn.
void Sprite::PaintRing(Brush& brush, const SpriteGrid& grid, const DrawState& state) const
{
    // An amount of 0.25 covers the turn from 0.75 to 1 with UpToTwelve, and from 0 to 0.25 with
    // FromTwelve.
    const float begin = _fill == SpriteFill::UpToTwelve ? 1 - _amount : 0, end = begin + _amount;
    const float halfX = (grid.X.Place[3] - grid.X.Place[0]) / 2, halfY = (grid.Y.Place[3] - grid.Y.Place[0]) / 2;
    const float midX = grid.X.Place[0] + halfX, midY = grid.Y.Place[0] + halfY;
    const auto put = [&](Vertex& vertex, float turn) {
        const float angle = turn * 2 * std::numbers::pi_v<float>;
        // Dividing by the larger one moves the point from the circle out to the square: an eighth
        // of a turn gives 0.71 and 0.71, which become the corner 1, 1.
        const float x = std::sin(angle), y = std::cos(angle), reach = std::max(std::abs(x), std::abs(y));
        const float placeX = midX + x / reach * halfX, placeY = midY + y / reach * halfY;
        grid.Put(vertex, placeX, placeY, grid.X.PartAt(placeX), grid.Y.PartAt(placeY));
    };
    for (float from = begin; from < end;) {
        // The next corner after this turn: from 0 to 0.3 the pieces end at 0.125 and 0.3. The tiny
        // addition keeps a start that lies on a corner from finding the same corner again, which
        // would never end.
        const float corner = (std::floor(from * 4 + 0.5f + 1e-4f) + 0.5f) / 4;
        const float to = std::min(corner, end);
        Vertex* quad = brush.Target.Quads(state);
        grid.Put(quad[0], midX, midY, grid.X.PartAt(midX), grid.Y.PartAt(midY));
        put(quad[1], from);
        put(quad[2], to);
        // Quads are all the target is asked for, so a triangle repeats its last corner.
        quad[3] = quad[2];
        from = to;
    }
}
