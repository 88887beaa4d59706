#include "ui/screen/SceneLoadingUI.h"

#include "base/time/TimerOld.h"
#include "engine/core/SceneObject.h"
#include "engine/view/Tweens.h"
#include "ui/UIManager.h"

static constexpr float kBackAlphaEffectBeginSec = 0.2f, kBackAlphaEffectEndSec = 0.5f;

// In: first the back, then what lies on it. Out: the other way round.
void SceneLoadingUI::Init(SceneObject& parent)
{
    SceneObject& overlay = UIManager::AddOverlay(parent, "base/object/common", "sceneloading");
    _backAlphaEffect = overlay.GetComponent<TweenAlpha>();
    _loadingAlphaEffect = overlay.FindPart<TweenAlpha>("fore");
    for (const Ref<TweenAlpha>& effect : { _backAlphaEffect, _loadingAlphaEffect }) {
        effect->Rewind();
        effect->SetEnabled(false);
    }
    _backAlphaEffect->OnFinished.Set(Callback(this, [this] {
        if (_backAlphaEffect->IsForward())
            _loadingAlphaEffect->PlayForward();
    }));
    _loadingAlphaEffect->OnFinished.Set(Callback(this, [this] {
        if (!_loadingAlphaEffect->IsForward())
            _backAlphaEffect->PlayReverse();
    }));
}

Routine SceneLoadingUI::BeginLoad(std::string loadId)
{
    if (!_requesters.insert(std::move(loadId)).second || _requesters.size() > 1)
        co_return;
    _backAlphaEffect->Duration = kBackAlphaEffectBeginSec;
    _backAlphaEffect->Rewind();
    _loadingAlphaEffect->Rewind();
    _loadingAlphaEffect->SetEnabled(false);
    _backAlphaEffect->PlayForward();
    co_await WaitFor(_loadingAlphaEffect);
}

Routine SceneLoadingUI::EndLoad(std::string loadId)
{
    _requesters.erase(loadId);
    if (!_requesters.empty())
        co_return;
    _backAlphaEffect->Duration = kBackAlphaEffectEndSec;
    _backAlphaEffect->SetEnabled(false);
    _loadingAlphaEffect->PlayReverse();
    co_await WaitFor(_backAlphaEffect);
}

Routine SceneLoadingUI::WaitFor(Ref<TweenAlpha> effect)
{
    const auto isFinished = std::make_shared<bool>(false);
    effect->OnFinished.AddOnce(Callback([isFinished] { *isFinished = true; }));
    co_await TimerOld::WaitForFinish([isFinished] { return *isFinished; }, TimeFuncType::RealTime, TimerOld::Infinity);
}
