/*
 * Builds a request, waits for its end, hands it to the callback and then disposes it if asked.
 * Call runs this sequence as a routine of this component, while CallCoroutine makes it part of the
 * caller's routine; both go through Build and _Call.
 */
#include "base/web/WWWRequester.h"

#include "engine/core/ComponentInfo.h"

static constexpr size_t kLongestText = 4 << 20; // bytes; whatever is longer is no answer

void WWWRequester::Describe(ComponentInfo& info) { info.FullName("kuvbase.WWWRequester"); }

WWWRequester::Request WWWRequester::Build(std::string url, const WWWRequestForm& form, bool isCaching)
{
    WebOptions options;
    // Stays unset when no field was added, which makes the request a GET.
    options.Form = form.form;
    options.SizeLimit = kLongestText;
    if (!isCaching)
        options.Headers = { { "Cache-Control", "no-cache, no-store, must-revalidate" }, { "Pragma", "no-cache" } };
    return std::make_shared<WWWRequest>(std::make_unique<WebRequest>(std::move(url), std::move(options)));
}

void WWWRequester::Call(std::string url, Answer callback, float timeout, bool isCaching, bool isWWWAutoDispose)
{
    Call(std::move(url), {}, std::move(callback), timeout, isCaching, isWWWAutoDispose);
}

void WWWRequester::Call(
    std::string url, const WWWRequestForm& form, Answer callback, float timeout, bool isCaching, bool isWWWAutoDispose)
{
    StartRoutine(_Call(Build(std::move(url), form, isCaching), std::move(callback), timeout, isWWWAutoDispose));
}

Routine WWWRequester::CallCoroutine(
    std::string url, Answer callback, float timeout, bool isCaching, bool isWWWAutoDispose)
{
    return CallCoroutine(std::move(url), {}, std::move(callback), timeout, isCaching, isWWWAutoDispose);
}

// The form is taken by value because the overload above passes a temporary, to which a reference
// could dangle by the time the body runs.
Routine WWWRequester::CallCoroutine(
    std::string url, WWWRequestForm form, Answer callback, float timeout, bool isCaching, bool isWWWAutoDispose)
{
    co_await _Call(Build(std::move(url), form, isCaching), std::move(callback), timeout, isWWWAutoDispose);
}

Routine WWWRequester::_Call(Request request, Answer callback, float timeout, bool isWWWAutoDispose)
{
    co_await WWWRequest::WaitForDone(request, timeout);
    // Reading a timed-out request throws, so a callback that skips IsValid ends up here as a
    // warning, and the disposal below still happens.
    try {
        callback(request);
    } catch (const std::exception& error) {
        LogWriter::WriteWarningAll(error.what());
    }
    // Only after the callback, which needs the answer; whoever keeps the request then finds it not
    // valid.
    if (isWWWAutoDispose)
        request->Dispose();
}
