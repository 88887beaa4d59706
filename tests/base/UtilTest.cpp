/*
 * Checks the small helpers for cards, texts, vectors, geometry, sprites and screen sizes, and then
 * the CSV reader and writer. Most of it runs tables of cases through the same calls. Tests on
 * GameTest have an app with a scene and a data folder; the others need neither. The CSV part first
 * works on streams in memory, then on files with a given encoding, and a round trip ties writer
 * and reader together.
 */
#include "base/text/Util.h"

#include <sstream>

#include "base/shared/SingleEngineLayer.h"
#include "base/text/CsvFileWriter.h"
#include "base/text/CsvReader.h"
#include "base/text/StringToValue.h"
#include "engine/files/Files.h"
#include "engine/view/Camera.h"
#include "engine/view/ScreenInfo.h"
#include "engine/view/Sprite.h"
#include "engine/view/UIRoot.h"
#include "tests/GameTest.h"

namespace {
using testing::ElementsAre;
using testing::IsEmpty;

TEST(UtilTest, ComparesCards)
{
    // The results are signs. The ace is below the king or above it depending on the flag, and
    // suits do not matter. Picture cards go by rank: Q is below K, though its letter comes later.
    const struct {
        const char *Card1, *Card2;
        int AceLowest, AceHighest;
    } cases[] = { { "Ah", "Kd", -1, 1 }, { "Kd", "Ah", 1, -1 }, { "Ah", "Ad", 0, 0 }, { "Td", "9c", 1, 1 },
        { "2d", "Tc", -1, -1 }, { "Qs", "Ks", -1, -1 } };
    for (const auto& one : cases) {
        EXPECT_EQ(Util::CompareCardsByNum(one.Card1, one.Card2, false), one.AceLowest) << one.Card1;
        EXPECT_EQ(Util::CompareCardsByNum(one.Card1, one.Card2, true), one.AceHighest) << one.Card1;
    }
    // The first character is the number and the second the suit.
    const std::vector<std::string> hearts { "Ah", "2h", "Th" }, aces { "Ah", "As" };
    EXPECT_TRUE(Util::IsCardsSuited(hearts));
    EXPECT_FALSE(Util::IsCardsSuited(aces));
    EXPECT_TRUE(Util::IsCardsSameNumber(aces));
    // No cards at all count as suited, since none differs.
    EXPECT_TRUE(Util::IsCardsSuited({}));
}

TEST(UtilTest, JoinsAddressesAndFindsTexts)
{
    // Exactly one slash joins the parts, whether both bring one or neither does. An empty part
    // leaves the other as it is.
    EXPECT_EQ(Util::UrlCombine("http://a/", "/b"), "http://a/b");
    EXPECT_EQ(Util::UrlCombine("http://a", "b"), "http://a/b");
    EXPECT_EQ(Util::UrlCombine("", "/b"), "/b");
    EXPECT_EQ(Util::UrlCombine("a/", ""), "a/");
    EXPECT_EQ(Util::GetFileURL("/a b"), "file:///a b");
    // A scheme that is already there is not put in front again.
    EXPECT_EQ(Util::GetFileURL("file:///a"), "file:///a");
    EXPECT_EQ(Util::IndexOf("Market://", "market", true), 0);
    EXPECT_EQ(Util::IndexOf("Market://", "market", false), -1);
    EXPECT_EQ(Util::LastIndexOf("a/b/c", "/", false), 3);
    // An empty text is found nowhere, unlike with std::string::find, which would give 0.
    EXPECT_EQ(Util::IndexOf("a", "", false), -1);
    EXPECT_TRUE(Util::IsTrimEqual(" Ok\n", "ok", true));
    EXPECT_FALSE(Util::IsTrimEqual(" Ok\n", "ok", false));
    EXPECT_TRUE(Util::IsTrimNullOrEmpty("   "));
}

TEST(UtilTest, ConvertsJsonObjectsOfTexts)
{
    EXPECT_EQ(Util::DictToJson({ { "a", "1" }, { "b", "\"" } }), R"({"a":"1","b":"\""})");
    // Values that are not texts are kept as their JSON text, so the number 1 becomes "1".
    EXPECT_THAT(Util::JsonToDict(R"({"n":1,"t":"x"})"), ElementsAre(testing::Pair("n", "1"), testing::Pair("t", "x")));
    EXPECT_THROW(Util::JsonToDict("[1]"), std::invalid_argument);
}

TEST(UtilTest, ReadsVectorsAndLayers)
{
    // Empty parts are skipped and numbers beyond the third are ignored: 1.5, -2 and 3 remain, and
    // 4 and 5 are dropped.
    EXPECT_EQ(StringToValue::StringToVector3(",1.5,,-2, 3,4,5", ','), (Vector3 { 1.5f, -2, 3 }));
    const Vector4 colour = StringToValue::StringToVector4("1|0.5|0|1", '|');
    EXPECT_EQ(colour.Y, 0.5f);
    EXPECT_EQ(colour.W, 1);
    // Too few numbers or a part that is no number is an error; nothing is filled up with zeros.
    for (const char* const text : { "", "1,2", "1,2,x" })
        EXPECT_THROW(StringToValue::StringToVector3(text), std::invalid_argument) << text;
    SingleEngineLayer layer;
    layer.Set(8);
    layer.Set(0);
    layer.Set(32);
    // 256 is 1 << 8: the later 0 and 32 were refused and left the layer at 8.
    EXPECT_EQ(layer.Mask(), 256u);
}

