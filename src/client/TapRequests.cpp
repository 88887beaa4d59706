#include "client/TapRequests.h"

#include <algorithm>

#include "client/GameLogin.h"
#include "client/MyUserData.h"
#include "data/texts/TextId.h"
#include "engine/view/Button.h"
#include "net/NetworkPacketDispatcherHandler.h"
#include "ui/UIManager.h"

template class SingletonComponent<TapRequests>;

// Seconds.
static constexpr double kAnswerTimeout = 10, kDoubleTap = 0.5;

void TapRequests::OnCreated()
{
    SingletonComponent::OnCreated();
    GameClient& client = *GameClient::Instance();
    client.gameNetworkManager()->packetHandler->onAnswer.Add(this, &TapRequests::OnAnswer);
    client.gameLogin()->onLogin.Add(this, &TapRequests::OnLogin);
    MyUserData::Instance()->onChangePlayer.Add(this, [this] { _isLossUntold = false; });
}

static void Switch(const std::vector<Ref<Button>>& buttons, bool areOn)
{
    for (const Ref<Button>& button : buttons) {
        if (button)
            button->SetEnabled(areOn);
    }
}

bool TapRequests::Begin(Command number, UntilAnswered until)
{
    const auto isOff = [this](const Ref<Button>& button) {
        return std::ranges::any_of(
            _requests, [&](const Asked& request) { return std::ranges::count(request.Until.Buttons, button) > 0; });
    };
    if (std::ranges::any_of(until.Buttons, isOff) || !GameClient::Instance()->gameLogin()->RequireSession())
        return false;
    Switch(until.Buttons, false);
    _requests.push_back({ number, std::move(until), Clock::GameTime() + kAnswerTimeout });
    return true;
}

TapRequests::Asked* TapRequests::Find(Command number)
{
    const auto found = std::ranges::find_if(
        _requests, [&](const Asked& request) { return request.Number == number && !request.IsAnswered; });
    return found == _requests.end() ? nullptr : &*found;
}

void TapRequests::OnAnswer(Command number, ResultCode result)
{
    Asked* const request = Find(number);
    if (!request)
        return;
    request->IsAnswered = true;
    request->End = Clock::GameTime() + kDoubleTap;
    if (result != ResultCode::Success)
        Callback(request->Until.OnFailed)(); // it may send another one
}

void TapRequests::OnFrame()
{
    if (!_requests.empty())
        GiveUp(GameClient::Instance()->gameNetworkManager()->IsOver());
}

// Whose time is over; all that are unanswered when the connection is.
void TapRequests::GiveUp(bool isCut)
{
    std::vector<Asked> over;
    std::erase_if(_requests, [&](Asked& request) {
        const bool isOver = Clock::GameTime() >= request.End || (isCut && !request.IsAnswered);
        if (isOver)
            over.push_back(std::move(request));
        return isOver;
    });
    for (const Asked& request : over) {
        Switch(request.Until.Buttons, true);
        if (request.IsAnswered)
            continue;
        request.Until.OnFailed();
        if (isCut)
            _isLossUntold |= request.Until.IsSilenceTold;
        else if (request.Until.IsSilenceTold)
            UIManager::Instance()->OpenMessage(TextId::SomethingWentWrong);
    }
}

// It closes all messages, and has one of its own until then.
void TapRequests::OnLogin()
{
    GiveUp(true);
    if (std::exchange(_isLossUntold, false))
        UIManager::Instance()->OpenMessage(TextId::SomethingWentWrong);
}
