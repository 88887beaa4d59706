#pragma once
#include "engine/view/Rect.h"

class Brush;
class Panel;

// A rectangle that may draw something. This plain one draws nothing, but has a size and can carry a touch box.
// It belongs to the nearest panel above it.
class Widget : public Rect {
public:
    static void Describe(ComponentInfo& info);

    Colour GetColour() const { return _colour; }
    void SetColour(Colour colour); // its alpha is the widget's
    void SetSize(int width, int height) override;

    // The size that its picture asks for. A plain widget has none and stays as it is.
    virtual Vector2 NaturalSize() const { return { float(Width()), float(Height()) }; }
    void TakeNaturalSize();

    Panel* GetPanel() const;

    // Writes its quads; called when a picture is made, with everything above it already worked out.
    virtual void Paint(Brush& brush) const { }

protected:
    Colour _colour;
    bool _heightFollowsWidth = false; // keeps the shape when only the width is changed
};
