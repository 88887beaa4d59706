/*
 * Types, composes and taps on text fields and checks the value, the label's text, the caret and
 * the screen's keyboard. LoadField() builds a screen with the field under test in the middle, a
 * second field above and a button below, so that a test can move the focus; it has to run first,
 * as it sets the pointers that the rest use. Typed text goes into the value, while a word under
 * composition shows only in the label until it is handed in or the field is left.
 */
#include "engine/view/TextField.h"

#include <SDL.h>
#include <fstream>
#include <sstream>

#include "TouchTest.h"
#include "engine/view/Button.h"
#include "engine/view/Font.h"
#include "engine/view/Label.h"

namespace {
struct TextFieldTest : TouchTest {
    SceneObject* object = nullptr;
    TextField* field = nullptr;
    Label* label = nullptr;

    void LoadField(const std::string& settings = {})
    {
        // The readers come before the font that needs them, and the font before the labels.
        Font::AddReaders(app.Assets);
        // The content names the system's font file, which the packer takes in.
        std::string path;
        // The path is relative, so the tests have to run from the directory that holds `content`.
        std::getline(std::ifstream("content/builtin/Font/Lato-Bold.ttf.from"), path);
        std::ostringstream font;
        font << std::ifstream(path).rdbuf();
        app.Assets.AddBuiltIn(Bundle::FromBytes(Bundle::Write("", { { "Font/Lato-Bold", "ttf", font.str() } })));
        object = Load(
            "<object><object name='input'><Label width='200' height='40' align='left' overflow='clip' size='20'/>"
            "<TouchBox/><TextField hint='hint' caret='caret' "
            + settings
            + "/><object name='hint'/><object name='caret'><Widget width='2'/></object></object>"
              "<object name='next' at='0 100'><Label width='200' height='40' "
              "size='20'/><TouchBox/><TextField/></object>"
              "<object name='send' at='0 -100'><Widget width='80' height='40'/><TouchBox/><Button/></object></object>")
                     .Find("input");
        field = object->GetComponent<TextField>();
        label = object->GetComponent<Label>();
    }
    // Counted from the field's middle: the label is 200 wide, so its left edge is at -100, and a
    // caret 2 wide reaches the right edge at 98.
    float CaretX() const { return object->FindPart("caret")->LocalPosition().X; }
};
} // namespace

TEST_F(TextFieldTest, TakesKeysAndTypedTextWhileItHasTheFocus)
{
    LoadField();
    finger.Type("lost");
    EXPECT_EQ(field->Value(), "");
    EXPECT_TRUE(object->FindPart("hint")->IsActive());
    EXPECT_FALSE(object->FindPart("caret")->IsActive());

    finger.Tap(*object);
    EXPECT_TRUE(field->HasFocus());
    struct Case {
        const char* What;
        std::function<void()> Do;
        const char* Value;
    };
    // Only makes the action, which runs later in the loop. The code and the count are captured by
    // value, because these parameters are gone by then.
    const auto key = [this](int code, int times = 1) {
        return [=, this] {
            for (int i = 0; i < times; ++i)
                finger.PressKey(code);
        };
    };
    const auto type = [this](const char* text) { return [=, this] { finger.Type(text); }; };
    // Each case goes on from the value and caret that the one before has left. Two steps left from
    // the end of Caf put the caret behind C, where the next text goes in and delete then takes the
    // a. In the last case é is two bytes and follows 31 digits, so a cut at 32 bytes would go
    // through it.
    const Case cases[] = {
        { "text", type("Café"), "Café" },
        { "backspace takes a letter, not a byte", key(SDLK_BACKSPACE), "Caf" },
        { "to the left", key(SDLK_LEFT, 2), "Caf" },
        { "in the middle", type("한글"), "C한글af" },
        { "delete", key(SDLK_DELETE), "C한글f" },
        { "home and backspace", [&] { key(SDLK_HOME)(), key(SDLK_BACKSPACE)(); }, "C한글f" },
        { "end and beyond", [&] { key(SDLK_END)(), key(SDLK_RIGHT)(), key(SDLK_DELETE)(), type("!")(); }, "C한글f!" },
        { "control characters are dropped, and a line's end is a blank", type("\ta\r\n\nb"), "C한글f!a b" },
        { "more than one event holds", type("0123456789012345678901234567890é123456789"),
            "C한글f!a b0123456789012345678901234567890é123456789" },
    };
    for (const Case& one : cases) {
        one.Do();
        EXPECT_EQ(field->Value(), one.Value) << one.What;
        EXPECT_EQ(label->Text(), one.Value) << one.What;
    }
    EXPECT_FALSE(object->FindPart("hint")->IsActive());

    bool submitted = false;
    field->Submitted.Add([&](TextField&) { submitted = true; });
    finger.PressKey(SDLK_RETURN);
    EXPECT_TRUE(submitted);

    finger.Tap(At(0, 200)); // anywhere else
    EXPECT_FALSE(field->HasFocus());
    finger.Type("lost");
    EXPECT_EQ(field->Value(), cases[8].Value);
}

