/*
 * Takes each joined table from its controller through the building of its view to its place on the
 * strip of GameSpaceManager, and back out. CreateTable lists the controller at once, and a routine
 * builds the view and places it. Leaving goes the other way: DestroyTable takes the controller off
 * the list, and the strip's removal callback later destroys view and controller. Pending scene
 * changes are queued in _sceneChanges, on which building, notices and rebuy-in offers wait. Init
 * has to run first, as it hooks up the strip, the pause event and the gestures.
 */
#include "table/model/HoldemGameManager.h"

#include "base/resource/ResourceLoader.h"
#include "base/scene/ApplicationManager.h"
#include "base/scene/SceneManager.h"
#include "base/text/StringToValue.h"
#include "client/WhenBack.h"
#include "client/player/MyUserData.h"
#include "data/GameScript.h"
#include "data/GlobalDataTableScript.h"
#include "data/tables/GameBuyinScript.h"
#include "data/tables/SlotMachineBetMoneyScript.h"
#include "data/texts/TextId.h"
#include "engine/core/Clock.h"
#include "engine/view/Camera.h"
#include "protocol/TableMessages.h"
#include "table/space/GameSpaceCamera.h"
#include "table/space/GameSpaceManager.h"
#include "ui/popup/PopupManager.h"
#include "ui/popup/data/MsgOkPopupData.h"
#include "ui/popup/data/MsgYesNoPopupData.h"
#include "ui/screen/ScreenManager.h"

template class SingletonComponent<HoldemGameManager>;

static constexpr char kTableLayer[] = "/holdemgame/game/holdemTable";
static constexpr double kTableIsThereSec = 20; // what opens on a table waits no longer

void HoldemGameManager::Init()
{
    _holdemTableCtrlers.clear();
    _reserveRemoveholdemTable.clear();
    _multiData.clear();
    _blockMoveSpaceCameraMaterials.clear();
    currentTableNumber = HoldemConst::INVALID_TABLE_NUMBER;
    _lastCreateTableNumber = 0;

    GameSpaceManager* const space = GameSpaceManager::Instance();
    space->Init({ GameScript::globalData->GetFloat("TABLE_SPACE_WATCH_THRESHOLD") });
    space->onRemoveGameSpaceItem.Add(this, &HoldemGameManager::OnRemoveGameSpaceCallback);
    // Both events lead to the same handler, so currentTableNumber is set when a move is reported
    // as well as when the current item changes.
    for (auto* const change : { &space->onMoveToGameSpaceItem, &space->onChangeCurrentGameSpaceItem })
        change->Add(this, &HoldemGameManager::OnChangeGameSpaceCallback);
    ApplicationManager::Instance()->onPause.Add(this, &HoldemGameManager::OnPause);

    UIManager* const ui = UIManager::Instance();
    ui->onFlicked.Add(this, &HoldemGameManager::MoveSpaceCamera);
    ui->onPanned.Add(this, &HoldemGameManager::GlanceSpaceCamera);
    ui->onPanCompleted.Add(this, &HoldemGameManager::GlanceDoneSpaceCamera);
    // Asked anew at each call, so the target follows the item in view; with an empty strip it is
    // null.
    ui->findCurrentTableTarget = [space]() -> Ref<PopupTarget> {
        const IGameSpaceItem* const inView = space->currentSpaceItem();
        return inView ? inView->popupTarget() : nullptr;
    };
    ui->playInSpace = [space](IGameSpaceItem& item, Asset<SoundClip> clip, SoundOptions options) -> SoundSource& {
        return space->PlayAudioClip(item, std::move(clip), std::move(options));
    };
}

// --- joining

void HoldemGameManager::CreateTable(TableInfo tableInfo, bool isRelogin)
{
    HoldemTableCtrler& controller = Object().AddComponent<HoldemTableCtrler>();
    controller.CreateTable(std::move(tableInfo));
    // Has to be listed before the routine starts, because StartHoldemGame takes a controller that
    // isn't in the list for a table already left.
    _holdemTableCtrlers.push_back(&controller);
    StartRoutine(StartHoldemGame(&controller, isRelogin));
}

