/*
 * Moves a sprite through the atlas names with a common prefix, by at most one picture in each
 * OnAnimate. RebuildSpriteList must run before the frames can be counted; it leaves the index
 * alone, so ShowFrame checks it against the new list.
 */
#include "ui/widget/UISpriteAnimation.h"

#include "engine/core/ComponentInfo.h"
#include "engine/core/SceneObject.h"
#include "engine/view/Sprite.h"

void UISpriteAnimation::Describe(ComponentInfo& info)
{
    info.Field("framesPerSecond", &UISpriteAnimation::framesPerSecond);
    info.Field("namePrefix", &UISpriteAnimation::_prefix);
    info.Field("loop", &UISpriteAnimation::loop);
    info.Field("snap", &UISpriteAnimation::snap);
    info.Field("ignoresTimeScale", &UISpriteAnimation::isIgnoreTimeScale);
    info.Field("isPlayReverse", &UISpriteAnimation::isPlayReverse);
    info.Field("onFinished", &UISpriteAnimation::onFinished);
    // The cast picks the public overload without an argument.
    info.Handler("Play", static_cast<void (UISpriteAnimation::*)()>(&UISpriteAnimation::Play));
    info.Handler("PlayReverse", &UISpriteAnimation::PlayReverse);
    info.Handler("Pause", &UISpriteAnimation::Pause);
    info.Handler("ResetToBeginning", &UISpriteAnimation::ResetToBeginning);
}

void UISpriteAnimation::OnStarted()
{
    RebuildSpriteList();
    // The list must be filled by now, since the last index comes from its length.
    if (isPlayReverse)
        ResetToReverse();
}

void UISpriteAnimation::SetNamePrefix(const std::string& prefix)
{
    if (prefix == _prefix)
        return;
    _prefix = prefix;
    RebuildSpriteList();
}

void UISpriteAnimation::RebuildSpriteList()
{
    if (!_sprite)
        _sprite = Object().GetComponent<Sprite>();
    const Atlas* atlas = _sprite ? _sprite->GetAtlas() : nullptr;
    _spriteNames = atlas ? atlas->NamesWith(_prefix) : std::vector<std::string>();
}

void UISpriteAnimation::Play(bool reverse)
{
    _active = true;
    isPlayReverse = reverse;
    SetEnabled(true);
}

void UISpriteAnimation::Reset(int index)
{
    _delta = 0;
    // An empty list gives -1 for the last frame, which is raised to 0.
    _index = std::max(index, 0);
    ShowFrame();
}

void UISpriteAnimation::ShowFrame()
{
    if (!_sprite || _index >= frames())
        return;
    _sprite->SetSprite(_spriteNames[size_t(_index)]);
    if (snap)
        _sprite->TakeNaturalSize();
}

void UISpriteAnimation::OnAnimate()
{
    if (!_active || frames() < 2 || framesPerSecond <= 0)
        return;
    const float rate = 1 / float(framesPerSecond);
    _delta += Delta(isIgnoreTimeScale);
    if (_delta <= rate)
        return;
    // The rest is kept for the next calls: at 10 frames a second, a delta of 0.25 moves one step
    // and leaves 0.15.
    _delta -= rate;
    _index += isPlayReverse ? -1 : 1;
    if (_index < 0 || _index >= frames()) {
        _index = isPlayReverse ? frames() - 1 : 0;
        // Set before the callback, so that a Play from within it is kept and the picture already
        // chosen at the other end is shown.
        _active = loop;
        if (!loop) {
            onFinished.Run();
            if (!_active)
                return; // the end stays to be seen
        }
    }
    ShowFrame();
}
