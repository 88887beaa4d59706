#pragma once
#include <memory>

#include "client/facebook/FacebookJobType.h"
#include "engine/social/SocialSdk.h"

class IFacebookJob;

class IFacebookJobObserver {
public:
    virtual void OnFinishJob(IFacebookJob& job) = 0;

protected:
    ~IFacebookJobObserver() = default;
};

// One question to the social network, and what becomes of its answer. A class for each type is made from one record:
//
//   class FriendAppRequest : public IFacebookJob {
//   public:
//       struct Data { std::string _requestMessage, _titleMessage; };
//       explicit FriendAppRequest(Data data);
//       void Run() override { AppRequest({ .Message = _data._requestMessage, .Title = _data._titleMessage }); }
//       void OnFinish(const SocialResult& result) override;
class IFacebookJob : public std::enable_shared_from_this<IFacebookJob> {
public:
    virtual ~IFacebookJob() = default;

    // Asks, exactly once. Never called when the player isn't logged in there; then only OnFinish gets an error.
    virtual void Run() = 0;
    virtual void OnFinish(const SocialResult& result) = 0;

    FacebookJobType JobType = FacebookJobType::None;
    Ref<IFacebookJobObserver> Observer; // told after OnFinish
    SocialSdk::Handler onFinishJob; // of whoever wanted the job; called last
    void Finish(const SocialResult& result);

protected:
    void CallAPI(const std::string& endpoint, GraphMethod method, WebForm form = {});
    // Empty addresses are left out.
    void ShareLink(const std::string& contentURL, const std::string& contentTitle,
        const std::string& contentDescription, const std::string& photoURL);
    void AppRequest(const Invitation& invitation);

private:
    SocialSdk::Handler Answer();
};
