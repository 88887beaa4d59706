/*
 * Loads where things lie around a table for each seat: bets, emblems, gifts, cards and the empty
 * seat's mark. A row is keyed by table, table size and seat, and holds two sets of places, one for
 * the player's own view of the seat and one for others. The public getters name a field of such a
 * set and go through Get to Find, which does the lookup and logs a miss. A miss gives a default
 * value, so callers can't tell it from a stored one.
 */
#include "data/tables/GamePlayerScript.h"

#include "base/log/LogWriter.h"
#include "base/text/StringToValue.h"
#include "data/TableRows.h"
#include "data/tables/SeatPlaces.h"

GamePlayerScript::GamePlayerScript(kuvbase::GameDB* gameDB)
{
    ReadRows(gameDB, "GamePlayerScript",
        "select table_id, max_player, seat_idx, betting_pos, emblem_pos, my_emblem_pos,"
        " hand1_pos, hand1_rot, hand1_scl, hand2_pos, hand2_rot, hand2_scl,"
        " hand1_open_pos, hand1_open_rot, hand1_open_scl, hand2_open_pos, hand2_open_rot, hand2_open_scl,"
        " gift_pos, my_betting_pos,"
        " my_hand1_pos, my_hand1_rot, my_hand1_scl, my_hand2_pos, my_hand2_rot, my_hand2_scl,"
        " my_hand1_open_pos, my_hand1_open_rot, my_hand1_open_scl,"
        " my_hand2_open_pos, my_hand2_open_rot, my_hand2_open_scl, my_gift_pos, empty_pos from game_gameplayer",
        [this](const RowReader& row) {
            const auto vector = [&](int column) {
                return StringToValue::StringToVector3(row.Get<std::string>(column));
            };
            // Takes twelve columns from first on: position, rotation and scale of card one, the
            // same for card two, then all six again for the open cards. With first = 6 the open
            // position of card two is column 6 + 9 = 15, hand2_open_pos; with first = 20 it is
            // column 29, my_hand2_open_pos.
            const auto readHands = [&](Places& places, int first) {
                places.handPos = { vector(first), vector(first + 3) };
                places.handRot = { vector(first + 1), vector(first + 4) };
                places.handScl = { vector(first + 2), vector(first + 5) };
                places.handOpenPos = { vector(first + 6), vector(first + 9) };
                places.handOpenRot = { vector(first + 7), vector(first + 10) };
                places.handOpenScl = { vector(first + 8), vector(first + 11) };
            };
            // Columns named my_ go to mine, the others to others. The query mixes the two, so the
            // numbers follow its order, and a column put in the middle shifts all that come after
            // it.
            Data data;
            data.others.bettingPos = vector(3);
            data.others.emblemPos = vector(4);
            data.mine.emblemPos = vector(5);
            readHands(data.others, 6);
            data.others.giftPos = vector(18);
            data.mine.bettingPos = vector(19);
            readHands(data.mine, 20);
            data.mine.giftPos = vector(32);
            data.emptyPos = vector(33);
            // A later row with the same key replaces the earlier one.
            _dataTable[MakeKey(row.Get<std::string>(0), row.Get<int32_t>(1), row.Get<int32_t>(2))] = data;
        });
}

std::string GamePlayerScript::MakeKey(const std::string& tableID, int maxPlayer, int seatNumber)
{
    // Table "a" with 9 players and seat 3 gives "a@9@3". The separators keep size 1, seat 12 apart
    // from size 11, seat 2, which would otherwise both end in "112".
    return tableID + "@" + std::to_string(maxPlayer) + "@" + std::to_string(seatNumber);
}

// The result points into _dataTable, or is null after the error is logged. The getter's name
// serves the log message alone.
const GamePlayerScript::Data* GamePlayerScript::Find(
    const std::string& tableID, int maxPlayer, int seatNumber, const char* getter) const
{
    // Handed to FindSeat as a function, so that FindSeat decides which pairs of size and seat are
    // looked up. The error below names the pair the caller asked for.
    const auto find = [&](int size, int seat) {
        const auto data = _dataTable.find(MakeKey(tableID, size, seat));
        return data == _dataTable.end() ? nullptr : &data->second;
    };
    if (const Data* const data = FindSeat(maxPlayer, seatNumber, find))
        return data;
    LogWriter::WriteErrorAll("[GameScript] invalid tableID:{0}, maxPlayer: {1}, seatIndex: {2} in {3}", tableID,
        maxPlayer, seatNumber, getter);
    return nullptr;
}

