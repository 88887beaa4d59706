/*
 * Plays tweens on an app whose time moves only when a test steps it, and compares positions,
 * alphas, widths and finish counts with values worked out by hand. Most tests use the fixture's
 * slide, which moves its card 100 units in one second, so a position reads as hundredths of a
 * second played. Tweens made by Slide start out disabled and share one finish counter. The later
 * tests look at what is drawn in a frame and at a trigger that plays several tweens as one.
 */
#include "engine/view/Panel.h"
#include "engine/view/TweenTrigger.h"
#include "engine/view/Tweens.h"
#include "engine/view/Types.h"
#include "engine/view/Widget.h"
#include "tests/engine/core/CoreTest.h"

namespace {
class TweenTest : public CoreTest {
protected:
    // From 0 to 100 in a second, parked at its start.
    TweenPosition& Slide(SceneObject& object)
    {
        auto& tween = object.AddComponent<TweenPosition>();
        tween.SetEnabled(false);
        tween.To = { 100, 0 };
        // Each tween made here raises the same counter, so a test that plays several of them has
        // to reset it in between.
        tween.OnFinished.Add(Callback([this] { ++finished; }));
        return tween;
    }
    // The order of these members matters: slide's initializer already needs card.
    SceneObject& card = SceneObject::Create("card");
    TweenPosition& slide = Slide(card);
    float X() const { return card.LocalPosition().X; }
    int finished = 0;
};
} // namespace

TEST_F(TweenTest, PlaysBeginAndEndWhereTheyShould)
{
    struct Case {
        const char* What;
        std::function<void(TweenPosition&)> Do;
        double Seconds;
        float X;
        int Finished;
    };
    // At 100 units a second, PingPong after 1.2 s has reached 100 and come back 20, which gives
    // 80. Loop after 2.2 s is 0.2 s into its third round, which gives 20. Neither counts as
    // finished. With a delay of 1 s, 1.4 s leave 0.4 s of movement, which gives 40.
    const Case cases[] = {
        { "on the way", [](auto& t) { t.PlayForward(); }, 0.4, 40, 0 },
        { "the whole way", [](auto& t) { t.PlayForward(); }, 1, 100, 1 },
        { "toward an end already reached", [](auto& t) { t.PlayReverse(); }, App::kFrame, 0, 1 },
        { "without a duration", [](auto& t) { t.Duration = 0, t.PlayForward(); }, App::kFrame, 100, 1 },
        { "back from the end", [](auto& t) { t.SetToEnd(), t.PlayReverse(); }, 0.2, 80, 0 },
        { "during the delay", [](auto& t) { t.Delay = 1, t.PlayForward(); }, 0.8, 0, 0 },
        { "after the delay", [](auto& t) { t.Delay = 1, t.PlayForward(); }, 1.4, 40, 0 },
        { "parked", [](auto& t) { t.PlayForward(), t.SetEnabled(false); }, 1, 0, 0 },
        { "set to the end", [](auto& t) { t.SetToEnd(); }, 1, 100, 0 },
        { "again and again", [](auto& t) { t.Style = TweenStyle::Loop, t.PlayForward(); }, 2.2, 20, 0 },
        { "to and fro", [](auto& t) { t.Style = TweenStyle::PingPong, t.PlayForward(); }, 1.2, 80, 0 },
        { "completed in the delay", [](auto& t) { t.Delay = 9, t.PlayForward(), t.Complete(); }, 0, 100, 1 },
        { "completed on the way back", [](auto& t) { t.SetToEnd(), t.PlayReverse(), t.Complete(); }, 0, 0, 1 },
        { "completed while parked", [](auto& t) { t.Complete(); }, 0, 0, 0 },
        { "completed without an end", [](auto& t) { t.Style = TweenStyle::Loop, t.PlayForward(), t.Complete(); }, 0.2,
            20, 0 },
    };
    for (const Case& one : cases) {
        SCOPED_TRACE(one.What);
        finished = 0;
        TweenPosition& tween = Slide(SceneObject::Create("one"));
        one.Do(tween);
        app.Step(one.Seconds);
        EXPECT_NEAR(tween.Value().X, one.X, 0.01f);
        EXPECT_EQ(finished, one.Finished);
        // A tween left alive would go on raising the shared counter. The one stopped 0.8 s into
        // its delay has 1.2 s to go and would finish within the 1.4 s of the next case.
        tween.Object().Destroy();
    }
}

TEST_F(TweenTest, IsDisabledAtItsExactEndWhenTheCallbacksRun)
{
    // Neither 0.1 nor 0.7 is exact as a float, so a blend of the two can miss the end by a
    // rounding step. The comparison below allows no tolerance.
    slide.From = { 0.1f, 0 };
    slide.To = { 0.7f, 0 };
    bool wasEnabled = true;
    float at = 0;
    slide.OnFinished.Add(Callback([&] {
        wasEnabled = slide.IsEnabled();
        at = X();
        // The fixture's callback was added first and has already counted when this one runs. It
        // therefore sees 1, 2 and 3 and restarts the tween twice from within its own finish, which
        // makes three plays.
        if (finished < 3)
            slide.Rewind(), slide.PlayForward();
    }));
    slide.PlayForward();
    app.Step(10);
    EXPECT_FALSE(wasEnabled);
    EXPECT_EQ(at, 0.7f);
    EXPECT_EQ(finished, 3);
}

