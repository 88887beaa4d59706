/*
 * Lays out text in a widget's area and paints it as quads from the shared letter texture. The
 * layout is made when it is asked for: Layout() keeps the last one until the size or the fonts
 * change or a setter puts _layoutWidth to -1, and measuring, caret places and painting go through
 * it. Glyph places and line widths are in ems, so they are multiplied by the layout's size, which
 * may be smaller than the font size when the text had to shrink. For painting, PaintGlyphs walks
 * the lines and colour marks and hands each glyph to a GlyphPen.
 */
#include "engine/view/Label.h"

#include "engine/core/App.h"
#include "engine/core/ComponentInfo.h"
#include "engine/view/Brush.h"
#include "engine/view/GlyphTexture.h"

// Nothing smaller can be read on a phone: 20 points of the design.
static constexpr float kLeastSize = 17.75f;

void Label::Describe(ComponentInfo& info)
{
    Widget::Describe(info);
    info.Field("text", &Label::_text);
    info.Field("font", &Label::_font);
    info.Field("size", &Label::_fontSize);
    info.Field("align", &Label::_align);
    info.Field("overflow", &Label::_overflow);
    info.Field("wraps", &Label::_wraps);
    info.Field("markup", &Label::_markup);
    info.Field("lineHeight", &Label::_lineHeight);
    info.Field("outline", &Label::_outline);
    info.Field("outlineColour", &Label::_outlineColour);
    info.Field("bottomColour", &Label::_bottomColour);
}

Label::Label() { _depth = 10; }

void Label::SetText(std::string text)
{
    if (_text == text)
        return;
    _text = std::move(text);
    _layoutWidth = -1;
    App::Changed();
}

void Label::SetFont(const Asset<Font>& font)
{
    if (_font == font)
        return;
    _font = font;
    _layoutWidth = -1;
    App::Changed();
}

// Even the shared font may be missing. MakeLayout then leaves no lines and no glyphs, which is why
// LineStart and PaintGlyphs can use the font unasked.
const Asset<Font>& Label::GetFont() const
{
    if (_font)
        return _font;
    GlyphTexture& glyphs = GlyphTexture::Get();
    if (!glyphs.BuiltInFont)
        glyphs.BuiltInFont = Font::BuiltIn();
    return glyphs.BuiltInFont;
}

void Label::SetFontSize(float size)
{
    if (_fontSize == size)
        return;
    _fontSize = size;
    _layoutWidth = -1;
    App::Changed();
}

// The shift is added in LineStart, so the lines stay as they are.
void Label::SetTextShift(float shift)
{
    if (_textShift == shift)
        return;
    _textShift = shift;
    App::Changed();
}

void Label::Underline(size_t from, size_t end)
{
    if (_underlineFrom == from && _underlineEnd == end)
        return;
    _underlineFrom = from;
    _underlineEnd = end;
    App::Changed();
}

// The tint lives among the layout's marks, so unlike the underline, which is worked out while
// painting, it needs a new layout.
void Label::TintStart(size_t end, Colour colour)
{
    _tintEnd = end;
    _tint = colour;
    _layoutWidth = -1;
    App::Changed();
}

const TextLayout& Label::Layout() const
{
    // The base class is named on purpose: a growing label's own Measure calls Layout, and the two
    // would call each other without end.
    Widget::Measure();
    // A growing label's height comes out of the layout, so it is no reason to make a new one.
    if (_layoutWidth == _width && (_overflow == Overflow::Grow || _layoutHeight == _height)
        && _layoutFonts == Font::Stamp())
        return _layout;
    _layoutWidth = _width;
    _layoutHeight = _height;
    _layoutFonts = Font::Stamp();
    MakeLayout();
    _layout.PutInOrder();
    return _layout;
}

