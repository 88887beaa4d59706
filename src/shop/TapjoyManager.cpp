/*
 * Keeps the link to the ad network, tells it who plays, and loads and shows adverts by name. Init
 * hooks the handlers to the SDK's events. The player's data is stored as well as sent, so that it
 * can be told again on each connection. An advert goes from _placementsInRequest to
 * _loadedPlacements when its content is ready, and leaves there when it is shown.
 */
#include "shop/TapjoyManager.h"

#include "base/log/LogWriter.h"

void TapjoyManager::Init()
{
    AdSdk* const ads = AdSdk::Current();
    // An app without the SDK stops here; the later methods just do nothing or report failure.
    if (!ads)
        throw std::runtime_error("the app has no ad network");
    ads->OnConnectSuccess.Add(this, &TapjoyManager::OnConnectSuccess);
    ads->OnConnectFailure.Add(this, &TapjoyManager::OnConnectFailure);
    ads->OnRequestSuccess.Add(this, &TapjoyManager::OnRequestSuccess);
    ads->OnRequestFailure.Add(this, &TapjoyManager::OnRequestFailure);
    ads->OnContentReady.Add(this, &TapjoyManager::OnContentReady);
    ads->OnContentShown.Add({ this, [this](const Placement& placement) { OnPlacementContentShowed(placement); } });
    ads->OnContentDismissed.Add(
        { this, [this](const Placement& placement) { OnPlacementContentDismissed(placement); } });
}

// --- connection

bool TapjoyManager::isConnected() const { return AdSdk::Current() && AdSdk::Current()->IsConnected(); }

void TapjoyManager::OnConnectSuccess()
{
    LogWriter::WriteDebugAll("[Tapjoy] Succeeded Connection.");
    // Empty until SetUserID has run; that call then tells the id itself.
    if (!userId.empty())
        TellUserData();
}

void TapjoyManager::OnConnectFailure()
{
    LogWriter::WriteDebugAll("[Tapjoy] Failed Connection.");
    StartRoutine(Reconnect());
}

// Waits a second and connects once. If that fails, OnConnectFailure starts this again, so the
// tries go on until one succeeds.
Routine TapjoyManager::Reconnect()
{
    if (isConnected()) {
        LogWriter::WriteDebugAll("[Tapjoy] Already connected.");
        co_return;
    }
    co_await Seconds { 1 };
    LogWriter::WriteDebugAll("[Tapjoy] Try Reconnect.");
    // Fetched after the wait, not kept across it.
    if (AdSdk* const ads = AdSdk::Current())
        ads->Connect();
}

// --- the player

void TapjoyManager::SetUserID(const std::string& uid)
{
    // The prefix also keeps the id from being empty, which OnConnectSuccess takes to mean that no
    // player is set.
    userId = "a" + uid;
    if (AdSdk* const ads = AdSdk::Current())
        ads->SetUserId(userId);
}

void TapjoyManager::SetUserLevel(int level)
{
    this->level = level;
    if (AdSdk* const ads = AdSdk::Current())
        ads->SetUserLevel(level);
}

void TapjoyManager::SetFriendCount(int count)
{
    friendCount = count;
    if (AdSdk* const ads = AdSdk::Current())
        ads->SetFriendCount(count);
}

// Needs the SDK to be there: one caller is its own event, the other has checked isConnected.
void TapjoyManager::TellUserData()
{
    AdSdk::Current()->SetUserId(userId);
    AdSdk::Current()->SetUserLevel(level);
    AdSdk::Current()->SetFriendCount(friendCount);
}

bool TapjoyManager::RegisterUserData()
{
    if (!isConnected()) {
        LogWriter::WriteDebugAll("[Tapjoy] Userid Registered Failed. Not Connected. Requested UserId: {}", userId);
        return false;
    }
    TellUserData();
    LogWriter::WriteDebugAll(
        "[Tapjoy] Userid Registered Succeeded. UserId:{0}, Level:{1}, FriendCount:{2}", userId, level, friendCount);
    return true;
}

// --- adverts

void TapjoyManager::LoadPlacement(const std::string& name, Delegate<std::string, LoadingState> callback)
{
    // The first request goes on alone, and the callback of this one isn't called.
    if (IsPlacementLoaded(name) || IsPlacementLoading(name)) {
        LogWriter::WriteDebugAll("[Tapjoy] Already requested ShowOffers.");
        return;
    }
    AdSdk* const ads = AdSdk::Current();
    const Placement placement = ads ? ads->CreatePlacement(name) : nullptr;
    if (!placement)
        return;
    // Entered before the request is made, since Finish looks for the callback here.
    _placementsInRequest[name] = { placement, std::move(callback) };
    placement->RequestContent();
}

void TapjoyManager::Finish(const std::string& name, LoadingState state)
{
    // Taken out before the callback runs, so it is told once and may ask for the same name again.
    if (const auto request = _placementsInRequest.extract(name))
        request.mapped().callback(name, state);
}

// With content, that becomes ready next.
void TapjoyManager::OnRequestSuccess(const Placement& placement)
{
    // This ends the request only when there is nothing to show; otherwise OnContentReady ends it.
    if (placement->HasContent() || !IsPlacementLoading(placement->Name()))
        return;
    LogWriter::WriteErrorAll(
        "[Tapjoy] The placement is not available in HandlePlacementContentReady. name: {}", placement->Name());
    Finish(placement->Name(), LoadingState::NoOffersAvailable);
}

void TapjoyManager::OnRequestFailure(const Placement& placement, const std::string& error)
{
    if (!IsPlacementLoading(placement->Name()))
        return;
    LogWriter::WriteErrorAll(
        "[Tapjoy] an error occurred in Request Placement. Name: {0}, Msg: {1}", placement->Name(), error);
    Finish(placement->Name(), LoadingState::Failed);
}

void TapjoyManager::OnContentReady(const Placement& placement)
{
    const std::string& name = placement->Name();
    if (!IsPlacementLoading(name)) {
        LogWriter::WriteErrorAll("[Tapjoy] not exists in placement request list: {}", name);
    } else if (!placement->HasContent()) {
        LogWriter::WriteErrorAll(
            "[Tapjoy] The placement is not available in HandlePlacementContentReady. name: {}", name);
        Finish(name, LoadingState::NoOffersAvailable);
    } else {
        LogWriter::WriteDebugAll("[Tapjoy] The placement is Ready. name: {}", name);
        // Stored before Finish, so that the callback can call ShowPlacement straight away.
        _loadedPlacements[name] = placement;
        Finish(name, LoadingState::Succeeded);
    }
}

void TapjoyManager::ShowPlacement(const std::string& name)
{
    // Showing uses the advert up: for another show, LoadPlacement has to be called again.
    if (const auto placement = _loadedPlacements.extract(name))
        placement.mapped()->Show();
    else
        LogWriter::WriteErrorAll("[Tapjoy] The placement is not available in ShowPlacement. name: {}", name);
}
