/*
 * Measures how long the engine takes to paint a scene into a Canvas, beside SDL's renderer
 * queueing similar content. Scene holds an app with a small interface and an atlas made in memory;
 * Rival holds SDL's window, renderer and texture. The cases are many moving sprites, one change
 * among many, no change, and a label whose text changes each frame. Rival's queue is emptied
 * between frames with the timing paused.
 */
#include <SDL.h>
#include <SDL_ttf.h>
#include <benchmark/benchmark.h>
#include <fstream>
#include <iterator>

#include "engine/core/App.h"
#include "engine/core/ObjectTemplate.h"
#include "engine/view/Canvas.h"
#include "engine/view/Label.h"
#include "engine/view/ScreenInfo.h"
#include "engine/view/Sprite.h"
#include "engine/view/Types.h"
#include "engine/view/View.h"

// Each of our frames up to the first OpenGL call, beside SDL's renderer doing the same, queued and not flushed.
namespace {
constexpr const char* kFont = "/usr/share/fonts/truetype/lato/Lato-Bold.ttf";

struct Scene {
    App app;
    View view;
    Canvas canvas;
    SceneObject* root;
    Asset<ObjectTemplate> atlas;

    Scene()
    {
        ScreenInfo::SetSize(1280, 720);
        RegisterView(app.ComponentTypes);
        const Asset<Texture> texture = Texture::Create(256, 256);
        // Ignores the bytes and hands out the blank texture made above, so that the bundle below
        // needs no real image: its "x" is enough.
        app.Assets.AddReader("pixels", AssetKind::Texture, [texture](const FileBytes&, const std::string&) {
            return [texture]() -> Asset<AssetObject> { return texture; };
        });
        app.Assets.AddBuiltIn(Bundle::FromBytes(Bundle::Write("test", { { "atlas", "pixels", "x" } })));
        // The sprite covers the same part of a 256 by 256 texture, 60 by 60 from 8, 8, that the
        // SDL versions copy.
        atlas = ObjectTemplate::Read(
            R"(<object><Atlas texture="atlas"><sprite name="a" x="8" y="8" width="60" height="60"/></Atlas></object>)",
            "atlas.xml");
        root = &ObjectTemplate::Read(R"(<object name="ui" layer="common"><UIRoot/><Panel/>
            <object name="camera"><Camera/></object></object>)",
            "ui.xml")
                    ->Instantiate();
        app.StepFrame();
    }

    SceneObject& AddSprite(int i)
    {
        SceneObject& object = SceneObject::Create("sprite", root);
        Sprite& sprite = object.AddComponent<Sprite>();
        sprite.SetAtlas(atlas);
        sprite.SetSprite("a");
        sprite.SetSize(60, 60);
        // Scatters the sprites without randomness, from -500 to 499 across and -300 to 299 up.
        // Sprite 100 lands at 3700 % 1000 - 500 = 200 and 9100 % 600 - 300 = -200.
        object.SetLocalPosition({ float(i * 37 % 1000 - 500), float(i * 91 % 600 - 300) });
        return object;
    }
};

struct Rival {
    SDL_Window* window;
    SDL_Renderer* renderer;
    SDL_Texture* texture;

    Rival()
    {
        // Needs no display, and must be set before SDL_Init picks the driver.
        SDL_setenv("SDL_VIDEODRIVER", "offscreen", 1);
        // Lets SDL queue the copies instead of issuing each at once; it is read when the renderer
        // is created.
        SDL_SetHint(SDL_HINT_RENDER_BATCHING, "1");
        SDL_Init(SDL_INIT_VIDEO);
        window = SDL_CreateWindow("rival", 0, 0, 1280, 720, SDL_WINDOW_OPENGL);
        renderer = SDL_CreateRenderer(window, -1, SDL_RENDERER_ACCELERATED);
        texture = SDL_CreateTexture(renderer, SDL_PIXELFORMAT_RGBA32, SDL_TEXTUREACCESS_STATIC, 256, 256);
        SDL_SetTextureBlendMode(texture, SDL_BLENDMODE_BLEND);
        // Flushing isn't measured, and should not take all day where the processor draws.
        const SDL_Rect spot { 0, 0, 1, 1 };
        SDL_RenderSetClipRect(renderer, &spot);
    }
    // The texture goes with its renderer, so it isn't destroyed separately.
    ~Rival()
    {
        SDL_DestroyRenderer(renderer);
        SDL_DestroyWindow(window);
        SDL_Quit();
    }
    // Empties the queue, which isn't part of what is measured.
    void Flush(benchmark::State& state) const
    {
        state.PauseTiming();
        SDL_RenderPresent(renderer);
        state.ResumeTiming();
    }
};

constexpr int kSprites = 2000;

void Sprites(benchmark::State& state)
{
    Scene scene;
    std::vector<SceneObject*> objects;
    for (int i = 0; i < kSprites; ++i) {
        objects.push_back(&scene.AddSprite(i));
        // Every second sprite is turned, by an angle that is never a right one because of the half
        // degree: sprite 361 gets 1.5.
        if (i % 2)
            objects.back()->SetLocalEuler({ 0, 0, float(i % 360) + 0.5f });
    }
    float shift = 0;
    for (auto _ : state) {
        // Runs through 0 to 51 and starts over, so that all positions differ from those of the
        // frame before.
        shift = shift > 50 ? 0 : shift + 1;
        // A grid of 100 columns, 10 apart, and 20 rows, 30 apart. Sprite 250 is in column 50 and
        // row 2, at 0 + shift and -240.
        for (int i = 0; i < kSprites; ++i)
            objects[size_t(i)]->SetLocalPosition({ float(i % 100) * 10 - 500 + shift, float(i / 100) * 30 - 300 });
        benchmark::DoNotOptimize(scene.view.Paint(scene.canvas));
    }
}

