#pragma once
#include <cstdint>
#include <map>

#include "base/shared/SingletonComponent.h"
#include "engine/time/DateTime.h"

// Asks which posts of the game's page earn chips when they are shared: now and then, while the player is in the main
// menu. Who isn't signed in with the social network is invited to do so.
class SocialPlayerBonusRequester : public SingletonComponent<SocialPlayerBonusRequester> {
public:
    void Initialize();
    void RequestBonusList(uint64_t playerUid, bool forceRequest = false);

private:
    void OnLogin();

    std::map<uint64_t, LocalDateTime> _lastRequestTime; // by players
};