void Label::MakeLayout() const
{
    _layout.Glyphs.clear();
    _layout.Lines.clear();
    _layout.Marks.clear();
    // The second mark has no colour, which gives the label's own colour back from _tintEnd on.
    if (_tintEnd > 0)
        _layout.Marks = { { 0, true, false, _tint }, { _tintEnd, false, false, {} } };
    _layout.Size = _fontSize;
    const Asset<Font>& font = GetFont();
    if (!font)
        return;
    std::string plain;
    if (_markup)
        plain = _layout.ReadMarkup(_text);
    // From here on letters are counted in the text without its markup.
    const std::string& text = _markup ? plain : _text;
    const auto width = float(_width), height = float(_height);
    const bool grows = _overflow == Overflow::Grow, wraps = _wraps || grows;
    // The width is handed over in ems, 300 at size 20 being 15, and 0 means no wrapping. The size
    // is read at each call, so a new size needs just another lay().
    const auto lay = [&] { _layout.Make(*font, text, wraps ? width / _layout.Size : 0); };
    lay();
    if (grows) {
        // Three lines of 1.2 at size 20 take 72. The small deduction keeps a rounding error such
        // as 72.00001 from making it 73.
        _grownHeight = int(std::ceil(float(_layout.Lines.size()) * _lineHeight * _fontSize - 0.01f));
        return;
    }
    if (_overflow != Overflow::Shrink)
        return;

    // Above 1 it is too wide. The hundredth forgives rounding and keeps a width of 0 from dividing
    // by zero.
    const auto tooWide = [&] { return _layout.Width() * _layout.Size / (width + 0.01f); };
    // A height of 100 with lines of 24 gives 4.17, so 4 lines. The 0.05 lets in a last line that
    // lacks up to a twentieth: 95 still holds 4. There is at least one, which the index of the
    // last line below relies on.
    const auto linesThatFit = [&] {
        return std::max(size_t(height / (_lineHeight * _layout.Size) + 0.05f), size_t(1));
    };
    // A label set in smaller letters than that keeps its size, as shrinking must not enlarge it.
    const float least = std::min(_fontSize, kLeastSize);
    // Without wrapping, the width in ems is the same at any size, so one division does it and no
    // new layout is needed. Size 40 with a text 1.5 times too wide gives 26.67, rounded down to an
    // eighth: 26.625.
    if (!wraps && tooWide() > 1)
        _layout.Size = std::max(std::floor(_fontSize / tooWide() * 8) / 8, least);
    // With wrapping, each size breaks the lines differently, so the sizes are tried one by one in
    // half steps.
    while (wraps && _layout.Size > least
        && (tooWide() > 1 || _layout.CutsWords || _layout.Lines.size() > linesThatFit())) {
        _layout.Size = std::max(_layout.Size - 0.5f, least);
        lay();
    }
    if (wraps && _layout.Lines.size() <= linesThatFit())
        _layout.Balance(*font, text, width / _layout.Size);
    // Above the least size the text fits already; shortening is the last resort.
    if (_layout.Size > least)
        return;
    if (wraps && _layout.Lines.size() > linesThatFit()) {
        // The reference outlives the resize, which just drops lines behind it.
        TextLayout::Line& last = _layout.Lines[linesThatFit() - 1];
        _layout.Lines.resize(linesThatFit());
        _layout.Shorten(*font, last, width / _layout.Size);
    }
    for (TextLayout::Line& line : _layout.Lines) {
        if (line.Width * _layout.Size > width + 0.01f)
            _layout.Shorten(*font, line, width / _layout.Size);
    }
}

void Label::Measure() const
{
    // The base class has set the width by the time Layout returns, and the height is then replaced
    // by that of the text.
    if (_overflow == Overflow::Grow) {
        Layout();
        _height = _grownHeight;
    } else {
        Widget::Measure();
    }
}

Vector2 Label::PrintedSize() const
{
    const TextLayout& layout = Layout();
    if (_text.empty())
        return {};
    const auto whole = [](float size) { return std::ceil(size - 0.001f); };
    return { whole(layout.Width() * layout.Size), whole(float(layout.Lines.size()) * _lineHeight * layout.Size) };
}