void SpritesBySdl(benchmark::State& state)
{
    const Rival rival;
    const SDL_Rect part { 8, 8, 60, 60 };
    float shift = 0;
    for (auto _ : state) {
        shift = shift > 50 ? 0 : shift + 1;
        for (int i = 0; i < kSprites; ++i) {
            // The same grid, counted from the window's corner and not from its centre, so without
            // the -500 and -300.
            const SDL_FRect place { float(i % 100) * 10 + shift, float(i / 100) * 30, 60, 60 };
            if (i % 2)
                SDL_RenderCopyExF(
                    rival.renderer, rival.texture, &part, &place, double(i % 360) + 0.5, nullptr, SDL_FLIP_NONE);
            else
                SDL_RenderCopyF(rival.renderer, rival.texture, &part, &place);
        }
        rival.Flush(state);
    }
}

constexpr int kWidgets = 500;

void OneChange(benchmark::State& state)
{
    Scene scene;
    std::vector<SceneObject*> objects;
    for (int i = 0; i < kWidgets; ++i)
        objects.push_back(&scene.AddSprite(i));
    float shift = 0;
    for (auto _ : state) {
        // Moves one of the 500 sprites; the rest keep their places, so the time shows what a
        // single change costs.
        objects[250]->SetLocalPosition({ shift = shift > 50 ? 0 : shift + 1, 0 });
        benchmark::DoNotOptimize(scene.view.Paint(scene.canvas));
    }
    state.counters["quads"] = double(scene.canvas.QuadCount());
}

void OneChangeBySdl(benchmark::State& state)
{
    const Rival rival;
    const SDL_Rect part { 8, 8, 60, 60 };
    for (auto _ : state) {
        // SDL's renderer keeps nothing from the frame before, so all 500 are queued again,
        // whatever has changed.
        for (int i = 0; i < kWidgets; ++i) {
            const SDL_FRect place { float(i % 100) * 10, float(i / 100) * 30, 60, 60 };
            SDL_RenderCopyF(rival.renderer, rival.texture, &part, &place);
        }
        rival.Flush(state);
    }
}

// The scene of OneChange left alone: what remains is the cost of painting when nothing has moved.
void NoChange(benchmark::State& state)
{
    Scene scene;
    for (int i = 0; i < kWidgets; ++i)
        scene.AddSprite(i);
    for (auto _ : state)
        benchmark::DoNotOptimize(scene.view.Paint(scene.canvas));
}

void CountingLabel(benchmark::State& state)
{
    Scene scene;
    Label& label = SceneObject::Create("label", scene.root).AddComponent<Label>();
    std::ifstream file(kFont, std::ios::binary);
    label.SetFont(Font::Read(std::string(std::istreambuf_iterator<char>(file), {})));
    label.SetSize(400, 40);
    int number = 1000000;
    for (auto _ : state) {
        // The number grows by 7 a frame, from $1000007 on, so that no text can be reused as a
        // whole.
        label.SetText("$" + std::to_string(number += 7));
        benchmark::DoNotOptimize(scene.view.Paint(scene.canvas));
    }
}

void CountingLabelBySdl(benchmark::State& state)
{
    const Rival rival;
    TTF_Init();
    TTF_Font* font = TTF_OpenFont(kFont, 24);
    int number = 1000000;
    for (auto _ : state) {
        const std::string text = "$" + std::to_string(number += 7);
        // The text is drawn into a surface and copied into a new texture for each number; after
        // that the surface can be freed.
        SDL_Surface* surface = TTF_RenderUTF8_Blended(font, text.c_str(), { 255, 255, 255, 255 });
        SDL_Texture* texture = SDL_CreateTextureFromSurface(rival.renderer, surface);
        const SDL_FRect place { 10, 10, float(surface->w), float(surface->h) };
        SDL_RenderCopyF(rival.renderer, texture, nullptr, &place);
        SDL_FreeSurface(surface);
        // The queued copy still refers to the texture, so the queue is emptied before the texture
        // is destroyed.
        rival.Flush(state);
        SDL_DestroyTexture(texture);
    }
    TTF_CloseFont(font);
    TTF_Quit();
}

BENCHMARK(Sprites)->Unit(benchmark::kMicrosecond);
// A fixed number of rounds: the library would otherwise choose it by the measured time alone, and
// the unmeasured flushing could make the run very long.
BENCHMARK(SpritesBySdl)->Unit(benchmark::kMicrosecond)->Iterations(500);
BENCHMARK(OneChange)->Unit(benchmark::kMicrosecond);
BENCHMARK(OneChangeBySdl)->Unit(benchmark::kMicrosecond)->Iterations(500);
BENCHMARK(NoChange)->Unit(benchmark::kMicrosecond);
BENCHMARK(CountingLabel)->Unit(benchmark::kMicrosecond);
BENCHMARK(CountingLabelBySdl)->Unit(benchmark::kMicrosecond)->Iterations(500);
} // namespace
