/*
 * Keeps the active cameras sorted by order, and converts between the world and screen pixels for a
 * flat view. Cameras enter the list when enabled and leave it when disabled, and ForLayer searches
 * it. ToWorld and WorldToScreen undo each other, so both must use the same place, half height and
 * aspect; rays and corners are made with ToWorld.
 */
#include "engine/view/Camera.h"

#include "engine/basics/Text.h"
#include "engine/core/App.h"
#include "engine/core/ComponentInfo.h"
#include "engine/core/Layers.h"
#include "engine/view/ScreenInfo.h"

std::vector<Camera*> Camera::s_active;

// As object files write it: names of layers, parted by blanks.
struct LayerSet {
    uint32_t Mask = 0;
};
template <> struct Content<LayerSet> : PlainContent<LayerSet> {
    static LayerSet Read(std::string_view text, const FileReader& reader)
    {
        LayerSet set;
        for (const std::string_view name : SplitDroppingEmpty(text, " ")) {
            const auto layer = Layers::Find(name);
            if (!layer)
                reader.Fail("there is no layer \"" + std::string(name) + "\"");
            // Each layer is one bit: layers 0 and 3 give 1 + 8 = 9.
            set.Mask |= 1u << *layer;
        }
        return set;
    }
};

void Camera::Describe(ComponentInfo& info)
{
    info.Field("layers", &Camera::SetLayers);
    info.Field("order", &Camera::_order);
    info.Field("halfHeight", &Camera::_halfHeight);
    info.Field("aspect", &Camera::_aspect);
    info.Field("fieldOfView", &Camera::_fieldOfView);
    info.Field("near", &Camera::_near);
}

void Camera::SetLayers(const LayerSet& layers) { SetLayerMask(layers.Mask); }

static void SortByOrder(std::vector<Camera*>& cameras)
{
    // Stable, so cameras of equal order stay in the order they were enabled.
    std::stable_sort(
        cameras.begin(), cameras.end(), [](const Camera* a, const Camera* b) { return a->Order() < b->Order(); });
}

void Camera::OnEnabled()
{
    s_active.push_back(this);
    SortByOrder(s_active);
}

void Camera::OnDisabled() { std::erase(s_active, this); }

Camera* Camera::ForLayer(int layer)
{
    // When several cameras draw the layer, the one with the lowest order is taken.
    for (Camera* camera : s_active) {
        if (camera->Draws(layer))
            return camera;
    }
    return nullptr;
}

void Camera::SetLayerMask(uint32_t mask)
{
    _layers = mask;
    App::Changed();
}

void Camera::SetHalfHeight(float height)
{
    _halfHeight = height;
    App::Changed();
}

// Zero or less stands for the screen's own aspect, asked for anew at each call.
float Camera::Aspect() const { return _aspect > 0 ? _aspect : ScreenInfo::Aspect(); }

void Camera::SetAspect(float aspect)
{
    _aspect = aspect;
    App::Changed();
}

int Camera::PixelWidth() const { return ScreenInfo::Width(); }
int Camera::PixelHeight() const { return ScreenInfo::Height(); }

Vector3 Camera::Forward() const { return Object().Rotation().Forward(); }

// The camera's own scale doesn't count: it usually hangs below an interface root.
static Matrix Place(const SceneObject& object)
{
    return Matrix::Place(object.Position(), object.Rotation(), Vector3::One());
}

Vector3 Camera::ToWorld(Vector3 point) const
{
    // Pixels become -1 to 1 across the view. On a screen 800 wide, x = 600 gives 0.5; with half
    // height 1 and aspect 2 that is one unit right of the middle. The depth passes through
    // unchanged.
    const float x = point.X / float(PixelWidth()) * 2 - 1, y = point.Y / float(PixelHeight()) * 2 - 1;
    return Place(Object()).Point({ x * _halfHeight * Aspect(), y * _halfHeight, point.Z });
}

Matrix Camera::WorldToScreen() const
{
    const float halfWidth = float(PixelWidth()) / 2, halfHeight = float(PixelHeight()) / 2;
    // Scales units to pixels and moves the middle of the view to the middle of the screen: 600
    // pixels high with half height 3 makes 100 pixels a unit, and height 0 lands on 300.
    const Matrix toPixels { { halfWidth / (_halfHeight * Aspect()), 0, 0 }, { 0, halfHeight / _halfHeight, 0 },
        { 0, 0, 1 }, { halfWidth, halfHeight, 0 } };
    // The right-hand matrix acts first: from the world into the camera's space, then to pixels.
    return toPixels * Place(Object()).Inverse();
}

Vector3 Camera::ToScreen(Vector3 point) const { return WorldToScreen().Point(point); }

// In a flat view all rays run parallel; only their origins differ.
Ray Camera::RayThrough(Vector2 point) const { return { ToWorld(point), Forward() }; }

std::array<Vector3, 4> Camera::Corners(float depth) const
{
    const float width = float(PixelWidth()), height = float(PixelHeight());
    return { ToWorld({ 0, 0, depth }), ToWorld({ 0, height, depth }), ToWorld({ width, height, depth }),
        ToWorld({ width, 0, depth }) };
}
