/*
 * Sends a job's question to the SDK with a handler that leads the answer back to Finish(), which
 * tells the job, then its observer, then its owner.
 */
#include "client/facebook/IFacebookJob.h"

void IFacebookJob::Finish(const SocialResult& result)
{
    const auto self = shared_from_this(); // the observer lets go of it
    OnFinish(result);
    if (Observer)
        Observer->OnFinishJob(*this);
    // FacebookManager has dropped the job by now, so IsJobInProcess() no longer counts it if the
    // owner asks from here.
    onFinishJob(result);
}

SocialSdk::Handler IFacebookJob::Answer()
{
    // The handler shares ownership, so the job outlives the wait for its answer whoever else lets
    // go of it.
    return { [self = shared_from_this()](const SocialResult& result) { self->Finish(result); } };
}

void IFacebookJob::CallAPI(const std::string& endpoint, GraphMethod method, WebForm form)
{
    SocialSdk::Current()->Request(method, endpoint, Answer(), std::move(form));
}

static std::optional<std::string> Address(const std::string& text)
{
    return text.empty() ? std::nullopt : std::optional(text);
}

void IFacebookJob::ShareLink(const std::string& contentURL, const std::string& contentTitle,
    const std::string& contentDescription, const std::string& photoURL)
{
    SocialSdk::Current()->ShareLink(Address(contentURL), contentTitle, contentDescription, Address(photoURL), Answer());
}

void IFacebookJob::AppRequest(const Invitation& invitation) { SocialSdk::Current()->Invite(invitation, Answer()); }
