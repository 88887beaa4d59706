#pragma once
#include <map>

#include "base/shared/SingletonComponent.h"
#include "engine/ads/AdSdk.h"

// Knows which adverts are there to be shown, and tells their network who the player is: it names him to the game
// server, which gives the chips.
class TapjoyManager : public SingletonComponent<TapjoyManager> {
public:
    enum class LoadingState { Loading, Succeeded, Failed, NoOffersAvailable, Timeout };
    using Placement = AdSdk::Placement;

    void Init(); // once

    // --- the player, at each login and whenever it changes
    void SetUserID(const std::string& uid);
    void SetUserLevel(int level);
    void SetFriendCount(int count);
    // All of it once more; false without a connection.
    bool RegisterUserData();

    // --- adverts, by the names of their places
    bool isConnected() const;
    bool IsPlacementLoaded(const std::string& name) const { return _loadedPlacements.contains(name); }
    bool IsPlacementLoading(const std::string& name) const { return _placementsInRequest.contains(name); }
    // Nothing happens, and nobody is told, when it is loaded or loading already.
    void LoadPlacement(const std::string& name, Delegate<std::string, LoadingState> callback);
    // Uses it up.
    void ShowPlacement(const std::string& name);
    Event<Placement> OnPlacementContentShowed, OnPlacementContentDismissed;

private:
    struct RequestData {
        Placement placement;
        Delegate<std::string, LoadingState> callback;
    };
    void OnConnectSuccess();
    void OnConnectFailure();
    void OnRequestSuccess(const Placement& placement);
    void OnRequestFailure(const Placement& placement, const std::string& error);
    void OnContentReady(const Placement& placement);
    Routine Reconnect();
    void TellUserData();
    void Finish(const std::string& name, LoadingState state);

    std::map<std::string, RequestData> _placementsInRequest;
    std::map<std::string, Placement> _loadedPlacements;
    std::string userId; // empty before the first login
    int level = 0, friendCount = 0;
};
