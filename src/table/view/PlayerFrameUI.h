#pragma once
#include "engine/core/SceneObject.h"
#include "table/model/HoldemUIEvent.h"
#include "table/view/ChipCounter.h"

class BettingGaugeUI;
class BeginBettingEffect;
class LevelUpEffect;
class PlayerBettingUI;
class PlayerHandUI;
class PlayerItemUI;
class PlayerUI;
class Sprite;
class Tween;
class TweenAlpha;
class TweenPhotoPlace;
class TweenScale;
class UserPhotoLoader;
class WinEffect;
class playerChatTooltipUI;
class playerEmblemUI;

enum class CardsAt { None, Rest, Open };

// Everything drawn for one seated player: name, stack, photo, gauge, bet, cards, item, bubble, effects.
class PlayerFrameUI : public Component {
public:
    static void Describe(ComponentInfo& info);

    virtual void Init(PlayerUI* playerUI, int seatIndex, bool isMyPlayerFrameUI);
    void SetOccupy(bool isOccupied); // by the seat's player, or by nobody
    void RefreshUIPos(int nextUIIndex);

    PlayerUI* playerUI() const { return _playerUI.Get(); }
    PlayerHandUI& hand() const { return *_hand; }
    PlayerItemUI& itemUI() const { return *_itemUI; }
    virtual SceneObject& textAnchor() const; // texts over the seat rise from here
    virtual void MakeRoomForCards(CardsAt) { }
    bool isMine() const { return _isMyPlayerFrameUI; }

    void UpdateMoney();
    void UpdateStatus(); // the last action in the name's place
    void UpdatePlayerState(); // waiting, folded, all-in
    virtual void BeginBetting(float startSec, float totalWaitSec);
    virtual void StopBetting();
    void Betting();
    void UpdatePlayerResult(const PlayerResultData& result);
    void OnEndRoundState();
    void OnCloseBettingState();
    void DisappearAmountToPotBettingUI();
    void LevelUpEffectPlay();
    void StartCurrentMark();
    void StopCurrentMark();
    void ChatMessage(const std::string& message);
    void SetFriendEmblem(bool isFriend);

    // Bound to the photo and the coaster.
    void OnProfile();
    void OnShop();

protected:
    void OnFrame() override;

private:
    const IHoldemPlayerData& Player() const;
    void ShowName();
    void ShowStatus(const std::string& status); // the name while empty
    void SetMoney();
    void UpdateStack();
    void OnUpdateFriends();
    void ShowPlaque();
    bool IsAllin() const;

    Ref<PlayerUI> _playerUI;
    bool _isMyPlayerFrameUI = false;
    bool _isInTurn = false, _isWinner = false;
    Ref<Label> _name, _status, _waitLabel;
    Vector3 _waitLabelOrigPos;
    ChipCounter _stack;
    Ref<Sprite> _plaque;
    Ref<PlayerBettingUI> _bettingUI;
    Ref<BettingGaugeUI> _bettingGaugeUI;
    Ref<UserPhotoLoader> _photoLoader;
    Ref<Tween> _photoTween;
    Ref<TweenScale> _waitScaleEffect;
    Ref<TweenAlpha> _waitAlphaEffect, _waitMarkAlphaEffect, _currentMarkAlphaEffect, _allinEffect;
    Ref<SceneObject> _friendEmblem;
    Ref<playerEmblemUI> _emblemUI;
    Ref<PlayerItemUI> _itemUI;
    Ref<PlayerHandUI> _hand;
    Ref<playerChatTooltipUI> _chatTooltipUI;
    Ref<WinEffect> _winEffect;
    Ref<BeginBettingEffect> _beginBettingEffect;
    Ref<LevelUpEffect> _levelUpEffect;
};

// The local player's: his cards brighten in his turn, and he hears it begin. While he has none, his photo stands alone
// above his plaque.
class MyPlayerFrameUI : public PlayerFrameUI {
public:
    void Init(PlayerUI* playerUI, int seatIndex, bool isMyPlayerFrameUI) override;
    void BeginBetting(float startSec, float totalWaitSec) override;
    void StopBetting() override;
    void MakeRoomForCards(CardsAt cards) override;
    SceneObject& textAnchor() const override;

private:
    Ref<TweenAlpha> _handVisibleEffect;
    Ref<TweenPhotoPlace> _photoPlace;
};
