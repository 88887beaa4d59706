/*
 * Shows the seats of one table, first empty and then with its players. SetData hides every seat
 * and writes what is known at once: the number of players and the speed. RequestTablePlayInfo then
 * asks the server after a delay, and the answer comes back from outside through SetPlayInfo, once
 * for each player, and SetStack for the sum.
 */
#include "lobby/LobbyPlayerFrameContainer.h"

#include "client/GameClient.h"
#include "data/texts/TextId.h"
#include "data/texts/ValueToString.h"
#include "engine/core/SceneObject.h"
#include "engine/view/Label.h"
#include "lobby/LobbyPlayerFrame.h"
#include "lobby/LobbyPlayerFramePlay.h"
#include "protocol/TableListMessages.h"

static constexpr float kRequestDelay = 0.8f; // seconds
static constexpr float kRaised = 16.5f; // makes room for a second line

int LobbyPlayerFrameContainer::seatsCount() const
{
    // Counts the frames in the scene and not _seats, which stays empty until OnCreated has run.
    return int(Object().GetComponentsBelow<LobbyPlayerFrame>(true).size());
}

void LobbyPlayerFrameContainer::OnCreated()
{
    _desc = FindPart<Label>("desc");
    _totalStack = FindPart<Label>("totalStack");
    // A frame's index here is its seat number, both in what SetData hands out and in what
    // SetPlayInfo looks up, so the order of the frames in the scene matters.
    for (LobbyPlayerFrame* seat : Object().GetComponentsBelow<LobbyPlayerFrame>(true))
        _seats.push_back(seat);
    _play = FindPart<LobbyPlayerFramePlay>("play");
}

void LobbyPlayerFrameContainer::SetData(uint32_t tableNumber, const TableCondition& condition, int currPlayers)
{
    Object().SetActive(true);
    _tableNumber = tableNumber;
    _play->SetData(tableNumber, condition.BuyinIdx());
    const bool isFull = currPlayers >= int(condition.Players());
    _play->FindPart<Label>("face/text")->SetText(Text(isFull ? TextId::Watch : TextId::Join));
    // Hides the sum of the former table. It also lowers the description, so the call that raises
    // it again has to follow.
    SetStack(0);
    RaiseDescription(currPlayers != 0); // where it stays when their stacks arrive
    _desc->SetText(std::to_string(currPlayers) + "/" + std::to_string(int(condition.Players())) + "  "
        + ValueToString::GameSpeedToString(condition.Speed()));
    for (size_t i = 0; i < _seats.size(); ++i) {
        _seats[i]->Object().SetActive(false);
        _seats[i]->SetData(tableNumber, int(i));
    }
}

void LobbyPlayerFrameContainer::RaiseDescription(bool isRaised)
{
    Vector3 place = _desc->Object().LocalPosition();
    place.Y = isRaised ? kRaised : 0;
    _desc->Object().SetLocalPosition(place);
}

void LobbyPlayerFrameContainer::SetStack(Money stack)
{
    // Zero means that the sum is not there yet: no second line is shown, and the description moves
    // back to the middle.
    const bool isKnown = stack != Money::Zero;
    RaiseDescription(isKnown);
    _totalStack->Object().SetActive(isKnown);
    _totalStack->SetText(Text(TextId::ChipsInPlay) + " " + stack.ToShortString());
}

void LobbyPlayerFrameContainer::SetPlayInfo(const PlayerInfoData& info, const PlayerMoneyData& money)
{
    // The number comes from a message; one that this container has no frame for is dropped, as it
    // would index outside of _seats.
    if (info.seatNumber < 0 || info.seatNumber >= int(_seats.size()))
        return;
    const auto& seat = _seats[size_t(info.seatNumber)];
    seat->Object().SetActive(true);
    seat->SetPlayInfo(info, money);
}

void LobbyPlayerFrameContainer::RequestTablePlayInfo()
{
    // Ends a request that is still waiting. Three calls within 0.8 seconds thus send one packet,
    // for the table that was set last.
    StopAllRoutines();
    StartRoutine(SendRequest());
}

Routine LobbyPlayerFrameContainer::SendRequest()
{
    co_await Seconds { kRequestDelay };
    GameClient::Instance()->SendPacket(Request::HoldemTablePlayInfo { _tableNumber });
}
