#include "table/model/SeatRequest.h"

#include "base/CoroutineManager.h"
#include "client/GameLogin.h"
#include "data/GameScript.h"
#include "data/GlobalDataTableScript.h"
#include "data/texts/TextId.h"
#include "protocol/TableMessages.h"
#include "table/model/HoldemGameManager.h"
#include "ui/UIManager.h"
#include "ui/popup/data/MsgOkPopupData.h"
#include "ui/screen/SceneLoadingUI.h"

static constexpr char kLoadId[] = "play_holdem";

// The answer's handler or the next scene ends it, if they come.
static Routine Darken()
{
    UIManager* const ui = UIManager::Instance();
    const double end = Clock::RealTime() + GameScript::globalData->GetFloat("SERVER_CONN_LOGIN_WAIT_TIMEOUT");
    CoroutineManager::Instance()->start(ui->sceneLoadingUI()->BeginLoad(kLoadId));
    while (ui->sceneLoadingUI()->IsLoading(kLoadId)) {
        const bool isLate = Clock::RealTime() > end && HoldemGameManager::Instance()->GetTableNumberList().empty();
        if (isLate || !GameClient::Instance()->gameNetworkManager()->CanSend()) {
            if (isLate)
                ui->OpenPopupCurrentTable(MsgOkPopupData { Text(TextId::SomethingWentWrong) });
            co_await ui->sceneLoadingUI()->EndLoad(kLoadId);
            co_return;
        }
        co_await NextFrame();
    }
}

bool BeginSeatRequest()
{
    if (UIManager::Instance()->sceneLoadingUI()->IsLoading(kLoadId)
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
