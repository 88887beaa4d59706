#pragma once
#include <optional>
#include <string>
#include <unordered_map>

#include "engine/core/Maths.h"

namespace kuvbase {
class GameDB;
}

// Where a table's view puts its parts: pot, community cards, and each seat's player, chair and dealer button. The only
// layout so far is "normal". A place that is missing is logged.
class GameTableScript {
public:
    struct ChairData {
        std::string chairCategory, chairID; // GameChairScript knows their picture
        Vector3 pos, rot;
    };
    struct ButtonData {
        Vector3 pos, rot;
    };

    explicit GameTableScript(kuvbase::GameDB* gameDB);

    Vector3 GetTablePos(const std::string& tableID) const;
    Vector3 GetPotPos(const std::string& tableID) const;
    Vector3 GetCommCardsPos(const std::string& tableID) const;
    Vector3 GetCommCardsRot(const std::string& tableID) const;
    Vector3 GetButtonStartPos(const std::string& tableID) const;
    Vector3 GetButtonStartRot(const std::string& tableID) const;

    // The index counts the places on the screen, from 0 to maxPlayer - 1.
    std::optional<Vector3> TryGetPlayerPos(const std::string& tableID, int maxPlayer, int index) const;
    std::optional<ChairData> TryGetChairData(const std::string& tableID, int maxPlayer, int index) const;
    std::optional<ButtonData> TryGetButtonData(const std::string& tableID, int maxPlayer, int index) const;

    // "9@0"
    static std::string MakeKey(int maxPlayer, int index);

private:
    template <class T> using BySeat = std::unordered_map<std::string, T>;
    struct Data {
        Vector3 tablePos, potPos, commCardsPos, commCardsRot, buttonStartPos, buttonStartRot;
        BySeat<Vector3> playerPos;
        BySeat<ChairData> chairPos;
        BySeat<ButtonData> buttonPos;
    };

    Vector3 Get(const std::string& tableID, Vector3 Data::*field, const char* getter) const;
    template <class T>
    std::optional<T> TryGet(
        const std::string& tableID, BySeat<T> Data::*seats, int maxPlayer, int index, const char* getter) const;

    std::unordered_map<std::string, Data> _data;
};
