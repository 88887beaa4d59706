/*
 * Steps through frames by the time that each one sets. OnAnimate adds the passed time, lets
 * CalculateNextFrame move the index and then has Sample put the frame on the sprite. A new list
 * leaves the index and the running state as they are, so both methods check the index first.
 */
#include "ui/widget/UISpriteAnimationEx.h"

#include "engine/basics/Log.h"
#include "engine/core/Clock.h"
#include "engine/core/ComponentInfo.h"
#include "engine/view/Sprite.h"

void UISpriteAnimationEx::FrameData::Describe(ComponentInfo& info)
{
    info.Field("atlas", &FrameData::atlas);
    info.Field("spriteName", &FrameData::spriteName);
    info.Field("size", &FrameData::size);
    info.Field("pivot", &FrameData::pivot);
    info.Field("offset", &FrameData::offset);
    info.Field("elapsedTime", &FrameData::elapsedTime);
}

void UISpriteAnimationEx::Describe(ComponentInfo& info)
{
    info.Field("frameData", &UISpriteAnimationEx::_frameData);
    info.Field("loop", &UISpriteAnimationEx::loop);
    info.Field("snap", &UISpriteAnimationEx::snap);
    info.Field("canSkipFrame", &UISpriteAnimationEx::_canSkipFrame);
    info.Field("isPlayReverse", &UISpriteAnimationEx::_isPlayReverse);
    info.Field("ignoresTimeScale", &UISpriteAnimationEx::_ignoreTimeScale);
    info.Field("onFinished", &UISpriteAnimationEx::onFinished);
    info.Handler("PlayForward", &UISpriteAnimationEx::PlayForward);
    info.Handler("PlayReverse", &UISpriteAnimationEx::PlayReverse);
    info.Handler("Pause", &UISpriteAnimationEx::Pause);
    info.Handler("ResetToBeginning", &UISpriteAnimationEx::ResetToBeginning);
}

void UISpriteAnimationEx::OnCreated() { _sprite = Object().GetComponent<Sprite>(); }

void UISpriteAnimationEx::SetFrameData(std::vector<FrameData> frames)
{
    _frameData = std::move(frames);
    EngineLog::Write("frames: " + std::to_string(_frameData.size()));
}

void UISpriteAnimationEx::Play(bool forward)
{
    if (_frameData.empty()) {
        _active = false;
        return;
    }
    // Standing still at the end of its direction, it begins again from the other end: with four
    // frames, Play(true) at index 3 goes back to 0, and a first start in reverse goes from 0 to 3.
    // A pause elsewhere goes on where it was.
    if (!_active && _index == (forward ? LastIndex() : 0))
        Reset(!forward);
    _active = true;
    _isPlayReverse = !forward;
}

void UISpriteAnimationEx::Reset(bool reverse)
{
    _isPlayReverse = reverse;
    _active = false;
    // The last index of an empty list is -1.
    _index = reverse ? std::max(LastIndex(), 0) : 0;
    _delta = 0;
    Sample();
}

void UISpriteAnimationEx::OnAnimate()
{
    if (!_active)
        return;
    _delta += _ignoreTimeScale ? Clock::UnscaledDelta() : Clock::GameDelta();
    CalculateNextFrame();
    Sample();
}

void UISpriteAnimationEx::CalculateNextFrame()
{
    // Frames without a time would turn for ever in a loop.
    for (size_t steps = 0; steps <= _frameData.size() && _active; ++steps) {
        if (_index > LastIndex() || _delta <= _frameData[size_t(_index)].elapsedTime)
            return;
        // With skipping, the rest counts for the next frame: frames of 0.1 seconds and a delta of
        // 0.25 move on twice and leave 0.05. Otherwise the rest is dropped and one call moves on
        // once at most.
        _delta = _canSkipFrame ? _delta - _frameData[size_t(_index)].elapsedTime : 0;
        const int next = _index + (_isPlayReverse ? -1 : 1);
        if (next >= 0 && next <= LastIndex()) {
            _index = next;
        } else if (loop) {
            _index = _isPlayReverse ? LastIndex() : 0;
        } else {
            // The index stays, so the last picture remains. Stopping comes before the callback, so
            // that a Play in there finds it stopped and can start over.
            _active = false;
            onFinished.Run();
        }
        if (!_canSkipFrame)
            return;
    }
}

void UISpriteAnimationEx::Sample()
{
    if (!_sprite || _index > LastIndex())
        return;
    const FrameData& frame = _frameData[size_t(_index)];
    _sprite->SetAtlas(frame.atlas);
    _sprite->SetSprite(frame.spriteName);
    if (snap)
        _sprite->TakeNaturalSize();
    else
        _sprite->SetSize(int(frame.size.X), int(frame.size.Y));
    _sprite->SetRawPivot(frame.pivot);
    _sprite->SetOffset(frame.offset);
}
