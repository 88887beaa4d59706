#include "tests/GameTest.h"

#include <filesystem>
#include <stdexcept>
#include <thread>

#include "base/resource/ResourceLoader.h"
#include "engine/basics/Log.h"
#include "engine/core/ObjectTemplate.h"
#include "engine/files/Files.h"
#include "engine/sound/SoundClip.h"
#include "engine/view/Font.h"
#include "engine/view/MotionClip.h"
#include "engine/view/ScreenInfo.h"
#include "engine/view/Texture.h"
#include "engine/web/WebRequest.h"

namespace fs = std::filesystem;

// The build writes it for each test program.
void RegisterComponents(Types& types);

using Bundles = std::vector<std::shared_ptr<const Bundle>>;

static Bundles OpenContent()
{
    Bundles bundles;
    for (const auto& file : fs::recursive_directory_iterator(AppFolders().Shipped)) {
        if (file.path().extension() == ".bundle")
            bundles.push_back(Bundle::Open(file.path().string()));
    }
    return bundles;
}

GameTest::DataFolder::DataFolder(HostSetup& setup)
    : Path(fs::temp_directory_path() / ("poker-" + std::to_string(getpid())))
{
    Files::CreatePrivateFolder(Path);
    setup.Folders.Data = Path;
}

GameTest::DataFolder::~DataFolder()
{
    // The last file may just get its name while the others are deleted.
    std::error_code error;
    for (int attempt = 0; attempt < 100 && (fs::remove_all(Path, error), error); ++attempt)
        std::this_thread::sleep_for(std::chrono::milliseconds(10));
}

GameTest::GameTest()
{
    _listener = EngineLog::AddListener([this](const std::string& message, const std::string&, LogKind kind) {
        const std::lock_guard lock(_mutex);
        if (kind == LogKind::Exception || kind == LogKind::Error)
            _exceptions.push_back(message);
    });
    ScreenInfo::SetSize(1280, 720);
    RegisterComponents(app.ComponentTypes);
    Texture::AddReaders(app.Assets);
    Font::AddReaders(app.Assets);
    SoundClip::AddReaders(app.Assets);
    MotionClip::AddReaders(app.Assets);
    static const Bundles content = OpenContent();
    for (const auto& bundle : content)
        app.Assets.AddBuiltIn(bundle, bundle->Name() == "builtin" ? "" : bundle->Name());
    ResourceLoader::Instance()->ResourceRepoType = ResourceLoader::RepositoryType::kResources;
    app.AddPending(&WebRequest::IsAnyRunning);
    app.StepFrame();
}

GameTest::~GameTest()
{
    EngineLog::RemoveListener(_listener);
    EXPECT_THAT(_exceptions, testing::IsEmpty());
}

std::vector<std::string> GameTest::TakeExceptions()
{
    const std::lock_guard lock(_mutex);
    return std::exchange(_exceptions, {});
}

void GameTest::Pause(float seconds)
{
    app.SetPaused(true);
    app.StepFrame(seconds);
    app.SetPaused(false);
}

SceneObject& GameTest::Make(std::string_view pathOrText, SceneObject* parent)
{
    const auto file = pathOrText.starts_with('<')
        ? ObjectTemplate::Read(pathOrText, "test.xml")
        : AssetCast<ObjectTemplate>(app.Assets.Find(pathOrText, AssetKind::Template));
    if (!file)
        throw std::runtime_error("there is no object file " + std::string(pathOrText));
    SceneObject& made = file->Instantiate(parent);
    app.StepFrame();
    app.StepFrame();
    return made;
}
