/*
 * Times two pieces of work on the game's data: opening the tables and the English texts, and
 * storing an option. Both run in a Client, which builds the content's tables into a bundle in
 * memory and gives the app a data folder named after the process, removed at the end.
 */
#include <benchmark/benchmark.h>
#include <filesystem>
#include <unistd.h>

#include "base/resource/ResourceLoader.h"
#include "data/GameScript.h"
#include "data/Option.h"
#include "data/UserData.h"
#include "data/texts/LanguageManager.h"
#include "engine/device/HostSetup.h"
#include "tools/tables/TableWriter.h"

namespace {
// An app with the content's database and a data folder of its own.
struct Client {
    HostSetup setup;
    App app;

    Client()
    {
        setup.Folders.Data = std::filesystem::temp_directory_path() / ("bench-data-" + std::to_string(getpid()));
        app.ComponentTypes.Add<ResourceLoader>();
        ResourceLoader::Instance()->ResourceRepoType = ResourceLoader::RepositoryType::kResources;
        const std::string bundle =
            Bundle::Write("base/script", { { "clientscript", "bytes", WriteTables("content") } });
        app.Assets.AddBuiltIn(Bundle::FromBytes(bundle), "base/script");
        UserData::Create();
        GameScript::Create();
    }
    ~Client() { std::filesystem::remove_all(setup.Folders.Data); }
};

// At each start, while the logo shows.
void OpenAllTables(benchmark::State& state)
{
    Client client;
    for (auto _ : state) {
        GameScript::Create();
        // Dropping the instance makes the next line build a new one, so that the texts are loaded
        // in each round.
        LanguageManager::DestroyInstance();
        LanguageManager::Instance()->Init("en");
    }
}
BENCHMARK(OpenAllTables)->Unit(benchmark::kMillisecond);

// Stands still until the disk has it.
void StoreAnOption(benchmark::State& state)
{
    Client client;
    // Counts up so that each store brings a value different from the last.
    int value = 0;
    for (auto _ : state)
        Option::SetValue("sound", std::to_string(++value));
}
BENCHMARK(StoreAnOption)->Unit(benchmark::kMillisecond);
} // namespace
