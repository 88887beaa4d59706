/*
 * Moves the camera object along the strip with one position tween. Init comes before the first
 * move, as it supplies the duration and the callback that reports the end. The index changes as
 * soon as a move is ordered, so the resting place and the pan offset are measured from the goal
 * while the camera is still on its way.
 */
#include "table/space/GameSpaceCamera.h"

#include "engine/core/ComponentInfo.h"
#include "engine/view/Camera.h"
#include "engine/view/Tweens.h"
#include "table/space/GameSpaceManager.h"

void GameSpaceCamera::OnCreated()
{
    Component::OnCreated();
    _tableCamera = Object().GetComponent<Camera>();
    _moveEffect = Object().GetComponent<TweenPosition>();
    _moveEffect->SetEnabled(false);
}

void GameSpaceCamera::Init(float moveDuration, std::function<void()> onMoved)
{
    _moveDuration = moveDuration;
    _onMoved = std::move(onMoved);
    _moveEffect->OnFinished.Set(this, &GameSpaceCamera::OnMoveEnded);
    SetPosition(0);
}

Vector3 GameSpaceCamera::RestingPlace() const
{
    // The index gives X alone; Y and Z are the current ones, so the offset in GetWatchDeltaPos is
    // 0 in both.
    const Vector3 now = Object().LocalPosition();
    return { GameSpaceManager::GetSpacePosX(_spaceIndex), now.Y, now.Z };
}

void GameSpaceCamera::SetPosition(int index)
{
    _spaceIndex = index;
    if (_state == State::Move) {
        // What is left of the running move: with a duration of 0.4 and a factor of 0.25, the new
        // goal is reached in 0.3. Aim stores that as the duration, so further changes of goal
        // shorten it again.
        Aim(_moveEffect->Duration * (1 - _moveEffect->Factor()));
        return;
    }
    Object().SetLocalPosition(RestingPlace());
    _state = State::Default;
}

void GameSpaceCamera::Move(int index, bool isAnimation)
{
    _spaceIndex = index;
    Aim(_state == State::Move ? _moveEffect->Duration * (1 - _moveEffect->Factor()) : _moveDuration);
    // Set before Complete, so that an end reported from within it leaves the state at Default and
    // not at Move.
    _state = State::Move;
    if (!isAnimation)
        _moveEffect->Complete();
}

void GameSpaceCamera::Aim(float duration)
{
    _moveEffect->From = Object().LocalPosition();
    _moveEffect->To = RestingPlace();
    _moveEffect->Duration = duration;
    _moveEffect->Rewind();
    _moveEffect->PlayForward();
}

void GameSpaceCamera::OnMoveEnded()
{
    // Before the callback: that one calls SetPosition, which in state Move would start the tween
    // again instead of placing the camera.
    _state = State::Default;
    _onMoved();
}

void GameSpaceCamera::Glance(Vector3 deltaPos) { Object().SetLocalPosition(RestingPlace() + deltaPos); }

Vector3 GameSpaceCamera::GetWatchDeltaPos() const { return Object().LocalPosition() - RestingPlace(); }

Vector3 GameSpaceCamera::GetSpaceStartWorldPos() const
{
    const SceneObject* parent = Object().Parent();
    return parent ? parent->ToWorld(RestingPlace()) : RestingPlace();
}

void SyncGameSpaceCameraXPosition::Describe(ComponentInfo& info)
{
    info.Field("_camera", &SyncGameSpaceCameraXPosition::_camera);
}

void SyncGameSpaceCameraXPosition::OnFrame()
{
    SceneObject& follower = _camera->Object();
    const Vector3 place = follower.LocalPosition();
    follower.SetLocalPosition({ Object().LocalPosition().X, place.Y, place.Z });
}
