/*
 * Reads object trees from XML text and checks the live objects that come out. Lamp and Knob name
 * their fields and operations in Describe, and the attributes, child elements and calls in the
 * files use those names. Links and calls are in place before the creation hooks run. In the paths,
 * / is the root of the file, . the object itself and .. its parent, while * looks upwards for the
 * nearest object with the wanted component. Further tests cover styles, error texts, unknown
 * content, files inside files and scenes.
 */
#include "CoreTest.h"
#include "engine/core/ComponentInfo.h"

namespace {
enum class Mood { Calm, Bright };

struct Frame {
    std::string sprite;
    int time = 1;
    static void Describe(ComponentInfo& info)
    {
        info.Field("sprite", &Frame::sprite);
        info.Field("time", &Frame::time);
    }
};

struct Lamp : Component {
    static void Describe(ComponentInfo& info)
    {
        info.Field("mood", &Lamp::mood);
        info.Field("size", &Lamp::size);
        info.Field("cord", &Lamp::cord);
        info.Field("other", &Lamp::other);
        info.Field("frames", &Lamp::frames);
        info.Field("reels", &Lamp::reels);
        info.Field("onClick", &Lamp::onClick);
        info.Handler("Turn", &Lamp::Turn);
        info.Handler("Blink", &Lamp::Blink);
    }
    void OnCreated() override { seenAtCreation = cord && other; }
    // The sign records the first argument and the size the second, so one number checks both:
    // (false, 2) leaves -2.
    void Turn(bool on, int times) { turned = on ? times : -times; }
    // An operation may be a routine; this one counts after a frame has passed, so the test steps
    // the app before looking.
    Routine Blink()
    {
        co_await NextFrame();
        ++blinks;
    }

    Mood mood = Mood::Calm;
    int size = 0;
    Ref<SceneObject> cord;
    Ref<Lamp> other;
    std::vector<Frame> frames;
    std::array<Ref<SceneObject>, 3> reels;
    CallbackList onClick;
    int turned = 0, blinks = 0;
    bool seenAtCreation = false;
};

struct Knob : Component {
    static void Describe(ComponentInfo& info) { info.Field("onClick", &Knob::onClick); }
    CallbackList onClick;
};

struct ObjectFileTest : CoreTest {
    // The types have to be registered before a file names them, or reading it fails for want of
    // the component type.
    ObjectFileTest()
    {
        app.ComponentTypes.Add<Lamp>();
        app.ComponentTypes.Add<Knob>();
    }
};
} // namespace

TEST_F(ObjectFileTest, SetsFieldsLinksAndCallsBeforeTheHooks)
{
    SceneObject& root = Load(R"xml(
        <object name="root" layer="common">
            <Lamp mood="bright" size="640p" cord="bulb/cord (0)" other="bulb"
                  onClick="bulb:Lamp.Turn(true, 3); /:Lamp.Blink; *:Lamp.Turn(false, 2)">
                <frames sprite="a" time="3"/>
                <frames sprite="b"/>
                <reels>bulb</reels>
                <reels/>
            </Lamp>
            <object name="bulb" at="0 270p" turn="90" active="false">
                <Lamp other="/" cord="."/>
                <object name="cord (0)"/>
            </object>
        </object>)xml");
    Lamp& lamp = *root.GetComponent<Lamp>();
    SceneObject& bulb = *root.FindPart("bulb");
    EXPECT_TRUE(lamp.seenAtCreation);
    EXPECT_EQ(lamp.mood, Mood::Bright);
    // The p suffix scales a number, here by 0.8875: 640p becomes 568, and the 270p of the bulb's
    // position becomes 239.625.
    EXPECT_EQ(lamp.size, 568);
    EXPECT_EQ(lamp.cord.Get(), bulb.Find("cord (0)"));
    EXPECT_EQ(lamp.other.Get(), bulb.GetComponent<Lamp>());
    EXPECT_EQ(bulb.GetComponent<Lamp>()->other.Get(), &lamp);
    EXPECT_EQ(bulb.LocalPosition(), Vector3(0, 239.625f));
    // The bulb is inactive, so its creation hook has not run although its links are set.
    EXPECT_FALSE(bulb.GetComponent<Lamp>()->seenAtCreation);
    ASSERT_EQ(lamp.frames.size(), 2u);
    EXPECT_EQ(lamp.frames[0].time * 10 + lamp.frames[1].time, 31);
    EXPECT_EQ(lamp.reels[0].Get(), &bulb);
    EXPECT_FALSE(lamp.reels[1]);

    // One string holds three calls: the bulb's lamp gets 3, the root's lamp starts a routine, and
    // the star, which begins its search at the object itself, reaches the root's lamp with -2.
    lamp.onClick.Run();
    app.StepFrame();
    EXPECT_EQ(bulb.GetComponent<Lamp>()->turned, 3); // hidden targets are called, too
    EXPECT_EQ(lamp.turned, -2);
    EXPECT_EQ(lamp.blinks, 1);
}