// Views are built one at a time, in the order of joining, and not while the tables' scene goes: it takes along whatever
// lies in it. Until the view stands on the strip, controller and view belong to this routine: the table may be left
// during any wait.
Routine HoldemGameManager::StartHoldemGame(Ref<HoldemTableCtrler> tableCtrler, bool isRelogin)
{
    const uint32_t number = tableCtrler->tableNumber();
    // The first table counts as current before its view exists. Later ones become current through
    // OnChangeGameSpaceCallback, once the strip turns to them.
    if (currentTableNumber == HoldemConst::INVALID_TABLE_NUMBER)
        currentTableNumber = number;
    // Done before any wait, so the switchers of the other tables list this one while its view is
    // still to come.
    AddMultiData(number);
    // Searches the whole queue, not just its front: a change to the main menu that is still
    // waiting behind another one would take a new view along too.
    const auto isSceneGoing = [this] {
        return std::find(_sceneChanges.begin(), _sceneChanges.end(), SceneType::MainMenu) != _sceneChanges.end();
    };
    // _lastCreateTableNumber works as a lock with 0 for free, so a table numbered 0 could not hold
    // it. No wait lies between the end of this loop and the line that takes the lock, so two
    // routines can't both get it.
    while (_lastCreateTableNumber != 0 || isSceneGoing())
        co_await NextFrame();

    if (IsJoined(*tableCtrler)) {
        _lastCreateTableNumber = number;
        try {
            co_await tableCtrler->CreateTableUI({ this, this }, App::Get().FindObject(kTableLayer));
            // Asked again because the table may have been left while its view was being built;
            // then neither the event nor InitTableUI follows.
            if (IsJoined(*tableCtrler) && tableCtrler->tableUI()) {
                OnCreateTable(number);
                tableCtrler->InitTableUI(); // makes the players' frames, of which a part may be missing, too
            }
        } catch (const std::exception& error) {
            // The exception must not leave the routine: the lock would stay taken and the tables
            // joined later would wait for it without end. What to do about the failure is decided
            // further down, after the lock is free.
            LogWriter::WriteErrorAll("[Game] table {} can't be made: {}", number, error.what());
            tableCtrler->DestroyTableUI();
        }
        _lastCreateTableNumber = 0;
    }
    // Three ways out: joined with a view, it goes onto the strip; joined without one, the seat is
    // given up and the player told; no longer joined, the remains are removed without a word.
    if (IsJoined(*tableCtrler) && tableCtrler->tableUI()) {
        PlaceTable(*tableCtrler, isRelogin);
        co_return;
    }
    if (IsJoined(*tableCtrler)) {
        // Nobody can play at a table that can't be seen.
        tableCtrler->RequestLeave();
        // The view isn't on the strip, so DestroyTable just unlists the controller and drops its
        // switcher entry. The object itself lives on for the two calls at the end.
        DestroyTable(number);
        OpenNotice(TextId::TableNotOpened);
    }
    // This controller was not put into _reserveRemoveholdemTable, so no removal callback will come
    // for it and the routine has to clear up itself.
    tableCtrler->DestroyTableUI();
    tableCtrler->Destroy();
}

// Compares the object and not just the number. If table 7 is left and joined again during a wait,
// number 7 leads to the new controller, and the routine of the old one learns that its own is
// gone.
bool HoldemGameManager::IsJoined(const HoldemTableCtrler& controller) const
{
    return GetTableCtrler(controller.tableNumber()) == &controller;
}

// Takes null as well, so the result of GetTableCtrler can be passed straight in.
bool HoldemGameManager::IsPlaced(const HoldemTableCtrler* controller) const
{
    return controller && GameSpaceManager::Instance()->GetIndex(controller->tableUI()) >= 0;
}

