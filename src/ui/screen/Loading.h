#pragma once
#include "base/shared/SingletonComponent.h"

class Label;
class Sprite;
class TweenAlpha;

// The start-up screen: a bar that a mask uncovers, and its caption. It stays until the game's first scene is there.
class Loading : public SingletonComponent<Loading> {
public:
    static void Describe(ComponentInfo& info);

    float progress = 0; // of the current step, 0 to 1

    void Reset();
    void UpdatePatchProgress(float progress, int32_t finishCount, int32_t allCount);
    void UpdateLoadAssetbundleAndUncompressProgress(float progress);

    // Three steps lead to the end; a patch that failed counts too, because its scene deals with that.
    void OnPatchCompleted(bool isSucceeded) { _isPatchCompleted = true; }
    void OnLoadAssetBundleCompleted() { _isLoadAssetBundleCompleted = true; }
    void OnLoadResourceCompleted();
    Routine WaitForLoadComplated();
    // Fades out, then destroys its object.
    void Disappear();

protected:
    void OnCreated() override;
    void OnFrame() override;

private:
    void ClearSteps();

    Ref<Sprite> _barMaskSprite;
    Ref<Label> _progressCaption;
    Ref<TweenAlpha> _disappearEffect;
    int32_t _barMashInitWidth = 0; // at progress 0
    bool _isLoadingCompleted = false;
    bool _isPatchCompleted = false;
    bool _isLoadAssetBundleCompleted = false;
    bool _isLoadResourceCompleted = false;
};
