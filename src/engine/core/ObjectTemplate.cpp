/*
 * Makes live object trees out of the lists of a template or scene. Copy does the building but
 * leaves the new roots out of their parent's or the app's list; the callers link them, and only
 * then let UpdateActive wake them. The prototype skips both steps and so stays outside the scene.
 */
#include "engine/core/ObjectTemplate.h"

#include <algorithm>
#include <stdexcept>

#include "engine/basics/Doing.h"
#include "engine/core/App.h"
#include "engine/core/ComponentInfo.h"

// The prototype is in no list of children or roots, so the template has to free it.
ObjectTemplate::~ObjectTemplate() { delete _prototype; }

// Counts list entries only, not longer names or what the setters hold elsewhere.
size_t ObjectTemplate::MemorySize() const
{
    return _objects.size() * sizeof(ObjectEntry) + _components.size() * sizeof(ComponentEntry)
        + _setters.size() * sizeof(SetterEntry);
}

// Everything is made, then everything is set, then the hooks run: they find the whole copy in place.
void ObjectTemplate::Copy(SceneObject* parent, std::vector<SceneObject*>& roots) const
{
    std::vector<SceneObject*> objects;
    objects.reserve(_objects.size());
    // A parent must stand before its children in the list, as objects[entry.Parent] has to exist
    // already.
    for (const ObjectEntry& entry : _objects) {
        auto* object = new SceneObject(entry.Name);
        objects.push_back(object);
        object->_position = entry.Position;
        object->_rotation = entry.Rotation;
        object->_scale = entry.Scale;
        object->_active = entry.Active;
        // Starts as inactive so that UpdateActive later sees a change and settles the components.
        object->_activeInScene = false;
        SceneObject* above = entry.Parent < 0 ? parent : objects[entry.Parent];
        // A given parent's layer beats all; otherwise the entry's own counts, then that of the
        // object above, then 0.
        object->_layer = uint8_t(parent ? parent->_layer : entry.Layer >= 0 ? entry.Layer : above ? above->_layer : 0);
        object->_parent = above;
        if (entry.Parent < 0)
            roots.push_back(object);
        else
            above->_children.push_back(object);
    }
    std::vector<Component*> components;
    components.reserve(_components.size());
    for (const ComponentEntry& entry : _components) {
        Component* component = entry.Type->Create().release();
        components.push_back(component);
        component->_type = entry.Type;
        component->_object = objects[entry.Object];
        component->_enabled = entry.Enabled;
        component->_object->_components.push_back(component);
    }
    // Component counts from the start of the whole list, but the setter's own places from its
    // file's part: with FirstObject 5, its place 2 is objects[7].
    for (const SetterEntry& entry : _setters) {
        Component* const component = components[entry.Component];
        entry.Set->Apply(component,
            ::Copy {
                objects.data() + entry.FirstObject, components.data() + entry.FirstComponent, component->_object });
    }
}

SceneObject& ObjectTemplate::Instantiate(SceneObject* parent) const
{
    const Doing doing("makes", Name());
    std::vector<SceneObject*> roots;
    Copy(parent, roots);
    SceneObject& root = *roots.at(0);
    root.PutUnder(parent);
    if (parent)
        root.ResetPlacement();
    // Marked before UpdateActive, so that hooks already see the copy as dying.
    if (parent && parent->_destroyed)
        root.MarkDestroyed();
    App::Changed();
    root.UpdateActive();
    return root;
}

void ObjectTemplate::InstantiateScene() const
{
    const Doing doing("makes", Name());
    std::vector<SceneObject*> roots;
    Copy(nullptr, roots);
    for (SceneObject* root : roots)
        root->PutUnder(nullptr);
    App::Changed();
    // A second loop, so that the first root's hooks find all the other roots in the app's list.
    for (SceneObject* root : roots)
        root->UpdateActive();
}

SceneObject& ObjectTemplate::PrototypeObject() const
{
    if (!_prototype) {
        std::vector<SceneObject*> roots;
        Copy(nullptr, roots);
        _prototype = roots.at(0);
    }
    return *_prototype;
}
