#pragma once
#include "engine/core/Component.h"

class Button;
class HoldemTableCtrler;
class IGameSpaceItem;
class TweenPosition;

// The buttons over the tables. There is one set, and each button acts on the table in view. Over the slot machine only
// the way back remains.
class TableHudUI : public Component {
public:
    static void Describe(ComponentInfo& info);

    // Makes the one of the whole run, which opens and closes with the tables' scene.
    static void Create();
    void Open();
    void Close();
    void OnChat(); // opens and closes the chat window

private:
    void OnCreated() override;
    void OnStarted() override;
    void OnMenuMoved();
    void OnBackMoved();
    void OnDetailMoved();

    void onChangeCurrentGameSpaceItem(IGameSpaceItem* item);
    void OnMoveToGameSpaceItem(IGameSpaceItem* item);
    void ShowMenuType(bool isTableSpace);
    void ShowMenuDetail(bool isShow);
    void OpenChat(HoldemTableCtrler& table, bool isOpening);
    void ShowBottom();

    // --- buttons
    void OnMenu();
    void OnResume() { ShowMenuDetail(false); }
    void OnLobby();
    void OnStandUp();
    void OnExchange();
    void OnBack();
    void OnCashShop();
    void OnMail();
    void OnInviteFriends() { } // for templates with such a button

    Ref<TweenPosition> _menu, _back, _bottom; // they slide out of the screen and in again
    Ref<SceneObject> _menuDetail;
    Ref<TweenPosition> _menuDetailMenu;
    Ref<Button> _lobby, _standUp, _exchange;
    Ref<SceneObject> _bottomMail, _bottomCashshop, _bottomCashshop2; // each may be missing
};
