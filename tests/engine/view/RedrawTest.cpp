/*
 * Draws scenes to pixels and checks them in two ways: a long random run of changes is compared
 * with a painting of the whole scene by a painter made for the occasion, and pictures read from
 * PNG bytes are checked at single points. Draw() has to come before a check, since `picture` and
 * At() tell of what was drawn last. The later tests add the readers and a bundle to app.Assets and
 * take their textures from there by name.
 */
#include <thread>

#include "DrawTest.h"
#include "engine/basics/Log.h"
#include "engine/basics/Random.h"
#include "engine/view/Painter.h"
#include "engine/view/Picture.h"

using RedrawTest = PixelTest;

// The upper bound of Range() is left out of what it gives, as the indexing further down relies on
// too, so 256 covers a full byte. Alpha varies like the colours, which makes what lies beneath a
// picture count in the result.
static Asset<Texture> Noise(Random& random)
{
    const auto texture = Texture::Create(8, 8);
    for (Pixel& pixel : texture->Write())
        pixel = { uint8_t(random.Range(0, 256)), uint8_t(random.Range(0, 256)), 0, uint8_t(random.Range(0, 256)) };
    return texture;
}

// Whatever comes, goes, moves and changes: the parts drawn anew make the same picture as all of it.
TEST_F(RedrawTest, ChangedPartsGiveTheWholePicture)
{
    Random random(3);
    const Asset<Texture> textures[] = { Noise(random), Noise(random), Noise(random) };
    // Objects are hidden but never destroyed here, so these pointers stay good while the list
    // grows.
    std::vector<SceneObject*> objects;
    const auto one = [&]() -> SceneObject& { return *objects[size_t(random.Range(0, int(objects.size())))]; };
    const auto place = [&] { return Vector3 { float(random.Range(-500, 500)), float(random.Range(-300, 300)) }; };
    const auto add = [&] {
        SceneObject& object = Load(R"(<object><Picture width="60" height="90"/></object>)");
        object.GetComponent<Picture>()->SetTexture(textures[random.Range(0, 3)]);
        object.SetLocalPosition(place());
        objects.push_back(&object);
    };
    for (int i = 0; i < 40; ++i)
        add();
    Label& label = MakeLabel(R"(width="400" height="60" size="30" depth="50")", "0");
    Draw();
    for (int round = 0; round < 60; ++round) {
        // Between none and three changes; a round without any must come out right too.
        for (int i = random.Range(0, 4); i > 0; --i) {
            switch (random.Range(0, 6)) {
            case 0:
                one().SetLocalPosition(place());
                break;
            case 1:
                one().GetComponent<Picture>()->SetColour(Colour(1, 1, 1, float(random.Range(0, 5)) / 4));
                break;
            case 2:
                one().SetActive(random.Range(0, 2) == 1);
                break;
            case 3:
                one().GetComponent<Picture>()->SetDepth(random.Range(0, 9));
                break;
            case 4:
                // One pixel of a texture that several pictures share; its alpha is the round's
                // number, so a later round writes a new value.
                textures[random.Range(0, 3)]->Write()[5] = { 255, 255, 255, uint8_t(round) };
                break;
            default:
                // The text grows from one digit to four, 59 * 59 being 3481, so the part to draw
                // anew changes its width.
                label.SetText(std::to_string(round * round));
                add();
            }
        }
        Draw();
        App::Changed();
        Canvas canvas;
        Painter painter;
        view.Paint(canvas);
        ASSERT_TRUE(painter.Capture(canvas) == picture) << "round " << round;
        App::Changed();
    }
}

TEST_F(RedrawTest, PackedPicturesAreUnpackedBesideTheFrames)
{
    const auto drawn = Texture::Create(300, 200);
    for (Pixel& pixel : drawn->Write())
        pixel = { 0, 128, 255, 255 };
    const std::string png = drawn->EncodePng();
    Texture::AddReaders(app.Assets);
    app.Assets.AddBuiltIn(Bundle::FromBytes(Bundle::Write(
        "test", { { "sky", "png", png }, { "half", "png", png.substr(0, png.size() / 2) }, { "none", "png", "x" } })));
    EXPECT_FALSE(app.Assets.Load({}, "none"));

    const auto loading = app.Assets.LoadAsync({}, "sky", AssetKind::Texture);
    // No frame is stepped while waiting, so loading has to finish without the main loop.
    while (!loading->IsDone())
        std::this_thread::yield();
    const auto sky = AssetCast<Texture>(loading->Result());
    ASSERT_TRUE(sky);
    EXPECT_TRUE(sky->IsReady());
    EXPECT_EQ(sky->Width(), 300);

    Picture& picture = *Load(R"(<object><Picture width="300" height="200"/></object>)").GetComponent<Picture>();
    picture.SetTexture(sky);
    Draw();
    // The picture spans -150 to 150 and -100 to 100, so this is just inside a corner.
    EXPECT_EQ(At(-149, -99), "0080ff");
    picture.SetSize(30, 20); // from a smaller copy
    Draw();
    EXPECT_EQ(At(0, 0), "0080ff");
    // A damaged one is known by its head; there is nothing to see.
    EngineLog::SetConsole(false);
    picture.SetTexture(AssetCast<Texture>(app.Assets.Load({}, "half")));
    Draw();
    EngineLog::SetConsole(true);
    EXPECT_EQ(At(0, 0), "000000");
}

TEST_F(RedrawTest, OtherThreadsMakeReadyWhatIsDrawn)
{
    window.BeginDrawing();
    const auto drawn = Texture::Create(300, 200);
    for (Pixel& pixel : drawn->Write())
        pixel = { 0, 128, 255, 255 };
    Texture::AddReaders(app.Assets);
    app.Assets.AddBuiltIn(Bundle::FromBytes(Bundle::Write("test", { { "sky", "png", drawn->EncodePng() } })));
    Load(R"(<object><Picture texture="sky" width="300" height="200"/></object>)");
    MakeLabel(R"(size="90" depth="1" width="300" height="200")", "I");
    Draw();
    EXPECT_EQ(At(-149, -99), "0080ff");
    EXPECT_EQ(At(0, 0), "ffffff");
}
