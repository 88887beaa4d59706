/*
 * Draws small scenes and compares single pixels, as hex colours with 0, 0 in the middle, to check
 * order, alpha, clipping, sprites, effects and letters. Load builds the scene, Cover or Make gives
 * it a texture, Draw renders it and At reads the result. Tests that ask whether anything is drawn
 * at all call Paint on a Canvas instead, which answers false for an unchanged frame. The last
 * tests deal with textures by themselves: files, resizing and their life on the GPU.
 */
#include "engine/view/Picture.h"

#include <GLES2/gl2.h>

#include "DrawTest.h"
#include "engine/view/GpuTexture.h"
#include "engine/view/Panel.h"
#include "engine/view/Sprite.h"

using PictureTest = PixelTest;

static Asset<Texture> Plain(Pixel colour, int width = 4, int height = 4)
{
    const auto texture = Texture::Create(width, height);
    for (Pixel& pixel : texture->Write())
        pixel = colour;
    return texture;
}

// The object must carry a Picture itself, one on a child isn't found. The returned picture lets
// the test change it later.
static Picture& Cover(SceneObject& object, Pixel colour)
{
    auto* picture = object.GetComponent<Picture>();
    picture->SetTexture(Plain(colour));
    return *picture;
}

static constexpr Pixel kRed { 255, 0, 0, 255 }, kGreen { 0, 255, 0, 255 }, kBlue { 0, 0, 255, 255 };

TEST_F(PictureTest, PanelsComeBeforeDepthsAndLaterOnesLieOnTop)
{
    const auto add = [&](const char* panel, const char* depth, Pixel colour) -> SceneObject& {
        SceneObject& object = Load(std::string("<object><Panel depth=\"") + panel
            + "\"/><object name=\"p\"><Picture width=\"50\" height=\"50\" depth=\"" + depth + "\"/></object></object>");
        Cover(*object.FindPart("p"), colour);
        return object;
    };
    SceneObject& red = add("3", "0", kRed);
    // A depth of 99 doesn't help the green one, because its panel lies at 2, below the red one's
    // 3.
    add("2", "99", kGreen);
    Draw();
    EXPECT_EQ(At(0, 0), "ff0000");
    EXPECT_EQ(At(24, 24), "ff0000");
    // 50 wide around the middle reaches up to 25 and no further, so 24 is the last pixel inside.
    EXPECT_EQ(At(25, 0), "000000");
    // Same panel depth as the red one and a lower depth of its own, yet it lies on top: two panels
    // don't mix their widgets, and the later panel wins.
    add("3", "-5", kBlue);
    Draw();
    EXPECT_EQ(At(0, 0), "0000ff");
    red.GetComponent<Panel>()->SetDepth(4);
    Draw();
    EXPECT_EQ(At(0, 0), "ff0000");
    red.GetComponent<Panel>()->SetEnabled(false);
    Draw();
    EXPECT_EQ(At(0, 0), "0000ff");
}

TEST_F(PictureTest, AlphaMultipliesDownwardAlsoThroughADisabledWidget)
{
    SceneObject& object = Load(R"(<object><Panel alpha="0.5"/>
        <object name="a"><Picture width="80" height="80" alpha="0.5" enabled="false"/>
        <object name="b"><Picture width="40" height="40"/></object></object></object>)");
    Cover(*object.FindPart("a"), kGreen);
    Picture& inner = Cover(*object.FindPart("a/b"), kRed);
    // 0.5 of the panel times 0.5 of the disabled picture. On black that leaves a quarter of 255,
    // which is 64 or hex 40.
    EXPECT_FLOAT_EQ(inner.EffectiveAlpha(), 0.25f);
    Draw();
    EXPECT_EQ(At(0, 0), "400000");
    // Inside the disabled picture but outside the inner one: it hands its alpha down without being
    // drawn.
    EXPECT_EQ(At(30, 30), "000000");
}

