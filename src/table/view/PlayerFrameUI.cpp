/*
 * Draws a seat from the table's model: updates read the player's current data through the owning
 * PlayerUI and push it into labels, tweens and child views, so the model must change before the
 * call. Init finds the parts and has to run first; SetOccupy then clears what the last player left
 * and fills the seat for the next. Turn and winner flags are kept here and, with the all-in state,
 * decide the plaque. The local player's variant extends the turn calls and slides his photo and
 * item to make room for cards.
 */
#include "table/view/PlayerFrameUI.h"

#include "base/scene/SceneManager.h"
#include "client/photo/UserPhotoLoader.h"
#include "client/player/MyUserData.h"
#include "data/GameScript.h"
#include "data/tables/GamePlayerScript.h"
#include "data/texts/TextId.h"
#include "data/texts/ValueToString.h"
#include "engine/core/ComponentInfo.h"
#include "engine/view/Label.h"
#include "engine/view/Sprite.h"
#include "engine/view/Tweens.h"
#include "social/FriendListData.h"
#include "table/view/BettingGaugeUI.h"
#include "table/view/PlayerBettingUI.h"
#include "table/view/PlayerHandUI.h"
#include "table/view/PlayerItemUI.h"
#include "table/view/PlayerUI.h"
#include "table/view/SeatEffect.h"
#include "table/view/TableUI.h"
#include "table/view/TweenPhotoPlace.h"
#include "table/view/playerChatTooltipUI.h"
#include "table/view/playerEmblemUI.h"
#include "ui/popup/data/ProfilePopupData.h"
#include "ui/popup/data/ShopPopupData.h"

static constexpr int kNameWidth = 101;

void PlayerFrameUI::Describe(ComponentInfo& info)
{
    info.Handler("OnProfile", &PlayerFrameUI::OnProfile);
    info.Handler("OnShop", &PlayerFrameUI::OnShop);
}

const IHoldemPlayerData& PlayerFrameUI::Player() const { return *_playerUI->player(); }

SceneObject& PlayerFrameUI::textAnchor() const { return _chatTooltipUI->Object(); }

// Puts a tween on its first frame and turns it off, then hands it back so that a lookup and its
// reset fit in one expression.
template <class T> static T* AtRest(T* tween)
{
    tween->Rewind();
    tween->SetEnabled(false);
    return tween;
}

void PlayerFrameUI::Init(PlayerUI* playerUI, int seatIndex, bool isMyPlayerFrameUI)
{
    // Set before the children's Init, because the hand reads the seat index, the table and isMine
    // through this frame while it looks up its card places.
    _playerUI = playerUI;
    _isMyPlayerFrameUI = isMyPlayerFrameUI;
    // The component type comes from the Ref being filled, so one path can give two parts:
    // frame/photo yields both the loader and the tween.
    const auto find = [this](auto& part, const char* path) {
        part = FindPart<std::remove_pointer_t<decltype(part.Get())>>(path);
    };
    find(_bettingUI, "betting");
    _bettingUI->Init(this);
    find(_hand, "card");
    _hand->Init(this);
    find(_itemUI, "frame/item");
    find(_name, "frame/name");
    find(_status, "frame/status");
    find(_plaque, "frame/plaque");
    _stack.Init(Object(), FindPart<Label>("frame/chip"));
    find(_bettingGaugeUI, "frame/gauge");
    _bettingGaugeUI->Init();
    _bettingGaugeUI->StopGauge();
    find(_chatTooltipUI, "chatmessage");
    _chatTooltipUI->Init();
    find(_photoLoader, "frame/photo");
    find(_photoTween, "frame/photo");
    AtRest(_photoTween.Get());
    find(_winEffect, "frame/winEffect");
    find(_beginBettingEffect, "frame/beginBettingEffect");
    find(_levelUpEffect, "frame/levelupEffect");
    _allinEffect = AtRest(FindPart<TweenAlpha>("frame/allinEffect"));
    _waitScaleEffect = AtRest(FindPart<TweenScale>("frame"));
    _waitAlphaEffect = AtRest(FindPart<TweenAlpha>("frame"));
    _waitMarkAlphaEffect = AtRest(FindPart<TweenAlpha>("frame/foldMark"));
    find(_waitLabel, "frame/foldMark/label");
    _waitLabel->SetText("");
    _waitLabelOrigPos = _waitLabel->Object().LocalPosition();
    find(_currentMarkAlphaEffect, "frame/currentMark");
    StopCurrentMark();
    _friendEmblem = FindPart("frame/friendEmblem");
    find(_emblemUI, "frame/emblem");
    // Needs the bet, item, emblem and hand found by now, as it moves all four.
    RefreshUIPos(seatIndex);
    _itemUI->Init();
    FriendListData::Instance()->onUpdateFriends.Add(this, &PlayerFrameUI::OnUpdateFriends);
    if (isMine()) // after the model, which was there before
        MyUserData::Instance()->onUpdateUserData.Add(this, &PlayerFrameUI::ShowName);
}

