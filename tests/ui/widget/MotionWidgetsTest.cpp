/*
 * Checks widgets that change with time: counting amounts, shakes, a tweened value, a light that
 * appears at random and sprite animations. Each test sets up an object, lets a known time pass and
 * compares what is shown on the way and at the end. The counters run on the fixture's timer, and
 * the sprite tests count ended runs in their own fixture. Time passes in frames, so values on the
 * way are compared with a margin.
 */
#include "base/time/TimerOldFactory.h"
#include "engine/view/Sprite.h"
#include "engine/view/Tweens.h"
#include "tests/GameTest.h"
#include "ui/widget/IncreasingNumber.h"
#include "ui/widget/TweenAlphaLoopEffectAtRate.h"
#include "ui/widget/TweenValue.h"
#include "ui/widget/UIPlayShakeDimension.h"
#include "ui/widget/UISpriteAnimation.h"
#include "ui/widget/UISpriteAnimationEx.h"

using testing::ElementsAre;

namespace {
class MotionWidgetsTest : public GameTest {
protected:
    // Has to stand before timer: members are initialized in the order of their declaration, and
    // the timer is made on this object.
    SceneObject& object = SceneObject::Create("object");
    TimerOld* timer = TimerOldFactory::CreateTimer(object, TimeFuncType::EngineTime);
};

TEST_F(MotionWidgetsTest, AmountsCountUpToTheirValue)
{
    IncreasingUlong stack(timer);
    stack.SetDesireElapsedTime(1);
    stack.Set(1000);
    EXPECT_FALSE(stack.IsIncreasing());
    // Half of the set second brings half of the way, 1000 + 500 = 1500. The margin of 30 is 3 % of
    // the way.
    stack.IncreasingSet(2000);
    Step(0.5f);
    EXPECT_NEAR(double(stack.currNumber()), 1500, 30);

    // A new value goes on from what is shown.
    const uint64_t shown = stack.currNumber();
    // This number needs more digits than a float can hold, so the end must be the value that was
    // set, not one rounded on the way.
    stack.IncreasingSet(9'000'000'000'000'000'000u);
    EXPECT_EQ(stack.currNumber(), shown);
    Step(1.1f);
    EXPECT_EQ(stack.currNumber(), 9'000'000'000'000'000'000u);
    EXPECT_FALSE(timer->IsRunning());

    // Downward it waits and then jumps.
    stack.IncreasingSet(5);
    Step(0.9f);
    EXPECT_EQ(stack.currNumber(), 9'000'000'000'000'000'000u);
    Step(0.2f);
    EXPECT_EQ(stack.currNumber(), 5u);

    // Without a timer nothing can count, so a call must not leave the number waiting for an end
    // that never comes.
    IncreasingUlong without(nullptr);
    without.IncreasingSet(7);
    EXPECT_FALSE(without.IsIncreasing());
}

TEST_F(MotionWidgetsTest, SignedNumbersCountBothWays)
{
    IncreasingInt number(timer);
    IncreasingUint large(timer);
    number.SetDesireElapsedTime(1);
    // The way from INT32_MAX to INT32_MIN is 2^32 - 1 long, more than an int32_t holds. Half of it
    // ends near 0, and the margin of 1.3e8 is about 3 % of it.
    number.Set(INT32_MAX);
    large.Set(INT64_MAX);
    number.IncreasingSet(INT32_MIN);
    large.IncreasingSet(INT64_MAX - 1000);
    Step(0.5f);
    EXPECT_NEAR(double(number.currNumber()), 0, 1.3e8);
    // The subtraction comes before the conversion, because doubles just below 2^63 are 1024 apart
    // and a difference of 500 would be lost.
    EXPECT_NEAR(double(INT64_MAX - large.currNumber()), 500, 30);
}

TEST_F(MotionWidgetsTest, AShakeGoesFirstWhereItsWidthPointsAndEndsAtRest)
{
    SceneObject& card = Make(R"(<object at="10 20"><UIPlayShakePos shakeWidth="-4 0" duration="0.5"
        curve="0 1, 1 1" ignoresTimeScale="false"/></object>)");
    auto& shake = *card.GetComponent<UIPlayShakePos>();
    int ended = 0;
    shake.onFinished.Add(Callback([&ended] { ++ended; }));
    shake.Play();
    app.StepFrame();
    // The width is -4 in X, so the first swing goes left of the resting place at 10. In Y it is 0,
    // so Y has to stay at 20 throughout.
    EXPECT_LT(card.LocalPosition().X, 10);
    float least = 10, most = 10;
    for (int i = 0; i < 8; ++i) {
        app.StepFrame();
        EXPECT_EQ(card.LocalPosition().Y, 20);
        least = std::min(least, card.LocalPosition().X);
        most = std::max(most, card.LocalPosition().X);
    }
    EXPECT_LT(least, 10);
    EXPECT_GT(most, 9); // it has turned round
    shake.Play(); // from rest again, not from where it was thrown
    Step(0.6f);
    EXPECT_EQ(card.LocalPosition(), Vector3(10, 20));
    // Play was called twice, but the first run was cut short by the second and doesn't count as
    // ended.
    EXPECT_EQ(ended, 1);
}

TEST_F(MotionWidgetsTest, ATapShakesTheScale)
{
    SceneObject& card = Make(R"(<object><UIPlayShakeDimension on="pressDown" duration="0.2"/></object>)");
    // The press is handed straight to each receiver on the card instead of coming from the
    // scripted finger, so the card needs no place on a screen.
    for (TouchReceiver* receiver : card.GetComponents<TouchReceiver>())
        receiver->OnPress(true);
    app.StepFrame();
    app.StepFrame();
    EXPECT_NE(card.LocalScale(), Vector3::One());
    Step(0.3f);
    EXPECT_EQ(card.LocalScale(), Vector3::One());
}

TEST_F(MotionWidgetsTest, ANumberOnItsWay)
{
    // With a duration of 0 the value is there at once, without a frame.
    TweenValue::Begin(object, 0, 8);
    const TweenValue& tween = *object.GetComponent<TweenValue>();
    EXPECT_EQ(tween.Value(), 8);
    // Goes on from the 8 reached before, so half a second leads to 8 + 10 / 2 = 13. The reference
    // taken above must show this run too, which means that Begin uses the same component again.
    TweenValue::Begin(object, 1, 18);
    Step(0.5f);
    EXPECT_NEAR(tween.Value(), 13, 0.6f);
    Step(0.6f);
    EXPECT_EQ(tween.Value(), 18);
}

TEST_F(MotionWidgetsTest, ALightAppearsNowAndThen)
{
    const auto playsIn = [this](const char* percent) {
        SceneObject& light = Make(std::string(R"(<object><Sprite/><TweenAlpha from="0" to="1" duration="0.1"/>
            <TweenAlphaLoopEffectAtRate checkIntervalRange="0.2 0.3" appearPercentRange=")")
            + percent + R"("/></object>)");
        int plays = 0;
        light.GetComponent<TweenAlpha>()->OnFinished.Add(Callback([&plays] { ++plays; }));
        Step(3);
        // The callback writes to the local plays, so the light has to go together with this run.
        light.Destroy();
        return plays;
    };
    EXPECT_EQ(playsIn("0 0"), 0);
    // Checks lie at most 0.3 s apart, which makes about 10 in 3 s. At 100 percent each one starts
    // a play, and 8 leaves room for time lost to whole frames.
    EXPECT_GE(playsIn("100 100"), 8);
}

class SpriteAnimationTest : public GameTest {
protected:
    // The digits "t_0" to "t_9", ten in a second.
    UISpriteAnimation& MakeDigits()
    {
        SceneObject& object = Make(R"(<object><Sprite atlas="base/texture/ui/atlas_digits"/>
            <UISpriteAnimation namePrefix="t_" framesPerSecond="10"/></object>)");
        auto& animation = *object.GetComponent<UISpriteAnimation>();
        animation.onFinished.Add(Callback([this] { ++finished; }));
        animation.ResetToBeginning();
        return animation;
    }
    static const std::string& Shown(const Component& animation)
    {
        return animation.Object().GetComponent<Sprite>()->SpriteName();
    }
    // Grows with each run that comes to its end, for the animation made by MakeDigits as well as
    // for one a test hooks up itself.
    int finished = 0;
};

TEST_F(SpriteAnimationTest, PlaysNamesInOrder)
{
    UISpriteAnimation& digits = MakeDigits();
    ASSERT_EQ(digits.frames(), 10);
    EXPECT_EQ(Shown(digits), "t_0");
    app.StepFrame(0.1); // not above its time yet
    EXPECT_EQ(Shown(digits), "t_0");
    app.StepFrame(0.01);
    EXPECT_EQ(Shown(digits), "t_1");
    // Together 0.67 s have passed since the beginning, which is six full pictures of 0.1 s.
    Step(0.56f);
    EXPECT_EQ(Shown(digits), "t_6");
    digits.PlayReverse();
    // Seven pictures back from 6: 5, 4, 3, 2, 1, 0 and round to 9.
    Step(0.75f);
    EXPECT_EQ(Shown(digits), "t_9");

    digits.loop = false;
    digits.ResetToBeginning();
    digits.Play();
    Step(2);
    EXPECT_EQ(Shown(digits), "t_9"); // the end stays
    EXPECT_FALSE(digits.isPlaying());
    // Only the run without a loop has ended. Passing from 0 round to 9 before didn't count.
    EXPECT_EQ(finished, 1);
    // At its end Play starts from the first picture again, so 0.15 s later the second is shown.
    digits.Play();
    Step(0.15f);
    EXPECT_EQ(Shown(digits), "t_1");

    digits.SetNamePrefix("t_3"); // one picture stands still
    digits.ResetToBeginning();
    Step(1);
    EXPECT_EQ(Shown(digits), "t_3");
}

TEST_F(SpriteAnimationTest, PlaysAListWithTimesOfItsOwn)
{
    SceneObject& object = Make(R"(<object><Sprite/><UISpriteAnimationEx canSkipFrame="true">
        <frameData atlas="base/texture/ui/atlas_digits" spriteName="1" size="12.7 20" elapsedTime="0.2"/>
        <frameData atlas="base/texture/ui/atlas_digits" spriteName="2" size="30 20" pivot="Left" offset="3 4" elapsedTime="0.4"/>
        <frameData atlas="base/texture/ui/atlas_digits" spriteName="3" size="10 20" elapsedTime="0.2"/>
        </UISpriteAnimationEx></object>)");
    auto& animation = *object.GetComponent<UISpriteAnimationEx>();
    const Sprite& sprite = *animation.sprite();
    animation.onFinished.Add(Callback([this] { ++finished; }));
    EXPECT_EQ(Shown(animation), "1");
    // Sizes are cut to whole units: 12.7 becomes 12.
    EXPECT_EQ(sprite.Width(), 12);
    // The first picture lasts 0.2 s and the second until 0.6 s, so 0.3 s lies within the second,
    // whose pivot and offset must have been taken over.
    Step(0.3f);
    EXPECT_EQ(Shown(animation), "2");
    EXPECT_EQ(sprite.GetPivot(), Pivot::Left);
    EXPECT_EQ(sprite.Offset(), (Vector2 { 3, 4 }));
    // The whole list lasts 0.8 s. However far a step goes beyond that, the last picture stays, and
    // the end is told once.
    app.StepFrame(10); // a long hitch
    EXPECT_EQ(Shown(animation), "3");
    app.StepFrame(10);
    EXPECT_EQ(finished, 1);
    animation.PlayForward(); // from its end it begins anew
    EXPECT_EQ(Shown(animation), "1");
    animation.PlayReverse();
    EXPECT_EQ(Shown(animation), "1");

    // Frames without a time end no frame of the game.
    auto frames = animation.frameData();
    for (auto& frame : frames)
        frame.elapsedTime = 0;
    animation.SetFrameData(frames);
    animation.loop = true;
    app.StepFrame();
    // An empty list has no picture to show, and neither Play nor a frame may reach for one.
    animation.SetFrameData({});
    animation.Play();
    app.StepFrame();
}
} // namespace
