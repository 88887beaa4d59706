/*
 * Reads clips of timed keys from record files and puts scene objects into the pose of a given
 * moment. Read parses the text, checks the order of the keys in each track and settles the length;
 * the reader from AddReaders calls it, logs what it throws and gives null instead. Show relies on
 * that order and keeps no state between calls, so times may be asked for in any order.
 */
#include "engine/view/MotionClip.h"

#include "engine/basics/Log.h"
#include "engine/core/AssetLibrary.h"
#include "engine/core/ComponentInfo.h"
#include "engine/core/SceneObject.h"

void MotionClip::Key::Describe(ComponentInfo& info)
{
    info.Field("time", &Key::Time);
    info.Field("to", &Key::To);
    info.Field("curve", &Key::Way);
}

void MotionClip::Describe(ComponentInfo& info)
{
    info.Field("length", &MotionClip::_length);
    info.Field("loop", &MotionClip::_loops);
    info.Field("position", &MotionClip::_positions);
    info.Field("rotation", &MotionClip::_rotations);
    info.Field("scale", &MotionClip::_scales);
}

Asset<MotionClip> MotionClip::Read(std::string_view text, const std::string& file)
{
    auto clip = MakeAsset<MotionClip>();
    ReadRecordFile(text, file, *clip);
    for (const Track* track : { &clip->_positions, &clip->_rotations, &clip->_scales }) {
        // Equal times count as wrong too: keys at 0, 0.1 and 0.1 are refused, since Show divides
        // by the gap between neighbours.
        const auto later = [](const Key& a, const Key& b) { return a.Time >= b.Time; };
        if (std::adjacent_find(track->begin(), track->end(), later) != track->end())
            throw std::runtime_error(file + ": the keys of a clip stand in the order of their times");
        // The last key wins over a shorter length in the file: length 0.5 with a key at 0.8 gives
        // 0.8.
        if (!track->empty())
            clip->_length = std::max(clip->_length, track->back().Time);
    }
    return clip;
}

void MotionClip::AddReaders(AssetLibrary& assets)
{
    assets.AddReader("clip.xml", Kind, [](FileBytes bytes, const std::string& path) -> AssetLibrary::Finish {
        return [bytes = std::move(bytes), path]() -> Asset<AssetObject> {
            try {
                return Read(bytes, path);
            } catch (const std::exception& error) {
                EngineLog::Error(error.what());
                return nullptr;
            }
        };
    });
}

size_t MotionClip::MemorySize() const
{
    return sizeof *this + (_positions.size() + _rotations.size() + _scales.size()) * sizeof(Key);
}

void MotionClip::Show(SceneObject& object, float time) const
{
    const auto at = [time](const Track& track, const auto& between) {
        const auto next = std::find_if(track.begin(), track.end(), [time](const Key& key) { return key.Time > time; });
        // Before the first key and after the last one, the nearest key's value holds.
        if (next == track.begin())
            return between(next->To, next->To, 0);
        if (next == track.end())
            return between(track.back().To, track.back().To, 0);
        const Key& last = *std::prev(next);
        // At 0.02 between keys at 0 and 0.08, the curve gets 0.25.
        return between(last.To, next->To, next->Way.At((time - last.Time) / (next->Time - last.Time)));
    };
    if (!_positions.empty())
        object.SetLocalPosition(at(_positions, &Lerp<Vector3>));
    if (!_scales.empty())
        object.SetLocalScale(at(_scales, &Lerp<Vector3>));
    if (!_rotations.empty()) {
        object.SetLocalRotation(at(_rotations, [](Vector3 from, Vector3 to, float share) {
            return Quaternion::Slerp(Quaternion::Euler(from), Quaternion::Euler(to), share);
        }));
    }
}