TEST_F(PictureTest, ClipsOfNestedPanelsIntersect)
{
    SceneObject& object = Load(R"(<object><Panel width="100" height="100" clips="true"/>
        <object name="in" at="40 0"><Panel width="100" height="100" clips="true"/>
        <object name="p"><Picture width="500" height="500"/></object></object></object>)");
    Cover(*object.FindPart("in/p"), kRed);
    Draw();
    // The outer clip reaches from -50 to 50 and the inner one from -10 to 90, so -10 to 50 is
    // left.
    EXPECT_EQ(At(0, 0), "ff0000");
    EXPECT_EQ(At(49, 49), "ff0000");
    EXPECT_EQ(At(50, 0), "000000");
    EXPECT_EQ(At(-11, 0), "000000");
    // Moves the inner clip to 10 up to 110 and leaves 10 to 50 visible; the picture itself stays
    // where it is.
    object.FindPart("in")->GetComponent<Panel>()->SetClipOffset({ 20, 0 });
    Draw();
    EXPECT_EQ(At(0, 0), "000000");
    EXPECT_EQ(At(10, 0), "ff0000");
}

TEST_F(PictureTest, AnUnchangedFrameDrawsNothing)
{
    SceneObject& object = Load(R"(<object><Picture width="50" height="50"/></object>)");
    Cover(object, kRed);
    Canvas canvas;
    EXPECT_TRUE(view.Paint(canvas));
    EXPECT_FALSE(view.Paint(canvas));
    // There and back again within a frame, or outside of the screen's sight.
    object.SetLocalPosition({ 5, 0 });
    object.SetLocalPosition({ 0, 0 });
    EXPECT_FALSE(view.Paint(canvas));
    // An object without anything to draw may come and go without a new frame.
    SceneObject::Create("invisible", root);
    EXPECT_FALSE(view.Paint(canvas));
    object.SetLocalPosition({ 5, 0 });
    EXPECT_TRUE(view.Paint(canvas));
    // Writing into the texture is enough; the picture needn't be told.
    object.GetComponent<Picture>()->GetTexture()->Write()[0] = kBlue;
    EXPECT_TRUE(view.Paint(canvas));
}

// The right half of it is red.
TEST_F(PictureTest, WhatMovesGlidesAndWhatRestsIsSharp)
{
    SceneObject& object = Load(R"(<object><Picture width="4" height="4"/></object>)");
    const auto texture = Plain({ 0, 0, 0, 255 });
    for (int i = 0; i < 16; ++i)
        texture->Write()[size_t(i)].R = i % 4 >= 2 ? 255 : 0;
    object.GetComponent<Picture>()->SetTexture(texture);
    Draw();
    EXPECT_EQ(At(0, 0), "ff0000");
    object.SetLocalPosition({ 0.5f, 0 });
    Draw();
    // Half a unit to the right, the edge runs through the middle of this pixel, which gets half of
    // 255.
    EXPECT_EQ(At(0, 0), "800000");
    // Nothing has moved since the last frame, so the picture now snaps to whole pixels and its
    // edge goes from 0.5 to 1.
    Draw();
    EXPECT_EQ(At(0, 0), "000000");
    EXPECT_EQ(At(1, 0), "ff0000");
}

TEST_F(PictureTest, ALabelUnderlinesAPart)
{
    Label& label = MakeLabel(R"(width="200" height="40" size="30" align="left")", "one two");
    // Counts the rows that are white without a gap all along letters 4 to 7, the word "two". Rows
    // through letters have gaps and don't count, nor do rows that are still white 10 units before
    // the word. One unit is left out at either end to keep off soft edges.
    const auto countRules = [&] {
        Draw();
        const int from = int(label.PlaceOf(4).X) + 1, end = int(label.PlaceOf(7).X) - 1;
        int rules = 0;
        for (int y = -20; y < 20; ++y) {
            int x = from;
            while (x < end && At(x, y) == "ffffff")
                ++x;
            rules += x == end && At(from - 10, y) == "000000";
        }
        return rules;
    };
    EXPECT_EQ(countRules(), 0);
    label.Underline(4, 7);
    EXPECT_GT(countRules(), 0);
}