TEST_F(TweenTest, RewindsToItsStartAfterAReversePlay)
{
    slide.SetToEnd();
    slide.PlayReverse();
    app.Step(0.5);
    // Rewind goes to From even after a reverse play, not to the end from which that play set out.
    slide.Rewind();
    EXPECT_EQ(X(), 0);
    slide.PlayForward();
    app.Step(0.2);
    EXPECT_NEAR(X(), 20, 0.01f);
}

TEST_F(TweenTest, StandsStillWhileHidden)
{
    slide.PlayForward();
    app.Step(0.4);
    // The 5 s spent hidden do not count: the tween is still at 40 afterwards and needs 0.2 s more
    // to reach 60.
    card.SetActive(false);
    app.Step(5);
    card.SetActive(true);
    EXPECT_NEAR(X(), 40, 0.01f);
    app.Step(0.2);
    EXPECT_NEAR(X(), 60, 0.01f);
}

TEST_F(TweenTest, IsAimedAnewOnTheWay)
{
    slide.PlayForward();
    app.Step(0.8);
    slide.From = slide.Value();
    slide.To = { 0, 50 };
    // At 0.8 of the way this leaves a duration of 0.2 s, so the new path ends when the old one
    // would have. Factor has to be read before Rewind puts the tween back to its start.
    slide.Duration *= 1 - slide.Factor();
    slide.Rewind();
    slide.PlayForward();
    EXPECT_NEAR(X(), 80, 0.01f);
    app.Step(0.2);
    EXPECT_EQ(card.LocalPosition(), Vector3(0, 50));
    EXPECT_EQ(finished, 1);
}

TEST_F(TweenTest, ANewDurationKeepsTheFactor)
{
    slide.PlayForward();
    app.Step(0.4);
    // Progress is kept as a share of the duration, not as seconds. The factor is 0.4 here, and one
    // second out of ten adds 0.1, which gives 50.
    slide.Duration = 10;
    app.Step(1);
    EXPECT_NEAR(X(), 50, 0.01f);
}

TEST_F(TweenTest, GoesOnAfterALongPauseInsteadOfBeingOver)
{
    slide.IgnoresTimeScale = true;
    slide.PlayForward();
    app.StepFrame();
    // A single frame of 60 s is sixty times the duration, yet it may carry the tween less than
    // halfway.
    app.StepFrame(60);
    EXPECT_LT(X(), 50);
}

TEST_F(TweenTest, OnlyTheOneThatIgnoresTheTimeScaleRunsWhileTimeStands)
{
    auto& other = SceneObject::Create("other");
    auto& free = Slide(other);
    free.IgnoresTimeScale = true;
    slide.PlayForward();
    free.PlayForward();
    Clock::SetTimeScale(0);
    app.Step(0.4);
    // The scale is set through a static call and is not a part of the fixture, so the test puts it
    // back itself.
    Clock::SetTimeScale(1);
    EXPECT_EQ(X(), 0);
    EXPECT_NEAR(other.LocalPosition().X, 40, 0.01f);
}

TEST_F(TweenTest, RotationsTakeTheShortWay)
{
    // This tween is enabled from the start and needs no PlayForward. From 10 to 350 the short way
    // is 20 degrees backwards, and 0.4 of that leads to 2. With CountsDegrees it covers all 340
    // degrees, and 0.4 of them lead to 146.
    auto& turn = card.AddComponent<TweenRotation>();
    turn.From = { 0, 0, 10 };
    turn.To = { 0, 0, 350 };
    app.Step(0.4);
    EXPECT_NEAR(turn.Value().Z, 2, 0.1f);
    turn.CountsDegrees = true;
    turn.Rewind();
    app.Step(0.4);
    EXPECT_NEAR(turn.Value().Z, 146, 0.1f);
}

TEST_F(TweenTest, BeginsFromThePresentValue)
{
    slide.SetToEnd();
    // Begin reuses the tween of that type already on the object, so the one it returns is slide
    // itself. It now runs from 100 to 200 and stands at 140 after 0.4 s.
    auto& begun = Tween::Begin<TweenPosition>(card, 1);
    EXPECT_EQ(&begun, &slide);
    begun.From = begun.Value();
    begun.To = { 200, 0 };
    app.Step(0.4);
    EXPECT_NEAR(X(), 140, 0.01f);

    // A duration of zero puts the card at the end within the call, with no frame in between, and
    // leaves the tween disabled.
    Tween::Begin<TweenPosition>(card, 0);
    EXPECT_EQ(X(), 200);
    EXPECT_FALSE(slide.IsEnabled());
}

