/*
 * Measures the main menu in three ways: a frame in which something moves, a frame in which nothing
 * does, and the memory that the loaded menu adds. Each benchmark builds its own Game, which
 * registers the component types and asset readers and adds the content bundles before a scene is
 * loaded. The frame benchmarks then step the app and paint into a Canvas, and take Paint's result
 * as the sign of whether anything was drawn.
 */
#include <benchmark/benchmark.h>
#include <filesystem>
#include <fstream>
#include <unistd.h>

#include "base/Types.h"
#include "base/resource/ResourceLoader.h"
#include "client/Types.h"
#include "engine/core/App.h"
#include "engine/device/Desktop.h"
#include "engine/device/HostSetup.h"
#include "engine/view/AppWindow.h"
#include "engine/view/Canvas.h"
#include "engine/view/Font.h"
#include "engine/view/Input.h"
#include "engine/view/MotionClip.h"
#include "engine/view/Sprite.h"
#include "engine/view/Texture.h"
#include "engine/view/Types.h"
#include "engine/view/View.h"
#include "events/tutorial/Types.h"
#include "lobby/Types.h"
#include "table/hud/Types.h"
#include "ui/Types.h"
#include "ui/widget/Types.h"

// The main menu's frame on the main thread, up to the first call of the renderer.
namespace {
struct Game {
    HostSetup setup;
    App app;
    // Takes setup, so setup must stay declared above it.
    Desktop desktop { setup };
    View view;
    Input input;

    Game()
    {
        setup.Server = "http://127.0.0.1:1"; // nobody answers there: a banner would come while frames are counted
        RegisterView(app.ComponentTypes);
        RegisterBase(app.ComponentTypes);
        RegisterWidgets(app.ComponentTypes);
        RegisterUI(app.ComponentTypes);
        RegisterClient(app.ComponentTypes);
        RegisterHud(app.ComponentTypes);
        RegisterTutorial(app.ComponentTypes);
        RegisterLobby(app.ComponentTypes);
        Texture::AddReaders(app.Assets);
        Font::AddReaders(app.Assets);
        MotionClip::AddReaders(app.Assets);
        // The path is relative, so the program has to start in the directory that holds
        // build/content; otherwise the iterator throws.
        for (const auto& file : std::filesystem::recursive_directory_iterator("build/content")) {
            // Files with another extension yield a null pointer and are passed over, as is a
            // bundle for which Open returns null.
            if (const auto bundle = file.path().extension() == ".bundle" ? Bundle::Open(file.path()) : nullptr)
                app.Assets.AddBuiltIn(bundle, bundle->Name() == "builtin" ? "" : bundle->Name());
        }
        ResourceLoader::Instance()->ResourceRepoType = ResourceLoader::RepositoryType::kResources;
    }

    void ShowMenu()
    {
        app.LoadScene("init");
        app.LoadScene("mainmenu");
        app.Step(2); // the lamp is on, the cards are dealt
    }
};

// While the player's bar grows.
void FrameWithMotion(benchmark::State& state)
{
    Game game;
    game.ShowMenu();
    Canvas canvas;
    // Looked up once before the loop, so the search through the scene isn't timed.
    Sprite& mask =
        *App::Get().FindObject("/mainmenu/UI Root/top/profile/slider/background/mask")->GetComponent<Sprite>();
    int width = 0;
    for (auto _ : state) {
        // The width runs 1, 2 and so on to 89, then 0 and again 1. It differs from the last
        // frame's each time, so there is a change to paint.
        mask.SetWidth(width = (width + 1) % 90);
        game.app.StepFrame(1 / 60.0);
        if (!game.view.Paint(canvas))
            state.SkipWithError("nothing was drawn");
    }
}
BENCHMARK(FrameWithMotion)->Unit(benchmark::kMicrosecond);

void StillFrame(benchmark::State& state)
{
    Game game;
    game.ShowMenu();
    Canvas canvas;
    // This first painting takes up what loading the menu changed; after it, a true result in the
    // loop means that something was drawn without need.
    game.view.Paint(canvas);
    for (auto _ : state) {
        game.app.StepFrame(1 / 60.0);
        if (game.view.Paint(canvas))
            state.SkipWithError("a still menu was drawn again");
    }
}
// 6000 frames of 1/60 second are 100 seconds of the menu's own time.
BENCHMARK(StillFrame)->Iterations(6000)->Unit(benchmark::kMicrosecond); // what comes late is seen, too

double ResidentMegabytes()
{
    size_t all = 0, resident = 0;
    // The second field is the number of resident pages: 25,600 pages of 4096 bytes give 100 MB.
    std::ifstream("/proc/self/statm") >> all >> resident;
    return double(resident) * double(sysconf(_SC_PAGESIZE)) / (1 << 20);
}

// What the menu takes beside an empty window, its textures included where the processor draws.
void Memory(benchmark::State& state)
{
    Game game;
    AppWindow window(game.view, "menu", 1280, 720);
    game.app.Step(0.1);
    window.Draw();
    // Taken after a step and a drawing of the window, so what these load is not charged to the
    // menu.
    const double empty = ResidentMegabytes();
    for (auto _ : state) {
        game.ShowMenu();
        window.Draw();
    }
    state.counters["MB"] = ResidentMegabytes() - empty;
}
// A second iteration would load the scenes again, and the counter would no longer stand for one
// menu.
BENCHMARK(Memory)->Iterations(1)->Unit(benchmark::kMillisecond);
} // namespace
