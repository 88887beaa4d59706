/*
 * Waits for the advert network, gets one advert and shows it, all in a routine that ends by
 * telling the caller one result. Show starts ShowAsync, which first waits for the connection, then
 * for the advert, and shares one allowance of showTimeout seconds between the two waits. The music
 * is handled apart from that routine: OnCreated listens to TapjoyManager, which reports when an
 * advert comes up and when it is dismissed.
 */
#include "shop/TapjoyPlacementLoader.h"

#include <algorithm>

#include "base/scene/SceneManager.h"
#include "base/time/TimerOld.h"
#include "data/Option.h"
#include "engine/basics/EnumNames.h"
#include "engine/basics/Numbers.h"
#include "engine/core/ComponentInfo.h"
#include "engine/sound/SoundManager.h"

void TapjoyPlacementLoader::Describe(ComponentInfo& info)
{
    info.Field("showTimeout", &TapjoyPlacementLoader::showTimeout);
}

void TapjoyPlacementLoader::OnCreated()
{
    SingletonComponent::OnCreated();
    TapjoyManager::Instance()->OnPlacementContentShowed.Add(this, &TapjoyPlacementLoader::OnShowed);
    TapjoyManager::Instance()->OnPlacementContentDismissed.Add(this, &TapjoyPlacementLoader::OnDismissed);
}

void TapjoyPlacementLoader::Show(std::string placementName, Delegate<LoadingState> onResult)
{
    StartRoutine(ShowAsync(std::move(placementName), std::move(onResult)));
}

// Both arguments are taken by value because the routine goes on after Show has returned and needs
// its own copies across each co_await.
Routine TapjoyPlacementLoader::ShowAsync(std::string placementName, Delegate<LoadingState> onResult)
{
    TapjoyManager* const ads = TapjoyManager::Instance();
    const double end = Clock::GameTime() + showTimeout;
    co_await TimerOld::WaitForFinish([ads] { return ads->isConnected(); }, TimeFuncType::RealTime, showTimeout);
    // This call is the check for the connection as well: it gives false when the wait ran out
    // without one.
    if (!ads->RegisterUserData()) {
        LogWriter::WriteDebugAll("[Tapjoy] Timeout calling waiting for Connect() in ShowOffers()");
        LogWriter::WriteWarningAll("[Tapjoy] Timeout calling waiting for Show()");
        onResult(LoadingState::Failed);
        co_return;
    }

    // An advert that another request still loads can only be waited for.
    const auto state = std::make_shared<LoadingState>(LoadingState::Loading);
    // The state is held by shared_ptr because the answer may come after this routine has ended,
    // and the callback must still have something to write to.
    if (ads->IsPlacementLoaded(placementName))
        *state = LoadingState::Succeeded;
    else if (!ads->IsPlacementLoading(placementName))
        ads->LoadPlacement(placementName, [state](const std::string&, LoadingState loaded) { *state = loaded; });
    // With 20 seconds allowed and 5 spent on connecting, 15 are left; the lower bound keeps a
    // used-up allowance from going negative.
    const float timeLeft = std::max(float(end - Clock::GameTime()), 0.0f);
    co_await TimerOld::WaitForFinish(
        [state] { return *state != LoadingState::Loading; }, TimeFuncType::RealTime, timeLeft);

    if (*state == LoadingState::Succeeded) {
        ads->ShowPlacement(placementName);
    } else {
        LogWriter::WriteWarningAll("[Tapjoy] Failed calling waiting for Show(). state: {}", EnumName(*state));
        // No answer within the time leaves the state at Loading, which the caller gets as Timeout;
        // the log above still says Loading.
        if (*state == LoadingState::Loading)
            *state = LoadingState::Timeout;
    }
    onResult(*state);
}

// --- music

void TapjoyPlacementLoader::OnShowed() { SoundManager::Get().SetMusicVolume(0); }

void TapjoyPlacementLoader::OnDismissed()
{
    // OnShowed saves no volume, so it is read again from the options. Without a number it is 0,
    // and at a Holdem table 0.8 becomes 0.08.
    float volume = std::clamp(ParseNumber<float>(Option::GetValue("music").value_or("")).value_or(0), 0.0f, 1.0f);
    if (SceneManager::Instance()->CurrScene() == SceneType::HoldemGame)
        volume /= 10;
    SoundManager::Get().SetMusicVolume(volume, 1);
}
