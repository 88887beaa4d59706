/*
 * Drives the one set of buttons over the tables: the menu, the way back from the slot machine, and
 * the shop and mail buttons below. Create builds it closed, and from then on entering and leaving
 * the tables' scene opens and closes it. GameSpaceManager's events decide which side is in view,
 * and the end of one side's slide starts the other's. Button handlers ask HoldemGameManager for
 * the current table at the moment of the tap, so no table is kept here.
 */
#include "table/hud/TableHudUI.h"

#include "client/TapRequests.h"
#include "client/player/MyUserData.h"
#include "data/GameScript.h"
#include "data/GlobalDataTableScript.h"
#include "engine/core/ComponentInfo.h"
#include "engine/core/Layers.h"
#include "engine/view/Button.h"
#include "engine/view/TouchMute.h"
#include "engine/view/Tweens.h"
#include "engine/view/Widget.h"
#include "protocol/TableMessages.h"
#include "table/model/HoldemGameManager.h"
#include "table/space/GameSpaceManager.h"
#include "ui/UIManager.h"
#include "ui/popup/PopupType.h"
#include "ui/popup/data/FriendPopupData.h"
#include "ui/popup/data/ShopPopupData.h"
#include "ui/popup/data/TablePopupData.h"
#include "ui/screen/ScreenManager.h"

void TableHudUI::Describe(ComponentInfo& info)
{
    info.Handler("OnMenu", &TableHudUI::OnMenu);
    info.Handler("OnResume", &TableHudUI::OnResume);
    info.Handler("OnLobby", &TableHudUI::OnLobby);
    info.Handler("OnStandUp", &TableHudUI::OnStandUp);
    info.Handler("OnExchange", &TableHudUI::OnExchange);
    info.Handler("OnBack", &TableHudUI::OnBack);
    info.Handler("OnChat", &TableHudUI::OnChat);
    info.Handler("OnCashShop", &TableHudUI::OnCashShop);
    info.Handler("OnMail", &TableHudUI::OnMail);
    info.Handler("OnInviteFriends", &TableHudUI::OnInviteFriends);
}

// --- building

void TableHudUI::Create()
{
    UIManager* const ui = UIManager::Instance();
    SceneObject& object = UIManager::AddOverlay(*ui->commonLayer(), "base/object/game/ui",
        ScreenManager::Instance()->IsTablet() ? "table_hud_tab" : "table_hud");
    object.ResetPlacement();
    object.SetLayer(Layers::kHud);
    TableHudUI* const hud = object.GetComponent<TableHudUI>();
    // Stays hidden until onTableSpace reports that the scene was entered.
    hud->Close();
    ui->tableHudUI = hud;
    HoldemGameManager::Instance()->onTableSpace.Add(
        Delegate<bool>(hud, [hud](bool isEntered) { isEntered ? hud->Open() : hud->Close(); }));
}

void TableHudUI::OnCreated()
{
    // For these three, forward means out of the screen and in reverse means in. The unfolding menu
    // inside the detail is the other way about: forward shows it.
    _menu = FindPart<TweenPosition>("upper_left/menu");
    _back = FindPart<TweenPosition>("upper_left/back");
    _bottom = FindPart<TweenPosition>("lower_left/bottom");
    _menuDetail = _menu->FindPart("detail");
    _menuDetailMenu = _menuDetail->FindPart<TweenPosition>("menu");
    _lobby = _menuDetail->FindPart<Button>("menu/lobby");
    _standUp = _menuDetail->FindPart<Button>("menu/standup");
    _exchange = _menuDetail->FindPart<Button>("menu/exchange");
    // Unlike the parts above, these may be absent from a template, so each use of them checks for
    // null.
    _bottomMail = _bottom->Object().Find("mail");
    _bottomCashshop = _bottom->Object().Find("cashshop");
    _bottomCashshop2 = _bottom->Object().Find("cashshop2");

    _menu->Object().SetActive(true);
    _back->Object().SetActive(false);
    for (TweenPosition* const tween : { _menu.Get(), _back.Get(), _menuDetailMenu.Get() })
        tween->SetEnabled(false);
    // The menu's side is the one in view at first, so the way back has to wait at its far end.
    _back->SetToEnd(); // out of sight
    // These fire after a slide in either direction, so each handler asks first which way it went.
    _menu->OnFinished.Add({ this, &TableHudUI::OnMenuMoved });
    _back->OnFinished.Add({ this, &TableHudUI::OnBackMoved });
    _menuDetailMenu->OnFinished.Add({ this, &TableHudUI::OnDetailMoved });
}

void TableHudUI::OnStarted()
{
    GameSpaceManager::Instance()->onChangeCurrentGameSpaceItem.Add(this, &TableHudUI::onChangeCurrentGameSpaceItem);
    GameSpaceManager::Instance()->onMoveToGameSpaceItem.Add(this, &TableHudUI::OnMoveToGameSpaceItem);
}