std::string Label::Wrap(const std::string& text) const
{
    const Asset<Font>& font = GetFont();
    if (!font)
        return text;
    // A layout of its own, at the full font size, leaves the label's cached one alone.
    TextLayout layout;
    layout.Make(*font, text, float(Width()) / _fontSize);
    std::string wrapped;
    for (const TextLayout::Line& line : layout.Lines) {
        std::string_view part = std::string_view(text).substr(line.FirstLetter, line.EndLetter - line.FirstLetter);
        if (&line != &layout.Lines.back()) {
            // The line break takes the place of the spaces there. The last line keeps its own.
            while (part.ends_with(' '))
                part.remove_suffix(1);
            wrapped.append(part).push_back('\n');
        } else {
            wrapped.append(part);
        }
    }
    return wrapped;
}

// The baseline's beginning. A text begins where its label's origin is: at the top, in the middle or at the bottom.
Vector2 Label::LineStart(const TextLayout& layout, const TextLayout::Line& line) const
{
    const Rectangle area = LocalArea();
    const float lineHeight = _lineHeight * layout.Size, block = lineHeight * float(layout.Lines.size());
    // Pivots come in rows of three: the row 0, 1 or 2 puts none, half or all of the spare height
    // above the text. With 100 of height and 60 of text that is 0, 20 or 40.
    const float above = float(int(_pivot) / 3) / 2 * (area.Height - block);
    // Found from its address, so the line must be an element of this layout and not a copy.
    const auto index = float(&line - layout.Lines.data());
    const float middle = area.Y + area.Height - above - (index + 0.5f) * lineHeight;
    const float free = area.Width - line.Width * layout.Size;
    // The alignment shares out the spare width in the same way; it is negative when the text is
    // too wide, and a centred line then sticks out on both sides. The baseline lies half a capital
    // below the line's middle, so capitals look centred.
    return { area.X + free * float(int(_align)) / 2 + _textShift, middle - GetFont()->CapHeight() / 2 * layout.Size };
}

// Where a caret stands on either side of a letter.
static float Before(const Glyph& glyph) { return glyph.X + (glyph.Level % 2 ? glyph.Advance : 0); }
// Odd levels run from right to left, so the caret after such a letter stands at its left edge.
static float After(const Glyph& glyph) { return glyph.X + (glyph.Level % 2 ? 0 : glyph.Advance); }

Vector2 Label::PlaceOf(size_t letter) const
{
    const TextLayout& layout = Layout();
    for (const TextLayout::Line& line : layout.Lines) {
        // A letter at a break belongs to the line that begins with it: with lines of 0 to 5 and 5
        // to 9, letter 5 stands at the start of the second. If the second begins at 6, letter 5
        // stays at the end of the first.
        if (letter > line.EndLetter
            || (letter == line.EndLetter && &line != &layout.Lines.back() && (&line)[1].FirstLetter == letter))
            continue;
        float x = line.Width;
        for (size_t i = line.FirstGlyph; i < line.EndGlyph; ++i) {
            // A letter without a glyph of its own gets the place before the next glyph.
            if (layout.Glyphs[i].Letter >= letter) {
                x = Before(layout.Glyphs[i]);
                break;
            }
            x = After(layout.Glyphs[i]);
        }
        return LineStart(layout, line) + Vector2 { x * layout.Size, 0 };
    }
    return {};
}

size_t Label::LetterAt(Vector2 point) const
{
    const TextLayout& layout = Layout();
    const TextLayout::Line* nearest = nullptr;
    for (const TextLayout::Line& line : layout.Lines) {
        // Tops go down from line to line, so the last one still above the point wins. A point
        // above the text gets the first line, one below it the last.
        const float top = LineStart(layout, line).Y + layout.Size;
        if (!nearest || point.Y < top)
            nearest = &line;
    }
    if (!nearest)
        return 0;
    const float x = (point.X - LineStart(layout, *nearest).X) / layout.Size;
    size_t found = nearest->EndLetter;
    float least = INFINITY;
    const auto ask = [&](float place, size_t letter) {
        if (std::abs(x - place) < least) {
            least = std::abs(x - place);
            found = letter;
        }
    };
    for (size_t i = nearest->FirstGlyph; i < nearest->EndGlyph; ++i) {
        const Glyph& glyph = layout.Glyphs[i];
        ask(Before(glyph), glyph.Letter);
        // The line's last glyph also offers its far side, which stands for the line's end.
        if (i + 1 == nearest->EndGlyph)
            ask(After(glyph), nearest->EndLetter);
    }
    return found;
}

