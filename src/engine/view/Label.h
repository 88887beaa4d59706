#pragma once
#include <string>
#include <vector>

#include "engine/view/Font.h"
#include "engine/view/TextLayout.h"
#include "engine/view/Widget.h"

enum class Align { Left, Center, Right };

// What happens to a text that is larger than its label.
enum class Overflow {
    Shrink, // lines about equally long; smaller letters, down to what can still be read; then it ends in "…"
    Clip, // cut off at the label's edges
    Grow, // lines are broken, and the label's height follows
};

// A text. It is literal unless its object file says that it has markup. Unless it has another depth, it lies above the
// sprites of its panel: few draws suffice for all of them, and then for all texts.
class Label : public Widget {
public:
    static void Describe(ComponentInfo& info);
    Label();

    // Reads back exactly as set, also where less of it is shown.
    void SetText(std::string text);
    const std::string& Text() const { return _text; }

    void SetFont(const Asset<Font>& font);
    // The built-in one unless set.
    const Asset<Font>& GetFont() const;
    bool HasBitmapFont() const { return _font && _font->IsBitmap(); }
    void SetFontSize(float size);
    float LineHeight() const { return _lineHeight * _fontSize; } // interface units

    // Of the text as it is now, in whole units: a label exactly this wide shows it on the same lines.
    Vector2 PrintedSize() const;
    // The same text with "\n" at each place where this label would break it.
    std::string Wrap(const std::string& text) const;

    // For carets: where the letter at a place in the text begins (its baseline), and which is nearest to a point.
    Vector2 PlaceOf(size_t letter) const;
    size_t LetterAt(Vector2 point) const;
    // Shifts the text sideways within the label, for a field that shows a part of a long line.
    void SetTextShift(float shift);
    float TextShift() const { return _textShift; }
    // In a text of one line: the letters between two places.
    void Underline(size_t from, size_t end);
    // The letters before a place, in a colour of their own.
    void TintStart(size_t end, Colour colour);

    void Paint(Brush& brush) const override;

protected:
    void Measure() const override;

private:
    const TextLayout& Layout() const;
    void MakeLayout() const;
    Vector2 LineStart(const TextLayout& layout, const TextLayout::Line& line) const;
    void PaintGlyphs(Brush& brush, const TextLayout& layout, float outline) const;

    std::string _text;
    Asset<Font> _font;
    float _fontSize = 21.3f; // interface units an em
    Align _align = Align::Center;
    Overflow _overflow = Overflow::Shrink;
    bool _wraps = false;
    bool _markup = false;
    float _lineHeight = 1.2f; // em
    float _textShift = 0;
    size_t _underlineFrom = 0, _underlineEnd = 0;
    size_t _tintEnd = 0;
    Colour _tint;
    float _outline = 0; // interface units
    Colour _outlineColour = Colour::Hex(0x0A1018);
    Colour _bottomColour { 1, 1, 1, 0 }; // without an alpha: the same as the top's

    mutable TextLayout _layout;
    mutable int _layoutWidth = -1, _layoutHeight = -1; // that the layout was made for
    mutable int _grownHeight = 0;
    mutable uint32_t _layoutFonts = 0;
    mutable float _glyphPixels = 0, _lastPixels = 0; // sizes that letters were made for, and last shown in
};
