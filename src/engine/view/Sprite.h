#pragma once
#include "engine/view/Atlas.h"
#include "engine/view/Widget.h"

struct DrawState;

enum class Flip { Nothing, Horizontally, Vertically, Both };

enum class SpriteFill {
    Whole,
    FromLeft, // a share of the picture, cut off straight
    FromRight,
    FromBottom,
    FromTop,
    UpToTwelve, // a part of a ring, which ends at twelve o'clock and is used up clockwise
    FromTwelve, // a part of a ring, which grows clockwise
};

// A picture out of an atlas. Where the drawing names a border, the border keeps its size and the middle is stretched.
class Sprite : public Widget {
public:
    static void Describe(ComponentInfo& info);
    Sprite() { _width = _height = -1; }

    // Both in any order and at any time. An unknown name shows nothing.
    void SetAtlas(const Asset<ObjectTemplate>& file);
    const Asset<ObjectTemplate>& AtlasFile() const { return _atlasFile; }
    const Atlas* GetAtlas() const { return _atlas; }
    void SetSprite(const std::string& name);
    const std::string& SpriteName() const { return _sprite; }

    void SetFlip(Flip flip);
    // Shifts the picture only.
    void SetOffset(Vector2 offset);
    Vector2 Offset() const { return _offset; }
    void SetFill(SpriteFill fill);
    void SetFillAmount(float amount); // 0 to 1

    Vector2 NaturalSize() const override;
    void Paint(Brush& brush) const override;

protected:
    void Measure() const override;

private:
    // Where a sprite without a border lies in the widget's space and in the texture; kept, because most are such.
    struct Plain {
        int Width = -1, Height = -1; // that it was worked out for
        Pivot At = Pivot::Center;
        float X, Y, SizeX, SizeY;
        float U0, V0, U1, V1;
    };
    template <class T> bool Change(T& field, const T& value);
    const Atlas::Entry* Entry() const;
    void PaintPlain(Brush& brush, const Atlas::Entry& entry, const Texture& texture) const;
    void PaintRing(Brush& brush, const struct SpriteGrid& grid, const DrawState& state) const;

    Asset<ObjectTemplate> _atlasFile;
    const Atlas* _atlas = nullptr; // lives with its file
    std::string _sprite;
    mutable const Atlas::Entry* _entry = nullptr;
    mutable bool _entryKnown = false;
    mutable Plain _plain;
    Flip _flip = Flip::Nothing;
    SpriteFill _fill = SpriteFill::Whole;
    float _amount = 1;
    Vector2 _offset;
};
