/*
 * Moves a fixed set of a seat's parts together, counting from the places they had at the first
 * SetValue, so that later shifts replace one another instead of adding up.
 */
#include "table/view/TweenPhotoPlace.h"

void TweenPhotoPlace::Collect()
{
    for (const char* const path :
        { "frame/photo", "frame/gauge", "frame/foldMark", "frame/currentMark", "frame/allinEffect",
            "frame/beginBettingEffect", "frame/winEffect", "frame/levelupEffect", "chatmessage" }) {
        SceneObject* const part = FindPart(path);
        _parts.emplace_back(part, part->LocalPosition());
    }
}

void TweenPhotoPlace::SetValue(Vector3 shift)
{
    if (_parts.empty())
        Collect();
    _shift = shift;
    for (const auto& [part, place] : _parts)
        part->SetLocalPosition(place + shift);
}
