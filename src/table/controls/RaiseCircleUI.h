#pragma once
#include <array>
#include <vector>

#include "engine/core/Component.h"
#include "engine/core/Maths.h"
#include "engine/core/Subscriptions.h"
#include "protocol/GameTypes.h"
#include "protocol/Money.h"

class Camera;
class IGameSpaceItem;
class Label;
class TableActionControlUI;
class TweenAlpha;
class TweenPosition;
class TweenWidth;
class Widget;

// The player chooses how much to bet by the size of a circle: dragged wider and narrower, or snapped to one of the
// rings with a tap on it or on its name. Widths are interface units across.
class RaiseCircleUI : public Component {
public:
    static void Describe(ComponentInfo& info);

    void Init(TableActionControlUI* controlUI);
    // What may be added to the player's bet.
    void UpdateControl(Money bettableLowestMoney, Money bettableHighestMoney);
    // Named after the button that opens it.
    void Open(GameAction offered, float remainingBettingTimeoutSec, float bettingTotalTimeoutSec);
    void Close();

private:
    enum RankType { Begin, HalfPot, Pot, Max };
    struct RankData {
        Ref<Widget> line;
        Ref<TweenWidth> grow; // none for the first
        Money money;
        int width = 0;
        Ref<Widget> name; // none for the first
    };

    void OnEnabled() override;
    void OnDisabled() override { _subscriptions.Clear(); }
    void OnFrame() override;
    void OnOpened();

    // --- gestures, in screen points
    void OnPanStartedDetail(Camera*, Vector2 startScreenPos);
    void OnPannedDetail(Camera*, Vector2 startScreenPos, Vector2 currScreenPos);
    void FinishDrag() { _isRaiseStarted = false; }
    void OnTap(Camera*, Vector2 tapScreenPos);
    void OnRequestClose();
    void OnTableInView(IGameSpaceItem* table);
    Vector3 ToWorld(Vector2 screenPos) const;
    float DistanceFromCentre(Vector2 screenPos) const;

    void PlaceRing(RankType type, Money money);
    void PlaceNames();
    void UpdateCurrentCircleWidth(int width);
    Money AmountAt(int width) const;
    void OnSelectBettingAmount();
    GameAction Action() const;
    Money MyStack() const;

    Subscriptions _subscriptions; // while it is open
    Ref<TableActionControlUI> _controlUI;
    Ref<Widget> _current; // as wide as the chosen amount says
    Ref<TweenPosition> _openEffect, _bettingPointerTweener;
    Ref<Label> _bettingMoneyCaption, _actionName;
    Ref<SceneObject> _confirm;
    Ref<TweenWidth> _maxRankGlow;
    std::vector<Ref<TweenAlpha>> _buttonsBelow; // they would only close the circle, and fade while it is open
    std::array<RankData, 4> _ranks;
    Colour _reachedColour; // of the rings that the chosen size reaches
    GameAction _offered = GameAction::None;
    Money _bettableLowestMoney, _bettableHighestMoney, _currentBettingMoney;
    float _remainingBettingTimeoutSec = 0, _bettingTotalTimeoutSec = 0, _elapsedTime = 0;
    int _startDistance = 0, _currentWidthAtDragStart = 0; // of a drag
    bool _isRaiseStarted = false;
};
