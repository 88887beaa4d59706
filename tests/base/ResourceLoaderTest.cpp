/*
 * Checks what ResourceLoader caches, shares and refuses, with a counting repository in place of
 * the asset bundles. The fixture hangs that repository into the loader and selects kAssetBundle,
 * so `Loads` tells a real load from an answer out of the cache. Stepwise loads run as routines on
 * the repository's component and put their results into `arrived`, for which the test has to step
 * the app. The last test switches to kResources and reads built-in assets instead.
 */
#include "base/resource/ResourceLoader.h"

#include "engine/core/TextAsset.h"
#include "tests/GameTest.h"

namespace {
using testing::ElementsAre;
using RepositoryType = ResourceLoader::RepositoryType;

// Gives a new asset for each load, and counts them. A stepwise one takes two frames.
struct Repository : Component, IAssetRepository {
    std::vector<std::string> Loads;
    // When false, a load is still recorded but gives an empty asset.
    bool HasAssets = true;

    Asset<AssetObject> Load(const std::string& bundle, const std::string& name, AssetKind) override
    {
        Loads.push_back(bundle + ":" + name);
        return HasAssets ? MakeAsset<TextAsset>("") : Asset<TextAsset>();
    }
    std::vector<Asset<AssetObject>> LoadAll(const std::string& bundle, AssetKind type) override
    {
        const auto asset = Load(bundle, "one", type);
        // The loader can file the asset under this name, so that a later Load of "one" finds the
        // same object.
        asset->SetName("one");
        return { asset };
    }
    // The texts and callbacks come by value because the coroutine outlives the call; references
    // could dangle after the first wait.
    Routine LoadAsync(
        std::string bundle, std::string name, AssetKind type, AssetProgress progress, AssetLoaded loaded) override
    {
        // Recorded before the first wait, so a load that is stopped halfway has been counted too.
        const auto asset = Load(bundle, name, type);
        co_await NextFrame();
        if (progress)
            progress(0.5f);
        co_await NextFrame();
        loaded(asset);
    }
};

class ResourceLoaderTest : public GameTest {
protected:
    Repository& repository = SceneObject::Create().AddComponent<Repository>();
    ResourceLoader& loader = *ResourceLoader::Instance();
    std::vector<Asset<AssetObject>> arrived;

