/*
 * Plays short clips on a bare object and reads the pose from its scale and position after stepping
 * the app by known times. Clips come from inline markup and are added to the player under a name,
 * which later calls use to play, show or time them.
 */
#include "engine/view/ClipPlayer.h"

#include "tests/engine/core/CoreTest.h"

namespace {
class ClipPlayerTest : public CoreTest {
protected:
    static Asset<MotionClip> Clip(std::string_view inside)
    {
        return MotionClip::Read("<clip>" + std::string(inside) + "</clip>", "test.clip.xml");
    }
    SceneObject& button = SceneObject::Create("button");
    ClipPlayer& player = button.AddComponent<ClipPlayer>();
    float Size() const { return button.LocalScale().X; }
};
// Shrinks from 1 to 0.5 in half a second, evenly: after 0.2 s the size is 1 - 0.5 * 0.4 = 0.8.
constexpr const char* kDown = R"(<scale time="0" to="1 1 1"/><scale time="0.5" to="0.5 0.5 1"/>)";
} // namespace

TEST_F(ClipPlayerTest, RunsToItsEndAndBackFromThere)
{
    player.Add("down", Clip(kDown));
    player.Play("down");
    app.Step(0.2);
    EXPECT_NEAR(Size(), 0.8f, 1e-3f);
    app.Step(1);
    EXPECT_EQ(Size(), 0.5f);
    EXPECT_GE(player.CurrentShare(), 1);

    // Played backwards, the clip has to start from its end, so the time is put there first. 0.2 s
    // back from there the size is 0.7.
    player.SetTime("down", player.Length("down"));
    player.SetSpeed("down", -1);
    player.Play("down");
    app.Step(0.2);
    EXPECT_NEAR(Size(), 0.7f, 1e-3f);
    app.Step(1);
    EXPECT_EQ(Size(), 1);
}

TEST_F(ClipPlayerTest, ShowsAPoseWithoutPlaying)
{
    player.Add("down", Clip(kDown));
    player.Show("down", 0.25f);
    app.Step(1);
    EXPECT_EQ(Size(), 0.75f);
}

TEST_F(ClipPlayerTest, AStateCountsAtOnceAndBeginsAnew)
{
    player.Add("open", Clip(kDown));
    player.Add("opened", Clip(R"(<position time="0" to="3 4"/>)"));
    // The second round shows that a state which has already run to its end starts again from 0,
    // and that its name and share are right before any frame has passed.
    for (int i = 0; i < 2; ++i) {
        player.PlayState("open");
        EXPECT_EQ(player.Current(), "open");
        EXPECT_EQ(player.CurrentShare(), 0);
        app.Step(0.6);
        EXPECT_GE(player.CurrentShare(), 1);
        player.PlayState("opened");
        EXPECT_EQ(player.Current(), "opened");
        app.StepFrame();
        EXPECT_EQ(button.LocalPosition(), Vector3(3, 4));
    }
    // An unknown state must do no harm; the test only needs to get through the frame.
    player.PlayState("unknown");
    app.StepFrame();
}

TEST_F(ClipPlayerTest, TheFirstPictureShowsItsBeginning)
{
    player.Add("open", Clip(R"(<scale time="0" to="0.5 0.5 1"/><scale time="1" to="1 1 1"/>)"));
    button.SetActive(false);
    app.StepFrame();
    // Starts at 0, so the test also fails if nothing is drawn.
    float drawn = 0;
    app.OnDraw.Add(Delegate<>([&] { drawn = Size(); }));
    // Too late for this frame's animation step: PlayState itself must set the first pose, or the
    // frame would be drawn with the size from before.
    app.OnAnimate.Add(Delegate<>([&] { // when this frame's clips have moved
        button.SetActive(true);
        player.PlayState("open");
    }));
    app.StepFrame();
    EXPECT_EQ(drawn, 0.5f);
}

TEST_F(ClipPlayerTest, ABrokenClipIsAnErrorWithItsPlace)
{
    // In turn: a time that is no number, a colour key with nothing but a time, an unclosed tag,
    // and keys that go back in time. Each must fail on reading, with the file's name at the front
    // of the message.
    const char* const broken[] = { R"(<scale time="x"/>)", R"(<colour time="0"/>)", "<scale",
        R"(<scale time="1" to="1 1"/><scale time="0" to="1 1"/>)" };
    for (const char* inside : broken) {
        try {
            Clip(inside);
            ADD_FAILURE() << inside << " was read";
        } catch (const std::runtime_error& error) {
            EXPECT_TRUE(std::string_view(error.what()).starts_with("test.clip.xml:")) << error.what();
        }
    }
}
