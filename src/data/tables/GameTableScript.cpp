/*
 * Loads the table layouts once, in the constructor, and answers lookups from memory. A row gives
 * six plain vectors and three JSON texts, which ReadSeats unpacks into maps from a seat's key to
 * its data; Members and Member throw when something is missing there. Getters of single vectors go
 * through Get. Those of seats go through TryGet, where FindSeat may borrow a place from a larger
 * size of table.
 */
#include "data/tables/GameTableScript.h"

#include <stdexcept>

#include "base/log/LogWriter.h"
#include "base/text/StringToValue.h"
#include "data/TableRows.h"
#include "data/tables/SeatPlaces.h"
#include "engine/codec/JsonValue.h"

namespace {
// The result refers into json, so the caller must keep that alive while using it. The text only
// serves the error message.
const JsonValue::Object& Members(const std::optional<JsonValue>& json, std::string_view text)
{
    if (!json || !json->AsObject())
        throw std::invalid_argument("no JSON object: " + std::string(text));
    return *json->AsObject();
}

// Throws when there is no text under the name, so a seat is stored whole or not at all.
const std::string& Member(const JsonValue& object, const std::string& name)
{
    const std::string* const text = object[name].AsString();
    if (!text)
        throw std::invalid_argument("a seat lacks its " + name);
    return *text;
}

// Each seat's value is a text, with JSON of its own inside.
template <class T>
std::unordered_map<std::string, T> ReadSeats(
    const std::string& text, const std::function<T(const JsonValue& seat)>& read)
{
    // Keys are taken as the JSON has them, so they must look like those of MakeKey, such as "9@0",
    // or TryGet won't find them.
    std::unordered_map<std::string, T> seats;
    const auto json = JsonValue::Parse(text);
    for (const auto& [key, value] : Members(json, text)) {
        const auto seat = JsonValue::Parse(value.Text());
        // Called only for its check: it throws unless the inner text is an object, before *seat is
        // used.
        Members(seat, value.Text());
        seats.emplace(key, read(*seat));
    }
    return seats;
}
} // namespace

GameTableScript::GameTableScript(kuvbase::GameDB* gameDB)
{
    ReadRows(gameDB, "GameTableScript",
        "select id, table_pos, pot_pos, comm_cards_pos, comm_cards_rot, button_start_pos, button_start_rot,"
        " players_trans_jdata, chairs_trans_jdata, buttons_trans_jdata from game_gametable",
        [this](const RowReader& row) {
            const auto vector = [&](int column) {
                return StringToValue::StringToVector3(row.Get<std::string>(column));
            };
            // Columns 1 to 6 must keep the order of Data's six vectors. The maps of seats start
            // empty and are filled below.
            Data data { vector(1), vector(2), vector(3), vector(4), vector(5), vector(6) };
            // The type is given because it can't be deduced from a lambda that is passed as a
            // std::function.
            data.playerPos = ReadSeats<Vector3>(row.Get<std::string>(7),
                [](const JsonValue& seat) { return StringToValue::StringToVector3(Member(seat, "player_pos")); });
            data.chairPos = ReadSeats<ChairData>(row.Get<std::string>(8), [](const JsonValue& seat) {
                return ChairData { Member(seat, "chair_category"), Member(seat, "chair_id"),
                    StringToValue::StringToVector3(Member(seat, "chair_pos")),
                    StringToValue::StringToVector3(Member(seat, "chair_rot")) };
            });
            data.buttonPos = ReadSeats<ButtonData>(row.Get<std::string>(9), [](const JsonValue& seat) {
                return ButtonData { StringToValue::StringToVector3(Member(seat, "button_pos")),
                    StringToValue::StringToVector3(Member(seat, "button_rot")) };
            });
            const std::string id = row.Get<std::string>(0);
            // The table is added after its seats are read, so a seat that throws leaves no partial
            // entry. A repeated id throws too, and the first entry stays.
            if (!_data.emplace(id, std::move(data)).second)
                throw std::invalid_argument("the table " + id + " exists already");
        });
}

std::string GameTableScript::MakeKey(int maxPlayer, int index)
{
    // The separator keeps keys apart: without it, "1@10" and "11@0" would both be "110".
    return std::to_string(maxPlayer) + "@" + std::to_string(index);
}

// The member pointer picks the vector, so the six getters share one lookup. The getter's name is
// only for the log.
Vector3 GameTableScript::Get(const std::string& tableID, Vector3 Data::*field, const char* getter) const
{
    const auto data = _data.find(tableID);
    if (data != _data.end())
        return data->second.*field;
    LogWriter::WriteErrorAll("[GameScript] invalid tableID:{} in {}", tableID, getter);
    return {};
}

Vector3 GameTableScript::GetTablePos(const std::string& tableID) const
{
    return Get(tableID, &Data::tablePos, "GetTablePos");
}
Vector3 GameTableScript::GetPotPos(const std::string& tableID) const
{
    return Get(tableID, &Data::potPos, "GetPotPos");
}
Vector3 GameTableScript::GetCommCardsPos(const std::string& tableID) const
{
    return Get(tableID, &Data::commCardsPos, "GetCommCardsPos");
}
Vector3 GameTableScript::GetCommCardsRot(const std::string& tableID) const
{
    return Get(tableID, &Data::commCardsRot, "GetCommCardsRot");
}
Vector3 GameTableScript::GetButtonStartPos(const std::string& tableID) const
{
    return Get(tableID, &Data::buttonStartPos, "GetButtonStartPos");
}
Vector3 GameTableScript::GetButtonStartRot(const std::string& tableID) const
{
    return Get(tableID, &Data::buttonStartRot, "GetButtonStartRot");
}

template <class T>
std::optional<T> GameTableScript::TryGet(
    const std::string& tableID, BySeat<T> Data::*seats, int maxPlayer, int index, const char* getter) const
{
    if (const auto data = _data.find(tableID); data != _data.end()) {
        const BySeat<T>& places = data->second.*seats;
        // Null tells FindSeat to try the next larger size.
        const auto find = [&](int size, int place) {
            const auto seat = places.find(MakeKey(size, place));
            return seat == places.end() ? nullptr : &seat->second;
        };
        // Suppose only places for 9 players exist, and 9 is below GamePlayers::Max. Index 5 of 6
        // finds nothing at sizes 6, 7 and 8, then asks for 5 - 3 + 4 = 6, the key "9@6". The
        // middle index 3 becomes 4, the middle of 9.
        if (const T* const seat = FindSeat(maxPlayer, index, find))
            return *seat;
    }
    // Reached for an unknown table as well as for a seat that no size supplies.
    LogWriter::WriteErrorAll(
        "[GameScript] invalid tableID:{0}, maxPlayer: {1}, seatIndex: {2} in {3}", tableID, maxPlayer, index, getter);
    return std::nullopt;
}

std::optional<Vector3> GameTableScript::TryGetPlayerPos(const std::string& tableID, int maxPlayer, int index) const
{
    return TryGet(tableID, &Data::playerPos, maxPlayer, index, "TryGetPlayerData");
}
std::optional<GameTableScript::ChairData> GameTableScript::TryGetChairData(
    const std::string& tableID, int maxPlayer, int index) const
{
    return TryGet(tableID, &Data::chairPos, maxPlayer, index, "TryGetChairData");
}
std::optional<GameTableScript::ButtonData> GameTableScript::TryGetButtonData(
    const std::string& tableID, int maxPlayer, int index) const
{
    return TryGet(tableID, &Data::buttonPos, maxPlayer, index, "TryGetButtonData");
}
