/*
 * Turns the places of edges on the screen into rules and rebuilds the rectangle from them in each
 * frame. Recording measures an edge from what it faces and notes the sizes of rectangle and
 * screen; layout scales these to the present screen, applies the rules in list order to one shared
 * box and turns that back into the parent's space. Nothing is laid out before OnStarted has found
 * the interface's root.
 */
#include "ui/widget/UIRectLayout.h"

#include "base/log/LogWriter.h"
#include "engine/core/ComponentInfo.h"
#include "engine/core/SceneObject.h"
#include "engine/view/Camera.h"
#include "engine/view/Rect.h"
#include "engine/view/UIRoot.h"

void UIRectLayout::Data::Describe(ComponentInfo& info)
{
    info.Field("edge", &Data::edge);
    info.Field("rect", &Data::rect);
    info.Field("space", &Data::space);
    info.Field("initRectSize", &Data::initRectSize);
    info.Field("initScreenSize", &Data::initScreenSize);
}

void UIRectLayout::Describe(ComponentInfo& info) { info.Field("rule", &UIRectLayout::_alignData); }

void UIRectLayout::OnStarted() { _uiRoot = Object().GetComponentAbove<UIRoot>(); }

void UIRectLayout::OnDestroyed() { ClearData(); }

const Camera* UIRectLayout::GetCamera()
{
    // Looked up at first need and kept, so a later change of the layer isn't followed while this
    // one is held.
    if (!_camera)
        _camera = Camera::ForLayer(Object().Layer());
    return _camera.Get();
}

// As it would lie without its own turn.
UIRectLayout::ScreenBox UIRectLayout::GetRectBounds(const Rect& rect)
{
    const SceneObject& object = rect.Object();
    // Only the object's own turn is left out; its parent's transform still counts. Corners 0 and 2
    // are taken as the lower left and the upper right one.
    Matrix world = Matrix::Place(object.LocalPosition(), {}, object.LocalScale());
    if (object.Parent())
        world = object.Parent()->World() * world;
    const auto corners = rect.LocalCorners();
    const Vector3 min = GetCamera()->ToScreen(world.Point(corners[0]));
    const Vector3 max = GetCamera()->ToScreen(world.Point(corners[2]));
    return { min.X, min.Y, max.X, max.Y };
}

UIRectLayout::ScreenBox UIRectLayout::ReferenceOf(const Data& data)
{
    if (!data.rect || !data.rect->Object().Parent())
        return { 0, 0, float(GetCamera()->PixelWidth()), float(GetCamera()->PixelHeight()) };
    const ScreenBox other = GetRectBounds(*data.rect);
    // The sides are swapped: a left edge is measured from the other's right one. With the other
    // reaching from 100 to 300 and the own left edge at 320, the space is 20.
    return { other.Right, other.Top, other.Left, other.Bottom };
}

float UIRectLayout::CalculateSpace(const Data& data, const ScreenBox& own)
{
    const ScreenBox reference = ReferenceOf(data);
    switch (data.edge) {
    case Edge::Left:
        return own.Left - reference.Left;
    case Edge::Top:
        return own.Top - reference.Top;
    case Edge::Right:
        return own.Right - reference.Right;
    case Edge::Bottom:
        return own.Bottom - reference.Bottom;
    }
    return 0;
}

UIRectLayout::Data UIRectLayout::Record(Edge edge, Rect* relativeTo)
{
    // The object must already carry a rectangle and have a camera for its layer.
    const ScreenBox own = GetRectBounds(*Rect::Of(Object()));
    Data data { edge, relativeTo };
    data.space = CalculateSpace(data, own);
    data.initRectSize = { own.Right - own.Left, own.Top - own.Bottom };
    data.initScreenSize = { float(GetCamera()->PixelWidth()), float(GetCamera()->PixelHeight()) };
    return data;
}

void UIRectLayout::AddData(Edge edge, Rect* relativeTo)
{
    // A scale other than one is only reported; the rule is still recorded. The measured bounds
    // contain that scale, while SetRect takes lengths in the parent's space.
    if ((Object().LocalScale() - Vector3::One()).Length() > 1e-4f)
        LogWriter::WriteErrorAll("[UIRectLayout] The local scale of {} is not one", Object().Path());
    // Keeps one rule for an edge; the new one goes to the end and so is applied last.
    RemoveData(edge);
    _alignData.push_back(Record(edge, relativeTo));
}

void UIRectLayout::RemoveData(Edge edge)
{
    const auto found =
        std::find_if(_alignData.begin(), _alignData.end(), [edge](const Data& data) { return data.edge == edge; });
    if (found != _alignData.end())
        _alignData.erase(found);
}

void UIRectLayout::UpdateData(size_t index, Rect* relativeRect)
{
    _alignData.at(index) = Record(_alignData.at(index).edge, relativeRect);
}

