/*
 * Times a message box from its opening until it is closed and back in the manager's reserve.
 * FirstOpening uses a fresh Game for each iteration, so it includes what the first use has to load
 * or build. OpeningFromTheReserve opens the box once beforehand and then measures the repeated
 * use, checking that the number of living objects hasn't changed.
 */
#include <benchmark/benchmark.h>
#include <filesystem>

#include "base/Types.h"
#include "base/resource/ResourceLoader.h"
#include "engine/core/App.h"
#include "engine/core/ObjectTemplate.h"
#include "engine/view/Font.h"
#include "engine/view/Input.h"
#include "engine/view/Texture.h"
#include "engine/view/Types.h"
#include "engine/view/View.h"
#include "ui/Types.h"
#include "ui/popup/IPopup.h"
#include "ui/popup/PopupManager.h"
#include "ui/popup/PopupTarget.h"
#include "ui/popup/PopupType.h"
#include "ui/popup/data/MsgOkPopupData.h"

// A message box is opened and closed again, with all frames that this takes, without drawing.
namespace {
struct Game {
    App app;
    View view;
    Input input;
    PopupManager* manager;

    Game()
    {
        RegisterView(app.ComponentTypes);
        RegisterBase(app.ComponentTypes);
        RegisterUI(app.ComponentTypes);
        Texture::AddReaders(app.Assets);
        Font::AddReaders(app.Assets);
        for (const auto& file : std::filesystem::recursive_directory_iterator("build/content")) {
            if (const auto bundle = file.path().extension() == ".bundle" ? Bundle::Open(file.path()) : nullptr)
                app.Assets.AddBuiltIn(bundle, bundle->Name() == "builtin" ? "" : bundle->Name());
        }
        ResourceLoader* loader = ResourceLoader::Instance();
        loader->ResourceRepoType = ResourceLoader::RepositoryType::kResources;
        manager = PopupManager::Instance();
        // The target is created and stepped before Init receives it. The effect is passed as a
        // finished object, the back screen as a template.
        auto& target = SceneObject::Create("popup").AddComponent<PopupTarget>();
        app.Step(0.1);
        manager->Init(&target, &loader->Load<ObjectTemplate>("base/object/ui/popup", "popupeffect")->Instantiate(),
            loader->Load<ObjectTemplate>("base/object/ui/popup", "popup_backscreen"));
    }

    void OpenAndClose()
    {
        manager->OpenPopup(PopupType::MsgOk, MsgOkPopupData { "Hello" });
        // Steps frames until the box counts as open, so the time depends on how many frames the
        // opening takes.
        app.StepUntil([this] { return manager->IsOpenedPopup(PopupType::MsgOk, false); });
        manager->GetOpenedFirstPopup(PopupType::MsgOk)->Close();
        // The wait ends at a count of exactly 1, which suits a Game in which this one box is used.
        app.StepUntil([this] { return manager->GetReservedCount(PopupType::None) == 1; });
    }
};

void FirstOpening(benchmark::State& state)
{
    for (auto _ : state) {
        // Building the Game is kept out of the time, and so is its destruction: the clock is
        // stopped again before the inner block ends and goes on after it.
        state.PauseTiming();
        {
            Game game;
            state.ResumeTiming();
            game.OpenAndClose();
            state.PauseTiming();
        }
        state.ResumeTiming();
    }
}
BENCHMARK(FirstOpening)->Unit(benchmark::kMicrosecond)->UseRealTime();

void OpeningFromTheReserve(benchmark::State& state)
{
    Game game;
    game.OpenAndClose();
    // Counted after the first box has gone into the reserve, so its objects are part of the number
    // that must stay the same.
    const int objects = game.app.CountLiving().Objects;
    for (auto _ : state)
        game.OpenAndClose();
    if (game.app.CountLiving().Objects != objects)
        state.SkipWithError("objects were made");
}
BENCHMARK(OpeningFromTheReserve)->Unit(benchmark::kMicrosecond)->UseRealTime();
} // namespace
