#pragma once
#include "client/facebook/IFacebookJob.h"

// Reads a post of the game's page.
class FacebookJobReadPost : public IFacebookJob {
public:
    struct Data {
        std::string nodeID; // the post's
        std::string fields; // separated by commas; empty for what the network gives by itself
    };
    explicit FacebookJobReadPost(Data data)
        : _data(std::move(data))
    {
    }

    void Run() override;
    void OnFinish(const SocialResult& result) override;

private:
    const Data _data;
};