// The first one brings the slot machine and the tables' scene.
void HoldemGameManager::PlaceTable(HoldemTableCtrler& controller, bool isRelogin)
{
    ITableUI* const tableUI = controller.tableUI();
    GameSpaceManager* const space = GameSpaceManager::Instance();
    // Both answers must be taken before Add. Afterwards count() is no longer 0, and HasSlotMachine
    // would look for a machine on the strip instead of checking whether one is due.
    const bool isFirst = space->count() == 0, bringsSlotMachine = isFirst && HasSlotMachine();
    space->Add(HoldemGameSpaceLayer::HoldemTable, tableUI);
    if (MultiTableData* const data = FindMultiData(controller.tableNumber()))
        data->tableUIGameSpaceItem = tableUI;
    if (isFirst) {
        ChangeScene(SceneType::HoldemGame);
        // Gives MoveLastTableSpace a table to return to even before the strip has reported a
        // change.
        _lastTableGameSpaceItem = tableUI;
    }
    if (!isRelogin)
        space->Move(tableUI, true);
    if (bringsSlotMachine)
        AddSlotMachine(*App::Get().FindObject(kTableLayer));
}

// Queues the scene before asking for it, so a change that completes at once finds its entry. Each
// completion removes the front, which relies on changes completing in the order they were asked
// for: with MainMenu and HoldemGame queued, the first completion leaves HoldemGame.
void HoldemGameManager::ChangeScene(SceneType scene)
{
    _sceneChanges.push_back(scene);
    SceneManager::Instance()->ChangeScene(
        scene, Callback(this, [this] { _sceneChanges.erase(_sceneChanges.begin()); }));
}

void HoldemGameManager::OpenNotice(TextId text, uint32_t tableNumber)
{
    StartRoutine(OpenNoticeWhenThere(text, tableNumber));
}

void HoldemGameManager::OfferRebuyin(const Notify::NeedRebuyin& offer) { StartRoutine(OfferRebuyinWhenThere(offer)); }

// Takes the offer by value, since the caller's reference need not last through the wait. The table
// is looked up afterwards, and the offer is dropped if it was left or still isn't placed.
Routine HoldemGameManager::OfferRebuyinWhenThere(Notify::NeedRebuyin offer)
{
    co_await WaitUntilThere(offer.TableNumber);
    if (HoldemTableCtrler* const table = GetTableCtrler(offer.TableNumber); IsPlaced(table))
        table->NeedRebuyin(offer);
}

// Waits for two things: an empty queue of scene changes and, if a table is given, its view on the
// strip. A table left meanwhile counts as not placed, so the wait then runs to its limit: begun at
// game time 100, it ends by about 120. Callers must therefore check the table again.
Routine HoldemGameManager::WaitUntilThere(uint32_t tableNumber)
{
    const double limit = Clock::GameTime() + kTableIsThereSec;
    const auto isUnderWay = [this, tableNumber] {
        return !_sceneChanges.empty()
            || (tableNumber != HoldemConst::INVALID_TABLE_NUMBER && !IsPlaced(GetTableCtrler(tableNumber)));
    };
    while (isUnderWay() && Clock::GameTime() < limit)
        co_await NextFrame();
}

Routine HoldemGameManager::OpenNoticeWhenThere(TextId text, uint32_t tableNumber)
{
    co_await WaitUntilThere(tableNumber);
    // A table that isn't given, was left or wasn't placed in time leads to the common pop-up, so
    // the message is shown in these cases too.
    if (const HoldemTableCtrler* const table = GetTableCtrler(tableNumber); IsPlaced(table))
        UIManager::Instance()->OpenPopupTable(table->tableUI(), MsgOkPopupData { Text(text) });
    else // he may leave the one in view before he has read it
        UIManager::Instance()->OpenPopupCommon(MsgOkPopupData { Text(text) });
}