void Label::Paint(Brush& brush) const
{
    const TextLayout& layout = Layout();
    const float pixels = layout.Size * brush.Scale();
    if (layout.Glyphs.empty() || pixels < 0.5f)
        return;
    // While it grows or shrinks, the letters of its last resting size are stretched.
    if (_glyphPixels == 0 || pixels == _lastPixels)
        _glyphPixels = pixels;
    else if (pixels != _glyphPixels)
        brush.NeedsAnother = true;
    // PaintGlyphs reads this, so it is set first. If the size goes from 20 over 22 and 26 to 30
    // pixels, the letters made at 20 are stretched until 30 comes a second time; then they are
    // made at 30.
    _lastPixels = pixels;

    // Goes first, so that the letters lie on top of it, also on their neighbours' outlines.
    if (_outline > 0)
        PaintGlyphs(brush, layout, _outline * _glyphPixels / layout.Size);
    PaintGlyphs(brush, layout, 0);
}

namespace {
// Writes the quads of one line after the other. Places are pixels from the line's beginning.
struct GlyphPen {
    Brush& To;
    DrawState State;
    float Pixels, MadePixels; // an em as it is shown, and as the letters were made
    float Outline; // around each letter, in pixels; the letters themselves without one
    float Units; // that a pixel takes in the label's space
    float Capitals; // their height
    bool IsSharp; // on whole pixels
    GlyphTexture& Glyphs = GlyphTexture::Get();
    uint32_t Top = 0, Bottom = 0; // colours of the letters' ends
    Vector2 Start, Origin; // of the line, in the label's space and in pixels

    void SetColour(Colour top, Colour bottom)
    {
        Top = To.Tint(top);
        Bottom = To.Tint(bottom);
    }

    void Begin(Vector2 start)
    {
        Start = start;
        Origin = To.ToPixels(start.X, start.Y);
        // Just the height is rounded here: Put places each letter sideways in quarters of a pixel.
        if (IsSharp)
            Origin.Y = ToWholePixel(Origin.Y);
    }

    void Put(const Glyph& glyph)
    {
        const float stretch = Pixels / MadePixels;
        float x = glyph.X * Pixels;
        int quarters = 0;
        if (IsSharp && stretch == 1) {
            // A letter due at pixel 15.75 has its quad begin at 15 and uses the picture made for 3
            // quarters. Quads on whole pixels keep the letters crisp, and the quarters keep their
            // spacing even.
            const float place = ToWholePixel((Origin.X + x) * 4) / 4;
            quarters = int((place - std::floor(place)) * 4);
            x = std::floor(place) - Origin.X;
        }
        const GlyphTexture::Slot& slot = Glyphs.Find(*glyph.From, glyph.Id, MadePixels, quarters, Outline);
        if (slot.Width > 0) {
            const float left = x + slot.Left * stretch, high = glyph.Y * Pixels + slot.Top * stretch;
            PutQuad(left, high - slot.Height * stretch, left + slot.Width * stretch, high, slot);
        }
    }

    void PutLine(float from, float end, float height)
    {
        const Vector2 white = Glyphs.White();
        const float thickness = std::max(ToWholePixel(Pixels / 12), 1.0f);
        // All corners take the same white spot, so the tint alone shows.
        PutQuad(from, height, end, height + thickness, { 0, 0, 0, 0, white.X, white.Y, white.X, white.Y });
    }

private:
    // At a height above the baseline.
    uint32_t TintAt(float height) const
    {
        if (Top == Bottom)
            return Top;
        // 0 at the baseline and 1 at the top of the capitals; what reaches beyond keeps the end's
        // colour.
        const float share = std::clamp(height / Capitals, 0.0f, 1.0f);
        uint32_t mixed = 0;
        // The four channels are mixed byte by byte: 100 below and 200 above give 125 at a quarter
        // of the height.
        for (int shift = 0; shift < 32; shift += 8)
            mixed |= uint32_t(Lerp(float(Bottom >> shift & 255), float(Top >> shift & 255), share) + 0.5f) << shift;
        return mixed;
    }

