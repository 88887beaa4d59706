#pragma once
#include <array>

#include "engine/core/Component.h"
#include "engine/core/Maths.h"

class Panel;

// Where an object's origin lies in its rectangle.
enum class Pivot { TopLeft, Top, TopRight, Left, Center, Right, BottomLeft, Bottom, BottomRight };

// What has a size: a panel or a widget. An object carries one at most, and SceneObject::Rect points to it.
// Measures are right at once, also on inactive objects and before anything was drawn.
class Rect : public Component {
public:
    static void Describe(ComponentInfo& info);

    // Whole interface units; a fraction is cut toward zero before it comes here.
    int Width() const;
    int Height() const;
    void SetWidth(int width) { SetSize(width, Height()); }
    void SetHeight(int height) { SetSize(Width(), height); }
    virtual void SetSize(int width, int height);

    // Multiplies downward: panels, nested panels, widgets, widgets below them.
    float Alpha() const { return _alpha; }
    void SetAlpha(float alpha);
    float EffectiveAlpha() const;
    // A higher one lies on top: widgets within their panel, panels within their camera.
    int Depth() const { return _depth; }
    void SetDepth(int depth);

    Pivot GetPivot() const { return _pivot; }
    // Keeps the rectangle where it is and moves the object.
    void SetPivot(Pivot pivot);
    // Keeps the object and moves the rectangle.
    void SetRawPivot(Pivot pivot);

    // Bottom-left, top-left, top-right, bottom-right.
    std::array<Vector3, 4> LocalCorners() const;
    Rectangle LocalArea() const;
    std::array<Vector3, 4> WorldCorners() const;
    // Places and sizes it in its parent's space.
    void SetRect(float x, float y, float width, float height);

    static Rect* Of(const SceneObject& object);
    virtual const Panel* AsPanel() const { return nullptr; }

protected:
    void OnCreated() override;
    void OnDestroyed() override;
    // Brings the size up to date where it depends on something else, such as a label's text.
    virtual void Measure() const;

    mutable int _width = 100, _height = 100; // below 0: not measured yet
    float _alpha = 1;
    int _depth = 0;
    Pivot _pivot = Pivot::Center;

private:
    friend class View;
    void ReadMargins(Vector2 margins);
    const Rect* Above() const;

    // In files: as wide as what it lies on, less so much at the left and at the right. It stays right when that
    // changes; the object itself isn't moved sideways.
    Vector2 _margins;
    bool _hasMargins = false;
    int _shown = -1; // place in the view's list
};

// Of all widgets below an object, itself included: in world space, or relative to another object.
Box WidgetBounds(const SceneObject& object, const SceneObject* relativeTo = nullptr, bool withInactive = false);
