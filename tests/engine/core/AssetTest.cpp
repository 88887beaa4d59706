/*
 * Checks the asset library through small bundles written in memory, so the tests bring their own
 * data. The fixture opens one bundle for each test, and the tests then look assets up, let them
 * go, close the bundle or load from it asynchronously. Several of them feed in input that must
 * fail; what they expect then is an empty handle or a missing result, not an exception.
 */
#include "CoreTest.h"
#include "engine/basics/Random.h"
#include "engine/core/TextAsset.h"

namespace {
struct AssetTest : CoreTest {
    AssetTest()
    {
        // One name stands under two extensions, so the kind alone decides between text and
        // template; the unclosed tag makes the third file unreadable as a template.
        app.Assets.OpenBundle(Bundle::FromBytes(Bundle::Write("base/text",
            { { "hello", "txt", "Hello" }, { "hello", "xml", "<object/>" }, { "broken", "xml", "<object" } })));
    }
    Asset<AssetObject> Hello(AssetKind kind = AssetKind::Text) { return app.Assets.Find("base/text/hello", kind); }
};
} // namespace

TEST_F(AssetTest, GoesByNameAndKind)
{
    EXPECT_EQ(AssetCast<TextAsset>(Hello())->Bytes, "Hello");
    EXPECT_EQ(Hello()->Name(), "hello");
    EXPECT_EQ(Hello(AssetKind::Template)->GetKind(), AssetKind::Template);
    EXPECT_FALSE(Hello(AssetKind::Sound));
    EXPECT_FALSE(app.Assets.Find("base/text/nothing", AssetKind::Any));
    // The console switch is static and outlives this test, so it is turned back on right after the
    // lookup that is meant to fail.
    EngineLog::SetConsole(false);
    EXPECT_FALSE(app.Assets.Find("base/text/broken", AssetKind::Template));
    EngineLog::SetConsole(true);
}

TEST_F(AssetTest, LivesWhileSomethingHoldsIt)
{
    const Asset<AssetObject> held = Hello();
    // The returned handle is dropped at once, so this template is loaded but held by nobody.
    Hello(AssetKind::Template);
    EXPECT_EQ(app.Assets.Loaded().size(), 2u);
    app.Assets.UnloadUnused();
    EXPECT_EQ(app.Assets.Loaded().size(), 2u); // after this frame's destructions
    app.StepFrame();
    ASSERT_EQ(app.Assets.Loaded().size(), 1u);
    EXPECT_EQ(app.Assets.Loaded()[0], held);
}

TEST_F(AssetTest, AClosedBundleKeepsOrDestroysWhatItGave)
{
    for (const bool destroy : { false, true }) {
        const Asset<AssetObject> held = Hello();
        app.Assets.CloseBundle("base/text", destroy);
        EXPECT_EQ(bool(held), !destroy);
        EXPECT_FALSE(Hello());
        // Opened again for the second round, whose first lookup would otherwise find nothing.
        app.Assets.OpenBundle(Bundle::FromBytes(Bundle::Write("base/text", { { "hello", "txt", "Hello" } })));
    }
}

TEST_F(AssetTest, ALoadUnderWayCanBeFinishedNow)
{
    const auto loading = app.Assets.LoadFromAsync("base/text", "hello", AssetKind::Text);
    EXPECT_TRUE(loading->FinishNow());
    EXPECT_TRUE(loading->IsDone());
    EXPECT_EQ(loading->Progress(), 1);
    EXPECT_EQ(loading->Result(), Hello());
    const auto nothing = app.Assets.LoadFromAsync("base/text", "nothing", AssetKind::Text);
    EXPECT_TRUE(nothing->IsDone());
    EXPECT_FALSE(nothing->Result());
}

TEST_F(AssetTest, ManyAreReadTogetherAndABrokenOneIsNone)
{
    std::vector<Bundle::File> files;
    for (int i = 0; i < 50; ++i)
        files.push_back({ "t" + std::to_string(i), i == 7 ? "bad" : "txt", std::to_string(i) });
    // File t7 alone goes to this reader, whose exception must cost just its own asset: 50 files
    // give 49 results.
    app.Assets.AddReader("bad", AssetKind::Text,
        [](const FileBytes&, const std::string&) -> AssetLibrary::Finish { throw std::runtime_error("planned"); });
    app.Assets.OpenBundle(Bundle::FromBytes(Bundle::Write("many", files)));
    EngineLog::SetConsole(false);
    const auto loading = app.Assets.LoadAllFromAsync("many", AssetKind::Text);
    app.Step(App::kFrame); // the frame comes when all of it has arrived
    EXPECT_TRUE(loading->IsDone());
    EngineLog::SetConsole(true);
    EXPECT_EQ(loading->Results().size(), 49u);
    app.Assets.LoadAllFromAsync("many"); // not waited for
}

TEST_F(AssetTest, ADamagedBundleGivesNoneOrWholeFiles)
{
    const std::string whole = Bundle::Write("damaged", { { "a", "txt", "one" }, { "folder/b", "txt", "two" } });
    Random random(1);
    int opened = 0;
    for (int i = 0; i < 5000; ++i) {
        // Odd rounds cut the bundle at a random length, from nothing to whole; even rounds throw
        // that away and overwrite one byte instead. The fixed seed repeats the same damage in each
        // run.
        std::string bytes = whole.substr(0, size_t(random.Range(0, int(whole.size()) + 1)));
        if (i % 2 == 0) {
            bytes = whole;
            bytes[size_t(random.Range(0, int(whole.size())))] = char(random.Range(0, 256));
        }
        const auto bundle = Bundle::FromBytes(bytes);
        if (!bundle)
            continue;
        ++opened;
        for (const Bundle::Entry& entry : bundle->Entries())
            EXPECT_EQ(bundle->Read(entry).Size(), entry.Size);
    }
    EXPECT_GT(opened, 0);
}

TEST_F(AssetTest, AFileThatTakesInItselfIsAnError)
{
    // The two files take in each other, so a loader that merely followed them would go on without
    // end.
    app.Assets.AddBuiltIn(Bundle::FromBytes(
        Bundle::Write("", { { "a", "xml", "<object from='b'/>" }, { "b", "xml", "<object from='a'/>" } })));
    EngineLog::SetConsole(false);
    EXPECT_FALSE(app.Assets.Load("", "a", AssetKind::Template));
    EngineLog::SetConsole(true);
}
