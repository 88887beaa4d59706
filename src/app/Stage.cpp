/*
 * Sets up what a run needs and then shows either the whole game or a single screen. The
 * constructor registers the asset readers, opens the bundles and collects the names of the screens
 * found in them. After that, Play starts the game, or Show tries a name as a sample, a scene and
 * an object file in turn. The wish to start again is kept in a static flag, because it has to
 * outlive the stage.
 */
#include "app/Stage.h"

#include <filesystem>

#include "app/Features.h"
#include "app/Scenes.h"
#include "app/samples/SampleScreens.h"
#include "base/resource/ResourceLoader.h"
#include "base/scene/ApplicationManager.h"
#include "data/GameScript.h"
#include "data/texts/LanguageManager.h"
#include "engine/core/Layers.h"
#include "engine/core/ObjectTemplate.h"
#include "engine/device/HostSetup.h"
#include "engine/sound/SoundClip.h"
#include "engine/view/Camera.h"
#include "engine/view/Font.h"
#include "engine/view/MotionClip.h"
#include "engine/view/Panel.h"
#include "engine/view/ScreenInfo.h"
#include "engine/view/Texture.h"
#include "engine/view/UIRoot.h"
#include "ui/popup/IPopup.h"
#include "ui/popup/PopupInstantFactory.h"
#include "ui/screen/ScreenManager.h"

namespace fs = std::filesystem;

// Runs as a member right after Running and before the others, by the order of declaration.
// Component types and readers are thus known before a bundle is added.
Stage::Registered::Registered(App& app)
{
    RegisterFeatures(app.ComponentTypes);
    Texture::AddReaders(app.Assets);
    Font::AddReaders(app.Assets);
    SoundClip::AddReaders(app.Assets);
    MotionClip::AddReaders(app.Assets);
}

// Walks the types upwards from 0 until one is not found, so the pop-up types have to be numbered
// without gaps.
static bool IsPopup(const std::string& file)
{
    for (int type = 0; const auto* popup = PopupInstantFactory::Find(PopupType(type)); ++type) {
        if (file == std::string(popup->Folder) + "/" + popup->Asset)
            return true;
    }
    return false;
}

Stage::Stage(
    const HostSetup& setup, int width, int height, const std::string& language, const std::string& contentFolder)
    : _registered(Running)
    , _hasServer(!setup.Server.empty())
    , _desktop(setup)
    , _host(setup, _desktop)
    , _social(setup)
    , _ads(setup)
    , Window(_view, "Poker", width, height)
{
    Window.OnEvent.Add(&Touches, &Input::Feed);
    Font::SetLanguage(language);
    Running.Assets.WithSamples = !contentFolder.empty();
    for (const auto& file : fs::recursive_directory_iterator(setup.Folders.Shipped)) {
        if (file.path().extension() != ".bundle")
            continue;
        // The path below the shipped folder without its ending: base/object.bundle becomes
        // base/object.
        const std::string name = fs::relative(file.path(), setup.Folders.Shipped).replace_extension().generic_string();
        const std::string path = file.path().string();
        const auto bundle =
            contentFolder.empty() ? Bundle::Open(path) : Bundle::OpenOver(path, contentFolder + "/" + name);
        // With a server, the bundle named builtin is the one that is still added from here.
        if (!bundle || (_hasServer && name != "builtin"))
            continue;
        for (const Bundle::Entry& entry : bundle->Entries()) {
            // Entries of builtin keep their bare path; the others get the bundle's name in front,
            // as in AddBuiltIn below.
            const std::string screen = name == "builtin" ? entry.Path : name + "/" + entry.Path;
            if (entry.Ending == "scene.xml" || IsPopup(screen) || screen == "gallery")
                _screens.push_back(screen);
        }
        Running.Assets.AddBuiltIn(bundle, name == "builtin" ? "" : name);
    }
    // Sorted first, because unique drops repeats only where they are neighbours.
    std::sort(_screens.begin(), _screens.end());
    _screens.erase(std::unique(_screens.begin(), _screens.end()), _screens.end()); // a folder shows what lies below it
}

void Stage::Play()
{
    RegisterScenes();
    Running.Assets.WithSamples = false;
    Running.LoadScene("start");
    // The scene is there by then.
    App::PostToMain([hasServer = _hasServer] {
        // The server flag was copied into the task, which therefore does not need the stage.
        if (!hasServer)
            ResourceLoader::Instance()->ResourceRepoType = ResourceLoader::RepositoryType::kResources;
        // The handlers have to be in place before Run, as onRun is among them.
        JoinFeatures();
        ApplicationManager::Instance()->Run();
    });
}

void Stage::StartAgain()
{
    // HasToStartAgain clears the flag as it reads it, so one request leads to one new start.
    s_hasToStartAgain = true;
    App::Get().Quit();
}

// Without a slash rfind gives npos, and adding 1 wraps it to 0, so the whole name comes back.
static std::string LastPart(const std::string& path) { return path.substr(path.rfind('/') + 1); }

std::vector<std::string> Stage::Screens() const
{
    std::vector<std::string> screens = _screens;
    std::erase(screens, "base/scene/lobby"); // an empty place: its list of tables is a pop-up
    for (std::string& sample : SampleScreens::Names()) {
        // A sample takes the place of screens with the same last part, since Show would pick the
        // sample for them anyway.
        std::erase_if(screens, [&](const std::string& screen) { return LastPart(screen) == sample; });
        screens.push_back(std::move(sample));
    }
    return screens;
}

// The interface is laid out 1136 units wide and 640 high; a narrower screen sees more of its height.
static int HeightThatFits() { return std::max(640, int(1136 / ScreenInfo::Aspect())); }

// Its texts, in the language that was asked for.
static void OpenGameData()
{
    ResourceLoader::Instance()->ResourceRepoType = ResourceLoader::RepositoryType::kResources;
    GameScript::Create();
    LanguageManager::Instance()->Init(Font::Language());
}

bool Stage::Show(const std::string& name)
{
    OpenGameData();
    // Samples run with this switched off. The old value comes back if the name is no sample, as
    // the searches below depend on it.
    const bool withSamples = std::exchange(Running.Assets.WithSamples, false);
    if (SampleScreens::Show(Running, LastPart(name)))
        return true;
    Running.Assets.WithSamples = withSamples;
    if (Running.Assets.FindScene(LastPart(name))) {
        Running.LoadScene(LastPart(name));
        return true;
    }
    // Object files are looked up by the full name, unlike samples and scenes, which go by the last
    // part.
    const auto file = AssetCast<ObjectTemplate>(Running.Assets.Find(name, AssetKind::Template));
    if (!file)
        return false;
    SceneObject& camera = SceneObject::Create("camera");
    camera.AddComponent<Camera>();
    SceneObject& root = SceneObject::Create("stage");
    root.SetLayer(Layers::kCommon);
    // At 4:3 the height is about 1136 / 1.333 = 852; at 16:9 it would be 639 and is held at 640.
    root.AddComponent<UIRoot>().SetHeight(HeightThatFits());
    root.AddComponent<Panel>();
    ScreenManager::Instance();
    Running.StepFrame(); // it looks at the screen
    SceneObject& made = file->Instantiate(&root);
    // Pop-ups bring their own scale, which has to be applied here because none of the usual
    // opening code runs.
    if (const IPopup* const popup = made.GetComponent<IPopup>())
        made.SetLocalScale(Vector3::One() * popup->ScaleOnScreen());
    return true;
}
