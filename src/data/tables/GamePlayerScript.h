#pragma once
#include <array>
#include <string>
#include <unordered_map>

#include "engine/core/Maths.h"

namespace kuvbase {
class GameDB;
}

// Where a seat's parts lie within the seat: bet, emblem, present and the two hole cards, closed and open. The local
// player's own frame has places of its own. A seat that is missing is logged and gives zeros.
class GamePlayerScript {
public:
    explicit GamePlayerScript(kuvbase::GameDB* gameDB);

    Vector3 GetBettingPos(const std::string& tableID, int maxPlayer, int seatNumber, bool isMine) const;
    Vector3 GetEmblemPos(const std::string& tableID, int maxPlayer, int seatNumber, bool isMine) const;
    Vector3 GetGiftPos(const std::string& tableID, int maxPlayer, int seatNumber, bool isMine) const;
    Vector3 GetEmptyPos(const std::string& tableID, int maxPlayer, int seatNumber) const;

    // The card is 0 or 1.
    Vector3 GetHandPos(const std::string& tableID, int maxPlayer, int seatNumber, int cardIndex, bool isMine) const;
    Vector3 GetHandRot(const std::string& tableID, int maxPlayer, int seatNumber, int cardIndex, bool isMine) const;
    Vector3 GetHandScale(const std::string& tableID, int maxPlayer, int seatNumber, int cardIndex, bool isMine) const;
    Vector3 GetHandOpenPos(const std::string& tableID, int maxPlayer, int seatNumber, int cardIndex, bool isMine) const;
    Vector3 GetHandOpenRot(const std::string& tableID, int maxPlayer, int seatNumber, int cardIndex, bool isMine) const;
    Vector3 GetHandOpenScale(
        const std::string& tableID, int maxPlayer, int seatNumber, int cardIndex, bool isMine) const;

    // "normal@9@0"
    static std::string MakeKey(const std::string& tableID, int maxPlayer, int seatNumber);

private:
    using Cards = std::array<Vector3, 2>;
    struct Places {
        Vector3 bettingPos, emblemPos, giftPos;
        Cards handPos, handRot, handScl, handOpenPos, handOpenRot, handOpenScl;
    };
    struct Data {
        Places others, mine;
        Vector3 emptyPos;
    };

    const Data* Find(const std::string& tableID, int maxPlayer, int seatNumber, const char* getter) const;
    template <class T>
    T Get(const std::string& tableID, int maxPlayer, int seatNumber, bool isMine, T Places::*place,
        const char* getter) const;

    std::unordered_map<std::string, Data> _dataTable;
};