// Answers two questions. With items on the strip it tells whether the machine is among them, so
// reaching the level during play doesn't change the answer. With an empty strip it tells whether
// the next first table would bring one.
bool HoldemGameManager::HasSlotMachine()
{
    const GameSpaceManager* const space = GameSpaceManager::Instance();
    if (space->count() > 0)
        return space->GetFirstIndexOfLayer(HoldemGameSpaceLayer::IngameSlotMachine) >= 0;
    return Instance()->createSlotMachine && GameScript::slotMachineBetMomeyData->HasAllTiers()
        && MyUserData::Instance()->level() >= GameScript::globalData->GetInt("OPEN_LEVEL_SLOT_MACHINE");
}

void HoldemGameManager::AddSlotMachine(SceneObject& holdemTableLayer)
{
    IGameSpaceItem* const machine = createSlotMachine(holdemTableLayer);
    // The tables work without a machine, so a failed creation just leaves the strip as it is.
    if (!machine)
        return;
    GameSpaceManager::Instance()->Add(HoldemGameSpaceLayer::IngameSlotMachine, machine);
    if (const auto scale = GameScript::globalData->GetData("HOLDEM_TABLE_SCALE_TAB");
        scale && ScreenManager::Instance()->IsTablet())
        machine->Object().FindPart("UI")->SetLocalScale(StringToValue::StringToVector3(*scale));
}

// --- leaving

void HoldemGameManager::DestroyTable(uint32_t tableNumber)
{
    // This reference keeps the controller usable after it has been taken off the list.
    const Ref<HoldemTableCtrler> controller = GetTableCtrler(tableNumber);
    if (!controller)
        return;
    std::erase(_holdemTableCtrlers, controller);
    // Has to be reserved before the view is taken off the strip, because OnRemoveGameSpaceCallback
    // finds the controller through this list.
    if (IsPlaced(controller.Get()))
        _reserveRemoveholdemTable.push_back(controller);
    else
        RemoveMultiData(tableNumber); // the routine that builds the view removes the rest
    if (_holdemTableCtrlers.empty()) {
        // The views go with the table scene.
        GameSpaceManager::Instance()->Clear();
        // The member is emptied before the loop starts, so a removal callback that comes during
        // Destroy finds nothing there and can't disturb the iteration.
        for (const Ref<HoldemTableCtrler>& left : std::exchange(_reserveRemoveholdemTable, {}))
            left->Destroy();
        _multiData.clear();
        _lastTableGameSpaceItem = nullptr;
        // While this change is queued, StartHoldemGame holds back the view of a table joined right
        // afterwards.
        ChangeScene(SceneType::MainMenu);
    } else if (IsPlaced(controller.Get())) {
        GameSpaceManager::Instance()->Remove(controller->tableUI());
    }
    // If the strip has already turned to another table, its callback has changed the number and
    // this is skipped. Otherwise the earliest joined one follows: with 5, 8 and 9 joined, leaving
    // 5 gives 8.
    if (currentTableNumber == tableNumber) // no other table has come into view
        currentTableNumber = _holdemTableCtrlers.empty() ? HoldemConst::INVALID_TABLE_NUMBER
                                                         : _holdemTableCtrlers.front()->tableNumber();
    // Raised last, so listeners find the table unlisted and currentTableNumber already settled.
    OnDestroyTable(tableNumber);
}

