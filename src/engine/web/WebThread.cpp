/*
 * Runs all transfers on one thread through the library's multi handle. Callers put a transfer into
 * _new under a lock and wake the thread, which moves it to _running, drives it and finishes it.
 * Cancelling sets a flag on the transfer and wakes the thread, which does the actual removal. Two
 * mutexes are in play: the shared one guards the thread object and the settings, the thread's own
 * guards _new.
 */
#include "engine/web/WebThread.h"

#include <algorithm>
#include <csignal>
#include <curl/curl.h>

#include "engine/web/WebTransfer.h"

namespace {
constexpr long kConnections = 16, kConnectionsPerHost = 8; // what exceeds them waits

struct SharedThread {
    std::mutex Mutex;
    std::unique_ptr<WebThread> Thread;
    WebSettings Settings;
};

// Never destroyed: requests may outlive the static objects.
SharedThread& Shared()
{
    static auto& shared = *new SharedThread;
    return shared;
}
} // namespace

void WebThread::Start(const std::shared_ptr<WebTransfer>& transfer)
{
    auto& [mutex, thread, settings] = Shared();
    const std::lock_guard lock(mutex);
    if (!thread)
        thread = std::make_unique<WebThread>();
    // The settings are applied here under the lock, so a later SetUp leaves this transfer as it
    // is.
    if (!transfer->IsFile())
        transfer->Prepare(settings);
    thread->Add(transfer);
}

void WebThread::Cancel(const std::shared_ptr<WebTransfer>& transfer)
{
    if (transfer->IsDone())
        return;
    // The flag must be up before the wake, or the thread could look, find nothing and go back to
    // sleep.
    transfer->Cancel();
    auto& [mutex, thread, settings] = Shared();
    const std::lock_guard lock(mutex);
    if (thread)
        thread->Wake();
}

void WebThread::SetUp(WebSettings settings)
{
    const std::lock_guard lock(Shared().Mutex);
    Shared().Settings = std::move(settings);
}

bool WebThread::IsAnyRunning()
{
    auto& [mutex, thread, settings] = Shared();
    const std::lock_guard lock(mutex);
    // With three requests under way and two left waiting on purpose, one still counts and the
    // answer is true.
    return thread && int(thread->_count) > WebRequest::LeftWaiting;
}

void WebThread::Stop()
{
    // Declared before the lock, so it is destroyed after the unlocking. Its destructor joins the
    // thread, which may be inside a Receive that starts or cancels a request and needs this mutex.
    std::unique_ptr<WebThread> ending;
    const std::lock_guard lock(Shared().Mutex);
    ending.swap(Shared().Thread);
}

WebThread::WebThread()
    : _multi([] {
        signal(SIGPIPE, SIG_IGN); // secure connections raise it when the server is gone
        static const CURLcode once = curl_global_init(CURL_GLOBAL_DEFAULT);
        return once == CURLE_OK ? curl_multi_init() : throw std::runtime_error("Web requests cannot be set up");
    }())
{
    curl_multi_setopt(_multi, CURLMOPT_MAX_TOTAL_CONNECTIONS, kConnections);
    curl_multi_setopt(_multi, CURLMOPT_MAX_HOST_CONNECTIONS, kConnectionsPerHost);
    // Comes last, because Run uses _multi at once.
    _thread = std::thread([this] { Run(); });
}

WebThread::~WebThread()
{
    // The flag goes up before the wake so that the loop sees it, and _multi may go only when the
    // thread has ended.
    _isStopping = true;
    Wake();
    _thread.join();
    curl_multi_cleanup(_multi);
}

void WebThread::Add(const std::shared_ptr<WebTransfer>& transfer)
{
    {
        const std::lock_guard lock(_mutex);
        _new.push_back(transfer);
        ++_count;
    }
    Wake();
}

void WebThread::Wake() { curl_multi_wakeup(_multi); }

void WebThread::Run()
{
    // ms; the library wakes earlier by itself where it must, but doesn't notice silence
    constexpr int longestWait = 10000, longestWaitBetweenLooks = 500;
    while (!_isStopping) {
        BeginNew();
        int running = 0;
        curl_multi_perform(_multi, &running);
        FinishCompleted();
        DropCancelledAndSilent();
        // A wake that arrives while the loop is at work ends the next poll at once, so it isn't
        // lost.
        curl_multi_poll(_multi, nullptr, 0, _running.empty() ? longestWait : longestWaitBetweenLooks, nullptr);
    }
    // Transfers still queued are taken in as well, so that they too end as done and nobody waits
    // for them for ever.
    BeginNew();
    for (const auto& transfer : _running)
        transfer->Cancel();
    DropCancelledAndSilent();
}

void WebThread::BeginNew()
{
    // Swapped out so that reading files, which can be slow, doesn't hold the lock that Add needs.
    Transfers begun;
    {
        const std::lock_guard lock(_mutex);
        begun.swap(_new);
    }
    for (auto& transfer : begun) {
        if (transfer->IsFile()) {
            transfer->ReadFile();
            --_count;
        } else {
            curl_multi_add_handle(_multi, transfer->Handle());
            _running.push_back(std::move(transfer));
        }
    }
}

void WebThread::FinishCompleted()
{
    int left = 0;
    while (const CURLMsg* message = curl_multi_info_read(_multi, &left)) {
        const auto done = std::find_if(_running.begin(), _running.end(),
            [&](const auto& transfer) { return transfer->Handle() == message->easy_handle; });
        const CURLcode result = message->data.result; // the message goes with its handle
        // Finish frees the handle, so it has to leave _multi first.
        curl_multi_remove_handle(_multi, message->easy_handle);
        (*done)->Finish(result);
        _running.erase(done);
        // Lowered after Finish, so a request no longer counted is already done.
        --_count;
    }
}

void WebThread::DropCancelledAndSilent()
{
    std::erase_if(_running, [this](const auto& transfer) {
        const bool isCancelled = transfer->IsCancelled();
        if (!isCancelled && !transfer->IsSilent())
            return false;
        curl_multi_remove_handle(_multi, transfer->Handle());
        transfer->Finish(isCancelled ? CURLE_ABORTED_BY_CALLBACK : CURLE_OPERATION_TIMEDOUT);
        --_count;
        return true;
    });
}
