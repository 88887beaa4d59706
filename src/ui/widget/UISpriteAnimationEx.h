#pragma once
#include <string>
#include <vector>

#include "engine/core/Animated.h"
#include "engine/core/Callbacks.h"
#include "engine/core/ObjectTemplate.h"
#include "engine/view/Rect.h"

class Sprite;

// Shows a list of pictures, each from any atlas, for a time and at a place of its own.
class UISpriteAnimationEx : public Animated {
public:
    static void Describe(ComponentInfo& info);

    struct FrameData {
        static void Describe(ComponentInfo& info);
        Asset<ObjectTemplate> atlas;
        std::string spriteName;
        Vector2 size;
        Pivot pivot = Pivot::Center;
        Vector2 offset; // of the drawing alone
        float elapsedTime = 0; // seconds that it stays
    };

    bool loop = false;
    bool snap = false; // each picture in its own size
    CallbackList onFinished; // never with loop

    const std::vector<FrameData>& frameData() const { return _frameData; }
    void SetFrameData(std::vector<FrameData> frames);
    Sprite* sprite() const { return _sprite.Get(); }

    void Play() { Play(!_isPlayReverse); }
    void Play(bool forward);
    void PlayForward() { Play(true); }
    void PlayReverse() { Play(false); }
    void Pause() { _active = false; }
    // Stands still on the first frame, or the last, ready for that direction.
    void ResetToBeginning() { Reset(false); }
    void ResetToReverse() { Reset(true); }

private:
    void OnCreated() override;
    void OnStarted() override { Play(); }
    void OnAnimate() override;
    void CalculateNextFrame();
    void Sample();
    void Reset(bool reverse);
    int LastIndex() const { return int(_frameData.size()) - 1; }

    std::vector<FrameData> _frameData;
    Ref<Sprite> _sprite;
    int _index = 0;
    float _delta = 0; // seconds that the frame has stood
    bool _active = false;
    bool _canSkipFrame = false; // to keep up with the time
    bool _isPlayReverse = false;
    bool _ignoreTimeScale = true;
};