void HoldemGameManager::OnRemoveGameSpaceCallback(IGameSpaceItem* item)
{
    const auto left = std::find_if(_reserveRemoveholdemTable.begin(), _reserveRemoveholdemTable.end(),
        [&](const Ref<HoldemTableCtrler>& controller) { return controller->tableUI() == item; });
    // Items without a reserved controller, such as the slot machine, need nothing here.
    if (left == _reserveRemoveholdemTable.end())
        return;
    // Copied out first, since erasing destroys the element to which the iterator points.
    const Ref<HoldemTableCtrler> controller = *left;
    _reserveRemoveholdemTable.erase(left);
    // A table joined again while its old view was still on the strip shares one switcher entry
    // with it, because AddMultiData adds no second. Removing it here would take it from the new
    // controller.
    if (!GetTableCtrler(controller->tableNumber())) // it may have been joined anew
        RemoveMultiData(controller->tableNumber());
    controller->DestroyTableUI();
    controller->Destroy();
    ResourceLoader::Instance()->RemoveCacheAll();
}

// --- the table in view

void HoldemGameManager::OnChangeGameSpaceCallback(IGameSpaceItem* item)
{
    const ITableUI* const tableUI = dynamic_cast<ITableUI*>(item);
    // The slot machine is no table view, so currentTableNumber keeps the last table while the
    // machine is in view.
    if (!tableUI)
        return;
    // The table to return to is taken from what the strip calls current, the number from the item
    // handed in; during a move these need not be the same.
    IGameSpaceItem* const current = GameSpaceManager::Instance()->currentSpaceItem();
    if (current && current->spaceLayer() == HoldemGameSpaceLayer::HoldemTable)
        _lastTableGameSpaceItem = current;
    currentTableNumber = tableUI->GetTableData()->tableNumber();
}

void HoldemGameManager::MoveLastTableSpace()
{
    GameSpaceManager* const space = GameSpaceManager::Instance();
    if (space->GetIndex(_lastTableGameSpaceItem.Get()) >= 0)
        space->Move(_lastTableGameSpaceItem.Get(), true);
    else // it was left meanwhile
        space->Move(HoldemGameSpaceLayer::HoldemTable, 0, true);
}

bool HoldemGameManager::LeaveByBackKey()
{
    const IGameSpaceItem* const current = GameSpaceManager::Instance()->currentSpaceItem();
    // With nothing on the strip the key isn't used up here, and the caller learns so by false.
    if (!current)
        return false;
    if (current->spaceLayer() == HoldemGameSpaceLayer::IngameSlotMachine) {
        Instance()->MoveLastTableSpace();
    } else {
        // The number is fixed when the question opens, so a yes concerns that table even if
        // another has come into view. The controller is looked up at the answer because it may be
        // gone by then.
        const auto leave = [number = Instance()->currentTableNumber](bool isYes) {
            HoldemTableCtrler* const table = Instance()->GetTableCtrler(number);
            if (isYes && table)
                table->RequestLeave();
        };
        UIManager::Instance()->OpenPopupCommon(TopMsgYesNoPopupData { { Text(TextId::LeaveTableQuestion), leave } });
    }
    return true;
}

void HoldemGameManager::KeepTables(const std::vector<uint32_t>& tableNumbers)
{
    bool isSeatLost = false;
    // Walks a copy of the numbers, as DestroyTable erases from the controller list. With 3, 5 and
    // 9 joined and only 5 to keep, 3 and 9 go, and at most one message follows.
    for (const uint32_t number : GetTableNumberList()) {
        if (std::find(tableNumbers.begin(), tableNumbers.end(), number) != tableNumbers.end())
            continue;
        // Has to be asked before DestroyTable, after which the lookup gives null.
        isSeatLost |= GetTableCtrler(number)->IsMeantToStay();
        DestroyTable(number);
    }
    if (isSeatLost) // what the server said of it went with the connection
        WhenBack::Tell(TextId::WereAway);
}

HoldemTableCtrler* HoldemGameManager::GetTableCtrler(uint32_t tableNumber) const
{
    for (const Ref<HoldemTableCtrler>& controller : _holdemTableCtrlers) {
        if (controller->tableNumber() == tableNumber)
            return controller.Get();
    }
    return nullptr;
}

TablePtr HoldemGameManager::GetTableData(uint32_t tableNumber) const
{
    const HoldemTableCtrler* const controller = GetTableCtrler(tableNumber);
    return controller ? controller->GetTableData() : nullptr;
}

