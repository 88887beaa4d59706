#pragma once
#include "client/facebook/IFacebookJob.h"

// Invites friends of the social network who don't play yet.
//
//   FacebookManager::Instance()->RequestJob(FacebookJobType::FriendAppRequest, FriendAppRequest::Data { text, title });
class FriendAppRequest : public IFacebookJob {
public:
    struct Data {
        std::string _requestMessage, _titleMessage;
    };
    explicit FriendAppRequest(Data data)
        : _data(std::move(data))
    {
    }
    // The same invitation from every button.
    static void Invite();

    void Run() override;
    void OnFinish(const SocialResult& result) override;

private:
    const Data _data;
};
