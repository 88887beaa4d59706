/*
 * Loads assets from stored bundles, at once or stepwise, and checks which bundles that opens.
 * Store writes a bundle and makes it known, while Register alone makes known one that has no file.
 * What stepwise loads deliver gathers in arrived as frames are stepped. IsOpen empties the
 * repository, so whatever still needs its file must be loaded before.
 */
#include "data/patch/DLCManager.h"

#include "data/patch/DLCRepository.h"
#include "engine/core/TextAsset.h"
#include "engine/files/Files.h"
#include "tests/GameTest.h"

using testing::AllOf;
using testing::Each;
using testing::ElementsAre;
using testing::IsEmpty;
using testing::Not;

namespace {
class DLCManagerTest : public GameTest {
protected:
    // A stored bundle with one text that holds the bundle's name.
    void Store(const std::string& name, const std::string& dependencies = {}, const std::string& ending = "txt")
    {
        const std::string bytes = Bundle::Write(name, { { "text", ending, name } });
        DLCRepository::Instance()->Write(name, "hash-" + name, AsBytes(bytes));
        Register(name, dependencies);
    }
    // The checksum has to be the one Store writes under, as it is how the manager finds the file.
    void Register(const std::string& name, const std::string& dependencies = {})
    {
        manager.AddDLCInfo(name,
            { .bundleName = name, .fileName = name, .checksum = "hash-" + name, .depenBundleFileNames = dependencies });
    }
    std::string Load(const std::string& name)
    {
        const auto text = AssetCast<TextAsset>(manager.Load(name, "text"));
        return text ? text->Bytes : "none";
    }
    void Start(const std::string& name)
    {
        manager.StartRoutine(manager.LoadAsync(name, "text", AssetKind::Any, {},
            [this](const auto& asset) { arrived.push_back(asset ? AssetCast<TextAsset>(asset)->Bytes : "none"); }));
    }
    // Whether it is open already: without its file it can't be opened any more.
    bool IsOpen(const std::string& name)
    {
        DLCRepository::Instance()->CleanCache();
        return Load(name) == name;
    }

    DLCManager& manager = SceneObject::Create().AddComponent<DLCManager>();
    std::vector<std::string> arrived;
};

TEST_F(DLCManagerTest, OpensOneLevelOfDependencies)
{
    Store("a", "b;c");
    Store("b", "d");
    Store("c");
    Store("d");
    EXPECT_EQ(Load("a"), "a");
    EXPECT_TRUE(IsOpen("b"));
    EXPECT_TRUE(IsOpen("c"));
    // b names d, but opening a went no further than b and c. The IsOpen calls before have emptied
    // the repository, so loading b there couldn't open d either.
    EXPECT_FALSE(IsOpen("d"));
}

TEST_F(DLCManagerTest, StepwiseLoadsShareOneOpening)
{
    Store("a", "b");
    Store("b");
    Start("a");
    Start("a");
    Start("b");
    Start("unknown");
    // No frame has been stepped yet: the unknown bundle answers from within Start.
    EXPECT_THAT(arrived, testing::Contains("none")) << "there is nothing to wait for";
    Step(0.3f);
    EXPECT_THAT(arrived, testing::UnorderedElementsAre("none", "a", "a", "b"));
    EXPECT_EQ(app.CountLiving().Routines, 0);
}

// Neither load may wait until the other bundle is done with its own dependencies, or both would
// wait without end.
TEST_F(DLCManagerTest, BundlesThatNameEachOtherOpen)
{
    Store("a", "b");
    Store("b", "a");
    Start("a");
    Start("b");
    Step(0.3f);
    EXPECT_THAT(arrived, testing::UnorderedElementsAre("a", "b"));
    EXPECT_EQ(app.CountLiving().Routines, 0);
}

TEST_F(DLCManagerTest, LoadNowFinishesWhatIsUnderWay)
{
    Store("a", "b");
    Store("b");
    Start("a");
    // Load can't leave the rest to later frames; it must finish the opening that Start began, b
    // included.
    EXPECT_EQ(Load("a"), "a");
    EXPECT_TRUE(IsOpen("b"));

    Store("c", "d");
    Store("d");
    // Here the dependency is under way and not the bundle asked for. The stepwise callers still
    // get their texts in the end.
    Start("d");
    EXPECT_EQ(Load("c"), "c");
    EXPECT_TRUE(IsOpen("d"));
    Step(0.3f);
    EXPECT_THAT(arrived, testing::UnorderedElementsAre("a", "d"));
}

TEST_F(DLCManagerTest, DamagedMissingAndSceneBundlesGiveNothing)
{
    Store("damaged");
    Files::WriteText(DLCRepository::Instance()->GetDataPath("hash-damaged"), "no bundle");
    Register("missing");
    Store("scenes", "", "scene.xml");
    // A file that is no bundle, an entry without a file, a bundle without a loadable text and a
    // name never registered. All four give nothing, but only the first leaves a message.
    for (const char* name : { "damaged", "missing", "scenes", "unknown" }) {
        EXPECT_EQ(Load(name), "none") << name;
        EXPECT_THAT(manager.LoadAll(name), IsEmpty()) << name;
        Start(name);
    }
    Step(0.3f);
    EXPECT_THAT(arrived, ElementsAre("none", "none", "none", "none"));
    EXPECT_THAT(
        log.Take(), AllOf(Not(IsEmpty()), Each("[Warning] [DLCManager] _loadedBundles[damaged].assetBundle is null")));
}

TEST_F(DLCManagerTest, UnloadingTakesObjectsOnlyWhenAsked)
{
    Store("a");
    Store("b");
    const auto a = manager.Load("a", "text"), b = manager.Load("b", "text");
    manager.Unload("a", true);
    // Unloading what is closed already does no harm, and the bundle can be opened again
    // afterwards.
    manager.Unload("a", true);
    EXPECT_FALSE(a);
    EXPECT_EQ(Load("a"), "a");
    manager.UnloadAll(true);
    // UnloadAll leaves loaded objects alive although it was given true, whereas Unload with true
    // took a.
    EXPECT_TRUE(b);
    EXPECT_EQ(Load("b"), "b");
}
} // namespace