TEST_F(PictureTest, EffectsHaveTheirOwnParameters)
{
    Picture& masked = Cover(Load(R"(<object><Picture width="100" height="100" effect="MaskedPhoto"/></object>)"), kRed);
    // Clears the first of 4 by 4 pixels, so the top left 25 by 25 units of the picture are masked
    // out.
    masked.GetTexture()->Write()[0] = {};
    Draw();
    EXPECT_EQ(At(10, 10), "000000"); // no photo yet
    masked.SetParameter("_Photo", Plain(kBlue, 20, 10));
    Draw();
    EXPECT_EQ(At(10, 10), "0000ff");
    EXPECT_EQ(At(-49, 49), "000000");
    // An empty texture takes the photo away again, and the picture goes back to showing nothing.
    masked.SetParameter("_Photo", Asset<Texture>());
    Draw();
    EXPECT_EQ(At(10, 10), "000000");

    Picture& cover = Cover(Load(R"(<object><Picture width="1200" height="700" effect="FocusHole"/></object>)"), kGreen);
    // The hole is measured in parts of the screen and not of the picture: half of 1136 by a
    // quarter of 640, so it ends 284 to the side of the middle and 80 above and below. 283 and 79
    // are still open, 285 and 81 are covered.
    cover.SetParameter("_FocusPos", Vector4 { 0.5f, 0.5f, 0.5f, 0.25f });
    Draw();
    EXPECT_EQ(At(0, 0), "000000");
    EXPECT_EQ(At(283, 79), "000000");
    EXPECT_EQ(At(285, 0), "00ff00");
    EXPECT_EQ(At(0, 81), "00ff00");
}

TEST_F(PictureTest, ADestroyedTextureIsNeverDrawn)
{
    Picture& picture = Cover(Load(R"(<object><Picture width="50" height="50"/></object>)"), kRed);
    Draw();
    EXPECT_EQ(At(0, 0), "ff0000");
    // The picture still refers to the texture after this and has to notice that it is gone.
    picture.GetTexture()->Destroy();
    Draw();
    EXPECT_EQ(At(0, 0), "000000");
}

// Four sprites of one atlas: red | green over blue | white, each 10 pixels wide and high.
class SpriteTest : public PixelTest {
protected:
    Asset<ObjectTemplate> atlas;
    SpriteTest()
    {
        // The sprites take up the first 20 by 20 pixels; the rest of the 64 by 64 stays as
        // created.
        const auto texture = Texture::Create(64, 64);
        const auto pixels = texture->Write();
        for (int y = 0; y < 20; ++y) {
            for (int x = 0; x < 20; ++x)
                pixels[size_t(y * 64 + x)] =
                    y < 10 ? (x < 10 ? kRed : kGreen) : (x < 10 ? kBlue : Pixel { 255, 255, 255, 255 });
        }
        // Stands in for a file format: whatever the bytes are, the reader hands out the texture
        // painted above. That way the atlas can find it under the name "four".
        app.Assets.AddReader("pixels", AssetKind::Texture, [texture](const FileBytes&, const std::string&) {
            return [texture]() -> Asset<AssetObject> { return texture; };
        });
        app.Assets.AddBuiltIn(Bundle::FromBytes(Bundle::Write("test", { { "four", "pixels", "x" } })));
        atlas = ObjectTemplate::Read(R"(<object><Atlas texture="four" pixelSize="2">
            <sprite name="all" width="20" height="20" border="10 10 10 10"/>
            <sprite name="plain" width="20" height="20"/>
            <sprite name="odd" width="10" height="10" padding="0.3 -2 0 -1"/></Atlas></object>)",
            "atlas.xml");
    }
    // The atlas comes after the sprite's name has been read, so a sprite must cope with a name it
    // can't look up yet.
    Sprite& Make(const char* attributes)
    {
        auto* sprite = Load(std::string("<object><Sprite ") + attributes + "/></object>").GetComponent<Sprite>();
        sprite->SetAtlas(atlas);
        return *sprite;
    }
};

TEST_F(SpriteTest, BordersKeepTheirSize)
{
    // At a pixel size of 2 the borders stay 20 units wide, however far the rest is stretched. The
    // left one goes from -100 to -80, so -82 is still in the red corner.
    Make(R"(sprite="all" width="200" height="100")");
    Draw();
    EXPECT_EQ(At(-82, 49), "ff0000"); // 10 pixels of 2 units each
    EXPECT_EQ(At(82, 49), "00ff00");
    EXPECT_EQ(At(-82, -49), "0000ff");
    EXPECT_EQ(At(90, -45), "ffffff");
}

