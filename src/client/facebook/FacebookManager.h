#pragma once
#include <vector>

#include "base/shared/SingletonComponent.h"
#include "client/facebook/IFacebookJob.h"
#include "engine/core/AnyValue.h"

// The client's gateway to the social network: logs the player in and out there, and runs jobs for which he has to be
// logged in.
//
//   FacebookManager::Instance()->RequestJob(FacebookJobType::FriendAppRequest, FriendAppRequest::Data { title, text });
class FacebookManager : public SingletonComponent<FacebookManager>, public IFacebookJobObserver {
public:
    void Init(); // does not wait for the network

    bool IsLogin() const; // not while a login is under way
    bool IsLoginInProcess() const { return _isLoginInProcess; }
    // Asks the player, and runs the job when he agreed. Both hear of every end: an error when nobody could be asked.
    // For who is logged in already only the job runs.
    using Job = std::shared_ptr<IFacebookJob>;
    void Login(const Job& jobOnLogin = nullptr, const SocialSdk::Handler& OnLogin = {});
    void Logout();

    // Of the last login in this run; empty before it, and after one that failed.
    const std::string& UserId() const { return _token.UserId; }
    const std::string& AccessToken() const { return _token.Text; } // a secret
    UtcDateTime AccessTokenExpiresAt() const { return _token.ExpiresAt; }

    // Logs in first when that is needed. onFinishJob is called once, with an error when the job could not run.
    void RequestJob(FacebookJobType jobType, const AnyValue& initData, SocialSdk::Handler onFinishJob = {});
    bool IsAnyJobInProcess() const { return !_jobList.empty(); }
    bool IsJobInProcess(FacebookJobType jobType) const;

private:
    void OnFinishJob(IFacebookJob& job) override;
    void OnInitComplete();
    void OnHideGame(bool isGameShown);
    void OnLoginResult(const SocialResult& result, const SocialSdk::Handler& OnLogin);
    void LogUser() const;
    void Accept(const Job& job);
    static void Run(const Job& job);

    std::vector<Job> _jobList; // accepted and not yet finished
    std::vector<Job> _jobsOnLogin; // those of them that wait for the login under way
    bool _isLoginInProcess = false;
    SocialResult::Token _token;
};
