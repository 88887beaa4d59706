#include "client/TapRequests.h"

#include <algorithm>

#include "base/scene/SceneManager.h"
#include "client/login/GameLogin.h"
#include "client/player/MyUserData.h"
#include "data/texts/TextId.h"
#include "engine/view/Button.h"
#include "net/NetworkPacketDispatcherHandler.h"
#include "ui/UIManager.h"

template class SingletonComponent<TapRequests>;

// Seconds from the answer on.
static constexpr double kDoubleTap = 0.5;

void TapRequests::OnCreated()
{
    SingletonComponent::OnCreated();
    GameClient& client = *GameClient::Instance();
    client.gameNetworkManager()->packetHandler->onAnswer.Add(this, &TapRequests::OnAnswer);
    client.gameLogin()->onLogin.Add(this, [this] { GiveUp(true); }); // whatever the last connection has asked for
    MyUserData::Instance()->onChangePlayer.Add(this, [this] { _isLossUntold = false; });
}

static void Switch(const std::vector<Ref<Button>>& buttons, bool areOn)
{
    for (const Ref<Button>& button : buttons) {
        if (button)
            button->SetEnabled(areOn);
    }
}

bool TapRequests::SendPacket(Kuv::Net::KuvPacket& packet, UntilAnswered until)
{
    const auto number = Command(packet.Header.Command);
    const bool isWaiting = std::ranges::any_of(_requests, [&](const Asked& request) {
        return (request.Number == number && request.Body == packet.DataStream)
            || std::ranges::find_first_of(request.Until.Buttons, until.Buttons) != request.Until.Buttons.end();
    });
    if (isWaiting)
        return false;
    if (!GameClient::Instance()->gameLogin()->RequireSession()) {
        _isLossUntold = true;
        return false;
    }
    Switch(until.Buttons, false);
    const double end = Clock::GameTime() + until.Timeout;
    _requests.push_back({ number, packet.DataStream, std::move(until), end });
    GameClient::Instance()->SendPacket(packet);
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
    const UntilAnswered until = request->Until; // which may send another one
    if (result == ResultCode::Success)
        until.OnAccepted();
    else
        until.OnFailed(result);
}

void TapRequests::OnFrame()
{
    if (!_requests.empty())
        GiveUp(GameClient::Instance()->gameNetworkManager()->IsOver());
    // A login and a change of scenes close all messages.
    if (_isLossUntold && GameClient::Instance()->gameLogin()->IsLoggedIn() && !SceneManager::Instance()->IsChanging()) {
        _isLossUntold = false;
        UIManager::Instance()->OpenMessage(TextId::SomethingWentWrong);
    }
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
        request.Until.OnFailed(ResultCode::ExpiredTime);
        if (isCut)
            _isLossUntold = true;
        else if (request.Until.IsSilenceTold)
            UIManager::Instance()->OpenMessage(TextId::SomethingWentWrong);
    }
}

bool TellIfRefused(int16_t result, const std::string& what, Refusal form)
{
    const bool isRefused = LogIfRefused(result, what, form);
    if (isRefused)
        UIManager::Instance()->OpenMessage(TextId::SomethingWentWrong);
    return isRefused;
}
