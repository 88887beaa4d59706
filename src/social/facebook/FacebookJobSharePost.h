#pragma once
#include "client/facebook/IFacebookJob.h"

// Lets the player share a link with his friends.
class FacebookJobSharePost : public IFacebookJob {
public:
    struct Data {
        std::string linkUrl, linkName, linkDescription, pictureUrl;
    };
    explicit FacebookJobSharePost(Data data)
        : _data(std::move(data))
    {
    }

    void Run() override;
    void OnFinish(const SocialResult& result) override;

private:
    const Data _data;
};
