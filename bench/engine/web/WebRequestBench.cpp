/*
 * Fetches one body of 52,428,800 bytes from a server in this process, once with plain curl calls
 * and once through WebRequest, and reports bytes per second for both. Each iteration collects the
 * whole body in memory and checks its size, so a short answer marks the run as failed.
 */
#include "engine/web/WebRequest.h"

#include <benchmark/benchmark.h>
#include <curl/curl.h>
#include <thread>

#include "standin/web/WebServer.h"

// A file of 50 MB into memory.
namespace {
constexpr size_t kSize = 50 << 20;

WebServer& Server()
{
    static WebServer server;
    // The comma expression runs once, at the first call, so the large body is built a single time
    // for both benchmarks.
    static const bool once = (server.Answer("/bundle", { .Body = std::string(kSize, 'x') }), true);
    (void)once;
    return server;
}

size_t Append(char* data, size_t, size_t count, void* body)
{
    static_cast<std::string*>(body)->append(data, count);
    // Curl takes a count other than the one it passed as a write error and stops the transfer.
    return count;
}

void BareCurl(benchmark::State& state)
{
    const std::string address = Server().Address("/bundle");
    CURL* curl = curl_easy_init();
    for (auto _ : state) {
        std::string body;
        curl_easy_setopt(curl, CURLOPT_URL, address.c_str());
        curl_easy_setopt(curl, CURLOPT_PROXY, "");
        curl_easy_setopt(curl, CURLOPT_WRITEFUNCTION, &Append);
        curl_easy_setopt(curl, CURLOPT_WRITEDATA, &body);
        if (curl_easy_perform(curl) != CURLE_OK || body.size() != kSize)
            state.SkipWithError("failed");
    }
    curl_easy_cleanup(curl);
    state.SetBytesProcessed(int64_t(state.iterations() * kSize));
}

void OurRequest(benchmark::State& state)
{
    const std::string address = Server().Address("/bundle");
    for (auto _ : state) {
        const WebRequest request(address);
        // The sleep can add 100 microseconds or a little more to an iteration.
        while (!request.IsDone())
            std::this_thread::sleep_for(std::chrono::microseconds(100));
        if (!request.Error().empty() || request.Body().size() != kSize)
            state.SkipWithError("failed");
    }
    state.SetBytesProcessed(int64_t(state.iterations() * kSize));
}

// Real time is needed, since the waiting thread's processor time would miss work done on other
// threads.
BENCHMARK(BareCurl)->UseRealTime()->Unit(benchmark::kMillisecond);
BENCHMARK(OurRequest)->UseRealTime()->Unit(benchmark::kMillisecond);
} // namespace
