/*
 * Moves the start-up bar and decides when loading is over. The update methods set progress and
 * caption, and each frame turns the progress into the mask's width. Once the three steps are
 * flagged as completed, the frame raises the flag that WaitForLoadComplated polls.
 */
#include "ui/screen/Loading.h"

#include "engine/basics/Text.h"
#include "engine/core/ComponentInfo.h"
#include "engine/view/Label.h"
#include "engine/view/Sprite.h"
#include "engine/view/Tweens.h"

void Loading::Describe(ComponentInfo& info) { info.Field("progress", &Loading::progress); }

void Loading::OnCreated()
{
    SingletonComponent::OnCreated();
    _disappearEffect = FindPart<TweenAlpha>("UI Root");
    _barMaskSprite = FindPart<Sprite>("UI Root/bar/mask");
    _progressCaption = FindPart<Label>("UI Root/bar/progress");
    _progressCaption->SetText("");
    // Read before any frame narrows the mask, because later widths are counted from it.
    _barMashInitWidth = _barMaskSprite->Width();
    ClearSteps();
}

void Loading::ClearSteps()
{
    progress = 0;
    _isLoadingCompleted = _isPatchCompleted = _isLoadAssetBundleCompleted = _isLoadResourceCompleted = false;
}

void Loading::Reset()
{
    ClearSteps();
    // Rewound and disabled, the fade waits at its start until Disappear plays it.
    _disappearEffect->Rewind();
    _disappearEffect->SetEnabled(false);
    _barMaskSprite->SetSize(_barMashInitWidth, _barMaskSprite->Height());
    Object().SetActive(true);
}

void Loading::OnFrame()
{
    if (_isLoadingCompleted)
        return;
    // The mask shrinks as progress grows: of a width of 400 at progress 0.25, 100 is uncovered and
    // 300 stays masked.
    const int32_t uncovered = int32_t(float(_barMashInitWidth) * progress);
    _barMaskSprite->SetSize(_barMashInitWidth - uncovered, _barMaskSprite->Height());
    // Checked after the mask is set, so the frame that ends loading still applies the latest
    // progress.
    _isLoadingCompleted = _isPatchCompleted && _isLoadAssetBundleCompleted && _isLoadResourceCompleted;
}

void Loading::UpdatePatchProgress(float progress, int32_t finishCount, int32_t allCount)
{
    this->progress = std::clamp(progress, 0.0f, 1.0f);
    _progressCaption->SetText(
        FillPlaceholders("Downloading contents...{0}/{1}", { std::to_string(finishCount), std::to_string(allCount) }));
}

void Loading::UpdateLoadAssetbundleAndUncompressProgress(float progress)
{
    this->progress = std::clamp(progress, 0.0f, 1.0f);
    _progressCaption->SetText("Loading contents..." + std::to_string(int32_t(progress * 100)) + "%");
}

void Loading::OnLoadResourceCompleted()
{
    _isLoadResourceCompleted = true;
    progress = 1;
}

Routine Loading::WaitForLoadComplated()
{
    while (!_isLoadingCompleted)
        co_await NextFrame();
}

void Loading::Disappear()
{
    _disappearEffect->OnFinished.Set(Callback(this, [this] {
        Object().Destroy();
        App::Get().Assets.UnloadUnused(); // its pictures are the largest that nobody needs again
    }));
    _disappearEffect->PlayForward();
}
