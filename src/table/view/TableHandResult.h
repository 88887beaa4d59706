#pragma once
#include <map>
#include <string>
#include <vector>

#include "engine/core/Component.h"

class Label;
class Particles;
class Sprite;
class TimerEvent;
class Tween;

// Names the winning hand: with a banner when it is the player's, plainly when it is another's.
class TableHandResult : public Component {
public:
    static void Describe(ComponentInfo& info);

    Routine Open(bool myPlayer, std::string handString);
    void Close();
    bool IsBannerOpen() const { return _state == State::Opening || _state == State::Opened; }
    void OnCompleted(); // for the template's tween, at both ends
    void PlayParticle(); // for a timed event

private:
    enum class State { Opening, Opened, Closing, Closed };
    void OnCreated() override;
    void Close(bool forOpen);

    Ref<Label> _playerResult, _myPlayerResult;
    Ref<Sprite> _myPlayerBackground;
    std::vector<TimerEvent*> _timerEvents;
    std::vector<Particles*> _particleSystems;
    std::map<Tween*, float> _tweenDurationTable; // as the template sets them
    State _state = State::Closed;
    int _lastCall = 0; // counts openings and closings
};

// Two lights at the sides of the table, breathing.
class TableGlow : public Component {
private:
    void OnCreated() override;
    void OnFrame() override;
    void Show();

    Ref<Sprite> _left, _right;
    float _lastAlpha = 0;
    int _dir = 1;
};
