/*
 * Keeps each request from the tap until its answer, its timeout or the loss of the connection.
 * SendPacket switches the buttons off and stores the request, OnAnswer runs its callbacks, and
 * GiveUp, called on each frame, removes what is over and switches the buttons on again. Requests
 * with OutlivesLogin stay through a lost connection and are sent anew by SendAgain after the
 * login.
 */
#include "client/TapRequests.h"

#include <algorithm>
#include <limits>

#include "client/WhenBack.h"
#include "client/login/GameLogin.h"
#include "data/texts/TextId.h"
#include "engine/view/Button.h"
#include "net/NetworkPacketDispatcherHandler.h"
#include "ui/UIManager.h"
#include "ui/screen/IngameLoadingUI.h"

template class SingletonComponent<TapRequests>;

// Seconds from the answer on.
static constexpr double kDoubleTap = 0.5;
static constexpr double kAfterLogin = std::numeric_limits<double>::infinity(); // a request's end until it can be sent

void TapRequests::OnCreated()
{
    SingletonComponent::OnCreated();
    GameClient& client = *GameClient::Instance();
    client.gameNetworkManager()->packetHandler->onAnswer.Add(this, &TapRequests::OnAnswer);
    // GiveUp must come first: it marks the requests that outlive the login, and SendAgain sends
    // just those marked.
    client.gameLogin()->onLogin.Add(this, [this] {
        GiveUp(true); // whatever the last connection has asked for
        SendAgain();
    });
}

static void Switch(const std::vector<Ref<Button>>& buttons, bool areOn)
{
    for (const Ref<Button>& button : buttons) {
        if (button)
            button->SetEnabled(areOn);
    }
}

void TapRequests::ShowSign(const UntilAnswered& until, bool isShown)
{
    IngameLoadingUI* const sign = until.HasLoadingSign ? UIManager::Instance()->ingameLoadingUI() : nullptr;
    if (sign)
        isShown ? sign->RequestIngameLoading(&Object()) : sign->FinishIngameLoading(&Object());
}

bool TapRequests::SendPacket(Kuv::Net::KuvPacket& packet, UntilAnswered until)
{
    // Answered requests count too until they are removed, so an equal one is also refused for half
    // a second after the answer. MayRepeat lifts only the comparison of contents; a shared button
    // still blocks.
    const bool isWaiting = std::ranges::any_of(_requests, [&](const Asked& request) {
        return (request.Packet.Header.Command == packet.Header.Command && request.Packet.DataStream == packet.DataStream
                   && !until.MayRepeat)
            || std::ranges::find_first_of(request.Until.Buttons, until.Buttons) != request.Until.Buttons.end();
    });
    if (isWaiting)
        return false;
    const bool hasSession = GameClient::Instance()->gameLogin()->RequireSession();
    if (!hasSession && !until.OutlivesLogin) {
        WhenBack::Tell(TextId::SomethingWentWrong);
        return false;
    }
    Switch(until.Buttons, false);
    ShowSign(until, true);
    // Game time never reaches infinity, so a request that waits for a login can't time out before
    // SendAgain gives it a real end.
    const double end = hasSession ? Clock::GameTime() + until.Timeout : kAfterLogin;
    _requests.push_back({ packet, std::move(until), end });
    if (hasSession)
        GameClient::Instance()->SendPacket(packet);
    return true;
}

TapRequests::Asked* TapRequests::Find(Command number)
{
    // An answer brings only its command number, so the oldest unanswered request with that number
    // is taken as the one meant.
    const auto found = std::ranges::find_if(_requests,
        [&](const Asked& request) { return Command(request.Packet.Header.Command) == number && !request.IsAnswered; });
    return found == _requests.end() ? nullptr : &*found;
}

void TapRequests::OnAnswer(Command number, ResultCode result)
{
    Asked* const request = Find(number);
    if (!request)
        return;
    // From here on Find passes over it, and the next answer with this number goes to the next
    // request. The entry itself stays to keep the buttons off: asked at 100 with a timeout of 10
    // it would end at 110, but answered at 101 it ends at 101.5.
    request->IsAnswered = true;
    request->End = Clock::GameTime() + kDoubleTap;
    const UntilAnswered until = request->Until; // which may send another one
    ShowSign(until, false);
    if (result == ResultCode::Success)
        until.OnAccepted();
    else
        until.OnFailed(result);
}

void TapRequests::OnFrame()
{
    if (!_requests.empty())
        GiveUp(GameClient::Instance()->gameNetworkManager()->IsOver());
}

// Whose time is over; all that are unanswered when the connection is.
void TapRequests::GiveUp(bool isCut)
{
    // Taken out of _requests before any callback runs, since OnFailed may send again and so change
    // the vector during the loop.
    std::vector<Asked> over;
    std::erase_if(_requests, [&](Asked& request) {
        if (isCut && !request.IsAnswered && request.Until.OutlivesLogin) {
            request.End = kAfterLogin;
            return false;
        }
        // A cut leaves answered requests alone: they only wait for their buttons to come on.
        const bool isOver = Clock::GameTime() >= request.End || (isCut && !request.IsAnswered);
        if (isOver)
            over.push_back(std::move(request));
        return isOver;
    });
    for (const Asked& request : over) {
        Switch(request.Until.Buttons, true);
        // Its callbacks have run and its sign is gone; only the buttons were left to do.
        if (request.IsAnswered)
            continue;
        ShowSign(request.Until, false);
        request.Until.OnFailed(ResultCode::ExpiredTime);
        const TextId text = request.Until.MayCost ? TextId::ChipsMayBeSpent : TextId::SomethingWentWrong;
        // A message opened now would be closed by the login, so WhenBack keeps it. After a cut the
        // player is told even if IsSilenceTold is false.
        if (isCut)
            WhenBack::Tell(text);
        else if (request.Until.IsSilenceTold)
            UIManager::Instance()->OpenMessage(text);
    }
}

void TapRequests::SendAgain()
{
    for (Asked& request : _requests) {
        if (request.End != kAfterLogin)
            continue;
        request.End = Clock::GameTime() + request.Until.Timeout;
        GameClient::Instance()->SendPacket(request.Packet);
    }
}

bool TellIfRefused(int16_t result, const std::string& what, Refusal form)
{
    const bool isRefused = LogIfRefused(result, what, form);
    if (isRefused)
        UIManager::Instance()->OpenMessage(TextId::SomethingWentWrong);
    return isRefused;
}