void UIRectLayout::UpdateCurrentSpace()
{
    // Sizes are taken anew along with the spaces, so later scaling starts from the present screen.
    for (size_t i = 0; i < _alignData.size(); ++i)
        UpdateData(i, _alignData[i].rect.Get());
}

// How much larger the interface is now than on the screen of the recording.
Vector2 UIRectLayout::CalculateVirtualScreenAspectRatio(Vector2 initScreenSize)
{
    const float width = float(GetCamera()->PixelWidth()), height = float(GetCamera()->PixelHeight());
    const float aspect = initScreenSize.X / initScreenSize.Y;
    // With both fits the smaller factor wins. Recorded at 1000 by 500 and now on 2000 by 2000, the
    // width gives 2 and the height 4; the ratio 1 is below the aspect 2, so the width decides and
    // both parts of the result are 2.
    const bool keepsWidth = _uiRoot->FitsWidth() && (!_uiRoot->FitsHeight() || width / height < aspect);
    const Vector2 size = keepsWidth ? Vector2 { width, width / aspect } : Vector2 { aspect * height, height };
    return { size.X / initScreenSize.X, size.Y / initScreenSize.Y };
}

// Between two edges that are both kept, the rectangle stretches.
void UIRectLayout::CalculateBounds(const Data& data, unsigned& pinned, ScreenBox& box)
{
    const Vector2 scale = CalculateVirtualScreenAspectRatio(data.initScreenSize);
    const Vector2 space { scale.X * data.space, scale.Y * data.space };
    const Vector2 size { scale.X * data.initRectSize.X, scale.Y * data.initRectSize.Y };
    const ScreenBox reference = ReferenceOf(data);
    const auto isPinned = [pinned](Edge edge) { return pinned >> int(edge) & 1; };
    switch (data.edge) {
    case Edge::Left:
        box.Left = reference.Left + space.X;
        // The first rule on an axis carries the opposite edge along at the recorded size; a later
        // rule for that edge moves it alone. At scale 2, a space of 20 and a width of 200 from the
        // screen's left put the edges at 40 and 440, and a right rule then changes only the 440.
        if (!isPinned(Edge::Right))
            box.Right = box.Left + size.X;
        break;
    case Edge::Right:
        box.Right = reference.Right + space.X;
        if (!isPinned(Edge::Left))
            box.Left = box.Right - size.X;
        break;
    case Edge::Top:
        box.Top = reference.Top + space.Y;
        if (!isPinned(Edge::Bottom))
            box.Bottom = box.Top - size.Y;
        break;
    case Edge::Bottom:
        box.Bottom = reference.Bottom + space.Y;
        if (!isPinned(Edge::Top))
            box.Top = box.Bottom + size.Y;
        break;
    }
    pinned |= 1u << int(data.edge);
}

void UIRectLayout::UpdateLayout()
{
    Rect* const own = Rect::Of(Object());
    if (_alignData.empty() || !_uiRoot || !own || !GetCamera() || !Object().Parent())
        return;
    // Starts from the present place, so an axis without a rule keeps its edges.
    ScreenBox box = GetRectBounds(*own);
    unsigned pinned = 0; // a bit for each edge
    for (const Data& data : _alignData)
        CalculateBounds(data, pinned, box);

    // The object's own depth keeps the rectangle in its plane on the way back from the screen.
    const float depth = _camera->ToScreen(Object().Position()).Z;
    const SceneObject& parent = *Object().Parent();
    const Vector3 min = parent.ToLocal(_camera->ToWorld({ box.Left, box.Bottom, depth }));
    const Vector3 max = parent.ToLocal(_camera->ToWorld({ box.Right, box.Top, depth }));
    own->SetRect(min.X, min.Y, max.X - min.X, max.Y - min.Y);
}

void UIRectLayout::AttachThisLayoutsToChildren()
{
    std::vector<SceneObject*> objects;
    for (const Rect* rect : Object().GetComponentsBelow<Rect>(true)) {
        SceneObject& object = rect->Object();
        if (&object == &Object())
            continue;
        if (std::find(objects.begin(), objects.end(), &object) != objects.end()) {
            LogWriter::WriteErrorAll("[UIRectLayout] {} may carry only one rectangle", object.Path());
            return;
        }
        for (UIRectLayout* layout : object.GetComponents<UIRectLayout>())
            layout->Destroy();
        objects.push_back(&object);
    }
    for (SceneObject* object : objects) {
        auto& layout = object->AddComponent<UIRectLayout>();
        for (const Data& data : _alignData)
            layout.AddData(data.edge, data.rect.Get());
    }
}

void UIRectLayout::DestroyRectLayoutOfChildren()
{
    for (UIRectLayout* layout : Object().GetComponentsBelow<UIRectLayout>(true)) {
        if (layout != this)
            layout->Destroy();
    }
}
