#pragma once
#include "engine/view/Colours.h"
#include "engine/view/Rect.h"

class Brush;
class Panel;

// A rectangle that may draw something. This plain one draws nothing, but has a size and can carry a touch box.
// It belongs to the nearest panel above it.
class Widget : public Rect {
public:
    static void Describe(ComponentInfo& info);

    // Its alpha is the widget's.
    Colour GetColour() const { return _colour.WithAlpha(_alpha); }
    void SetColour(Colour colour);
    void SetSize(int width, int height) override;

    // The size that its picture asks for. A plain widget has none and stays as it is.
    virtual Vector2 NaturalSize() const { return { float(Width()), float(Height()) }; }
    void TakeNaturalSize();

    // Writes its quads; called when a picture is made, with everything above it already worked out.
    virtual void Paint(Brush& brush) const { }

protected:
    // A picture whose file leaves out a side takes it from its natural size.
    void MeasureFrom(Vector2 natural) const;
    // In files a colour without an alpha of its own leaves the widget's.
    void ReadColour(Colour colour);

    Colour _colour;
    bool _heightFollowsWidth = false; // keeps the shape when the width is changed

private:
    friend class View;
    // How the last picture showed it: place of its origin, and pixels to a unit.
    struct {
        uint32_t Picture = 0;
        Vector2 Origin, Scale;
    } _painted;
    float _shape = 0; // height for each unit of width, since the height was set; 0: not asked for yet
};
