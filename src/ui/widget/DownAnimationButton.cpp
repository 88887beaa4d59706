/*
 * Plays one clip forward on a press and backward on a release by switching the sign of its speed.
 * OnStarted fetches or adds the clip and hooks up the touches.
 */
#include "ui/widget/DownAnimationButton.h"

#include "base/resource/ResourceLoader.h"
#include "engine/core/SceneObject.h"
#include "engine/view/ClipPlayer.h"
#include "engine/view/TouchEvents.h"

static constexpr char kClip[] = "btnDown";

void DownAnimationButton::OnStarted()
{
    _clips = &Object().GetOrAddComponent<ClipPlayer>();
    if (!_clips->Has(kClip))
        _clips->Add(kClip, ResourceLoader::Instance()->Load<MotionClip>("base/animation", kClip));
    auto& touches = Object().GetOrAddComponent<TouchEvents>();
    touches.Pressed.Add(this, &DownAnimationButton::OnPressed);
    touches.Released.Add(this, &DownAnimationButton::OnReleased);
}

void DownAnimationButton::OnPressed()
{
    // An earlier release has left the speed negative.
    _clips->SetSpeed(kClip, std::abs(_clips->Speed(kClip)));
    _clips->Play(kClip);
}

void DownAnimationButton::OnReleased()
{
    // Playing backward starts from the end, even if the press was too short to get there.
    _clips->SetTime(kClip, _clips->Length(kClip));
    _clips->SetSpeed(kClip, -std::abs(_clips->Speed(kClip)));
    _clips->Play(kClip);
}

void DownAnimationButton::OnDisabled()
{
    if (!_clips)
        return;
    // Back to the first pose, or an object hidden while pressed would reappear that way.
    _clips->Stop();
    _clips->SetTime(kClip, 0);
    _clips->Show(kClip, 0);
}
