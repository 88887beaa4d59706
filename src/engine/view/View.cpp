/*
 * Lists what can be seen, in drawing order, paints it, and finds the entry for an object. Collect
 * walks the scene into _list and _panels, but only when App::Changes has moved on; Paint and Find
 * both begin with it. Each rect remembers its place in the list, which Find checks before use. A
 * pointer from Find holds only until the list is built again.
 */
#include "engine/view/View.h"

#include <algorithm>
#include <stdexcept>

#include "engine/basics/Doing.h"
#include "engine/core/App.h"
#include "engine/view/Brush.h"
#include "engine/view/Camera.h"
#include "engine/view/GlyphTexture.h"
#include "engine/view/Panel.h"
#include "engine/view/ScreenInfo.h"
#include "engine/view/Widget.h"

View* View::s_view = nullptr;

// Less can't be told from nothing.
static constexpr float kLeastAlpha = 0.5f / 255;
static constexpr float kGlide = 8; // pixels

View::View()
{
    if (s_view)
        throw std::logic_error("there is a View already");
    s_view = this;
}

View::~View()
{
    GlyphTexture::Reset();
    s_view = nullptr;
}

View& View::Get()
{
    if (!s_view) [[unlikely]]
        throw std::logic_error("there is no View");
    return *s_view;
}

void View::Collect()
{
    if (_seen == App::Changes())
        return;
    _list.clear();
    _panels.clear();
    for (int layer = 0; layer < 32; ++layer)
        _cameras[layer] = Camera::ForLayer(layer);

    // What has no panel above it lies in one of its own, the size of the screen.
    _panels.push_back({ 0, 0, { 0, 0, ScreenInfo::Width(), ScreenInfo::Height() } });
    // Each root starts with full alpha in panel 0, the one just added.
    for (SceneObject* root : App::Get().Roots())
        Walk(*root, { 1, 0 });

    _ranks.resize(_panels.size());
    for (uint32_t i = 0; i < _ranks.size(); ++i)
        _ranks[i] = i;
    // Equal depths keep the order of the walk, which std::sort alone wouldn't promise. Depths of
    // 0, 5 and -1 get the ranks 1, 2 and 0.
    std::sort(_ranks.begin(), _ranks.end(), [&](uint32_t a, uint32_t b) {
        return _panels[a].Depth != _panels[b].Depth ? _panels[a].Depth < _panels[b].Depth : a < b;
    });
    for (uint32_t i = 0; i < _ranks.size(); ++i)
        _panels[_ranks[i]].Rank = i;

    const std::vector<Camera*>& cameras = Camera::Active();
    for (uint32_t i = 0; i < _list.size(); ++i) {
        Shown& shown = _list[i];
        const auto camera = uint64_t(std::find(cameras.begin(), cameras.end(), shown.By) - cameras.begin());
        // One number to sort by: the camera from bit 56, the panel's rank from 40, the widget's
        // depth from 20, and the place in the list below that. So no two are equal. Each part must
        // fit its bits, or it spills into the next: 65536 panels and 1048576 entries are the most.
        shown.Order |= camera << 56 | uint64_t(_panels[shown.Panel].Rank) << 40 | i;
    }
    // Measuring may have laid out texts anew.
    _seen = App::Changes();
}

void View::Walk(SceneObject& object, Above above)
{
    if (!object.IsActiveInScene() || object.IsDestroyed())
        return;
    Rect* rect = static_cast<Rect*>(object.Rect);
    Camera* camera = _cameras[object.Layer()];
    if (rect && !rect->IsDestroyed()) {
        above.Alpha *= rect->Alpha();
        // Leaves out everything below as well, since alpha only gets less on the way down: 0.5
        // within 0.5 is 0.25.
        if (above.Alpha < kLeastAlpha)
            return;
        uint64_t depth = 0;
        if (const Panel* panel = rect->AsPanel()) {
            // A disabled panel hides all below it, while a disabled widget is still listed, marked
            // as off, and its children are walked.
            if (!panel->IsEnabled())
                return;
            // Has to be a copy: adding a panel below may move the array.
            const PixelBox outer = _panels[above.Panel].Clip;
            above.Panel = uint32_t(_panels.size());
            _panels.push_back(
                { panel->Depth(), 0, panel->IsClipping() && camera ? outer.And(ClipOf(*panel, *camera)) : outer });
        } else {
            // Moves depths around 0 into 20 bits without a sign: -3 becomes 524285. The least is
            // 1, because 0 marks a panel and sorts it before its widgets.
            depth = uint64_t(std::clamp(rect->Depth() + (1 << 19), 1, (1 << 20) - 1));
        }
        // Stays so without a camera, and Find then takes it as not shown.
        rect->_shown = -1;
        if (camera) {
            rect->_shown = int(_list.size());
            _list.push_back(
                { rect, &object, camera, above.Alpha, above.Panel, depth << 20, !rect->IsEnabled(), depth == 0 });
        }
    }
    for (SceneObject* child : object.Children())
        Walk(*child, above);
}