void PlayerFrameUI::ShowName()
{
    if (_playerUI->player())
        _name->SetText(Player().info().accountName);
}

void PlayerFrameUI::RefreshUIPos(int nextUIIndex)
{
    const GamePlayerScript& places = *GameScript::gamePlayerData;
    const TableUI& table = *_playerUI->tableUI();
    const int seats = table.game()->maxPlayers();
    _itemUI->SetPlace(places.GetGiftPos(table.tableUIID(), seats, nextUIIndex, isMine()));
    _bettingUI->Object().SetLocalPosition(places.GetBettingPos(table.tableUIID(), seats, nextUIIndex, isMine()));
    _emblemUI->Object().SetLocalPosition(places.GetEmblemPos(table.tableUIID(), seats, nextUIIndex, isMine()));
    _hand->OnRefreshUIPos(nextUIIndex);
}

// Clears the winner flag before StopBetting, which redraws the plaque from it. An empty seat
// returns early, since what follows reads Player(), and that needs a player. For a new one the
// veil and all-in tweens are put at rest directly, so the last player's look doesn't linger.
void PlayerFrameUI::SetOccupy(bool isOccupied)
{
    _isWinner = false;
    StopBetting();
    _winEffect->Stop();
    _levelUpEffect->Stop();
    if (!isOccupied) {
        _bettingUI->OnUnoccupied();
        _hand->OnUnoccupied();
        _itemUI->OnUnoccupied();
        _chatTooltipUI->CloseTooltip();
        _photoLoader->Unload();
        return;
    }
    ShowStatus("");
    AtRest(_allinEffect.Get());
    AtRest(_waitScaleEffect.Get());
    AtRest(_waitAlphaEffect.Get());
    AtRest(_waitMarkAlphaEffect.Get());
    _waitLabel->SetText("");
    if (isMine())
        StartCurrentMark();
    const PlayerInfoData& info = Player().info();
    ShowName();
    OnUpdateFriends();
    _emblemUI->SetEmblem(info.playerUid);
    SetMoney();
    if (info.tableItemIndex != 0)
        _itemUI->GiveItemToMe(true, info.tableItemIndex);
    _photoLoader->Load(info.playerUid, info.avatarType, info.avatarUrl, true);
    UpdateStatus();
    UpdatePlayerState();
}

// --- money

void PlayerFrameUI::SetMoney()
{
    // Set, not Count: the figures of a new player appear at once instead of running on from the
    // last one's.
    _stack.Set(Player().money().stackMoney);
    _bettingUI->SetAmount(Player().money().betMoney);
}

void PlayerFrameUI::UpdateStack() { _stack.Count(Player().money().stackMoney); }

void PlayerFrameUI::UpdateMoney()
{
    UpdateStack();
    _bettingUI->UpdateAmount(Player().money().betMoney);
}

