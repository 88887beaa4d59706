#pragma once
#include <string>

// Invites friends of the social network who don't play yet.
//
//   FacebookManager::Instance()->RequestJob(FacebookJobType::FriendAppRequest, FriendAppRequest::Data { text, title });
class FriendAppRequest {
public:
    struct Data {
        std::string _requestMessage, _titleMessage;
    };
};
