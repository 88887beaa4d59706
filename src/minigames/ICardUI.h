#pragma once
#include <array>
#include <functional>
#include <string>

#include "base/time/Timer.h"
#include "engine/core/Component.h"
#include "engine/core/Maths.h"

class ClipPlayer;
class Sprite;

enum class CardState { None, Open, Opened, Close, Closed };

// A playing card that flies, turns and opens. Its clip player turns the sprite, which shows the face or the back,
// whichever side is seen.
class ICardUI : public Component {
public:
    const std::string& cardStr() const { return _cardStr; }
    void SetCardStr(std::string card); // as "Ah"; empty for none
    CardState state() const { return _state; }
    // With the next frame; of several the last one counts.
    void ChangeState(CardState state) { _reservedState = state; }

    // What starts where it ends isn't moved. Places and turns are the world's.
    void MoveTarget(Vector3 start, Vector3 target, float seconds);
    void ScaleTarget(Vector3 start, Vector3 target, float seconds);
    void RotateAxisTarget(Quaternion start, Vector3 axis, float degrees, float seconds); // clockwise
    void AlphaTarget(float start, float target, float seconds);

protected:
    void OnCreated() override;
    void OnStarted() override;
    void OnFrame() override;
    virtual void ProcAppend() = 0; // a derived card's own part of the frame

private:
    enum Kind { Move, Scale, Turn, Fade };
    struct Change {
        std::function<void(float share)> Apply; // none while nothing changes
        float Start = 0, Duration = 0; // seconds
    };
    void Begin(Kind kind, float seconds, std::function<void(float share)> apply);
    void ProcAnimation();
    void ProcState();
    void ProcCardFace();

    Ref<ClipPlayer> _animator;
    Ref<Sprite> _cardSpr;
    std::string _cardStr;
    Timer _objectTimer { GlobalTimer::TimerType::Object };
    std::array<Change, 4> _changes;
    CardState _reservedState = CardState::None, _state = CardState::None;
};