// A table's button means its own table, not the first one.
TEST_F(ObjectFileTest, AStarMeansTheNearestAbove)
{
    const char* const knob = "<object name='knob'><Knob onClick='*:Lamp.Turn(true, 1)'/></object>";
    const std::string table = std::string("<object><Lamp/>") + knob + "</object>";
    const Lamp &first = *Load(table).GetComponent<Lamp>(), &second = *Load(table).GetComponent<Lamp>();
    second.FindPart<Knob>("knob")->onClick.Run();
    EXPECT_EQ(first.turned, 0);
    EXPECT_EQ(second.turned, 1);
    // With no Lamp above it, the star falls back to the first table's.
    Load(knob).GetComponent<Knob>()->onClick.Run(); // below none of them
    EXPECT_EQ(first.turned, 1);
}

TEST_F(ObjectFileTest, AMissingPartIsNamedWithItsObject)
{
    SceneObject& table = Load("<object name=\"table_7\"><object name=\"pot\"/></object>");
    // Turns the outcome into text: the message of the exception, or an empty string when the part
    // was found.
    const auto fault = [](const auto& find) {
        try {
            find();
        } catch (const std::runtime_error& error) {
            return std::string(error.what());
        }
        return std::string();
    };
    EXPECT_EQ(fault([&] { table.FindPart("pot/amount"); }), "table_7 has no pot/amount");
    EXPECT_EQ(fault([&] { table.FindPart<Lamp>("pot"); }), "table_7 has no pot with a Lamp");
    EXPECT_EQ(fault([&] { table.FindPart("pot"); }), "");
}

TEST_F(ObjectFileTest, AStyleGivesWhatTheElementDoesNotSay)
{
    app.Assets.AddBuiltIn(Bundle::FromBytes(Bundle::Write("builtin",
                              { { "Config/styles", "txt", "<styles><dim mood='Bright' size='4'/></styles>" } })),
        "");
    // The style offers a mood and size 4; the element's own size 7 wins, and the mood comes from
    // the style.
    const Lamp& lamp = *Load("<object><Lamp style='dim' size='7'/></object>").GetComponent<Lamp>();
    EXPECT_EQ(lamp.mood, Mood::Bright);
    EXPECT_EQ(lamp.size, 7);
    EXPECT_THROW(Load("<object><Lamp style='loud'/></object>"), std::runtime_error);
}

TEST_F(ObjectFileTest, FaultsNameFileAndLine)
{
    // The number after the file name is the line of the faulty element: two line breaks before it
    // give 3. The last two entries fix just the place and leave the wording open.
    const std::pair<const char*, const char*> cases[] = {
        { "<object>\n<Lump/></object>", "test.xml:2: there is no component type Lump" },
        { "<object>\n\n<Lamp colour=\"1\"/></object>", "test.xml:3: Lamp has no field colour" },
        { "<object><Lamp cord=\"a/b\"/></object>", "test.xml:1: \"a/b\" leads nowhere" },
        { "<object><Lamp size=\"big\"/></object>", "test.xml:1: \"big\" is no number" },
        { "<object><Lamp onClick=\".:Lamp.Burn\"/></object>", "test.xml:1: Lamp has no operation Burn" },
        { "<object>\n<in path='nowhere'/></object>", "test.xml:2: " },
        { "<object><Lamp", "test.xml:1: " },
    };
    for (const auto& [file, fault] : cases) {
        try {
            Load(file);
            ADD_FAILURE() << file << " was read";
        } catch (const std::runtime_error& error) {
            EXPECT_TRUE(std::string(error.what()).starts_with(fault)) << error.what();
        }
    }
}