void PlayerFrameUI::OnFrame() { _stack.Update(); }

// --- what he does

void PlayerFrameUI::ShowStatus(const std::string& status)
{
    _status->SetText(status);
    _status->Object().SetActive(!status.empty());
    _name->Object().SetActive(status.empty());
}

void PlayerFrameUI::UpdateStatus()
{
    const IHoldemTableData& table = *_playerUI->tableUI()->game();
    const GameAction action = Player().info().bettingAction;
    const GameBettingRound street = table.tableBettingRoundState();
    // The veil over a folded player says so already.
    const bool isShown = action != GameAction::None && action != GameAction::Fold
        && (street == GameBettingRound::None || street == GameBettingRound::Preflop
            || table.tableRoundState() == GameRound::Betting);
    // With no street yet or before the flop, an action other than None and Fold shows in whatever
    // round state. On a later street it also needs the state Betting, so a Check there gives way
    // to the name at the first update after betting ends.
    ShowStatus(isShown ? ValueToString::GameActionToString(action) : "");
}

// The state outlasts the hand.
bool PlayerFrameUI::IsAllin() const
{
    // Reached for empty seats too, by way of StopBetting, so the player may be null. The bounds
    // are exclusive and rest on the order of GameRound's values.
    const PlayerPtr& player = _playerUI->player();
    const GameRound round = _playerUI->tableUI()->game()->tableRoundState();
    return player && player->info().playState == PlayerPlayState::Allin && round > GameRound::Wait
        && round < GameRound::EndRound;
}

// Marigold in his turn, gold when he has won, embers when all his chips are in.
void PlayerFrameUI::ShowPlaque()
{
    // The first match wins: a winner who is all in gets plaque_win, and his embers stay off.
    _plaque->SetSprite(_isWinner ? "plaque_win" : _isInTurn ? "plaque_turn" : IsAllin() ? "plaque_allin" : "plaque");
    _allinEffect->Play(IsAllin() && !_isWinner);
}

void PlayerFrameUI::UpdatePlayerState()
{
    const PlayerInfoData& info = Player().info();
    const bool isWaiting = info.playerState == PlayerState::Wait || info.playerState == PlayerState::Standby;
    const bool isFolded = info.playState == PlayerPlayState::Fold;
    // Waiting takes the label if both hold, and sits at the mark's origin, while Fold uses the
    // place read in Init. When neither holds, the text is left alone and just the tweens are told.
    if (isWaiting || isFolded) {
        _waitLabel->SetText(Text(isWaiting ? TextId::Waiting : TextId::Fold));
        _waitLabel->Object().SetLocalPosition(isWaiting ? Vector3() : _waitLabelOrigPos);
    }
    _waitScaleEffect->Play(isWaiting || isFolded);
    _waitAlphaEffect->Play(isWaiting || isFolded);
    _waitMarkAlphaEffect->Play(isWaiting || isFolded);
    // The local player's own cards are not sent to the dealer when he folds.
    if (isFolded && !isMine())
        _hand->FoldPocketCard();
    ShowPlaque();
}

void PlayerFrameUI::BeginBetting(float startSec, float totalWaitSec)
{
    _isInTurn = true;
    UpdateStatus();
    ShowPlaque();
    _bettingGaugeUI->StartGauge(startSec, totalWaitSec);
    _beginBettingEffect->Play();
    _photoTween->Rewind();
    _photoTween->PlayForward();
}

void PlayerFrameUI::StopBetting()
{
    _bettingGaugeUI->StopGauge();
    // Runs the photo back just when a turn was on. SetOccupy calls this as well, when there may
    // have been none, and the tween would then play back from rest.
    if (std::exchange(_isInTurn, false))
        _photoTween->PlayReverse();
    ShowPlaque();
}

