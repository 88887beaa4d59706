#pragma once
#include <memory>
#include <string>
#include <string_view>
#include <vector>

#include "engine/core/Asset.h"
#include "engine/core/ComponentType.h"
#include "engine/core/Maths.h"
#include "engine/core/SceneObject.h"

class AssetLibrary;
class Setter;

// An object file, read once: a list of objects, a list of components, and what to set in them. A template has one
// root, a scene has several.
class ObjectTemplate final : public AssetObject {
public:
    static constexpr AssetKind Kind = AssetKind::Template;

    // What to do with component types, fields and values that this program doesn't know. Its own files have misspelt
    // them; in those of a later version they are new, and the screen serves without them.
    enum class Unknown { Fails, IsLeftOut };

    // Throws with file and line when the text is no object file, or names something unknown. A link or call that leads
    // nowhere always throws.
    static Asset<ObjectTemplate> Read(std::string_view text, const std::string& file, Unknown unknown = Unknown::Fails);
    // From then on the library reads all object files so.
    static void AddReaders(AssetLibrary& assets, Unknown unknown = Unknown::Fails);

    AssetKind GetKind() const override { return _isScene ? AssetKind::Scene : AssetKind::Template; }
    size_t MemorySize() const override;

    // A deep copy; links inside the file point into the copy. Under a parent its placement is reset, and all of it
    // takes the parent's layer.
    SceneObject& Instantiate(SceneObject* parent = nullptr) const;
    void InstantiateScene() const;

    // The component that the root of a copy would have: an atlas is read so. One hidden copy serves all.
    template <class T> T* Prototype() const { return PrototypeObject().GetComponent<T>(); }

    ~ObjectTemplate() override;

private:
    friend class ObjectFileReader;
    friend class ObjectLinks;
    struct ObjectEntry {
        std::string Name;
        int Parent; // -1: a root
        Vector3 Position, Scale = Vector3::One();
        Quaternion Rotation;
        int Layer = -1; // -1: the parent's
        bool Active = true;
    };
    struct ComponentEntry {
        const ComponentType* Type;
        int Object;
        bool Enabled = true;
    };
    // What a file taken in sets has its places counted from where that file's lists begin.
    struct SetterEntry {
        std::shared_ptr<const Setter> Set;
        int Component;
        int FirstObject, FirstComponent;
    };

    void Copy(SceneObject* parent, std::vector<SceneObject*>& roots) const;
    SceneObject& PrototypeObject() const;

    std::vector<ObjectEntry> _objects;
    std::vector<ComponentEntry> _components;
    std::vector<SetterEntry> _setters;
    mutable SceneObject* _prototype = nullptr; // in no scene, without hooks
    bool _isScene = false;
};