    void PutQuad(float left, float low, float right, float high, const GlyphTexture::Slot& slot)
    {
        Vertex* quad = To.Target.Quads(State);
        for (int corner = 0; corner < 4; ++corner) {
            const bool isRight = corner >= 2, isTop = corner == 1 || corner == 2;
            const float x = isRight ? right : left, y = isTop ? high : low;
            const Vector2 place =
                IsSharp ? Origin + Vector2 { x, y } : To.ToPixels(Start.X + x * Units, Start.Y + y * Units);
            // A coloured letter isn't tinted. It takes the tint's highest byte in all four
            // channels, 0x80 becoming 0x80808080, so its own colours are scaled alike.
            const uint32_t tint = slot.IsColoured ? (Top >> 24) * 0x01010101 : TintAt(y);
            quad[corner] = { place.X, place.Y, isRight ? slot.U1 : slot.U0, isTop ? slot.V0 : slot.V1, tint, 0, 0 };
        }
    }
};
} // namespace

// Rounded outwards, so pixels that the area covers in part are still painted. The corners keep
// their roles just for an upright brush, which the caller checks.
static PixelBox OnScreen(const Rectangle& area, const Brush& brush)
{
    const Vector2 low = brush.ToPixels(area.X, area.Y),
                  high = brush.ToPixels(area.X + area.Width, area.Y + area.Height);
    return { int(std::floor(low.X)), int(std::floor(low.Y)), int(std::ceil(high.X)), int(std::ceil(high.Y)) };
}

void Label::PaintGlyphs(Brush& brush, const TextLayout& layout, float outline) const
{
    const bool isUpright = brush.IsUpright() && brush.Right.X > 0 && brush.Up.Y > 0;
    GlyphPen pen { brush, brush.State(GlyphTexture::Get().Picture()), _lastPixels, _glyphPixels, outline,
        layout.Size / _lastPixels, GetFont()->CapHeight() * _lastPixels, isUpright && brush.IsSharp() };
    if (_overflow == Overflow::Clip && isUpright)
        pen.State.Clip = pen.State.Clip.And(OnScreen(LocalArea(), brush));

    const bool isOutline = outline > 0;
    const auto takeColour = [&](const TextLayout::Mark* mark) {
        if (isOutline)
            pen.SetColour(_outlineColour, _outlineColour);
        else if (mark && mark->HasColour)
            pen.SetColour(mark->Tint, mark->Tint);
        else
            pen.SetColour(_colour, _bottomColour.A > 0 ? _bottomColour : _colour);
    };
    const TextLayout::Mark* mark = nullptr;
    takeColour(mark);
    // Runs on through all lines without going back, so the marks must be sorted by their first
    // letter. The current mark also carries over into the next line.
    auto nextMark = layout.Marks.begin();
    for (const TextLayout::Line& line : layout.Lines) {
        pen.Begin(LineStart(layout, line));
        float markedFrom = 0;
        // Strikes through the stretch since the last change. It is called at each new mark and at
        // each line's end, because one stroke can't span two lines.
        const auto endMark = [&](float end) {
            if (mark && mark->IsStruck && !isOutline && end > markedFrom)
                pen.PutLine(markedFrom, end, pen.Capitals * 0.42f);
            markedFrom = end;
        };
        for (size_t i = line.FirstGlyph; i < line.EndGlyph; ++i) {
            const Glyph& glyph = layout.Glyphs[i];
            for (; nextMark != layout.Marks.end() && nextMark->FromLetter <= glyph.Letter; ++nextMark) {
                endMark(glyph.X * pen.Pixels);
                mark = &*nextMark;
                takeColour(mark);
            }
            pen.Put(glyph);
        }
        endMark(line.Width * pen.Pixels);
        if (_underlineEnd > _underlineFrom && !isOutline) {
            // PlaceOf answers in the label's space, and the pen wants pixels from the line's
            // beginning, hence the division by Units.
            const float from = PlaceOf(_underlineFrom).X - pen.Start.X, end = PlaceOf(_underlineEnd).X - pen.Start.X;
            pen.PutLine(from / pen.Units, end / pen.Units, ToWholePixel(pen.Capitals * -0.3f));
        }
    }
}
