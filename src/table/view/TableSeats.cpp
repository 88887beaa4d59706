/*
 * Builds the seats and chairs of a table and finds seats, and the frames of those who sit there,
 * by seat number or player. A seat has two numbers: its place in _seats is the server's seat
 * number and stays fixed, while its uiIndex says where it is drawn and changes when the table
 * turns. Init comes first, as Create hangs the seats and chairs under the nodes found there. While
 * Create is still waiting for templates, lookups of later seats give null.
 */
#include "table/view/TableSeats.h"

#include "base/resource/ResourceLoader.h"
#include "data/GameScript.h"
#include "data/tables/GameTableScript.h"
#include "engine/core/ObjectTemplate.h"
#include "table/view/PlayerUI.h"
#include "table/view/TableChairExportable.h"
#include "table/view/TableDealerUI.h"
#include "table/view/TableUI.h"

static constexpr char kFolder[] = "base/object/game/table";

void TableSeats::Init(TableUI* tableUI, SceneObject& table)
{
    _tableUI = tableUI;
    _players = table.FindPart("players");
    _chairs = table.FindPart("chairs");
    // Needs the players' node, so that must have been found before.
    _popTexts = std::make_unique<PlayerPopTexts>(*_players);
}

Routine TableSeats::Create()
{
    const int seats = _tableUI->game()->maxPlayers();
    for (int i = 0; i < seats; ++i) {
        const auto file = co_await ResourceLoader::Instance()->Await<ObjectTemplate>(kFolder, "player");
        SceneObject& object = file->Instantiate(_players.Get());
        // A seat without a position in the table data is put at the origin.
        object.SetLocalPosition(
            GameScript::gameTableData->TryGetPlayerPos(_tableUI->tableUIID(), seats, i).value_or(Vector3()));
        object.SetName("player_" + std::to_string(i));
        PlayerUI* const seat = object.GetComponent<PlayerUI>();
        seat->Init(_tableUI.Get(), i);
        // Added in rising order, so that the index in the list equals the seat number that Seat
        // looks up.
        _seats.push_back(seat);
        PlaceChair(i);
    }
}

void TableSeats::PlaceChair(int index)
{
    const auto place =
        GameScript::gameTableData->TryGetChairData(_tableUI->tableUIID(), _tableUI->game()->maxPlayers(), index);
    // A place without chair data gets no chair; its seat is there all the same.
    if (!place)
        return;
    SceneObject& chair = ResourceLoader::Instance()->Load<ObjectTemplate>(kFolder, "chair")->Instantiate(_chairs.Get());
    chair.SetName("chair_" + std::to_string(index));
    chair.SetLocalPosition(place->pos);
    chair.SetLocalEuler(place->rot);
    auto& picture = *chair.GetComponent<TableChairExportable>();
    picture.chairCategory = place->chairCategory;
    picture.chairID = place->chairID;
}

void TableSeats::Turn(int32_t frontSeat, TableDealerBtnUI& dealerButton)
{
    const IHoldemTableData& table = *_tableUI->game();
    const int seats = table.maxPlayers();
    // Brings the front seat to index seats / 2. With 9 seats and the front seat at 6, the shift is
    // 4 - 6 + 9 = 7, and (6 + 7) % 9 is 4. Adding seats keeps the shift from going negative. The
    // front seat must exist.
    const int shift = seats / 2 - Seat(frontSeat)->uiIndex() + seats;
    // Noted before the early return, so a first call that has nothing to move still counts, and
    // the next one is animated.
    const bool isAnimated = std::exchange(_hasTurned, true);
    if (shift % seats == 0)
        return;
    for (const Ref<PlayerUI>& seat : _seats) {
        const int next = (seat->uiIndex() + shift) % seats;
        // The button travels with the dealer's seat, which is found by seat number because the
        // drawn index is just changing.
        if (seat->seatNumber() == table.tablePosition().dealer)
            dealerButton.MoveDealerPosition(next, isAnimated);
        seat->MovePlayerFrame(next, isAnimated);
    }
}

void TableSeats::InviteToSit(bool isInviting) const
{
    for (const Ref<PlayerUI>& seat : _seats)
        seat->InviteToSit(isInviting);
}

PlayerUI* TableSeats::Seat(int32_t seatNumber) const
{
    // Numbers outside the created seats give null, and so does the -1 that stands for no seat.
    return seatNumber >= 0 && size_t(seatNumber) < _seats.size() ? _seats[size_t(seatNumber)].Get() : nullptr;
}

PlayerFrameUI* TableSeats::Frame(int32_t seatNumber) const
{
    const PlayerUI* const seat = Seat(seatNumber);
    return seat ? seat->playerFrame() : nullptr;
}

PlayerFrameUI* TableSeats::FrameOf(uint64_t playerUid) const
{
    const PlayerPtr player = _tableUI->game()->GetPlayerData(playerUid);
    // A player known to the table may still have no frame, so callers have to check the result.
    return player ? Frame(player->info().seatNumber) : nullptr;
}

void TableSeats::ForEachFrame(const std::function<void(PlayerFrameUI&)>& call) const
{
    for (const Ref<PlayerUI>& seat : _seats) {
        // Empty seats are left out, which is why the callback can take a reference.
        if (PlayerFrameUI* const frame = seat->playerFrame())
            call(*frame);
    }
}

void TableSeats::OpenPopText(int32_t seatNumber, Colour colour, const std::string& text, float duration)
{
    if (const PlayerFrameUI* const frame = Frame(seatNumber); frame && !text.empty())
        _popTexts->Open(seatNumber, frame->textAnchor().Position(), colour, text, duration);
}