void TableHudUI::Open()
{
    // Close only hides the object, and may do so with the menu unfolded. So the menu is folded
    // here without a slide, and the camera that it held is freed; otherwise the tables couldn't be
    // moved after coming back.
    _menuDetail->SetActive(false);
    _menuDetailMenu->Rewind();
    HoldemGameManager::Instance()->UnblockMoveSpaceCamera(&Object());
    Object().SetActive(true);
    // Looked at anew on each opening, since the player may have reached another level in between.
    ShowBottom();
}

void TableHudUI::Close() { Object().SetActive(false); }

void TableHudUI::ShowBottom()
{
    const int32_t level = int32_t(MyUserData::Instance()->level());
    // The levels come from the global data table, and reaching one exactly is enough.
    const auto isReached = [level](const char* code) { return level >= GameScript::globalData->GetInt(code); };
    if (_bottomMail)
        _bottomMail->SetActive(isReached("OPEN_LEVEL_HUD_MAIL"));
    if (!_bottomCashshop)
        return;
    // One of the two shop buttons shows, not both. The second takes over from the level for
    // several tables on, provided that the template has it; else the first stays at any level.
    const bool isSecond = _bottomCashshop2 && isReached("OPEN_LEVEL_MULTI_TABLE");
    _bottomCashshop->SetActive(!isSecond);
    if (_bottomCashshop2)
        _bottomCashshop2->SetActive(isSecond);
}

// --- what is shown where

void TableHudUI::onChangeCurrentGameSpaceItem(IGameSpaceItem* item)
{
    // No item at all counts as being away from a table, and brings the way back.
    ShowMenuType(item && item->spaceLayer() == HoldemGameSpaceLayer::HoldemTable);
}

// The menu is for the table that goes, and the buttons are gone before the pay table arrives below them.
void TableHudUI::OnMoveToGameSpaceItem(IGameSpaceItem* item)
{
    // Folding also frees the camera, which the open menu blocks.
    if (_menuDetail->IsActive())
        ShowMenuDetail(false);
    // Started early for the slot machine only. The way to a table waits for
    // onChangeCurrentGameSpaceItem.
    if (item->spaceLayer() == HoldemGameSpaceLayer::IngameSlotMachine)
        ShowMenuType(false);
}

// One side slides out; when it has gone, the other comes in.
void TableHudUI::ShowMenuType(bool isTableSpace)
{
    // OnCreated switched it off, and its tween is needed in both cases, to leave or to come in.
    _back->Object().SetActive(true);
    if (isTableSpace) {
        // The menu isn't touched yet: when the way back is out, OnBackMoved brings in the menu and
        // the bottom row.
        _back->PlayForward();
    } else {
        // The menu's end is the one that counts, as OnMenuMoved then calls in the way back;
        // nothing waits for the bottom row.
        _menu->PlayForward();
        _bottom->PlayForward();
    }
}

void TableHudUI::OnMenuMoved()
{
    // Without this check the menu's own return would end here too, and bring the way back in
    // beside it.
    if (_menu->IsForward())
        _back->PlayReverse();
}

void TableHudUI::OnBackMoved()
{
    if (!_back->IsForward())
        return;
    _menu->PlayReverse();
    _bottom->PlayReverse();
}

void TableHudUI::OnDetailMoved()
{
    // The detail has to stay active while it folds, or the slide wouldn't be seen. It goes off
    // only here, and OnMenu takes an active detail as an open menu.
    if (!_menuDetailMenu->IsForward())
        _menuDetail->SetActive(false);
}

void TableHudUI::ShowMenuDetail(bool isShow)
{
    if (isShow) {
        _menuDetail->SetActive(true);
        // The HUD's object stands for who blocks, so the unblocking has to name the same one.
        HoldemGameManager::Instance()->BlockMoveSpaceCamera(&Object());
    } else {
        HoldemGameManager::Instance()->UnblockMoveSpaceCamera(&Object());
    }
    // While it folds, its buttons are still on the screen but must not take another tap. Showing
    // it again lifts this.
    _menuDetail->GetOrAddComponent<TouchMute>().SetEnabled(!isShow); // it folds
    _menuDetailMenu->Play(isShow);
}

// --- the menu

static PlayerPtr MyPlayer(const HoldemTableCtrler* table)
{
    // Null without a table, or when the table has no player of ours; the callers check for both at
    // once.
    return table ? table->GetTableData()->myPlayer() : nullptr;
}

static void Enable(Button& button, bool isEnabled)
{
    button.SetEnabled(isEnabled);
    // Disabling doesn't reach the icon's colour, so it is set by hand. A button without an icon is
    // fine.
    if (Widget* const icon = button.Object().Find<Widget>("face/icon"))
        icon->SetColour(isEnabled ? Colour::Hex(0xFFF5E4) : Colour::Hex(0x7F93A2));
}

