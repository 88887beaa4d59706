#include "table/model/SeatRequest.h"

#include "base/scene/SceneManager.h"
#include "base/time/CoroutineManager.h"
#include "client/WhenBack.h"
#include "client/login/GameLogin.h"
#include "data/GameScript.h"
#include "data/GlobalDataTableScript.h"
#include "data/texts/TextId.h"
#include "protocol/TableMessages.h"
#include "table/model/HoldemGameManager.h"
#include "ui/UIManager.h"
#include "ui/screen/SceneLoadingUI.h"

namespace {
struct Listener : Entity { }; // for as long as a routine waits
} // namespace

// After a lost connection. The server may have given him the seat all the same: then the next login brings the table.
static Routine TellUnlessSeated(size_t tablesBefore)
{
    Listener listener;
    std::optional<size_t> tables;
    GameClient::Instance()->gameLogin()->onTableList.Add(
        &listener, [&tables](const std::vector<uint32_t>& numbers) { tables = numbers.size(); });
    while (!tables)
        co_await NextFrame();
    if (*tables <= tablesBefore)
        WhenBack::Tell(TextId::SomethingWentWrong);
}

// The answer's handler or the table's scene ends it, if they come.
static Routine Darken()
{
    UIManager* const ui = UIManager::Instance();
    const auto countTables = [] { return HoldemGameManager::Instance()->GetTableNumberList().size(); };
    const size_t before = countTables();
    Listener listener;
    bool isMade = false; // another one may have gone meanwhile
    HoldemGameManager::Instance()->OnCreateTable.Add(&listener, [&isMade](uint32_t) { isMade = true; });
    const bool isAtTables = SceneManager::Instance()->CurrScene() == SceneType::HoldemGame; // no other scene follows
    const double end = Clock::GameTime() + GameScript::globalData->GetFloat("SERVER_CONN_LOGIN_WAIT_TIMEOUT");
    CoroutineManager::Instance()->start(ui->sceneLoadingUI()->BeginLoad(SceneLoadingUI::kTableJoin));
    while (ui->sceneLoadingUI()->IsLoading(SceneLoadingUI::kTableJoin)) {
        co_await NextFrame();
        const bool hasTable = isMade || countTables() > before, isLate = !hasTable && Clock::GameTime() > end;
        const bool isCut = !GameClient::Instance()->gameNetworkManager()->CanSend();
        if (isCut && !hasTable)
            CoroutineManager::Instance()->start(TellUnlessSeated(before));
        else if (isLate)
            ui->OpenMessage(TextId::ChipsMayBeSpent); // the seat may still come
        if (isLate || isCut || (hasTable && isAtTables))
            co_await ui->sceneLoadingUI()->EndLoad(SceneLoadingUI::kTableJoin);
    }
}

bool BeginSeatRequest()
{
    if (UIManager::Instance()->sceneLoadingUI()->IsLoading(SceneLoadingUI::kTableJoin)
        || !GameClient::Instance()->gameLogin()->RequireSession())
        return false;
    CoroutineManager::Instance()->start(Darken());
    return true;
}

void RequestFastSeat()
{
    RequestSeat(Request::JoinGame { .Type = int16_t(Poker::Holdem),
        .Rule = int16_t(GameRule::RingGame),
        .Players = int16_t(GamePlayers::Nine),
        .Speed = int16_t(GameSpeed::Fast),
        .BuyinIdx = -1,
        .SeatNumber = -1 });
}
