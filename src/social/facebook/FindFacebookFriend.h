#pragma once
#include "client/facebook/IFacebookJob.h"

// Asks the network who of the player's friends uses the game, and then the game server who they are here.
class FindFacebookFriend : public IFacebookJob {
public:
    struct Data {
        std::string _apiQuery; // without effect: the question is always the same
    };
    explicit FindFacebookFriend(const Data&) { }

    void Run() override;
    void OnFinish(const SocialResult& result) override;
};
