#pragma once
#include <atomic>
#include <mutex>
#include <thread>

#include "engine/web/WebRequest.h"

// The thread on which all requests run. The first one starts it.
class WebThread {
public:
    static void Start(const std::shared_ptr<WebTransfer>& transfer);
    static void Cancel(const std::shared_ptr<WebTransfer>& transfer);
    static void SetUp(WebSettings settings);
    static bool IsAnyRunning();
    static void Stop();

    WebThread();
    ~WebThread();

private:
    using Transfers = std::vector<std::shared_ptr<WebTransfer>>;

    void Add(const std::shared_ptr<WebTransfer>& transfer);
    void Wake();
    void Run();
    void BeginNew();
    void FinishCompleted();
    void DropCancelledAndSilent();

    void* const _multi; // the library's, for many transfers at once
    std::mutex _mutex;
    Transfers _new;
    Transfers _running; // the thread's own
    std::atomic<size_t> _count = 0; // of both
    std::atomic<bool> _isStopping = false;
    std::thread _thread;
};
