#pragma once
#include <string>
#include <vector>

#include "engine/core/Animated.h"
#include "engine/core/Callbacks.h"

class Sprite;

// Shows the sprites of an atlas whose names begin alike, in the order of their names.
class UISpriteAnimation : public Animated {
public:
    static void Describe(ComponentInfo& info);

    int framesPerSecond = 30; // 0 or less: it stands still
    bool loop = true;
    bool snap = true; // each picture in its own size
    bool isIgnoreTimeScale = true;
    bool isPlayReverse = false;
    CallbackList onFinished; // never with loop

    const std::string& namePrefix() const { return _prefix; }
    void SetNamePrefix(const std::string& prefix); // empty takes the whole atlas
    void RebuildSpriteList(); // after a change of the sprite's atlas
    int frames() const { return int(_spriteNames.size()); }

    bool isPlaying() const { return _active; }
    void Play() { Play(false); }
    void PlayReverse() { Play(true); }
    void Pause() { _active = false; }
    // To the first frame, or the last.
    void ResetToBeginning() { Reset(0); }
    void ResetToReverse() { Reset(frames() - 1); }

private:
    void OnStarted() override;
    void OnAnimate() override;
    void Play(bool reverse);
    void Reset(int index);
    void ShowFrame();

    std::string _prefix;
    Ref<Sprite> _sprite;
    std::vector<std::string> _spriteNames;
    bool _active = true;
    float _delta = 0; // seconds since the last change
    int _index = 0;
};