    ResourceLoaderTest()
    {
        loader.ResourceRepoType = RepositoryType::kAssetBundle;
        loader.bundles = &repository;
    }
    // Runs the load on the repository's component, where StopRoutine can reach it. The handle
    // turns false once the routine has ended, even if that happens inside this call. Empty results
    // are put into `arrived` as well.
    RoutineHandle Start(const std::string& dir, const std::string& name, AssetProgress progress = {})
    {
        return repository.StartRoutine(
            loader.LoadAsync(dir, name, progress, [this](const auto& asset) { arrived.push_back(asset); }));
    }
};

TEST_F(ResourceLoaderTest, LoadsEachAssetOnceUntilTheCacheIsEmptied)
{
    const auto sound = loader.Load("base/sound", "stacking_chips");
    ASSERT_TRUE(sound);
    // Folder and name are joined before the look-up: one whole path, or a split at another slash,
    // leads to the same entry.
    EXPECT_EQ(loader.Load("base/sound/stacking_chips"), sound);
    EXPECT_EQ(loader.Load("base", "sound/stacking_chips"), sound);
    EXPECT_NE(loader.Load("base/sound", "stacking_chips", AssetKind::Text), sound); // one kind: always anew
    EXPECT_EQ(loader.Load("base/sound", "stacking_chips"), sound);
    // The first load and the one by kind. The latter neither read the cached entry nor replaced
    // it.
    EXPECT_EQ(repository.Loads.size(), 2u);

    EXPECT_EQ(loader.LoadAll("base/scene")[0], loader.Load("base/scene", "one"));
    loader.RemoveCache("base/sound", "stacking_chips");
    EXPECT_NE(loader.Load("base/sound", "stacking_chips"), sound);

    // What is missing stays missing.
    repository.HasAssets = false;
    // The empty result is cached like a found one, so the asset's return goes unnoticed until the
    // cache is emptied.
    EXPECT_FALSE(loader.Load("late", "asset"));
    repository.HasAssets = true;
    EXPECT_FALSE(loader.Load("late", "asset"));
    loader.RemoveCacheAll();
    EXPECT_TRUE(loader.Load("late", "asset"));
    // A repository named in the call overrides the loader's setting: kLocal gives nothing, though
    // the bundles have just delivered this path.
    EXPECT_FALSE(loader.Load("late", "asset", RepositoryType::kLocal, AssetKind::Any));
    EXPECT_THAT(log.Take(), ElementsAre());
}

TEST_F(ResourceLoaderTest, RefusesBrokenPaths)
{
    const std::string slash = "[Error] [ResourceLoader] the last character '/' of the dir is not available. dir: ";
    const struct {
        std::string Dir, Name, Line;
    } cases[] = {
        { "", "a", "[Error] [ResourceLoader] dir or assetName is null. dir: , assetName: a" },
        { "a", "", "[Error] [ResourceLoader] dir or assetName is null. dir: a, assetName: " },
        { "a/", "b", slash + "a/, assetName: b" },
        { "a", "/b", slash + "a, assetName: /b" },
    };
    for (const auto& one : cases) {
        EXPECT_FALSE(loader.Load(one.Dir, one.Name));
        EXPECT_THAT(log.Take(), ElementsAre(one.Line));
        float progress = 0;
        // A refused stepwise load ends inside the call. It still reports full progress and hands
        // over an empty asset, so nobody is left waiting; the four cases thus make four arrivals.
        EXPECT_FALSE(Start(one.Dir, one.Name, [&](float share) { progress = share; }));
        EXPECT_EQ(progress, 1);
        // Drops what the stepwise call logged, or the next case would find it in front of its own
        // line.
        log.Take();
    }
    EXPECT_EQ(arrived.size(), 4u);
    // A single path without a slash has no folder to split off; it gives an empty asset and no log
    // line.
    EXPECT_FALSE(loader.Load("noslash"));
    EXPECT_THAT(log.Take(), ElementsAre());
}

TEST_F(ResourceLoaderTest, StepwiseLoadsShareOneLoad)
{
    std::vector<float> progress;
    Start("base/sound", "fold", [&](float share) { progress.push_back(share); });
    // No frame has passed since the first start, so this one finds the load under way and waits
    // for it.
    Start("base/sound", "fold");
    Step(0.2f);
    EXPECT_EQ(repository.Loads.size(), 1u);
    ASSERT_EQ(arrived.size(), 2u);
    EXPECT_TRUE(arrived[0]);
    EXPECT_EQ(arrived[0], arrived[1]);
    // The repository reports just 0.5; the closing 1 comes from the loader.
    EXPECT_THAT(progress, ElementsAre(0.5f, 1));
    EXPECT_FALSE(Start("base/sound", "fold")); // from the cache, at once
}

TEST_F(ResourceLoaderTest, WaitingLoadStartsAgainWhenTheFirstIsStopped)
{
    const RoutineHandle first = Start("base/sound", "fold");
    Start("base/sound", "fold");
    repository.StopRoutine(first);
    Step(0.2f);
    // The stopped load was recorded before its first wait, and the waiting one had to load for
    // itself. The stopped caller gets no callback, hence one arrival.
    EXPECT_EQ(repository.Loads.size(), 2u);
    EXPECT_EQ(arrived.size(), 1u);
}

TEST_F(ResourceLoaderTest, ReadsBuiltInResources)
{
    loader.ResourceRepoType = RepositoryType::kResources;
    EXPECT_TRUE(loader.Load("Config", "colours"));
    EXPECT_TRUE(loader.Load("base/sound", "fold"));
    EXPECT_TRUE(loader.Load("base/sound/bgm", "main_bgm"));
    // The beginning of a folder's name must not match the folder.
    EXPECT_FALSE(loader.Load("base/soun", "fold"));
    EXPECT_GT(loader.LoadAll("base/sound").size(), 10u);
    Start("base/sound", "check");
    Step(0.2f);
    ASSERT_EQ(arrived.size(), 1u);
    EXPECT_EQ(arrived[0]->Name(), "check");
}
} // namespace
