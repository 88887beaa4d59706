/*
 * Keeps the tree of scene objects: placement, active state, layers, components and destruction.
 * Local placement is stored, and the world matrix is worked out on demand and forgotten below any
 * object that moves. A change of the active state first goes through the flags of the subtree,
 * then settles its components, whose hooks may call back into this code. Destroy only marks
 * objects and queues them with the app; an object deletes its components and children when it is
 * itself deleted.
 */
#include "engine/core/SceneObject.h"

#include <algorithm>

#include "engine/basics/TypeName.h"
#include "engine/core/App.h"
#include "engine/core/ComponentInfo.h"

SceneObject& SceneObject::Create(std::string name, SceneObject* parent)
{
    auto* object = new SceneObject(std::move(name));
    object->PutUnder(parent);
    if (parent) {
        object->_layer = parent->_layer;
        object->_activeInScene = parent->_activeInScene;
        object->_destroyed = parent->_destroyed;
    }
    App::Changed();
    return *object;
}

// Destructors may still look around, move and destroy: what is gone is in no list any more.
SceneObject::~SceneObject()
{
    const auto empty = [](auto& list) {
        // The front is fetched anew each round, as a destructor may have changed the list and an
        // iterator would not survive that.
        while (!list.empty()) {
            const auto first = list.front();
            list.erase(list.begin());
            delete first;
        }
    };
    empty(_components);
    empty(_children);
}

// Only adds to the new list; an object that already is in one must be taken out first, as
// SetParent does.
void SceneObject::PutUnder(SceneObject* parent)
{
    std::vector<SceneObject*>& siblings = parent ? parent->_children : App::Get()._roots;
    _parent = parent;
    siblings.push_back(this);
}

void SceneObject::SetParent(SceneObject* parent)
{
    if (parent == _parent)
        return;
    // World values are read while the old parent still counts and set again after PutUnder, as the
    // setters convert with the current parent.
    const Vector3 position = Position(), scale = Scale();
    const Quaternion rotation = Rotation();
    std::erase(_parent ? _parent->_children : App::Get()._roots, this);
    PutUnder(parent);

    SetPosition(position);
    SetRotation(rotation);
    const Vector3 above = parent ? parent->Scale() : Vector3::One();
    // World scale 6 under a parent of scale 2 becomes local 3. A parent scale of 0 can't be undone
    // and gives 0.
    const auto divide = [](float a, float b) { return b == 0 ? 0 : a / b; };
    SetLocalScale({ divide(scale.X, above.X), divide(scale.Y, above.Y), divide(scale.Z, above.Z) });
    // The setters skip Moved when a local value stays the same, yet the cached matrix was built
    // with the old parent.
    Moved();

    // What leaves a dying parent dies all the same, and what is put under one dies with it.
    if (_destroyed && !std::exchange(_doomed, true))
        App::Get()._doomed.push_back(this);
    // The mark is enough here, as the parent's destructor deletes its children.
    if (parent && parent->_destroyed)
        MarkDestroyed();
    App::Changed();
    UpdateActive();
}

void SceneObject::SetLayer(int layer)
{
    // The cast keeps the low 8 bits, so 256 would become 0.
    _layer = uint8_t(layer);
    for (SceneObject* child : _children)
        child->SetLayer(layer);
    App::Changed();
}

void SceneObject::SetActive(bool active)
{
    if (_active == active)
        return;
    _active = active;
    App::Changed();
    UpdateActive();
}

void SceneObject::UpdateActive()
{
    const bool active = _active && (!_parent || _parent->_activeInScene);
    if (active == _activeInScene)
        return;
    // Stops at an object whose state stays the same, since nothing below it can change then. If A
    // is switched on above a switched-off B, B remains inactive in the scene and its children
    // aren't visited.
    const auto tell = [](auto&& self, SceneObject& object, bool above) -> void {
        const bool now = above && object._active;
        if (now == object._activeInScene)
            return;
        object._activeInScene = now;
        for (SceneObject* child : object._children)
            self(self, *child, now);
    };
    tell(tell, *this, !_parent || _parent->_activeInScene);
    SettleBelow();
}

// Hooks may change anything meanwhile, so the subtree is listed first; nothing is freed within a frame's steps.
void SceneObject::SettleBelow()
{
    // The app's list serves nested calls as a stack. If this call fills places 0 to 4, one made
    // from a hook starts at 5 and cuts the list back to 5. Access goes by index because such a
    // call may move the list's memory.
    std::vector<Component*>& list = App::Get()._settling;
    const size_t first = list.size();
    const auto add = [&](auto&& self, SceneObject& object) -> void {
        list.insert(list.end(), object._components.begin(), object._components.end());
        for (SceneObject* child : object._children)
            self(self, *child);
    };
    add(add, *this);
    const size_t end = list.size();
    for (size_t i = first; i < end; ++i) {
        Component* component = list[i];
        // Asked anew for each component, as an earlier hook may have switched the object
        // meanwhile.
        if (!component->_object->_activeInScene)
            component->StopAllRoutines();
        component->Settle();
    }
    list.resize(first);
}