std::vector<uint32_t> HoldemGameManager::GetTableNumberList() const
{
    std::vector<uint32_t> numbers;
    for (const Ref<HoldemTableCtrler>& controller : _holdemTableCtrlers)
        numbers.push_back(controller->tableNumber());
    return numbers;
}

void HoldemGameManager::OnPause(bool isPause)
{
    for (const Ref<HoldemTableCtrler>& controller : _holdemTableCtrlers)
        isPause ? controller->LockUpdateUI() : controller->RequestUnlockUpdateUI();
}

// --- flick and pan

void HoldemGameManager::BlockMoveSpaceCamera(SceneObject* object)
{
    // Removing it first keeps an object in the list once, so a single unblock is enough however
    // often it blocked.
    UnblockMoveSpaceCamera(object);
    _blockMoveSpaceCameraMaterials.push_back(object);
}

void HoldemGameManager::UnblockMoveSpaceCamera(SceneObject* object)
{
    std::erase(_blockMoveSpaceCameraMaterials, Ref<SceneObject>(object));
}

bool HoldemGameManager::IsSpaceCameraBlocked()
{
    // An object destroyed without unblocking leaves an empty reference, which would otherwise hold
    // the camera for good.
    std::erase_if(_blockMoveSpaceCameraMaterials, [](const Ref<SceneObject>& object) { return !object; });
    return !_blockMoveSpaceCameraMaterials.empty() || GameSpaceManager::Instance()->count() == 0;
}

static bool IsOnPopup(Vector2 screen) { return PopupManager::Instance()->IsContainedInAllPopupsAllTargets(screen); }

void HoldemGameManager::MoveSpaceCamera(Camera*, Vector2 end, Vector2 before)
{
    // The flick's way is end minus before: from (300, 200) to (120, 210) it is (-180, 10). A
    // pop-up at either end keeps the tables still.
    if (!IsSpaceCameraBlocked() && !IsOnPopup(before) && !IsOnPopup(end))
        GameSpaceManager::Instance()->Move(end - before, false, true);
}

void HoldemGameManager::GlanceSpaceCamera(Camera*, Vector2 start, Vector2 current)
{
    if (IsSpaceCameraBlocked())
        return;
    // Where the finger would have begun had the camera stayed at rest.
    const GameSpaceCamera& space = *GameSpaceManager::Instance()->spaceCamera();
    const auto screen = [&](Vector3 world) { return space.tableCamera()->ToScreen({ world.X, world.Y, 0 }).XY(); };
    // The distance on the screen from the camera's present position to the one where the glance
    // began. If these show at x 640 and 540, the correction is -100, and a start at x 400 is
    // tested at 300. It serves the pop-up test alone; Glance gets the raw start.
    const Vector2 correction = screen(space.GetSpaceStartWorldPos()) - screen(space.Object().Position());
    if (!IsOnPopup(start + correction))
        GameSpaceManager::Instance()->Glance(start, current, false);
}

void HoldemGameManager::GlanceDoneSpaceCamera(Camera*, Vector2, Vector2)
{
    // Reported even while blocked, with false, so that a glance begun before the block still gets
    // its end.
    if (GameSpaceManager* const space = GameSpaceManager::Instance(); space->count() > 0)
        space->GlanceDone(!IsSpaceCameraBlocked());
}

// --- what the switchers show

MultiTableData* HoldemGameManager::FindMultiData(uint32_t tableNumber)
{
    const auto found = std::ranges::find(_multiData, tableNumber, &MultiTableData::tableNumber);
    return found == _multiData.end() ? nullptr : &*found;
}

bool HoldemGameManager::TryGetMultiData(uint32_t tableNumber, MultiTableData& data) const
{
    const auto found = std::ranges::find(_multiData, tableNumber, &MultiTableData::tableNumber);
    const bool isFound = found != _multiData.end();
    // A miss resets the caller's object, so no values of an earlier table stay in it.
    data = isFound ? *found : MultiTableData();
    return isFound;
}

