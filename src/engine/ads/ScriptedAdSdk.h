#pragma once
#include <map>

#include "engine/ads/AdSdk.h"
#include "engine/device/LaterCalls.h"

class HostSetup;

enum class AdAnswer { Content, NoContent, Failure, Unknown };

// Stands in for the ad network: an advert is a few silent seconds.
//
//   {"failingConnections":2, "placements":{"EarnFreeChipsVideo":"noContent"}}
class ScriptedAdSdk final : public AdSdk {
public:
    explicit ScriptedAdSdk(const HostSetup& setup);

    bool IsConnected() const override { return _isConnected; }
    void Connect() override;
    void SetUserId(const std::string& id) override { UserId = id; }
    void SetUserLevel(int level) override { UserLevel = level; }
    void SetFriendCount(int count) override { FriendCount = count; }
    Placement CreatePlacement(const std::string& name) override;

    // What the app has told.
    std::string UserId;
    int UserLevel = 0, FriendCount = 0;

    // --- the script
    int FailingConnections = 0; // so many from now on
    std::map<std::string, AdAnswer> Answers; // by the placement's name; content where nothing is said
    double LoadSeconds = 0, AdvertSeconds = 3;

private:
    class ScriptedPlacement;
    void ConnectOnceHeard();

    bool _isConnected = false;
    LaterCalls _later;
};
