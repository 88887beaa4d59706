/*
 * Runs one seat of the table, which shows either a sign to sit down or the frame of the player
 * there. Join and Leave set the player and switch between the two through SetOccupy, and
 * playerFrame() picks the frame by that player. Calls about cards go on to the hand in that frame.
 * The seat number stays fixed and is used for requests to join, while the drawn index follows
 * MovePlayerFrame.
 */
#include "table/view/PlayerUI.h"

#include "base/resource/ResourceLoader.h"
#include "data/GameScript.h"
#include "data/tables/GamePlayerScript.h"
#include "data/tables/GameTableScript.h"
#include "engine/core/ComponentInfo.h"
#include "engine/core/ObjectTemplate.h"
#include "engine/view/Sprite.h"
#include "engine/view/Tweens.h"
#include "table/view/PlayerHandUI.h"
#include "table/view/TableUI.h"
#include "ui/popup/PopupType.h"
#include "ui/popup/data/TablePopupData.h"

void PlayerUI::Describe(ComponentInfo& info) { info.Handler("OnRequestJoin", &PlayerUI::OnRequestJoin); }

void PlayerUI::Init(TableUI* tableUI, int seatIndex)
{
    _tableUI = tableUI;
    // Until the first MovePlayerFrame the seat is drawn at the place of its own number.
    _uiIndex = _seatNumber = seatIndex;
    _empty = FindPart("empty");
    _moveFrameEffect = Object().GetComponent<TweenPosition>();
    _moveFrameEffect->SetEnabled(false);
    RefreshUIPos(seatIndex);
    _empty->SetActive(true);
}

PlayerFrameUI* PlayerUI::playerFrame() const
{
    return !_player ? nullptr : _player->isMyPlayer() ? _myPlayerFrame.Get() : _playerFrame.Get();
}

PlayerFrameUI* PlayerUI::MakeFrame(bool isMyPlayer)
{
    const auto file = ResourceLoader::Instance()->Load<ObjectTemplate>(
        "base/object/game/table", isMyPlayer ? "myplayer_frame" : "player_frame");
    PlayerFrameUI* const frame = file->Instantiate(&Object()).GetComponent<PlayerFrameUI>();
    // A frame made late gets the current drawn index here, since RefreshUIPos passes over frames
    // that don't exist yet.
    frame->Init(this, _uiIndex, isMyPlayer);
    return frame;
}

void PlayerUI::SetOccupy(bool isOccupied, bool isMyPlayer)
{
    Ref<PlayerFrameUI>& wanted = isMyPlayer ? _myPlayerFrame : _playerFrame;
    if (isOccupied && !wanted)
        wanted = MakeFrame(isMyPlayer);
    // Both frames are gone through, so the one that isn't wanted is hidden too; with isOccupied
    // false neither is shown.
    for (const Ref<PlayerFrameUI>& frame : { _myPlayerFrame, _playerFrame }) {
        if (!frame)
            continue;
        const bool isShown = isOccupied && frame == wanted;
        frame->Object().SetActive(isShown);
        frame->SetOccupy(isShown);
    }
    // Nobody takes a seat that a tournament's player has left.
    if (isOccupied || _tableUI->game()->rule() != GameRule::Tournament)
        _empty->SetActive(!isOccupied);
}

void PlayerUI::Join(PlayerPtr player, bool justJoined)
{
    if (!player)
        return;
    _player = std::move(player);
    SetOccupy(true, _player->isMyPlayer());
    if (justJoined)
        _tableUI->PlaySound(SoundId::sit);
}

void PlayerUI::Leave(bool justLeft)
{
    // _player is read here, so the seat must be occupied, and the pointer can be cleared only
    // afterwards.
    SetOccupy(false, _player->isMyPlayer());
    _player = nullptr;
    if (justLeft)
        _tableUI->PlaySound(SoundId::stand_up);
}

void PlayerUI::RefreshUIPos(int nextUIIndex)
{
    _empty->SetLocalPosition(
        GameScript::gamePlayerData->GetEmptyPos(_tableUI->tableUIID(), _tableUI->game()->maxPlayers(), nextUIIndex));
    for (const Ref<PlayerFrameUI>& frame : { _playerFrame, _myPlayerFrame }) {
        if (frame)
            frame->RefreshUIPos(nextUIIndex);
    }
}

void PlayerUI::MovePlayerFrame(int nextUIIndex, bool isInAnimation)
{
    _uiIndex = nextUIIndex;
    RefreshUIPos(nextUIIndex);
    // Without an entry in the table data the seat goes to its parent's origin.
    const Vector3 place =
        GameScript::gameTableData->TryGetPlayerPos(_tableUI->tableUIID(), _tableUI->game()->maxPlayers(), nextUIIndex)
            .value_or(Vector3());
    if (!isInAnimation) {
        // A slide that still runs would otherwise go on moving the seat away from the place set
        // below.
        _moveFrameEffect->SetEnabled(false);
        Object().SetLocalPosition(place);
        return;
    }
    _moveFrameEffect->From = Object().LocalPosition();
    _moveFrameEffect->To = place;
    _moveFrameEffect->Rewind();
    _moveFrameEffect->PlayForward();
}

void PlayerUI::InviteToSit(bool isInviting)
{
    // Only the alpha and the "sit" part change; whether the sign is active at all is left to
    // SetOccupy.
    _empty->GetComponent<Sprite>()->SetAlpha(isInviting ? 1 : 0);
    _empty->FindPart("sit")->SetActive(isInviting);
}

// Who sits already keeps his seat.
void PlayerUI::OnRequestJoin()
{
    const TablePtr table = _tableUI->game();
    if (table->myPlayer())
        return;
    LogWriter::WriteDebugAll("OnRequestJoin");
    UIManager* const ui = UIManager::Instance();
    // A second tap while the buy-in popup is open opens no other, but still clicks. The request
    // carries the seat number, as the drawn index may differ from it.
    if (!ui->IsOpenedPopupTable(_tableUI.Get(), PopupType::Buyin, false)) {
        ui->OpenPopupTable(
            _tableUI.Get(), BuyinPopupData { BuyinType::BuyinFromObserver, table->tableNumber(), _seatNumber });
    }
    ui->PlayClickSFX();
}

// --- cards

void PlayerUI::ShowPocketCardInitPos()
{
    // playerFrame() is null for an empty seat, so this and the card calls below then do nothing.
    if (playerFrame())
        playerFrame()->hand().ShowPocketCardInitPos();
}

void PlayerUI::ShowPocketCard(int cardIdx, Vector3 worldPos, Quaternion worldRot, Vector3 scale)
{
    if (playerFrame())
        playerFrame()->hand().ShowPocketCard(cardIdx, worldPos, worldRot, scale);
}

void PlayerUI::DistributePocketCard(int cardIdx, float startDelay, Vector3 worldPos, Quaternion worldRot, Vector3 scale)
{
    if (playerFrame())
        playerFrame()->hand().DistributePocketCard(cardIdx, startDelay, worldPos, worldRot, scale);
}

void PlayerUI::DiscardPocketCard()
{
    if (playerFrame())
        playerFrame()->hand().DiscardPocketCard();
}

void PlayerUI::OpenPocketCard(bool isAnimation)
{
    if (playerFrame())
        playerFrame()->hand().OpenPocketCard(isAnimation);
}