TEST_F(TextFieldTest, AWordUnderCompositionIsShownButNoPartOfTheValue)
{
    LoadField();
    finger.Tap(*object);
    finger.Type("ab");
    finger.PressKey(SDLK_LEFT);
    finger.Compose("ㅎ");
    finger.Compose("하");
    EXPECT_EQ(field->Value(),
        "a"
        "b");
    EXPECT_EQ(label->Text(), "a하b");
    finger.PressKey(SDLK_BACKSPACE); // belongs to the composition
    // Code rewrites the value every frame: focus, caret and composition stay.
    field->SetValue("AB");
    EXPECT_EQ(label->Text(), "A하B");
    EXPECT_TRUE(field->HasFocus());
    // An empty composition, then the finished word as typed text: it goes in at the caret, and c
    // follows behind it.
    finger.Compose("");
    finger.Type("한");
    EXPECT_EQ(field->Value(), "A한B");
    finger.Type("c");
    EXPECT_EQ(field->Value(), "A한cB");
}

// An input method hands in the word it was composing after the player has left the field, in pieces if it is long.
TEST_F(TextFieldTest, LeavingAFieldTakesItsWordIn)
{
    LoadField();
    const Ref<TextField> next = object->Parent()->Find<TextField>("next");
    std::string sent;
    object->Parent()->FindPart<Button>("send")->Clicked.Add([&](SceneObject&) { sent = field->Value(); });
    // The handler empties the field, and a word that arrives later must not fill it again.
    field->Submitted.Add([&](TextField& one) { sent = one.Value(), one.SetValue(""); });

    finger.Tap(*object);
    finger.Type("김민");
    finger.Compose("준");
    EXPECT_EQ(field->ValueWhenLeft(), "김민준");
    finger.Tap(next->Object());
    EXPECT_EQ(field->Value(), "김민준");
    // The same word arrives late, when the next field has the focus. It was taken in when the
    // first field was left, so it is dropped once; the same text typed again counts.
    finger.Compose("");
    finger.Type("준");
    EXPECT_EQ(next->Value(), "");
    finger.Type("준"); // his own
    EXPECT_EQ(next->Value(), "준");

    // Sixteen letters of three bytes are 48 bytes, more than the 32 that an SDL text event has
    // room for.
    const std::string word = "こちらのテーブルはとてもたのしい";
    finger.Compose(word);
    finger.Tap(*object);
    finger.Type(word);
    EXPECT_EQ(next->Value(), "준" + word);
    EXPECT_EQ(field->Value(), "김민준");

    finger.Compose("님");
    // The word is taken in before the button's handler reads the value.
    finger.Tap(*object->Parent()->FindPart("send"));
    EXPECT_EQ(sent, "김민준님");

    finger.Tap(*object);
    finger.Compose("네");
    finger.PressKey(SDLK_RETURN);
    finger.Type("네");
    EXPECT_EQ(sent, "김민준님네");
    EXPECT_EQ(field->Value(), "");
    // Only the one late word is dropped, so an equal one composed right after it has to arrive.
    finger.Compose("네"); // the same once more, and quickly
    finger.Type("네");
    EXPECT_EQ(field->Value(), "네");
}

