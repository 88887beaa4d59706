#pragma once
#include <functional>

#include "base/scene/SceneType.h"
#include "base/shared/SingletonComponent.h"
#include "table/model/HoldemTableCtrler.h"

class Camera;
enum class TextId : int32_t;

// The tables that the player has joined: makes and removes them, knows the one in view, moves between them by flick
// and pan, and keeps what each of their switchers shows.
class HoldemGameManager : public SingletonComponent<HoldemGameManager>,
                          public IHoldemMultiTableData,
                          public IHoldemMultiTableEventReceiver {
public:
    void Init();

    // The model is there at once, the view some frames later; the first table changes the scene. A table joined again
    // after a login (isRelogin) does not move the camera.
    void CreateTable(TableInfo tableInfo, bool isRelogin);
    void DestroyTable(uint32_t tableNumber);
    // A message about the player's coming or going. It opens when the change of scenes that goes with it is complete,
    // and the table, if one is given, stands: before, it would be closed at once.
    void OpenNotice(TextId text, uint32_t tableNumber = HoldemConst::INVALID_TABLE_NUMBER);
    // So does the offer of new chips.
    void OfferRebuyin(const Notify::NeedRebuyin& offer);
    Event<uint32_t> OnCreateTable, OnDestroyTable; // its view is there; it is gone
    Event<bool> onTableSpace; // opens with true, what stands around the tables joins; false when it is left
    Event<bool> onPlayable; // true while nothing covers the tables

    HoldemTableCtrler* GetTableCtrler(uint32_t tableNumber) const; // none when it isn't joined
    HoldemTableCtrler* GetCurrentTableCtrler() const { return GetTableCtrler(currentTableNumber); }
    TablePtr GetTableData(uint32_t tableNumber) const;
    std::vector<uint32_t> GetTableNumberList() const; // in the order of joining
    uint32_t currentTableNumber = HoldemConst::INVALID_TABLE_NUMBER; // the last one shown

    void OnPause(bool isPause);
    void MoveLastTableSpace(); // back from the slot machine
    // The back key's rule: from the slot machine to the table, from there out, after a question.
    static bool LeaveByBackKey();
    // After a login: tables at which the player doesn't sit any more go.
    void KeepTables(const std::vector<uint32_t>& tableNumbers);

    // While any object blocks, flicks and pans don't move between tables.
    void BlockMoveSpaceCamera(SceneObject* object);
    void UnblockMoveSpaceCamera(SceneObject* object);

    // --- what the switchers show
    std::vector<MultiTableData> multiData() const override { return _multiData; }
    bool TryGetMultiData(uint32_t tableNumber, MultiTableData& data) const override;
    void UpdateMultiTablePocketCards(uint32_t tableNumber, const PocketCards& cards, bool isAnimation) override;
    void UpdateMultiTableBetting(uint32_t tableNumber, bool isBetting, float startSec, float totalWaitSec) override;

    // Makes the slot machine below the table layer, or none if it can't be made; set by the mini games.
    std::function<IGameSpaceItem*(SceneObject& holdemTableLayer)> createSlotMachine;
    static bool HasSlotMachine(); // beside the tables: who is at a certain level when he joins the first

    // The highest stake whose middle buy-in the bankroll covers, or -1. Sorts the list by stake; arrIdx is the place in
    // it.
    static int32_t FindSuitableBuyinIdxOfRing(Money bankroll, std::vector<int32_t>& buyinIdxsOfRing, int32_t& arrIdx);

private:
    Routine StartHoldemGame(Ref<HoldemTableCtrler> tableCtrler, bool isRelogin);
    void PlaceTable(HoldemTableCtrler& controller, bool isRelogin);
    bool IsJoined(const HoldemTableCtrler& controller) const;
    bool IsPlaced(const HoldemTableCtrler* controller) const; // its view stands on the strip
    void ChangeScene(SceneType scene);
    Routine OpenNoticeWhenThere(TextId text, uint32_t tableNumber);
    Routine OfferRebuyinWhenThere(Notify::NeedRebuyin offer);
    Routine WaitUntilThere(uint32_t tableNumber);
    void AddSlotMachine(SceneObject& holdemTableLayer);
    void OnRemoveGameSpaceCallback(IGameSpaceItem* item);
    void OnChangeGameSpaceCallback(IGameSpaceItem* item);
    void MoveSpaceCamera(Camera* camera, Vector2 end, Vector2 before);
    void GlanceSpaceCamera(Camera* camera, Vector2 start, Vector2 current);
    void GlanceDoneSpaceCamera(Camera* camera, Vector2 start, Vector2 current);
    bool IsSpaceCameraBlocked();

    MultiTableData* FindMultiData(uint32_t tableNumber);
    void AddMultiData(uint32_t tableNumber);
    void RemoveMultiData(uint32_t tableNumber);
    void TellAllTables(void (HoldemTableCtrler::*tell)());

    std::vector<Ref<HoldemTableCtrler>> _holdemTableCtrlers;
    std::vector<Ref<HoldemTableCtrler>> _reserveRemoveholdemTable; // left, their views still on the strip
    std::vector<MultiTableData> _multiData;
    std::vector<Ref<SceneObject>> _blockMoveSpaceCameraMaterials;
    Ref<IGameSpaceItem> _lastTableGameSpaceItem;
    uint32_t _lastCreateTableNumber = 0; // whose view is being built
    std::vector<SceneType> _sceneChanges; // asked for and not complete
};
extern template class SingletonComponent<HoldemGameManager>;