// The member pointer picks the field, so one body serves single vectors and pairs of cards alike;
// T follows from the field. Without data the result is a value-initialized T.
template <class T>
T GamePlayerScript::Get(
    const std::string& tableID, int maxPlayer, int seatNumber, bool isMine, T Places::*place, const char* getter) const
{
    const Data* const data = Find(tableID, maxPlayer, seatNumber, getter);
    return data ? (isMine ? data->mine : data->others).*place : T {};
}

// Goes to Find directly, because emptyPos belongs to the seat as a whole and has no separate value
// for the player's own view.
Vector3 GamePlayerScript::GetEmptyPos(const std::string& tableID, int maxPlayer, int seatNumber) const
{
    const Data* const data = Find(tableID, maxPlayer, seatNumber, "GetEmptyPos");
    return data ? data->emptyPos : Vector3();
}
Vector3 GamePlayerScript::GetBettingPos(const std::string& tableID, int maxPlayer, int seatNumber, bool isMine) const
{
    // The name is written out by hand for the log, here and in the getters below; renaming a
    // method means changing its string too.
    return Get(tableID, maxPlayer, seatNumber, isMine, &Places::bettingPos, "GetBettingPos");
}
Vector3 GamePlayerScript::GetEmblemPos(const std::string& tableID, int maxPlayer, int seatNumber, bool isMine) const
{
    return Get(tableID, maxPlayer, seatNumber, isMine, &Places::emblemPos, "GetEmblemPos");
}
Vector3 GamePlayerScript::GetGiftPos(const std::string& tableID, int maxPlayer, int seatNumber, bool isMine) const
{
    return Get(tableID, maxPlayer, seatNumber, isMine, &Places::giftPos, "GetGiftPos");
}

// Card 0 is hand1 in the table and card 1 is hand2. The cast turns a negative index into a huge
// one, which at refuses like one that is too large. Get returns a temporary, from which the one
// vector is copied before it goes.
Vector3 GamePlayerScript::GetHandPos(
    const std::string& tableID, int maxPlayer, int seatNumber, int cardIndex, bool isMine) const
{
    return Get(tableID, maxPlayer, seatNumber, isMine, &Places::handPos, "GetHandPos").at(size_t(cardIndex));
}
Vector3 GamePlayerScript::GetHandRot(
    const std::string& tableID, int maxPlayer, int seatNumber, int cardIndex, bool isMine) const
{
    return Get(tableID, maxPlayer, seatNumber, isMine, &Places::handRot, "GetHandRot").at(size_t(cardIndex));
}
Vector3 GamePlayerScript::GetHandScale(
    const std::string& tableID, int maxPlayer, int seatNumber, int cardIndex, bool isMine) const
{
    return Get(tableID, maxPlayer, seatNumber, isMine, &Places::handScl, "GetHandScale").at(size_t(cardIndex));
}
// The open cards have columns of their own, so a change to a seat's hand_pos values doesn't move
// them; both sets have to be adjusted.
Vector3 GamePlayerScript::GetHandOpenPos(
    const std::string& tableID, int maxPlayer, int seatNumber, int cardIndex, bool isMine) const
{
    return Get(tableID, maxPlayer, seatNumber, isMine, &Places::handOpenPos, "GetHandOpenPos").at(size_t(cardIndex));
}
Vector3 GamePlayerScript::GetHandOpenRot(
    const std::string& tableID, int maxPlayer, int seatNumber, int cardIndex, bool isMine) const
{
    return Get(tableID, maxPlayer, seatNumber, isMine, &Places::handOpenRot, "GetHandOpenRot").at(size_t(cardIndex));
}
Vector3 GamePlayerScript::GetHandOpenScale(
    const std::string& tableID, int maxPlayer, int seatNumber, int cardIndex, bool isMine) const
{
    return Get(tableID, maxPlayer, seatNumber, isMine, &Places::handOpenScl, "GetHandOpenScale").at(size_t(cardIndex));
}