TEST_F(TextFieldTest, KeepsToItsLimits)
{
    LoadField("limit='5' allowed='0-9A-Fx'");
    int changes = 0;
    field->Changed.Add([&](TextField&) { ++changes; });
    finger.Tap(*object);
    // The minus in `allowed` only marks ranges, so it is refused like the g and the question mark.
    finger.Type("g-?");
    EXPECT_EQ(changes, 0);
    // 0, x and A go in, G is dropped without using up the limit, and 1 and 2 fill it to five. The
    // whole text makes one change.
    finger.Type("0xAG123456");
    EXPECT_EQ(field->Value(), "0xA12");
    EXPECT_EQ(changes, 1);
}

TEST_F(TextFieldTest, TheCaretStaysInSightAndFollowsTheFinger)
{
    LoadField();
    finger.Tap(*object);
    finger.Type("mmmm");
    const float afterFour = CaretX();
    EXPECT_NEAR(afterFour, label->PlaceOf(4).X, 0.1);
    finger.Type("mmmmmmmmmmmmmmmmmmmm");
    EXPECT_NEAR(CaretX(), 98, 0.1); // the right edge less the caret's width
    EXPECT_LT(label->TextShift(), -50);
    finger.PressKey(SDLK_HOME);
    EXPECT_NEAR(CaretX(), -100, 0.1);
    EXPECT_NEAR(label->TextShift(), 0, 0.1);
    finger.Tap(At(afterFour + 1, 0));
    EXPECT_NEAR(CaretX(), afterFour, 0.1);
    finger.PressKey(SDLK_END);
    // The ends of what is seen lead on.
    for (int i = 0; i < 3; ++i)
        finger.Tap(At(-99, 0));
    EXPECT_NEAR(label->TextShift(), 0, 0.1);
    for (int i = 0; i < 3; ++i)
        finger.Tap(At(99, 0));
    EXPECT_NEAR(CaretX(), 98, 0.1);
    finger.PressKey(SDLK_END);
    field->SetValue("mm");
    EXPECT_NEAR(label->TextShift(), 0, 0.1); // a shorter text comes back
    object->SetActive(false);
    EXPECT_FALSE(field->HasFocus());
}

TEST_F(TextFieldTest, TheScreensKeyboardLeavesWithItsField)
{
    // The actions read `object` and `field` when they run, so they reach what LoadField() has made
    // in that round.
    const struct {
        const char* What;
        std::function<void()> Leave;
    } cases[] = {
        { "hidden", [&] { object->SetActive(false); } },
        { "disabled", [&] { field->SetEnabled(false); } },
        { "destroyed alone", [&] { field->Destroy(); } },
        { "destroyed with its screen", [&] { object->Parent()->Destroy(); } },
    };
    for (const auto& [what, leave] : cases) {
        SCOPED_TRACE(what);
        LoadField();
        // A Ref tells afterwards whether the screen was destroyed, so that one still standing can
        // be removed before the next round.
        const Ref<SceneObject> screen = object->Parent();
        finger.Tap(*object);
        EXPECT_TRUE(SDL_IsTextInputActive());
        SDL_StopTextInput(); // as the system does when the player puts the keyboard away
        finger.Tap(*object);
        EXPECT_TRUE(SDL_IsTextInputActive());
        finger.Compose("글");
        leave();
        app.StepFrame();
        EXPECT_FALSE(SDL_IsTextInputActive());
        if (screen)
            screen->Destroy();
    }
}
