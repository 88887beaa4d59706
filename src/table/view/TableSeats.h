#pragma once
#include <functional>
#include <memory>
#include <vector>

#include "table/model/IHoldemTableData.h"
#include "table/view/PlayerPopText.h"

class PlayerFrameUI;
class PlayerUI;
class TableDealerBtnUI;
class TableUI;

// The seats round one table, by the server's seat numbers. What belongs to a seated player finds his frame here.
class TableSeats {
public:
    void Init(TableUI* tableUI, SceneObject& table);
    Routine Create(); // a seat and its chair at a time
    void Turn(int32_t frontSeat, TableDealerBtnUI& dealerButton); // until that seat stands in front

    void InviteToSit(bool isInviting) const;

    PlayerUI* Seat(int32_t seatNumber) const; // none outside the table
    PlayerFrameUI* Frame(int32_t seatNumber) const; // none at an empty seat
    PlayerFrameUI* FrameOf(uint64_t playerUid) const; // none for somebody who isn't at this table
    void ForEachFrame(const std::function<void(PlayerFrameUI&)>& call) const;

    // Rises over an occupied seat and fades.
    void OpenPopText(int32_t seatNumber, Colour colour, const std::string& text, float duration);

private:
    void PlaceChair(int index);

    Ref<TableUI> _tableUI;
    Ref<SceneObject> _players, _chairs;
    std::vector<Ref<PlayerUI>> _seats;
    std::unique_ptr<PlayerPopTexts> _popTexts;
    bool _hasTurned = false; // the first time without animation
};
