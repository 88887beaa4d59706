/*
 * Plays a small particle effect through the app's steps and checks when it starts and ends, on its
 * own, by Stop and without pictures.
 */
#include "engine/view/Particles.h"

#include "engine/view/Types.h"
#include "tests/engine/core/CoreTest.h"

TEST_F(CoreTest, ParticlesShowNothingUntilPlayedAndEndByThemselves)
{
    RegisterView(app.ComponentTypes);
    app.Assets.AddBuiltIn(Bundle::FromBytes(Bundle::Write("test",
        { { "atlas", "xml", "<object><Atlas><sprite name='star' width='4' height='4'/></Atlas></object>" },
            { "stars", "xml",
                "<object><Particles atlas='atlas' over='0.2' life='0.4 0.6'><sprites>star</sprites></Particles>"
                "<object active='false'><Particles/></object></object>" } })));
    const auto file = AssetCast<ObjectTemplate>(app.Assets.Load("", "stars", AssetKind::Template));
    ASSERT_TRUE(file);
    // The flag lets the search find the Particles on the inactive child too, hence two.
    const std::vector<Particles*> found = file->Instantiate().GetComponentsBelow<Particles>(true);
    ASSERT_EQ(found.size(), 2u);

    Particles& stars = *found[0];
    app.Step(1);
    EXPECT_FALSE(stars.IsPlaying());
    stars.Play();
    app.Step(0.4);
    EXPECT_TRUE(stars.IsPlaying());
    stars.Stop();
    EXPECT_FALSE(stars.IsPlaying());
    stars.Play();
    // Longest life 0.6 plus 0.2 makes 0.8, so one second outlasts the effect.
    app.Step(1);
    EXPECT_FALSE(stars.IsPlaying());
    const uint64_t changes = App::Changes();
    // An effect that has ended must not go on counting changes.
    app.Step(1);
    EXPECT_EQ(App::Changes(), changes);

    found[1]->Play(); // without pictures
    EXPECT_FALSE(found[1]->IsPlaying());
}