TEST(UtilTest, FindsWhereLinesCross)
{
    Vector2 point;
    EXPECT_TRUE(Util::LineIntersection({ 0, 0 }, { 10, 10 }, { 0, 10 }, { 10, 0 }, point));
    // The lines cross at (5, 5); half a unit is added in the direction of the first line. Below,
    // with that line reversed, the same crossing gives 4.5.
    EXPECT_EQ(point, (Vector2 { 5.5f, 5.5f })); // rounded for whole units
    EXPECT_FALSE(Util::LineIntersection({ 0, 0 }, { 10, 10 }, { 1, 0 }, { 11, 10 }, point)); // parallel
    // The first line ends at (4, 4), short of the crossing at (5, 5): these are segments, not
    // endless lines.
    EXPECT_FALSE(Util::LineIntersection({ 0, 0 }, { 4, 4 }, { 0, 10 }, { 10, 0 }, point)); // too short
    EXPECT_TRUE(Util::LineIntersection({ 10, 10 }, { 0, 0 }, { 0, 10 }, { 10, 0 }, point));
    EXPECT_EQ(point, (Vector2 { 4.5f, 4.5f })); // away from the start
}

TEST_F(GameTest, SpritesFitTheirBoxAndFallBack)
{
    Sprite& sprite = SceneObject::Create().AddComponent<Sprite>();
    const SpritePlace item { "base/texture/game/item", "atlas_item_common", "car" }, none,
        missing { "base/texture/game/item", "atlas_none", "car" },
        other { "base/texture/game/item", "atlas_item_common", "default" };
    // The shape is kept. 100x50 in a 40x40 box shrinks by 0.4 to 40x20, and a smaller sprite is
    // not enlarged. A box width of 0 sets no limit: 50x100 at height 70 becomes 35x70. The margin
    // is taken off once: 70 - 5 = 65.
    const struct {
        int Width, Height;
        float FitWidth, FitHeight, Margin;
        int FittedWidth, FittedHeight;
    } cases[] = { { 100, 50, 40, 40, 0, 40, 20 }, { 30, 30, 40, 40, 0, 30, 30 }, { 50, 100, 0, 70, 0, 35, 70 },
        { 100, 100, 70, 70, 5, 65, 65 } };
    // Starts as true, so the false expected below must have been written by the call.
    bool fallback = true;
    for (const auto& one : cases) {
        sprite.SetSize(one.Width, one.Height);
        EXPECT_TRUE(
            Util::SetUISpriteFit(&sprite, item, none, fallback, false, one.FitWidth, one.FitHeight, one.Margin));
        EXPECT_FALSE(fallback);
        EXPECT_EQ(sprite.Width(), one.FittedWidth);
        EXPECT_EQ(sprite.Height(), one.FittedHeight);
    }
    // The last argument gives the sprite its natural size in place of the one set before.
    EXPECT_TRUE(Util::SetUISprite(&sprite, item, none, fallback, true));
    EXPECT_EQ(sprite.Width(), int(sprite.NaturalSize().X));

    EXPECT_FALSE(Util::SetUISprite(&sprite, missing, none, fallback, true));
    // The flag tells that the first choice failed, even when there was no second one to take.
    EXPECT_TRUE(fallback);
    EXPECT_TRUE(Util::SetUISprite(&sprite, missing, other, fallback, true));
    EXPECT_EQ(sprite.SpriteName(), "default");
}

TEST_F(GameTest, ScreenHelpersFollowTheScreen)
{
    // The work area is 1136x640. 1920x1080 is slightly wider in shape, so the height stays 640.
    // 1024x768 is narrower: for 1136 units to fit across, the height becomes 1136 * 768 / 1024 =
    // 852.
    const struct {
        int Width, Height, RootHeight;
    } cases[] = { { 1920, 1080, 640 }, { 1024, 768, 852 } };
    for (const auto& one : cases) {
        // Set before the object is made, so its components start with this size.
        ScreenInfo::SetSize(one.Width, one.Height);
        const SceneObject& made = Make(R"(<object name="ui"><UIRoot height="640"/>
            <FitUIRootHeightOnDevice workScreenSize="1136 640"/><Camera/><CameraAspect aspect="2"/><AutoRotation/>
            </object>)");
        EXPECT_EQ(made.GetComponent<UIRoot>()->Height(), one.RootHeight);
        EXPECT_EQ(made.GetComponent<Camera>()->Aspect(), 2);
        const float before = made.LocalEuler().Z;
        app.StepFrame(0.1);
        // The remainder takes out the wrap at 360: a turn from 2 to 357 degrees counts as -5, not
        // 355.
        EXPECT_NEAR(std::remainder(made.LocalEuler().Z - before, 360), -5, 1e-3);
    }
}

