/*
 * Shows one table of the list and is used again for others. OnCreated sorts the child containers
 * by their number of seats; SetData picks the fitting one, starts the effects and has it ask for
 * the players; OnTablePlayInfo fills in the answer. In between, the loading sign is shown.
 */
#include "lobby/LobbyTable.h"

#include "base/log/LogWriter.h"
#include "engine/core/SceneObject.h"
#include "engine/view/Tween.h"
#include "lobby/LobbyPlayerFrameContainer.h"
#include "protocol/TableListMessages.h"

void LobbyTable::OnCreated()
{
    for (const SceneObject* child : Object().Children()) {
        auto* const container = child->GetComponent<LobbyPlayerFrameContainer>();
        // try_emplace keeps the first container for a number of seats; a second one is logged and
        // not used.
        if (container && !_playerFrameContainers.try_emplace(container->seatsCount(), container).second)
            LogWriter::WriteErrorAll("[Game] _playerFrameContainer can't have any same seatCount containers");
    }
    _loading = FindPart("loading");
    for (Tween* effect : Object().GetComponents<Tween>())
        _appearEffects.push_back(effect);
}

void LobbyTable::SetData(const Struct::TableSummary& summary)
{
    _tableNumber = summary.TableNumber;
    // The table shown before may have had another number of seats, so all are hidden and the
    // chosen one shows itself.
    for (const auto& [_, container] : _playerFrameContainers)
        container->Object().SetActive(false);

    const Struct::TableConditionData& data = summary.Condition;
    const TableCondition condition(
        Poker::Holdem, GameRule(data.Rule), GameSpeed(data.Speed), GamePlayers(data.Players), data.BuyinIdx);
    const auto found = _playerFrameContainers.find(data.Players);
    // Null makes OnTablePlayInfo ignore answers until a later SetData finds a container.
    _shown = found == _playerFrameContainers.end() ? nullptr : found->second;
    if (!_shown) {
        LogWriter::WriteErrorAll("[Game] not supported Players in Lobby");
        return;
    }
    _loading->SetActive(true);
    _shown->SetData(_tableNumber, condition, summary.CurrPlayers);
    for (const auto& effect : _appearEffects) {
        effect->Rewind();
        effect->PlayForward();
    }
    _shown->RequestTablePlayInfo();
}

void LobbyTable::OnTablePlayInfo(const Response::HoldemTablePlayInfo& message)
{
    // The message isn't compared with _tableNumber here; the caller has to pick the right row.
    if (!_shown || !_shown->Object().IsActiveInScene())
        return;
    _loading->SetActive(false);
    Money total;
    for (const Struct::PlayerData& player : message.PlayerDatas) {
        const PlayerMoneyData money(player);
        // Stacks of 500 and 1500 make 2000. A player counts here even if SetPlayInfo finds no
        // frame for his seat.
        total = total + money.stackMoney;
        _shown->SetPlayInfo(PlayerInfoData(player), money);
    }
    _shown->SetStack(total);
}
