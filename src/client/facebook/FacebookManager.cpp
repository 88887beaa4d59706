/*
 * Keeps one login and a list of jobs in step with the social SDK. RequestJob() has the factory
 * make a job and either runs it at once or gives it to Login(), where it may wait in _jobsOnLogin
 * for OnLoginResult(). An accepted job stays in _jobList, which keeps it alive, until it reports
 * back through OnFinishJob(). The SDK has to be initialised before a login, or the job and the
 * caller both get an error.
 */
#include "client/facebook/FacebookManager.h"

#include "client/facebook/FacebookJobFactory.h"
#include "engine/basics/EnumNames.h"
#include "engine/basics/Numbers.h"

static const std::vector<std::string> kReadPermissions { "public_profile", "email", "user_friends" };

void FacebookManager::Init()
{
    if (SocialSdk* const sdk = SocialSdk::Current())
        sdk->Initialise({ this, &FacebookManager::OnInitComplete }, { this, &FacebookManager::OnHideGame });
}

void FacebookManager::OnInitComplete()
{
    LogWriter::WriteInfoAll("[Facebook] Initialized");
    if (SocialSdk::Current()->IsLoggedIn())
        LogUser();
}

void FacebookManager::OnHideGame(bool isGameShown)
{
    LogWriter::WriteInfoAll("[Facebook] OnHideGame. isGameShown: {}", PrintBool(isGameShown));
}

void FacebookManager::LogUser() const
{
    LogWriter::WriteInfoAll("[Facebook] Begin login user info");
    LogWriter::WriteInfoAll("\tUserId: {}", _token.UserId);
    LogWriter::WriteInfoAll("\tAccessTokenExpiresAt: {}", _token.ExpiresAt.Print("yyyy-MM-dd HH:mm:ss"));
    LogWriter::WriteInfoAll("[Facebook] End login user info");
}

// --- login

bool FacebookManager::IsLogin() const
{
    const SocialSdk* const sdk = SocialSdk::Current();
    return !_isLoginInProcess && sdk && sdk->IsLoggedIn();
}

void FacebookManager::Login(const Job& jobOnLogin, const SocialSdk::Handler& OnLogin)
{
    SocialSdk* const sdk = SocialSdk::Current();
    // A job refused here was not accepted yet: it isn't in _jobList and this call has set no
    // Observer, so Finish() has nothing to take off the list.
    if (!sdk || !sdk->IsInitialised()) {
        LogWriter::WriteInfoAll("[Facebook] Facebook has not initialized yet!");
        const SocialResult refusal { .Error = "not initialized" };
        if (jobOnLogin)
            jobOnLogin->Finish(refusal);
        OnLogin(refusal);
        return;
    }
    if (jobOnLogin)
        Accept(jobOnLogin);
    // The job joins the login under way and shares its outcome, but this caller's OnLogin gets an
    // error at once. The SDK is not asked a second time.
    if (_isLoginInProcess) {
        LogWriter::WriteInfoAll("[Facebook] already loged in in progress");
        if (jobOnLogin)
            _jobsOnLogin.push_back(jobOnLogin);
        OnLogin({ .Error = "another login is in progress" });
        return;
    }
    LogWriter::WriteInfoAll("[Facebook] try login");
    if (sdk->IsLoggedIn()) {
        if (jobOnLogin)
            Run(jobOnLogin);
        LogWriter::WriteInfoAll("[Facebook] Already logged in");
        return;
    }
    if (jobOnLogin)
        _jobsOnLogin.push_back(jobOnLogin);
    _isLoginInProcess = true;
    sdk->LogIn(
        kReadPermissions, { this, [this, OnLogin](const SocialResult& result) { OnLoginResult(result, OnLogin); } });
}

void FacebookManager::OnLoginResult(const SocialResult& result, const SocialSdk::Handler& OnLogin)
{
    // Cleared first, because IsLogin() says no as long as it is set, and the jobs and OnLogin
    // below may ask.
    _isLoginInProcess = false;
    _token = {};
    const bool isLoggedIn = !result.Error && SocialSdk::Current()->IsLoggedIn();
    if (isLoggedIn) {
        _token = result.AccessToken.value_or(SocialResult::Token {});
        LogUser();
    } else if (result.Error) {
        LogWriter::WriteInfoAll("[Facebook] Error login: {}", *result.Error);
        Init();
    } else {
        LogWriter::WriteInfoAll("[Facebook] Abort login cancelled by user");
    }
    // The list is emptied before the loop. A job whose end leads to another login then adds to a
    // fresh list, not to the one being walked.
    for (const Job& job : std::exchange(_jobsOnLogin, {})) {
        if (isLoggedIn)
            Run(job);
        else
            job->Finish({ .Error = result.Error.value_or("login cancelled"), .IsCancelled = result.IsCancelled });
    }
    OnLogin(result);
}

void FacebookManager::Logout()
{
    if (IsLogin())
        SocialSdk::Current()->LogOut();
    else
        LogWriter::WriteInfoAll("[Facebook] have already logged out");
    Init();
}

// --- jobs

void FacebookManager::RequestJob(FacebookJobType jobType, const AnyValue& initData, SocialSdk::Handler onFinishJob)
{
    const Job job = FacebookJobFactory::Create(jobType, initData);
    if (!job) {
        LogWriter::WriteInfoAll("[Facebook] There is no job {}", EnumName(jobType));
        onFinishJob({ .Error = "no such job" });
        return;
    }
    job->onFinishJob = std::move(onFinishJob);
    if (!IsLogin()) {
        // Login() accepts the job itself. Accepting it here, too, would list it twice.
        Login(job);
        return;
    }
    Accept(job);
    Run(job);
}

// Has to come before Run(), since a job finds its way off the list only through Observer.
void FacebookManager::Accept(const Job& job)
{
    _jobList.push_back(job);
    job->Observer = this;
}

void FacebookManager::Run(const Job& job)
{
    LogWriter::WriteInfoAll("[Facebook] Run facebook job {}", EnumName(job->JobType));
    job->Run();
}

bool FacebookManager::IsJobInProcess(FacebookJobType jobType) const
{
    return std::any_of(_jobList.begin(), _jobList.end(), [&](const Job& job) { return job->JobType == jobType; });
}

// Compares addresses, not types, so another job of the same type stays listed.
void FacebookManager::OnFinishJob(IFacebookJob& job)
{
    std::erase_if(_jobList, [&](const Job& one) { return one.get() == &job; });
}
