#pragma once
#include <set>
#include <string>

#include "engine/core/Component.h"
#include "engine/core/Maths.h"

class Sprite;
class Tween;
class TweenColour;
class TweenPosition;
class TweenRotation;
class TweenScale;

// One playing card at a table. It shows its face or back by how it is turned, so a flip is a plain turn.
class CardUI : public Component {
public:
    // Local to the card's parent.
    struct CardTransform {
        Vector3 p, s = Vector3::One();
        Quaternion r;
    };
    enum class State { None, Default, ReadyDistribution, Distribution, Open, Close, Fold, Focus };
    enum class FocusType { Win, RangeGuide, HandMade }; // why it is highlighted; several may hold

    // Where it rests face down, and where it stands open. Before anything else.
    void Init(const CardTransform& resting, const CardTransform& opened);
    // Both have moved with the seat; it rests at once.
    void UpdateInitTransform(const CardTransform& resting, const CardTransform& opened);

    // "Ah"; empty or "none" for no card.
    void SetCard(const std::string& card);
    const std::string& cardStr() const { return _cardStr; }
    bool valid() const { return !_cardStr.empty() && _cardStr != "none"; }
    State state() const { return _state; }
    bool IsTurningOpen() const;
    bool IsFaceDown() const { return !IsDiscarded() && !IsFaceSeen(); }

    void Show(Vector3 worldPos, Quaternion worldRot, Vector3 scale);
    void ShowInitPos();
    void Distribute(float startDelay, Vector3 worldStartPos, Quaternion worldStartRot, Vector3 startScale);
    void Open(float startDelay, bool isAnimation, float additionalDuration);
    void Close(float startDelay, bool isAnimation);
    void Fold(Vector3 spawnPos); // a local place; it shrinks and is gone
    void Discard();
    bool IsDiscarded() const;
    Event<CardUI*> OnClosedCard; // it has turned face down

    void SetWinningHand(bool winning);
    void ResetWinningHandEffect();
    void Focus(FocusType focusType, bool focus);

private:
    void OnFrame() override;

    bool IsFaceSeen() const;
    void ShowSide();
    void ShowSide(Sprite& sprite) const;
    void Place(const CardTransform& transform);
    CardTransform Here() const;
    CardTransform FromWorld(Vector3 position, Quaternion rotation, Vector3 scale) const;
    void StopAllAnimation();
    void Sort(Tween& tween);
    void Start(Tween* tween, float delay);
    void SetState(State state);
    void FocusEffectForRangeGuide(bool focus);
    void ReplayRangeGuideEffect();

    void OnDealt();
    void OnOpened();
    void OnClosed();

    CardTransform _initTransform, _openTransform;
    Ref<Sprite> _cardSprite;
    Ref<SceneObject> _focusObj;
    Ref<TweenPosition> _dealMoveEffect, _openMoveEffect, _focusMoveEffect;
    Ref<TweenScale> _dealScaleEffect, _openScaleEffect;
    Ref<TweenRotation> _dealRotateEffect, _openRotateEffect, _closeEffect;
    Ref<TweenColour> _focusColorEffect;
    float _openDuration = 0; // of the template's opening move
    std::set<FocusType> _currentFocusingTypes;
    Ref<Sprite> _cardSpriteForRangeGuide; // a copy that grows and fades every few seconds
    std::string _cardStr;
    State _state = State::None;
};
