#pragma once
#include <optional>

#include "engine/core/Component.h"
#include "engine/core/Maths.h"

struct Ray;

// Where its object can be touched. An object may have several; without one, touches pass through it.
// It counts while it can be seen: its object active, the widget there enabled and not transparent, the point unclipped.
class TouchBox : public Component {
public:
    static void Describe(ComponentInfo& info);

    // In the object's space. Until a size is set, the box is the object's own rectangle with the margin around it.
    Vector3 Centre() const;
    Vector3 Size() const;
    void SetCentre(Vector3 centre);
    void SetSize(Vector3 size);

    // By Clock::RealTime; what merely lay over it doesn't count.
    double TouchableSince() const;
    // A tap too many costs nothing here, as on the X of most pop-ups: whoever closes one after the other waits less.
    bool IsHarmless() const { return _isHarmless; }

    // Where the ray meets it, in the world.
    std::optional<Vector3> Meet(const Ray& ray) const;

    // The topmost box at a point of the screen.
    struct Hit {
        TouchBox* Box = nullptr;
        Vector3 Point;
    };
    static Hit At(Vector2 pixel);

private:
    void OnEnabled() override;
    void OnDisabled() override;

    Vector3 _centre;
    std::optional<Vector3> _size;
    Vector2 _margin;
    double _enabledAt = 0;
    bool _isHarmless = false;
};
