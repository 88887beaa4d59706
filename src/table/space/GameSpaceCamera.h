#pragma once
#include <functional>

#include "engine/core/Component.h"
#include "engine/core/Maths.h"

class Camera;
class TweenPosition;

// Slides along the strip of tables and rests in front of one.
class GameSpaceCamera : public Component {
public:
    void Init(float moveDuration, std::function<void()> onMoved);

    Camera* tableCamera() const { return _tableCamera.Get(); }
    int spaceIndex() const { return _spaceIndex; }

    // Rests there at once; a move that runs is aimed there instead.
    void SetPosition(int index);
    // Ends with the callback given to Init. A second one redirects the first within the time left.
    void Move(int index, bool isAnimation);
    // Pulled away from its resting place by a pan.
    void Glance(Vector3 deltaPos);
    Vector3 GetWatchDeltaPos() const;
    Vector3 GetSpaceStartWorldPos() const;

protected:
    void OnCreated() override;

private:
    enum class State { None, Default, Move };
    Vector3 RestingPlace() const;
    void OnMoveEnded();
    void Aim(float duration);

    Ref<Camera> _tableCamera;
    Ref<TweenPosition> _moveEffect;
    std::function<void()> _onMoved;
    float _moveDuration = 0;
    State _state = State::None;
    int _spaceIndex = 0;
};

// Keeps another camera level with the one on its own object.
class SyncGameSpaceCameraXPosition : public Component {
public:
    static void Describe(ComponentInfo& info);

private:
    void OnFrame() override;
    Ref<Camera> _camera;
};