void HoldemGameManager::TellAllTables(void (HoldemTableCtrler::*tell)())
{
    // Goes by index and reads the size each time, because a told table may change the list, which
    // would break the iterators of a range loop.
    for (size_t i = 0; i < _holdemTableCtrlers.size(); ++i)
        (*_holdemTableCtrlers[i].*tell)();
}

void HoldemGameManager::AddMultiData(uint32_t tableNumber)
{
    if (FindMultiData(tableNumber))
        return;
    MultiTableData data;
    data.tableNumber = tableNumber;
    _multiData.push_back(data);
    TellAllTables(&HoldemTableCtrler::OnUpdateMultiTableList);
}

void HoldemGameManager::RemoveMultiData(uint32_t tableNumber)
{
    std::erase_if(_multiData, [&](const MultiTableData& data) { return data.tableNumber == tableNumber; });
    TellAllTables(&HoldemTableCtrler::OnUpdateMultiTableList);
}

void HoldemGameManager::UpdateMultiTablePocketCards(uint32_t tableNumber, const PocketCards& cards, bool isAnimation)
{
    MultiTableData* const data = FindMultiData(tableNumber);
    if (!data)
        return;
    // Stored before the tables are told: the message carries just the number and the animation
    // flag, so the cards have to be fetched from here.
    data->cards = cards;
    for (size_t i = 0; i < _holdemTableCtrlers.size(); ++i)
        _holdemTableCtrlers[i]->UpdateMultiTablePocketCards({ tableNumber, isAnimation });
}

void HoldemGameManager::UpdateMultiTableBetting(
    uint32_t tableNumber, bool isBetting, float startSec, float totalWaitSec)
{
    MultiTableData* const data = FindMultiData(tableNumber);
    if (!data)
        return;
    const HoldemTableCtrler* const table = GetTableCtrler(tableNumber);
    data->isBetting = isBetting;
    data->needsChips = table && table->IsWaitingForChips(); // the offer is unseen there
    data->startSec = startSec;
    // startSec holds for this moment; with the real time beside it a reader can count on without
    // further reports.
    data->reportedAt = Clock::RealTime();
    data->totalWaitSec = totalWaitSec;
    for (size_t i = 0; i < _holdemTableCtrlers.size(); ++i)
        _holdemTableCtrlers[i]->UpdateMultiTableBetting(tableNumber);
}

int32_t HoldemGameManager::FindSuitableBuyinIdxOfRing(
    Money bankroll, std::vector<int32_t>& buyinIdxsOfRing, int32_t& arrIdx)
{
    const GameBuyinScript& levels = *GameScript::gameBuyinData;
    std::stable_sort(buyinIdxsOfRing.begin(), buyinIdxsOfRing.end(),
        [&](int32_t a, int32_t b) { return levels.GetRingMinBuyin(a) < levels.GetRingMinBuyin(b); });
    // Goes from the highest stake down. With buy-ins of 100 to 200 and 1000 to 2000, the middles
    // are 150 and 1500; a bankroll of 1200 fails the upper one and gets the lower, with arrIdx 0.
    // If none fits, the loop leaves arrIdx at -1.
    for (arrIdx = int32_t(buyinIdxsOfRing.size()) - 1; arrIdx >= 0; --arrIdx) {
        const int32_t level = buyinIdxsOfRing[size_t(arrIdx)];
        const Money least = levels.GetRingMinBuyin(level), most = levels.GetRingMaxBuyin(level);
        // A level with 0 as its least or most buy-in is passed over. Halving before adding keeps
        // the sum of two large amounts from overflowing.
        if (least != 0 && most != 0 && bankroll >= least / 2 + most / 2)
            return level;
    }
    return -1;
}
