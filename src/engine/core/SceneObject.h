#pragma once
#include <string>
#include <string_view>
#include <vector>

#include "engine/core/Component.h"
#include "engine/core/ComponentType.h"
#include "engine/core/Maths.h"

// A named node of the scene: a placement, components, children.
class SceneObject final : public Entity {
public:
    // An empty object without a parent; it stays until it is destroyed.
    static SceneObject& Create(std::string name = {}, SceneObject* parent = nullptr);
    ~SceneObject() override;

    const std::string& Name() const { return _name; }
    void SetName(std::string name) { _name = std::move(name); }
    int Layer() const { return _layer; }
    // For everything below, too.
    void SetLayer(int layer);

    // --- the tree
    SceneObject* Parent() const { return _parent; }
    // Keeps the placement in the world.
    void SetParent(SceneObject* parent);
    const std::vector<SceneObject*>& Children() const { return _children; }

    bool IsActive() const { return _active; }
    bool IsActiveInScene() const { return _activeInScene; }
    // Works at once on everything below, whose own flags stay as they are.
    void SetActive(bool active);

    // Everything below goes too. Until the frame ends all of it can still be used, but look-ups from outside pass over
    // it.
    void Destroy();
    bool IsDestroyed() const { return _destroyed; }

    // --- components
    template <class T> T& AddComponent();
    Component& AddComponent(const ComponentType& type);
    const std::vector<Component*>& Components() const { return _components; }

    // The first that is, or derives from, T; T may be an interface. None is a normal answer.
    template <class T> T* GetComponent() const;
    template <class T> std::vector<T*> GetComponents() const;
    // This object first, then downward in order.
    template <class T> T* GetComponentBelow(bool withInactive = false) const;
    template <class T> std::vector<T*> GetComponentsBelow(bool withInactive = false) const;
    // This object first, then upward.
    template <class T> T* GetComponentAbove() const;
    template <class T> T& GetOrAddComponent()
    {
        T* found = GetComponent<T>();
        return found ? *found : AddComponent<T>();
    }

    // A child by its path "a/b/c", inactive ones included.
    SceneObject* Find(std::string_view path) const;
    template <class T> T* Find(std::string_view path) const
    {
        const SceneObject* found = Find(path);
        return found ? found->GetComponent<T>() : nullptr;
    }
    // The same for what the object's file has to have. Never null: it throws, and names object and path.
    SceneObject* FindPart(std::string_view path) const;
    template <class T> T* FindPart(std::string_view path) const
    {
        if (T* part = Find<T>(path))
            return part;
        FailPart(path, typeid(T));
    }
    // From the top, as "/Loading/UI Root/version".
    std::string Path() const;

    // Calls an operation by its name on the components that have it; false when none does.
    bool Call(std::string_view operation, const std::string& argument = {});

    // --- placement
    Vector3 LocalPosition() const { return _position; }
    Quaternion LocalRotation() const { return _rotation; }
    Vector3 LocalScale() const { return _scale; }
    void SetLocalPosition(Vector3 position);
    void SetLocalRotation(Quaternion rotation);
    void SetLocalScale(Vector3 scale);
    Vector3 LocalEuler() const { return _rotation.ToEuler(); }
    void SetLocalEuler(Vector3 degrees) { SetLocalRotation(Quaternion::Euler(degrees)); }
    void ResetPlacement();

    Vector3 Position() const { return World().Origin; }
    Quaternion Rotation() const;
    Vector3 Scale() const;
    void SetPosition(Vector3 position);
    void SetRotation(Quaternion rotation);

    // From this object's space to the world.
    const Matrix& World() const;
    Vector3 ToWorld(Vector3 local) const { return World().Point(local); }
    Vector3 ToLocal(Vector3 world) const { return World().Inverse().Point(world); }

    // The widget or panel that gives this object a size; kept by the view.
    Component* Rect = nullptr;

private:
    friend class App;
    friend class Component;
    friend class ObjectTemplate;

    explicit SceneObject(std::string name)
        : _name(std::move(name))
    {
    }
    [[noreturn]] void FailPart(std::string_view path, const std::type_info& type) const;
    Component& Attach(Component* component, const ComponentType& type);
    void PutUnder(SceneObject* parent);
    // Flags first, for the whole subtree, then the hooks.
    void UpdateActive();
    void SettleBelow();
    void Moved();
    void MarkDestroyed();
    template <class F> void ForEachBelow(bool withInactive, const F& call) const;

    std::string _name;
    SceneObject* _parent = nullptr;
    std::vector<SceneObject*> _children;
    std::vector<Component*> _components;
    Vector3 _position, _scale = Vector3::One();
    Quaternion _rotation;
    mutable Matrix _world;
    mutable bool _worldKnown = false;
    bool _active = true;
    bool _activeInScene = true;
    bool _destroyed = false;
    bool _doomed = false; // in the app's list of what to destroy
    uint8_t _layer = 0;
};

template <class T> T& SceneObject::AddComponent()
{
    T* component = new T;
    Attach(component, ComponentType::Of<T>());
    return *component;
}

template <class T> T* SceneObject::GetComponent() const
{
    for (Component* component : _components) {
        if (T* found = component->IsDestroyed() ? nullptr : ComponentCast<T>(component))
            return found;
    }
    return nullptr;
}

template <class T> std::vector<T*> SceneObject::GetComponents() const
{
    std::vector<T*> found;
    for (Component* component : _components) {
        if (T* one = component->IsDestroyed() ? nullptr : ComponentCast<T>(component))
            found.push_back(one);
    }
    return found;
}

template <class F> void SceneObject::ForEachBelow(bool withInactive, const F& call) const
{
    if (_destroyed || !(withInactive || _activeInScene) || !call(*this))
        return;
    for (const SceneObject* child : _children)
        child->ForEachBelow(withInactive, call);
}

template <class T> T* SceneObject::GetComponentBelow(bool withInactive) const
{
    T* found = nullptr;
    ForEachBelow(withInactive, [&](const SceneObject& object) {
        if (!found)
            found = object.GetComponent<T>();
        return !found;
    });
    return found;
}

template <class T> std::vector<T*> SceneObject::GetComponentsBelow(bool withInactive) const
{
    std::vector<T*> found;
    ForEachBelow(withInactive, [&](const SceneObject& object) {
        for (Component* component : object._components) {
            if (T* one = component->IsDestroyed() ? nullptr : ComponentCast<T>(component))
                found.push_back(one);
        }
        return true;
    });
    return found;
}

template <class T> T* SceneObject::GetComponentAbove() const
{
    for (const SceneObject* object = this; object; object = object->_parent) {
        if (T* found = object->GetComponent<T>())
            return found;
    }
    return nullptr;
}

template <class T> T* Component::FindPart(std::string_view path) const { return _object->FindPart<T>(path); }
