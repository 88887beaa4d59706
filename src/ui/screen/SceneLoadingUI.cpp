/*
 * Fades a dark overlay in for the first requester and out after the last. BeginLoad and EndLoad
 * keep a set of names and hand Darken or Clear to Fade, which runs one at a time. Init must come
 * first, because it finds the tweens they use.
 */
#include "ui/screen/SceneLoadingUI.h"

#include "engine/core/SceneObject.h"
#include "engine/view/Tweens.h"
#include "ui/UIManager.h"

static constexpr float kBackAlphaEffectBeginSec = 0.2f, kBackAlphaEffectEndSec = 0.5f;

void SceneLoadingUI::Init(SceneObject& parent)
{
    SceneObject& overlay = UIManager::AddOverlay(parent, "base/object/common", "sceneloading");
    _backAlphaEffect = overlay.GetComponent<TweenAlpha>();
    _loadingAlphaEffect = overlay.FindPart<TweenAlpha>("fore");
    for (const Ref<TweenAlpha>& effect : { _backAlphaEffect, _loadingAlphaEffect }) {
        effect->Rewind();
        effect->SetEnabled(false);
    }
}

Routine SceneLoadingUI::Darken()
{
    co_await _backAlphaEffect->PlayToEnd(true);
    co_await _loadingAlphaEffect->PlayToEnd(true);
}

Routine SceneLoadingUI::Clear()
{
    co_await _loadingAlphaEffect->PlayToEnd(false);
    co_await _backAlphaEffect->PlayToEnd(false);
}

// It goes on without whoever has asked for it. Whoever waits for one that another replaces, waits for that.
Routine SceneLoadingUI::Fade(Routine fade)
{
    // Stopped first, or the old and the new fade would drive the same tweens.
    StopRoutine(_fade);
    _fade = StartRoutine(std::move(fade));
    while (_fade)
        co_await NextFrame();
}

Routine SceneLoadingUI::BeginLoad(std::string loadId)
{
    // A name that is already in the set, or a further one beside it, starts no new fade.
    if (!_requesters.insert(std::move(loadId)).second || _requesters.size() > 1)
        co_return;
    _backAlphaEffect->Duration = kBackAlphaEffectBeginSec;
    _backAlphaEffect->Rewind();
    _loadingAlphaEffect->Rewind();
    _loadingAlphaEffect->SetEnabled(false);
    co_await Fade(Darken());
}

Routine SceneLoadingUI::EndLoad(std::string loadId)
{
    _requesters.erase(loadId);
    if (!_requesters.empty())
        co_return;
    _backAlphaEffect->Duration = kBackAlphaEffectEndSec;
    // A Darken cut short may have left the back moving; it must hold still while the foreground
    // fades.
    _backAlphaEffect->SetEnabled(false);
    co_await Fade(Clear());
}