CsvGrid Read(const std::string& text, EmptyLineBehavior emptyLines = EmptyLineBehavior::NoColumns)
{
    std::istringstream source(text);
    CsvGrid grid;
    CsvReader(source, emptyLines).ReadAll(grid);
    return grid;
}

TEST(CsvTest, ReadsRows)
{
    // A separator at the end opens one more, empty field. Text after a closing quote is added to
    // the field. A quote that is not closed runs to the end of the input and takes separators with
    // it, but not the last line break.
    const struct {
        std::string Text;
        CsvRow Row;
    } cases[] = {
        { "a,\"b,c\",d", { "a", "b,c", "d" } },
        { "a,", { "a", "" } },
        { ",", { "", "" } },
        { "\"say \"\"hi\"\"\",2\r\n", { "say \"hi\"", "2" } },
        { "\"two\nlines\",x\n", { "two\nlines", "x" } },
        { "\"a\"b,c", { "ab", "c" } },
        { "\"never closed", { "never closed" } },
        { "\"ends here,\n", { "ends here," } },
    };
    for (const auto& one : cases)
        EXPECT_THAT(Read(one.Text), ElementsAre(one.Row)) << one.Text;

    const std::string text = "a\n\nb\n";
    // The empty line is a row without columns here, one empty column in the next check, then
    // dropped, and at last the end of the reading. The final line break adds no row.
    EXPECT_THAT(Read(text), ElementsAre(CsvRow { "a" }, CsvRow {}, CsvRow { "b" }));
    EXPECT_THAT(Read(text, EmptyLineBehavior::EmptyColumn), ElementsAre(CsvRow { "a" }, CsvRow { "" }, CsvRow { "b" }));
    EXPECT_THAT(Read(text, EmptyLineBehavior::Ignore), ElementsAre(CsvRow { "a" }, CsvRow { "b" }));
    EXPECT_THAT(Read(text, EmptyLineBehavior::EndOfFile), ElementsAre(CsvRow { "a" }));
}

TEST(CsvTest, WritesWhatItReads)
{
    const CsvGrid grid { { "plain", "a,b", "say \"hi\"", "two\nlines", "" }, { "x" } };
    std::ostringstream text;
    CsvFileWriter(text).WriteAll(grid);
    // Quotes are put just where a separator, a quote or a line break needs them; quotes inside are
    // doubled. The empty last field leaves its separator in front of the line break.
    EXPECT_EQ(text.str(), "plain,\"a,b\",\"say \"\"hi\"\"\",\"two\nlines\",\nx\n");
    EXPECT_EQ(Read(text.str()), grid);
    std::ostringstream quoted;
    CsvFileWriter(quoted).WriteRow({ "a", "b" }, true);
    EXPECT_EQ(quoted.str(), "\"a\",\"b\"\n");
}

TEST_F(GameTest, CsvFilesCanHaveOtherEncodings)
{
    const std::string path = setup.Folders.Data + "/names.csv";
    const CsvGrid grid { { "Zoë", "a,b" }, { "김민준" } };
    CsvFileWriter::WriteAll(grid, path, "utf-16le");
    // The first line has 10 characters with its quotes and line break, the second 4: 14 units of
    // two bytes, so there is no byte order mark.
    EXPECT_EQ(Files::Size(path), 2 * 14);
    EXPECT_EQ(CsvReader::ReadAll(path, "utf-16le"), grid);
    // Latin-1 has no Korean letters; the writer throws instead of replacing them.
    EXPECT_THROW(CsvFileWriter::WriteAll(grid, path, "latin1"), std::runtime_error);
    Files::WriteText(path, "Zo\xEB,2\n");
    EXPECT_EQ(CsvReader::ReadAll(path, "latin1"), (CsvGrid { { "Zoë", "2" } }));
    // In UTF-8 the byte EB must be followed by continuation bytes. Here a comma follows, so the
    // text is refused.
    EXPECT_THROW(CsvReader::ReadAll(path, "utf-8"), std::runtime_error);
}

TEST(CsvTest, AFullDiskIsAnError)
{
    // This Linux device opens normally but fails when written to. A buffered stream notices that
    // only on flushing, so even one short row has to be checked before the call returns.
    CsvFileWriter writer("/dev/full");
    EXPECT_THROW(writer.WriteRow({ "a" }), std::runtime_error);
    EXPECT_THROW(CsvFileWriter("/dev/full").WriteAll({ { "a" }, { "b" } }), std::runtime_error);
}

TEST_F(GameTest, CsvSampleWritesIntoTheDataFolder)
{
    Make(R"(<object name="sample"><CsvFileReaderExam asset="Font/checkstring"/></object>)");
    EXPECT_TRUE(Files::Exists(setup.Folders.Data + "/output.csv"));
}
} // namespace