TEST_F(SpriteTest, NeighboursOfOneAtlasAreDrawnTogether)
{
    Make(R"(sprite="all" width="200" height="100")");
    Make(R"(sprite="plain" width="50" height="50" depth="3" colour="#808080")");
    Canvas canvas;
    view.Paint(canvas);
    // Nine for the sprite with borders and one for the plain one. The different colour and depth
    // don't split them into two draw calls.
    EXPECT_EQ(canvas.QuadCount(), 10u);
    EXPECT_EQ(canvas.DrawCount(), 1u);
}

TEST_F(SpriteTest, AmountCutsStraightOrRound)
{
    // A quarter of 100 units is filled, from -50 to -25, so -24 is just outside.
    Sprite& sprite = Make(R"(sprite="plain" width="100" height="100" fill="FromLeft" amount="0.25")");
    Draw();
    EXPECT_EQ(At(-40, 20), "ff0000");
    EXPECT_EQ(At(-24, 20), "000000");
    // What is left of a ring ends at twelve o'clock.
    sprite.SetFill(SpriteFill::UpToTwelve);
    Draw();
    EXPECT_EQ(At(-20, 30), "ff0000");
    EXPECT_EQ(At(20, 30), "000000");
    EXPECT_EQ(At(-20, -30), "000000");
    // Three quarters leave out the first one after twelve o'clock, which is the top right.
    sprite.SetFillAmount(0.75f);
    Draw();
    EXPECT_EQ(At(20, 30), "000000");
    EXPECT_EQ(At(20, -30), "ffffff");
}

TEST_F(SpriteTest, ATurnedSpriteShowsItsBackMirrored)
{
    Sprite& sprite = Make(R"(sprite="plain" width="100" height="100")");
    sprite.Object().SetLocalEuler({ 0, 180, 0 });
    // Seen from behind, left and right change places, and the sprite doesn't vanish.
    Draw();
    EXPECT_EQ(At(-20, 20), "00ff00");
    EXPECT_EQ(At(20, 20), "ff0000");
    sprite.SetFlip(Flip::Both);
    sprite.Object().SetLocalEuler({});
    Draw();
    EXPECT_EQ(At(-20, 20), "ffffff");
    // The flip has put white at the top left, and the turn carries it to the bottom left.
    sprite.Object().SetLocalEuler({ 0, 0, 90 }); // counter-clockwise
    Draw();
    EXPECT_EQ(At(-20, -20), "ffffff");
}

TEST_F(SpriteTest, NaturalSizeIsEvenAndNamesMayComeInAnyOrder)
{
    Sprite& sprite = Make(R"(width="70" height="30")");
    sprite.SetSprite("no such sprite");
    // With an unknown name there is no natural size to take, so the width of 70 stays.
    sprite.TakeNaturalSize();
    EXPECT_EQ(sprite.Width(), 70);
    Draw();
    sprite.SetSprite("odd");
    sprite.TakeNaturalSize();
    // The width is 10 plus 0.3 pixels at 2 units each, raised to the next even number. For the
    // height, 2 and 1 are taken from 10, and 7 pixels make 14.
    EXPECT_EQ(sprite.Width(), 22); // 20.6
    EXPECT_EQ(sprite.Height(), 14); // without its shadow
    const uint64_t changes = App::Changes();
    // Setting what is set already must not count as a change, or it would cause a new frame.
    sprite.SetSprite("odd");
    sprite.SetAtlas(atlas);
    EXPECT_EQ(App::Changes(), changes);
}

TEST(TextureTest, ReadsWhatItWroteAndRefusesTheRest)
{
    const App app;
    const auto texture = Texture::Create(3, 2);
    // Second row, second column of three. The low alpha shows that the colour comes through the
    // file unharmed even where it is nearly clear.
    texture->Write()[4] = { 10, 20, 30, 40 };
    const std::string png = texture->EncodePng();
    const auto back = Texture::Read(png);
    ASSERT_TRUE(back);
    EXPECT_EQ(back->Width(), 3);
    EXPECT_EQ(back->Pixels()[4], (Pixel { 10, 20, 30, 40 }));
    // Half a file gives no texture at all, and not one with its lower half blank.
    EXPECT_EQ(Texture::Read(png.substr(0, png.size() / 2)), nullptr);
    EXPECT_EQ(Texture::Read(""), nullptr);
    EXPECT_EQ(Texture::Read("\xFF\xD8 no picture"), nullptr);
    // A head that claims 100,000 x 100,000 pixels.
    std::string huge = png;
    // Width and height stand at byte 16 of a PNG, four bytes each. The length is given because the
    // text holds zero bytes.
    huge.replace(16, 8, std::string("\0\1\x86\xA0\0\1\x86\xA0", 8));
    EXPECT_EQ(Texture::Read(huge), nullptr);
}

TEST(TextureTest, ResizingKeepsClearPixelsFromLendingTheirColour)
{
    const App app;
    const auto texture = Texture::Create(2, 1);
    texture->Write()[0] = { 200, 100, 50, 255 };
    texture->Write()[1] = { 0, 0, 0, 0 };
    const auto wide = texture->Resize(4, 1);
    EXPECT_EQ(wide->Pixels()[0], (Pixel { 200, 100, 50, 255 }));
    // This pixel lies three quarters towards the first one, so its alpha is 0.75 of 255, or 191.
    // The colours are weighted by alpha, so the clear black pixel adds nothing; a plain average
    // would have given 150.
    EXPECT_EQ(wide->Pixels()[1].R, 200);
    EXPECT_EQ(wide->Pixels()[1].A, 191);
    EXPECT_EQ(wide->Pixels()[3].A, 0);
}

class LetterTest : public PixelTest {
protected:
    // Of the size's own letters, at the top of the screen.
    std::vector<uint8_t> Show(Label& label, float size)
    {
        label.SetFontSize(size);
        Draw();
        Draw(); // letters of a new size come a frame later
        return picture;
    }
};

TEST_F(LetterTest, AFullGlyphTextureBeginsAnewWithoutRubble)
{
    Label& label = MakeLabel(R"(width="1100" height="600" size="60" wraps="true")",
        "ABCDEFGHIJKLMNOPQRSTUVWXYZ abcdefghijklmnopqrstuvwxyz 0123456789 ÄÖÜäöüß");
    const std::vector<uint8_t> first = Show(label, 60);
    // Twenty sizes of nearly seventy letters crowd the glyph texture. The steps go from 58 to 61
    // and miss 60, so none of the pictures may equal the first.
    for (float size = 40; size < 100; size += 3) {
        const std::vector<uint8_t> big = Show(label, size);
        EXPECT_NE(big, first);
    }
    // Back at 60 the letters have to be made again, and the picture must match the first one byte
    // for byte.
    EXPECT_TRUE(Show(label, 60) == first);
}

TEST_F(LetterTest, LettersAreMadeAnewOnceTheirSizeRests)
{
    Label& label = MakeLabel(R"(width="500" height="60" size="30")", "Sharp");
    Canvas canvas;
    view.Paint(canvas);
    EXPECT_FALSE(view.Paint(canvas));
    // The first frame stretches the letters at hand and the second shows them made for the new
    // size. After that nothing may change any more.
    label.Object().SetLocalScale({ 1.5f, 1.5f, 1 });
    EXPECT_TRUE(view.Paint(canvas)); // stretched
    EXPECT_TRUE(view.Paint(canvas)); // sharp
    EXPECT_FALSE(view.Paint(canvas));
    EXPECT_FALSE(view.Paint(canvas));
}

TEST_F(PictureTest, TexturesGivenUpBeforeTheFirstPictureLeaveTheGpu)
{
    std::vector<uint32_t> handles;
    for (int i = 0; i < 100; ++i)
        handles.push_back(GpuTexture::Make({ { 1, 1, { kRed } } }));
    // Makes sure the textures really exist before they are given up; otherwise the last check
    // would prove nothing.
    ASSERT_TRUE(glIsTexture(handles.back()));
    for (const uint32_t handle : handles)
        GpuTexture::Forget(handle);
    Draw();
    EXPECT_FALSE(glIsTexture(handles.back())); // the first ones may have been given again
}