void SceneObject::MarkDestroyed()
{
    _destroyed = true;
    for (SceneObject* child : _children)
        child->MarkDestroyed();
}

void SceneObject::Destroy()
{
    // _destroyed may come from a dying parent, while _doomed means a place of its own in the app's
    // list; this check prevents a second one.
    if (_doomed)
        return;
    MarkDestroyed();
    _doomed = true;
    App::Changed();
    App::Get()._doomed.push_back(this);
}

Component& SceneObject::Attach(Component* component, const ComponentType& type)
{
    component->_object = this;
    component->_type = &type;
    _components.push_back(component);
    App::Changed();
    // Settling comes last, when the component knows its object and type and is in the list.
    component->Settle();
    return *component;
}

Component& SceneObject::AddComponent(const ComponentType& type)
{
    std::unique_ptr<Component> component = type.Create();
    if (!component)
        throw std::invalid_argument(type.FullName() + " is abstract");
    // From here on the object owns the component and deletes it in its destructor.
    return Attach(component.release(), type);
}

SceneObject* SceneObject::Find(std::string_view path) const
{
    const size_t slash = path.find('/');
    const std::string_view name = path.substr(0, slash);
    for (SceneObject* child : _children) {
        // Dying children are passed over, unless this object is dying too and may still need its
        // parts.
        if ((child->_destroyed && !_destroyed) || child->_name != name)
            continue;
        if (slash == std::string_view::npos)
            return child;
        // A miss goes on to the next child of the same name: "A/B" is found in the second A if the
        // first has no B.
        if (SceneObject* found = child->Find(path.substr(slash + 1)))
            return found;
    }
    return nullptr;
}

SceneObject* SceneObject::FindPart(std::string_view path) const
{
    if (SceneObject* const part = Find(path))
        return part;
    throw std::runtime_error(_name + " has no " + std::string(path));
}

void SceneObject::FailPart(std::string_view path, const std::type_info& type) const
{
    const std::string name = TypeName(type);
    // Keeps what follows the last dot; without one, npos + 1 wraps to 0 and the whole name stays.
    throw std::runtime_error(_name + " has no " + std::string(path) + " with a " + name.substr(name.rfind('.') + 1));
}

std::string SceneObject::Path() const { return (_parent ? _parent->Path() : std::string()) + "/" + _name; }

bool SceneObject::Call(std::string_view operation, const std::string& argument)
{
    bool called = false;
    // Goes by index and reads the size each time, since a handler may add components. All that
    // know the operation are called, not just the first.
    for (size_t i = 0; i < _components.size(); ++i) {
        Component& component = *_components[i];
        const auto* handler = component.IsDestroyed() ? nullptr : component.Type().Info().FindHandler(operation);
        if (handler)
            called |= handler->CallWith(component, argument);
    }
    return called;
}

void SceneObject::Moved()
{
    App::Changed();
    const auto mark = [](auto&& self, SceneObject& object) -> void {
        if (!std::exchange(object._worldKnown, false))
            return; // so is everything below
        for (SceneObject* child : object._children)
            self(self, *child);
    };
    mark(mark, *this);
}

void SceneObject::SetLocalPosition(Vector3 position)
{
    if (_position == position)
        return;
    _position = position;
    Moved();
}

void SceneObject::SetLocalRotation(Quaternion rotation)
{
    if (_rotation == rotation)
        return;
    _rotation = rotation;
    Moved();
}

void SceneObject::SetLocalScale(Vector3 scale)
{
    if (_scale == scale)
        return;
    _scale = scale;
    Moved();
}

void SceneObject::ResetPlacement()
{
    SetLocalPosition({});
    SetLocalRotation({});
    SetLocalScale(Vector3::One());
}

const Matrix& SceneObject::World() const
{
    if (!_worldKnown) {
        const Matrix local = Matrix::Place(_position, _rotation, _scale);
        // The parent's matrix is made known before this one, so a known matrix never lies below an
        // unknown one. Moved relies on that when it stops early.
        _world = _parent ? _parent->World() * local : local;
        _worldKnown = true;
    }
    return _world;
}

Quaternion SceneObject::Rotation() const { return _parent ? _parent->Rotation() * _rotation : _rotation; }

// Multiplied axis by axis up the tree, without regard to rotations between: 2 above 3 gives 6.
Vector3 SceneObject::Scale() const { return _parent ? Vector3::Scale(_parent->Scale(), _scale) : _scale; }

void SceneObject::SetPosition(Vector3 position) { SetLocalPosition(_parent ? _parent->ToLocal(position) : position); }

void SceneObject::SetRotation(Quaternion rotation)
{
    // World rotation is the parent's times the local one, so the parent's inverse has to stand on
    // the left.
    SetLocalRotation(_parent ? _parent->Rotation().Inverse() * rotation : rotation);
}