static std::optional<SoundId> SoundOf(GameAction action)
{
    switch (action) {
    case GameAction::Allin:
    case GameAction::Bet:
    case GameAction::Call:
    case GameAction::Raise:
        return SoundId::chip_betting;
    case GameAction::Check:
        return SoundId::check;
    case GameAction::Fold:
        return SoundId::fold;
    default:
        return std::nullopt;
    }
}

// Takes the action and the money from the model, so both must be set there beforehand. StopBetting
// is virtual, so the local player's card tween runs back here too.
void PlayerFrameUI::Betting()
{
    if (const auto sound = SoundOf(Player().info().bettingAction))
        _playerUI->tableUI()->PlaySound(*sound);
    UpdateStatus();
    StopBetting();
    UpdateMoney();
}

// A plaque has no room for the longest name.
static std::string NameOnPlaque(HandType hand)
{
    return hand == HandType::StraightFlush ? Text(TextId::StraightFlushInShort)
                                           : ValueToString::CombinationToString(hand);
}

// No share of a pot means no win: the status empties and the name returns. With ranking 0 the
// status reads Winner, without a hand's name. Otherwise the others show their hand, while the
// local player's empty status leaves his name up.
void PlayerFrameUI::UpdatePlayerResult(const PlayerResultData& result)
{
    if (result.potAmountMoney == 0) {
        ShowStatus("");
        return;
    }
    _isWinner = true;
    ShowPlaque();
    if (result.ranking == 0)
        ShowStatus(Text(TextId::Winner));
    else // the local player reads his hand on the banner
        ShowStatus(isMine() ? "" : NameOnPlaque(result.combination));
    _winEffect->Play();
}

void PlayerFrameUI::OnEndRoundState()
{
    _isWinner = false;
    _winEffect->Stop();
    ShowPlaque();
    ShowStatus("");
    _bettingUI->SetAmount(0);
    UpdateStack(); // winnings that are still on their way count now
    _hand->ClosePocketCard(true);
}

void PlayerFrameUI::OnCloseBettingState()
{
    ShowStatus("");
    _bettingUI->OnCloseBettingState();
    UpdateStack(); // chips that nobody could call came back
}

void PlayerFrameUI::DisappearAmountToPotBettingUI() { _bettingUI->DisappearAmountToPotBettingUI(); }

void PlayerFrameUI::LevelUpEffectPlay()
{
    _levelUpEffect->Play();
    _playerUI->tableUI()->PlaySound(SoundId::level_up);
}

void PlayerFrameUI::StartCurrentMark()
{
    _currentMarkAlphaEffect->Rewind();
    _currentMarkAlphaEffect->PlayForward();
}

void PlayerFrameUI::StopCurrentMark()
{
    // Jumps to the last frame rather than the first, the opposite of AtRest, so the mark rests at
    // the end of its tween.
    _currentMarkAlphaEffect->SetToEnd();
    _currentMarkAlphaEffect->SetEnabled(false);
}

void PlayerFrameUI::ChatMessage(const std::string& message) { _chatTooltipUI->OpenChatMessage(message); }

void PlayerFrameUI::OnUpdateFriends()
{
    // Runs when the friend list changes, whether or not the seat is taken, and again when a player
    // sits down, since the list need not change then.
    const PlayerPtr& player = _playerUI->player();
    if (player && !isMine())
        SetFriendEmblem(FriendListData::Instance()->isFriend(player->info().playerUid));
}

// Half of the sign covers the plaque, left of the name, which makes room. Actions and hands are short enough.
void PlayerFrameUI::SetFriendEmblem(bool isFriend)
{
    _friendEmblem->SetActive(isFriend);
    // A sign 30 wide gives room 15, a name 86 wide and X 7.5. If the label is centred on its
    // place, its right edge stays at 50.5, just as with 101 at 0. For a player who is no friend
    // the values go back to 101 and 0.
    const int room = isFriend ? _friendEmblem->GetComponent<Sprite>()->Width() / 2 : 0;
    _name->SetWidth(kNameWidth - room);
    Vector3 place = _name->Object().LocalPosition();
    place.X = float(room) / 2;
    _name->Object().SetLocalPosition(place);
}

