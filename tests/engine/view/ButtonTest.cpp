/*
 * Works a button loaded from markup with a scripted finger and checks what its handlers are told
 * and how its sprite, text and icon look. Press and Release take effect with the next frame, so a
 * StepFrame follows each of them before the result is read. Changes made by code show at once,
 * without a frame.
 */
#include "engine/view/Button.h"

#include "TouchTest.h"
#include "engine/view/Sprite.h"

namespace {
struct Counter : Component {
    void Count() { ++count; }
    void Note(SceneObject& object) { names += object.Name(); }
    int count = 0;
    std::string names;
};

struct ButtonTest : TouchTest {
    // Must stay the first member: the references below are taken from it while the fixture is
    // being built.
    SceneObject& object = Load(R"(
        <object name="play"><Sprite sprite="btn" colour="#80ff80"/><TouchBox/>
          <Button pressed="btn_down" disabled="btn_off" disabledTint="#808080" label="text" icon="icon" disabledText="#7F93A2"/>
          <object name="text"><Widget colour="#102030"/></object>
          <object name="icon"><Widget colour="#405060"/></object>
        </object>)");
    Button& button = *object.GetComponent<Button>();
    Sprite& sprite = *object.GetComponent<Sprite>();
    Counter& counter = object.AddComponent<Counter>();
};
} // namespace

TEST_F(ButtonTest, TellsEachHandlerOnce)
{
    // The second round adds the same pairs of object and method again. They must not count twice,
    // so one tap gives a count of 1 and the name once.
    for (int i = 0; i < 2; ++i) {
        button.AddClick({ &counter, &Counter::Count });
        button.AddClick({ &counter, &Counter::Note });
    }
    finger.Tap(object);
    EXPECT_EQ(counter.count, 1);
    EXPECT_EQ(counter.names, "play");
    finger.Tap(object); // a quick second tap is a second click
    EXPECT_EQ(counter.count, 2);
}

TEST_F(ButtonTest, LooksAsItIs)
{
    const Colour tint = sprite.GetColour(), text = object.FindPart<Widget>("text")->GetColour();
    finger.Press(finger.PlaceOf(object));
    app.StepFrame();
    EXPECT_EQ(sprite.SpriteName(), "btn_down");
    finger.Release();
    app.StepFrame();
    EXPECT_EQ(sprite.SpriteName(), "btn");

    object.SetActive(false); // the look is right at once, also while hidden
    button.SetEnabled(false);
    EXPECT_EQ(sprite.SpriteName(), "btn_off");
    // The disabled tint multiplies the sprite's own colour instead of replacing it; enabling the
    // button must therefore bring back exactly the colour kept at the start.
    EXPECT_EQ(sprite.GetColour(), tint * Colour::Hex(0x808080));
    EXPECT_EQ(object.FindPart<Widget>("text")->GetColour(), Colour::Hex(0x7F93A2));
    EXPECT_EQ(object.FindPart<Widget>("icon")->GetColour(), Colour::Hex(0x7F93A2));
    button.SetEnabled(true);
    EXPECT_EQ(sprite.GetColour(), tint);
    EXPECT_EQ(object.FindPart<Widget>("text")->GetColour(), text);
    EXPECT_EQ(object.FindPart<Widget>("icon")->GetColour(), Colour::Hex(0x405060));

    // Replacing the sprite of the look that is showing now changes the picture at once.
    button.SetSprite(Button::Look::Normal, "auto");
    EXPECT_EQ(sprite.SpriteName(), "auto");
    button.SetLook(Button::Look::Disabled); // apart from the flag
    EXPECT_EQ(sprite.SpriteName(), "btn_off");
    EXPECT_TRUE(button.IsEnabled());
}

TEST_F(ButtonTest, ADisabledOneIsNotClickedButStillReleased)
{
    std::string log;
    button.Pressed.Add([&](SceneObject&) { log += "down "; });
    button.Released.Add([&](SceneObject&) { log += "up "; });
    button.Clicked.Add([&](SceneObject&) { log += "click "; });
    finger.Press(finger.PlaceOf(object));
    app.StepFrame();
    // Disabled while the finger is down: the release is still told, so whatever began with the
    // press can end, but no click follows.
    button.SetEnabled(false);
    finger.Release();
    app.StepFrame();
    EXPECT_EQ(log, "down up ");
    // Disabled from the start, a tap adds nothing at all, not even a press.
    finger.Tap(object);
    EXPECT_EQ(log, "down up ");
}
