#pragma once
#include "table/view/CardUI.h"
#include "table/view/PlayerFrameUI.h"

class TableUI;

// One seat: a sign to sit down, or a player's frame. The seat number is the server's; the drawn index is its place on
// the screen, which turns so that the local player sits in front.
class PlayerUI : public Component {
public:
    static void Describe(ComponentInfo& info);

    void Init(TableUI* tableUI, int seatIndex);
    TableUI* tableUI() const { return _tableUI.Get(); }
    int uiIndex() const { return _uiIndex; }
    int seatNumber() const { return _seatNumber; }
    bool IsOccupied() const { return _player != nullptr; }
    const PlayerPtr& player() const { return _player; }
    PlayerFrameUI* playerFrame() const; // none while the seat is empty

    void Join(PlayerPtr player, bool justJoined);
    void Leave(bool justLeft);
    void MovePlayerFrame(int nextUIIndex, bool isInAnimation);
    void OnRequestJoin(); // the sign was tapped
    void InviteToSit(bool isInviting); // who sits already sees an empty chair

    // --- the player's cards
    void ShowPocketCardInitPos();
    void ShowPocketCard(int cardIdx, Vector3 worldPos, Quaternion worldRot, Vector3 scale);
    void DistributePocketCard(int cardIdx, float startDelay, Vector3 worldPos, Quaternion worldRot, Vector3 scale);
    void DiscardPocketCard();
    void OpenPocketCard(bool isAnimation);

private:
    void SetOccupy(bool isOccupied, bool isMyPlayer);
    void RefreshUIPos(int nextUIIndex);
    PlayerFrameUI* MakeFrame(bool isMyPlayer);

    Ref<TableUI> _tableUI;
    Ref<SceneObject> _empty;
    Ref<PlayerFrameUI> _playerFrame, _myPlayerFrame; // made when first needed
    Ref<TweenPosition> _moveFrameEffect;
    PlayerPtr _player;
    int _uiIndex = 0, _seatNumber = 0;
};
