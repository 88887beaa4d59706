#pragma once
#include "engine/core/Asset.h"
#include "engine/core/Maths.h"

class AssetLibrary;
class ComponentInfo;
class SceneObject;

// A small animation of an object's position, rotation and scale, read from a file "name.clip.xml":
//
//   <clip>
//       <scale time="0" to="1 1 1"/>
//       <scale time="0.08" to="0.94 0.94 1" curve="easeOut"/>
//   </clip>
//
// The curve leads from the key before. It lasts until its last key, or length="…" seconds; loop="true" repeats it.
class MotionClip final : public AssetObject {
public:
    static constexpr AssetKind Kind = AssetKind::Clip;

    static void Describe(ComponentInfo& info);
    // Throws with file and line when the text is no clip.
    static Asset<MotionClip> Read(std::string_view text, const std::string& file);

    static void AddReaders(AssetLibrary& assets);

    AssetKind GetKind() const override { return Kind; }
    size_t MemorySize() const override;

    float Length() const { return _length; }
    bool IsLooping() const { return _loops; }
    // Puts the object into the pose of that time. What the clip has no keys for stays.
    void Show(SceneObject& object, float time) const;

private:
    struct Key {
        static void Describe(ComponentInfo& info);
        float Time = 0;
        Vector3 To;
        Curve Way;
    };
    using Track = std::vector<Key>;

    Track _positions, _rotations, _scales;
    float _length = 0;
    bool _loops = false;
};