// --- taps

void PlayerFrameUI::OnProfile()
{
    const PlayerInfoData& info = Player().info();
    UIManager* const ui = UIManager::Instance();
    ui->OpenPopupTable(_playerUI->tableUI(),
        ProfilePopupData { ProfilePage::Profile, info.playerUid, info.avatarType, info.avatarUrl, info.accountName,
            SceneManager::Instance()->CurrScene() });
    ui->PlayClickSFX();
}

// Watchers give nothing.
void PlayerFrameUI::OnShop()
{
    if (!_playerUI->tableUI()->game()->myPlayer())
        return;
    UIManager* const ui = UIManager::Instance();
    const PlayerInfoData& info = Player().info();
    ui->OpenPopupCurrentTable(
        ShopPopupData { ShopGroup::Table, info.playerUid, {}, Player().isMyPlayer() ? "" : info.accountName });
    ui->PlayClickSFX();
}

// --- the local player's

// From the places beside his cards.
static constexpr Vector3 kPhotoAlone { 108, 0 };
static constexpr Vector3 kItemAtPhoto { -62, 27.5f }, kItemAboveCards { 0, 30 };

void MyPlayerFrameUI::Init(PlayerUI* playerUI, int seatIndex, bool isMyPlayerFrameUI)
{
    // The base comes first, as hand() is found there.
    PlayerFrameUI::Init(playerUI, seatIndex, isMyPlayerFrameUI);
    _handVisibleEffect = hand().Object().GetComponent<TweenAlpha>();
    if (_handVisibleEffect)
        _handVisibleEffect->SetEnabled(false);
    _photoPlace = Object().GetComponent<TweenPhotoPlace>();
    // Setting To and jumping to the end makes the photo count as already alone, so the call below
    // places the item and starts no slide.
    _photoPlace->To = kPhotoAlone;
    _photoPlace->SetToEnd();
    MakeRoomForCards(CardsAt::None);
}

// To doubles as the record of where the photo is meant to be. Going from Rest to Open therefore
// moves the item alone, as both want the photo at zero. A change midway starts from the tween's
// present value, so the photo doesn't jump.
void MyPlayerFrameUI::MakeRoomForCards(CardsAt cards)
{
    itemUI().MoveToRelativePos(cards == CardsAt::None ? kItemAtPhoto
            : cards == CardsAt::Rest                  ? kItemAboveCards
                                                      : Vector3());
    const Vector3 photo = cards == CardsAt::None ? kPhotoAlone : Vector3();
    if (_photoPlace->To == photo)
        return;
    _photoPlace->From = _photoPlace->Value();
    _photoPlace->To = photo;
    _photoPlace->Rewind();
    _photoPlace->PlayForward();
    if (!Object().IsActive()) // he has left
        _photoPlace->Complete();
}

SceneObject& MyPlayerFrameUI::textAnchor() const
{
    // Decided by the slide's goal, not its progress, so a text that rises midway is already
    // anchored for the new layout.
    const bool isPhotoAlone = _photoPlace->To == kPhotoAlone;
    return *FindPart(isPhotoAlone ? "frame/photo/top" : "beside"); // the chat bubble still slides with the photo
}

void MyPlayerFrameUI::BeginBetting(float startSec, float totalWaitSec)
{
    PlayerFrameUI::BeginBetting(startSec, totalWaitSec);
    if (_handVisibleEffect)
        _handVisibleEffect->PlayForward();
    playerUI()->tableUI()->PlaySound(SoundId::my_turn);
}

// Unlike the photo's, the cards' tween is told to reverse on each call, turn or no turn,
// SetOccupy's included.
void MyPlayerFrameUI::StopBetting()
{
    PlayerFrameUI::StopBetting();
    if (_handVisibleEffect)
        _handVisibleEffect->PlayReverse();
}
