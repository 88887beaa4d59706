#pragma once
#include <array>
#include <vector>

#include "engine/core/Component.h"
#include "engine/core/Maths.h"

struct Ray {
    Vector3 Origin, Direction;
};

// Draws the objects of some layers. Screen points are pixels from the bottom-left corner; their z is a depth along the
// camera's axis.
class Camera : public Component {
public:
    static void Describe(ComponentInfo& info);

    // The active camera that draws this layer; none is a normal answer.
    static Camera* ForLayer(int layer);
    // The active ones, what lies on top last.
    static const std::vector<Camera*>& Active() { return s_active; }

    bool Draws(int layer) const { return _layers >> layer & 1; }
    void SetLayerMask(uint32_t mask);
    int Order() const { return _order; }

    // World units from the middle of the view to its upper edge.
    float HalfHeight() const { return _halfHeight; }
    void SetHalfHeight(float height);
    // Width through height; follows the screen until it is set.
    float Aspect() const;
    void SetAspect(float aspect);
    int PixelWidth() const;
    int PixelHeight() const;
    // Views are flat; these say how a perspective one would be set.
    bool IsOrthographic() const { return true; }
    float FieldOfView() const { return _fieldOfView; }
    void SetFieldOfView(float degrees) { _fieldOfView = degrees; }
    float NearDistance() const { return _near; }
    Vector3 Forward() const;

    Vector3 ToWorld(Vector3 screenPoint) const;
    Vector3 ToScreen(Vector3 worldPoint) const;
    Ray RayThrough(Vector2 screenPoint) const;
    // Of the view at this depth, in the world: bottom-left, top-left, top-right, bottom-right.
    std::array<Vector3, 4> Corners(float depth) const;
    // From the world to pixels; what is nearer has the lower z.
    Matrix WorldToScreen() const;

private:
    void OnEnabled() override;
    void OnDisabled() override;
    void SetLayers(const struct LayerSet& layers);

    static std::vector<Camera*> s_active;

    uint32_t _layers = ~0u;
    int _order = 0;
    float _halfHeight = 1, _aspect = 0, _fieldOfView = 60, _near = 0.3f;
};