TEST_F(ObjectFileTest, WhatALaterVersionKnowsIsLeftOut)
{
    const auto load = [](const std::string& file) -> SceneObject& {
        // The same reader in its lenient mode, where content it does not know is skipped instead
        // of refused.
        return ObjectTemplate::Read(file, "test.xml", ObjectTemplate::Unknown::IsLeftOut)->Instantiate();
    };
    for (const char* const unknown : { "<Lump/>", "<Lump weight='3'><stone of='a'/></Lump>", "<object glow='1'/>",
             "<object layer='clouds'/>", "<set field='.:Lump.weight' to='3'/>", "<set field='.:Lamp.glow' to='3'/>",
             "<set field='.:Lamp.mood' to='Wild'/>" }) {
        const Lamp& lamp = *load("<object><Lamp size='7'/>" + std::string(unknown) + "</object>").GetComponent<Lamp>();
        EXPECT_EQ(lamp.size, 7) << unknown;
        EXPECT_EQ(lamp.mood, Mood::Calm) << unknown;
    }
    // Here the unknown parts sit inside the Lamp itself: a field, a mood, a style and a child
    // element.
    const Lamp& lamp =
        *load("<object><Lamp glow='1' mood='Wild' style='loud' size='7'><glow from='1'/></Lamp></object>")
             .GetComponent<Lamp>();
    EXPECT_EQ(lamp.size, 7);
    EXPECT_EQ(lamp.mood, Mood::Calm);
    // A button that does nothing is worse than none.
    for (const char* const call : { ".:Lamp.Burn", ".:Lamp.Turn(perhaps, 2)", ".:Lump.Fall", "a/b:Lamp.Blink" })
        EXPECT_THROW(load("<object><Lamp onClick='" + std::string(call) + "'/></object>"), std::runtime_error) << call;
    // A link that leads nowhere is refused even in this mode.
    EXPECT_THROW(load("<object><Lamp cord='a/b'/></object>"), std::runtime_error);
}

TEST_F(ObjectFileTest, TakesInOtherFilesAndChangesTheirFields)
{
    app.Assets.AddBuiltIn(Bundle::FromBytes(Bundle::Write("",
        {
            { "ui/lamp", "xml",
                "<object name='lamp'><Lamp size='7' cord='/'/><object name='in'><Lamp other='/'/></object></object>" },
        })));
    // A set names its target as path:Component.field, without a path for the taken-in object
    // itself; enabled can be set although Describe does not list it. An in element adds children
    // at a path within the taken-in tree.
    SceneObject& root = Load(R"xml(
        <object name="two">
            <object name="left" from="ui/lamp"/>
            <object name="right" from="ui/lamp" at="5 0">
                <set field="Lamp.size" to="9"/>
                <set field="in:Lamp.mood" to="Bright"/>
                <set field="in:Lamp.enabled" to="false"/>
                <in path="in"><object name="more"><Lamp other="../.."/></object></in>
            </object>
        </object>)xml");
    for (const char* name : { "left", "right" }) {
        SceneObject& one = *root.FindPart(name);
        // The / written in the lamp file means the root of that file, so it leads to the object
        // that took it in and not to the outermost one.
        EXPECT_EQ(one.GetComponent<Lamp>()->cord.Get(), &one);
        EXPECT_EQ(one.FindPart<Lamp>("in")->other.Get(), one.GetComponent<Lamp>());
    }
    EXPECT_EQ(root.FindPart<Lamp>("left")->size, 7);
    EXPECT_EQ(root.FindPart<Lamp>("right")->size, 9);
    EXPECT_EQ(root.FindPart<Lamp>("right/in")->mood, Mood::Bright);
    EXPECT_FALSE(root.FindPart<Lamp>("right/in")->IsEnabled());
    EXPECT_EQ(root.FindPart<Lamp>("right/in/more")->other.Get(), root.Find<Lamp>("right"));
    // What was added to the right one must not show up in the left, though both came from one
    // file.
    EXPECT_FALSE(root.Find("left/in/more"));
}

TEST_F(ObjectFileTest, ScenesAreBuiltAtTheHeadOfTheNextFrame)
{
    app.Assets.AddBuiltIn(Bundle::FromBytes(Bundle::Write("",
        {
            { "scenes/two", "scene.xml",
                "<scene><object name='a'><Lamp other='/b'/></object><object name='b'><Lamp/></object></scene>" },
        })));
    // The plain name stands for scenes/two in the bundle.
    app.LoadScene("two");
    EXPECT_FALSE(app.FindObject("/a"));
    app.StepFrame();
    ASSERT_TRUE(app.FindObject("/b"));
    // The link points to an object that comes later in the file, so it cannot be resolved while
    // the first one is being read.
    EXPECT_EQ(app.FindObject("/a")->GetComponent<Lamp>()->other.Get(), app.FindObject("/b")->GetComponent<Lamp>());
}
