/*
 * Times the download manager as it fetches bundles from a local web server, beside curl and cp
 * moving the same bytes. Offer puts a bundle both on the server and into the list; Download hands
 * that list to the manager and runs frames until the job ends. All offers must therefore come
 * before the first download.
 */
#include <benchmark/benchmark.h>
#include <cstdlib>
#include <filesystem>
#include <unistd.h>

#include "data/patch/DLCDownloadManager.h"
#include "data/patch/DLCRepository.h"
#include "engine/codec/Md5.h"
#include "engine/device/HostSetup.h"
#include "engine/files/Files.h"
#include "standin/web/WebServer.h"

namespace {
constexpr size_t kLargeSize = 100'000'000;
constexpr char kFolder[] = "/1_0/Android/";

// A client and its content server, whose bundles are all new to it.
struct Patch {
    HostSetup setup;
    WebServer server;
    App app;
    std::string list = "1.0\n1\n00000000\n";

    Patch()
    {
        setup.Folders.Data = std::filesystem::temp_directory_path() / ("bench-patch-" + std::to_string(getpid()));
        Files::CreatePrivateFolder(setup.Folders.Data);
        setup.Server = server.Address();
        DLCDownloadManager::Instance();
    }
    ~Patch() { std::filesystem::remove_all(setup.Folders.Data); }

    // The body ends with the bundle's name, so bundles of equal size still differ in content and
    // checksum: "small1" is 10,000 times x and then its name, 10,006 bytes.
    void Offer(const std::string& name, size_t size)
    {
        const std::string bytes(size, 'x');
        list += name + ":" + name + ":1:0:" + Md5(AsBytes(bytes + name)) + ":False:False::\n";
        server.Answer(kFolder + name, { .Body = bytes + name });
    }
    // Returns the frames that it took.
    int Download(std::chrono::microseconds frame)
    {
        // The benchmarks repeat the same bundles, so what an earlier round stored has to go first.
        DLCRepository::Instance()->CleanCache();
        DLCDownloadManager* const manager = DLCDownloadManager::Instance();
        manager->SetDLCDataPackage(list);
        const int handle = manager->CreateDownloader("");
        manager->SetDownloaderCfg(handle, { .concurrentDownloadCnt = 5 });
        bool isDone = false;
        RoutineHandle job;
        manager->StartDownload(
            handle, {}, [&](DLCDownloader* one) { isDone = one->Result == DLCDownloadResultType::kSucceeded; }, 60,
            job);
        int frames = 0;
        // The handle turns false when the routine has ended. Until then the callback may still
        // write to isDone, so the loop must not be left early.
        for (; job; ++frames) {
            std::this_thread::sleep_for(frame);
            app.RunFrame();
        }
        // A negative count tells the caller that the download ended without success.
        return isDone ? frames : -1;
    }
};

void CurlAndCopy(benchmark::State& state)
{
    Patch patch;
    patch.Offer("large", kLargeSize);
    const std::string file = patch.setup.Folders.Data + "/curl";
    // The option keeps curl from sending the request to a proxy set in the environment.
    const std::string command = "curl -s --noproxy '*' -o " + file + " " + patch.server.Address(kFolder)
        + "large && cp " + file + " " + file + ".copy";
    for (auto _ : state) {
        if (std::system(command.c_str()) != 0)
            state.SkipWithError("failed");
    }
}
BENCHMARK(CurlAndCopy)->UseRealTime()->Unit(benchmark::kMillisecond);

// From the request to the stored bundle, its bytes compared with the checksum.
void PatchLargeBundle(benchmark::State& state)
{
    Patch patch;
    patch.Offer("large", kLargeSize);
    for (auto _ : state) {
        if (patch.Download(std::chrono::milliseconds(1)) < 0)
            state.SkipWithError("failed");
    }
}
// Real time, because sleeping and the work of other threads don't show in this thread's processor
// time.
BENCHMARK(PatchLargeBundle)->UseRealTime()->Unit(benchmark::kMillisecond);

void PatchSmallBundles(benchmark::State& state)
{
    constexpr int kCount = 40;
    Patch patch;
    for (int i = 0; i < kCount; ++i)
        patch.Offer("small" + std::to_string(i), 10'000);
    double frames = 0;
    for (auto _ : state)
        frames += patch.Download(std::chrono::milliseconds(28));
    // An average over rounds and bundles: 80 frames for a round of 40 bundles would read 2.
    state.counters["frames each"] = frames / double(state.iterations()) / kCount;
}
BENCHMARK(PatchSmallBundles)->UseRealTime()->Unit(benchmark::kMillisecond);
} // namespace