TEST_F(TweenTest, RunsBelowADisabledPanel)
{
    SceneObject& table = SceneObject::Create("table");
    table.AddComponent<Panel>().SetEnabled(false);
    card.SetParent(&table);
    slide.PlayForward();
    app.Step(1);
    EXPECT_EQ(X(), 100);
}

TEST_F(TweenTest, ObjectFilesSetAndBindTweens)
{
    RegisterView(app.ComponentTypes);
    SceneObject& toast = Load(R"(<object>
        <Widget width="200" height="50"/>
        <TweenAlpha from="0" to="0.5" duration="0.2" curve="0 0, 0.5 1, 1 1" onFinished=".:TweenWidth.PlayForward"/>
        <TweenWidth from="200" to="100" enabled="false"/>
    </object>)");
    // Half of the 0.2 s has passed, where the curve is already at 1, so alpha is near its full
    // 0.5.
    app.Step(0.1);
    EXPECT_NEAR(toast.GetComponent<Widget>()->Alpha(), 0.5f, 0.1f);
    // The remaining 0.1 s of the alpha tween comes first. Its finish then starts the disabled
    // width tween through the binding in the XML, and that one needs most of the time left.
    app.Step(1.2);
    EXPECT_EQ(toast.GetComponent<Widget>()->Width(), 100);
}

TEST_F(TweenTest, ABreathMayTakeSteps)
{
    RegisterView(app.ComponentTypes);
    const SceneObject& light = Load(R"(<object><Widget/><TweenAlpha from="0" to="1" steps="4"/></object>)");
    std::set<float> seen;
    for (int frame = 0; frame < 60; ++frame) {
        app.StepFrame();
        seen.insert(light.GetComponent<Widget>()->Alpha());
    }
    // Four steps give five values, as both ends are included. Quarters are exact in a float, so
    // the set can be compared without a tolerance.
    EXPECT_EQ(seen, (std::set { 0.0f, 0.25f, 0.5f, 0.75f, 1.0f }));
}

TEST_F(TweenTest, TheFirstPictureShowsTheStart)
{
    // Neither the start nor the card's 50, so a frame without a drawing fails the test as well.
    float drawn = -1;
    app.OnDraw.Add(Delegate<>([&] { drawn = X(); }));
    card.SetLocalPosition({ 50, 0 });
    // Switched on and off before the frame, so the enabling in OnAnimate is not the tween's first.
    slide.SetEnabled(true);
    slide.SetEnabled(false);
    app.OnAnimate.Add(Delegate<>([&] { slide.SetEnabled(true); })); // when this frame's tweens have moved
    app.StepFrame();
    EXPECT_EQ(drawn, 0);
}

TEST_F(TweenTest, WhatAnotherTweenShowsBeginsAtItsStart)
{
    SceneObject& next = SceneObject::Create("next");
    next.SetLocalPosition({ 50, 0 });
    next.SetActive(false);
    next.AddComponent<TweenPosition>();
    float drawn = -1;
    // While next is hidden it stays at 50 and that is what gets recorded. A 0 shows that its tween
    // had set the start by the last picture drawn.
    app.OnDraw.Add(Delegate<>([&] { drawn = next.LocalPosition().X; }));
    slide.OnFinished.Add(Callback([&] { next.SetActive(true); }));
    slide.PlayForward();
    app.StepUntil([&] { return next.IsActive(); });
    EXPECT_EQ(drawn, 0);
}

TEST_F(TweenTest, ATriggerFinishesOnceWithItsLastTween)
{
    SceneObject& light = SceneObject::Create("light", &card);
    // The child carries a two-second tween in group 0 and another in group 1. Group 0 with
    // children therefore lasts 2 s and holds two tweens, while the group 1 tween belongs to none
    // of the cases.
    Slide(light).Duration = 2;
    Slide(light).Group = 1;
    auto& trigger = card.AddComponent<TweenTrigger>();
    int ended = 0;
    trigger.OnFinished.Add(Callback([&] { ++ended; }));

    struct Case {
        const char* What;
        bool WithChildren;
        int Group;
        double Seconds;
        size_t Tweens;
    };
    const Case cases[] = { { "own", false, 0, 1, 1 }, { "with children", true, 0, 2, 2 },
        { "none", false, 7, App::kFrame, 0 } };
    for (const Case& one : cases) {
        for (const bool forward : { true, false }) {
            SCOPED_TRACE(one.What);
            ended = 0;
            trigger.WithChildren = one.WithChildren;
            trigger.Group = one.Group;
            trigger.Play(forward);
            EXPECT_EQ(trigger.Tweens().size(), one.Tweens);
            // Stops one frame short of the end and then goes one frame past it, so an early finish
            // and a doubled one both show. Without any tweens the first step is zero long: the
            // finish comes with a frame, not from within Play.
            app.Step(one.Seconds - App::kFrame);
            EXPECT_EQ(ended, 0);
            app.Step(2 * App::kFrame);
            EXPECT_EQ(ended, 1);
        }
    }
}