PixelBox View::ClipOf(const Panel& panel, const Camera& camera) const
{
    const Vector4 region = panel.FinalClipRegion();
    const Matrix toScreen = camera.WorldToScreen() * panel.Object().World();
    Box box;
    // The region is a centre and a size: 200 wide around 0 has its corners at -100 and 100. All
    // four are taken, so that a turned panel gets the upright box around it.
    for (const float x : { -0.5f, 0.5f }) {
        for (const float y : { -0.5f, 0.5f })
            box.Add(toScreen.Point({ region.X + x * region.Z, region.Y + y * region.W }));
    }
    // Kept within what an int can hold before it is rounded.
    const auto pixel = [](float place) { return int(std::lround(std::clamp(place, -1e6f, 1e6f))); };
    return { pixel(box.Min.X), pixel(box.Min.Y), pixel(box.Max.X), pixel(box.Max.Y) };
}

// Is it elsewhere than in the last picture? Larger steps can't be told from jumps.
bool View::IsGliding(Widget& widget, Vector2 origin, Vector2 scale) const
{
    // Asking also stores the place for the next picture. When a picture is painted twice, the
    // second answer is false, so Paint gathers the answers over both passes.
    const auto last = std::exchange(widget._painted, { _pictures, origin, scale });
    if (last.Picture + 1 != _pictures || (last.Origin == origin && last.Scale == scale))
        return false;
    // A move of 3 pixels glides, one of 20 is a jump.
    return std::abs(last.Origin.X - origin.X) < kGlide && std::abs(last.Origin.Y - origin.Y) < kGlide;
}

bool View::Paint(Canvas& canvas)
{
    if (_painted == App::Changes())
        return false;
    const Doing doing("paints");
    Collect();
    _sorted.clear();
    for (uint32_t i = 0; i < _list.size(); ++i) {
        // Panels and disabled widgets are listed for Find, but have nothing to paint.
        if (!_list[i].IsOff && !_list[i].IsPanel)
            _sorted.emplace_back(_list[i].Order, i);
    }
    if (!std::is_sorted(_sorted.begin(), _sorted.end()))
        std::sort(_sorted.begin(), _sorted.end());

    bool needsAnother = false;
    ++_pictures;
    // Painting can make the glyph texture restart, and what was painted before that relied on the
    // old one. So the whole picture is begun again until a pass goes through without it.
    do {
        canvas.Begin(ScreenInfo::Width(), ScreenInfo::Height());
        const Camera* camera = nullptr;
        Matrix toScreen;
        // For directions: the screen's origin is left out here and added once, to the origin
        // below.
        const auto flatten = [&](Vector3 way) {
            return Vector2 { toScreen.Right.X * way.X + toScreen.Up.X * way.Y + toScreen.Forward.X * way.Z,
                toScreen.Right.Y * way.X + toScreen.Up.Y * way.Y + toScreen.Forward.Y * way.Z };
        };
        for (const auto& [order, place] : _sorted) {
            const Shown& shown = _list[place];
            // Cameras are the highest part of the order, so the widgets of one follow each other
            // and its matrix is worked out once a pass.
            if (std::exchange(camera, shown.By) != shown.By)
                toScreen = camera->WorldToScreen();
            // Holds because panels were left out of _sorted.
            auto& widget = static_cast<Widget&>(*shown.What);
            const Matrix& world = shown.Object->World();
            const Vector2 origin = toScreen.Origin.XY() + flatten(world.Origin);
            const Vector2 right = flatten(world.Right), up = flatten(world.Up);
            const bool glides = IsGliding(widget, origin, { right.X, up.Y });
            needsAnother |= glides;
            Brush brush { canvas, Clip(shown), shown.Alpha, needsAnother, origin, right, up, glides };
            widget.Paint(brush);
        }
    } while (GlyphTexture::Get().HasRestarted());
    const bool isNew = canvas.End();
    // New letters count as changes, but not of what is shown.
    _seen = App::Changes();
    // While something glides, this matches no count of changes, so the next call paints again even
    // if nothing else has changed. Once all stands still, the true count is stored and painting
    // rests.
    _painted = needsAnother ? ~0ull : _seen;
    return isNew;
}

float View::PixelsPerUnit(const Shown& shown)
{
    // The length of one unit upward on the screen: if it lands as 0 across and 2 up, that is 2
    // pixels.
    return (shown.By->WorldToScreen() * shown.Object->World()).Up.XY().Length();
}

const Shown* View::Find(const SceneObject& object)
{
    Collect();
    if (!object.IsActiveInScene() || object.IsDestroyed())
        return nullptr;
    for (const SceneObject* above = &object; above; above = above->Parent()) {
        const Rect* rect = static_cast<Rect*>(above->Rect);
        if (!rect)
            continue;
        // A place of -1 becomes a huge number here and fails the first test. An old place, from
        // before the list was rebuilt, fails the second unless the same rect is there.
        const size_t place = size_t(rect->_shown);
        if (place >= _list.size() || _list[place].What != rect)
            return nullptr;
        // Being off counts only for the object's own rect. An object without one borrows the
        // nearest above it, even if that is off.
        return _list[place].IsOff && above == &object ? nullptr : &_list[place];
    }
    return nullptr;
}