void TableHudUI::OnMenu()
{
    // A second tap folds the menu and leaves the buttons' states as they were.
    if (_menuDetail->IsActive()) {
        ShowMenuDetail(false);
        UIManager::Instance()->PlayClickSFX();
        return;
    }
    HoldemTableCtrler* const table = HoldemGameManager::Instance()->GetCurrentTableCtrler();
    // Through OpenChat and not the table directly, so that the shop button returns too.
    if (table && table->tableUI() && table->tableUI()->IsChatControlUIOpen())
        OpenChat(*table, false); // it would cover the menu
    const IGameSpaceItem* const space = GameSpaceManager::Instance()->currentSpaceItem();
    // Before there is a current item, the player counts as being at the table.
    const bool isAtTable = !space || space->spaceLayer() != HoldemGameSpaceLayer::IngameSlotMachine;
    const PlayerPtr me = MyPlayer(table);
    const bool isRing = table && table->GetTableData()->rule() == GameRule::RingGame;
    // Standing up needs a ring game and a player of ours in it. At a tournament only the lobby
    // button stays on, and at the slot machine all three go off.
    const bool canStandUp = isAtTable && isRing && me;
    Enable(*_lobby, !table || isAtTable);
    Enable(*_standUp, !table || canStandUp);
    // Without a table all three are on. The test of canStandUp must come first, as it makes sure
    // that there is a player whose state can be read.
    Enable(*_exchange, !table || (canStandUp && me->info().playerState != PlayerState::Standby));
    ShowMenuDetail(true);
    UIManager::Instance()->PlayClickSFX();
}

void TableHudUI::OnLobby()
{
    // The handler asks for itself: on a disabled button it neither acts, folds the menu nor
    // clicks.
    if (!_lobby->IsEnabled())
        return;
    // Without a table there is nothing to leave, and the tap only folds the menu.
    if (HoldemTableCtrler* const table = HoldemGameManager::Instance()->GetCurrentTableCtrler())
        table->RequestLeave();
    ShowMenuDetail(false);
    UIManager::Instance()->PlayClickSFX();
}

void TableHudUI::OnStandUp()
{
    if (!_standUp->IsEnabled())
        return;
    TapRequests::Send(Request::StandUpGame { .TableNumber = HoldemGameManager::Instance()->currentTableNumber });
    ShowMenuDetail(false);
    UIManager::Instance()->PlayClickSFX();
}

void TableHudUI::OnExchange()
{
    if (!_exchange->IsEnabled())
        return;
    UIManager* const ui = UIManager::Instance();
    const HoldemTableCtrler* const table = HoldemGameManager::Instance()->GetCurrentTableCtrler();
    const PlayerPtr me = MyPlayer(table);
    // The player is looked up again, since he may have lost his seat while the menu was open. If
    // he has, or the pop-up is already there, only the menu folds.
    if (me && !ui->IsOpenedPopupCurrentTable(PopupType::Exchange, false)) {
        ui->OpenPopupCurrentTable(ExchangePopupData { table->tableNumber(), me->info().seatNumber });
    }
    ShowMenuDetail(false);
    ui->PlayClickSFX();
}

// --- the other buttons

void TableHudUI::OnBack()
{
    // The buttons aren't changed here; they follow when the current item does.
    HoldemGameManager::Instance()->MoveLastTableSpace();
    UIManager::Instance()->PlayClickSFX();
}

// Serves the chat button and also the chat window itself, which calls it to close after a line was
// sent.
void TableHudUI::OnChat()
{
    HoldemTableCtrler* const table = HoldemGameManager::Instance()->GetCurrentTableCtrler();
    if (!table || !table->tableUI())
        return;
    OpenChat(*table, !table->tableUI()->IsChatControlUIOpen());
    UIManager::Instance()->PlayClickSFX();
}

// Where the second shop button is in view, the first is already hidden and is left alone; closing
// the chat would otherwise show both.
void TableHudUI::OpenChat(HoldemTableCtrler& table, bool isOpening)
{
    // The open window covers the place of the first shop button.
    if (_bottomCashshop && _bottomCashshop2 && !_bottomCashshop2->IsActive())
        _bottomCashshop->SetActive(!isOpening);
    table.OpenChat(isOpening);
}

void TableHudUI::OnCashShop()
{
    UIManager::Instance()->OpenPopupCurrentTable(
        ShopPopupData { ShopGroup::FreeChips, MyUserData::Instance()->playerUid() });
    UIManager::Instance()->PlayClickSFX();
}

void TableHudUI::OnMail()
{
    UIManager::Instance()->OpenPopupCurrentTable(FriendPopupData());
    UIManager::Instance()->PlayClickSFX();
}
