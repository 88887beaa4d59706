/*
 * Compares cards and texts, joins addresses, turns text maps into JSON and back, lists loaded
 * assets by size, shows sprites and scales textures. The groups don't depend on each other and
 * keep no state here. Both sprite setters go through ShowEither, which tries a picture and then
 * its fallback by way of ShowSprite; they differ in how they size the sprite afterwards.
 */
#include "base/text/Util.h"

#include <algorithm>
#include <cmath>
#include <stdexcept>

#include "base/resource/ResourceLoader.h"
#include "engine/basics/EnumNames.h"
#include "engine/basics/Log.h"
#include "engine/basics/Text.h"
#include "engine/codec/JsonValue.h"
#include "engine/codec/Md5.h"
#include "engine/files/Files.h"
#include "engine/view/Font.h"
#include "engine/view/ScreenInfo.h"
#include "engine/view/Sprite.h"

// --- cards

int Util::CompareCardsByNum(std::string_view card1, std::string_view card2, bool isAceTop)
{
    // A rank's place in the string is its value: an ace against a king is 12 to 11 when it is top,
    // else 0 to 12.
    static constexpr std::string_view kAceLowest = "A23456789TJQK", kAceHighest = "23456789TJQKA";
    const std::string_view ranks = isAceTop ? kAceHighest : kAceLowest;
    // An empty card throws. An unknown rank gives npos, so it counts above all known ones, and two
    // unknown ones are equal.
    const size_t rank1 = ranks.find(card1.at(0)), rank2 = ranks.find(card2.at(0));
    return rank1 == rank2 ? 0 : rank1 < rank2 ? -1 : 1;
}

// Letter 0 of a card is its rank, letter 1 its suit. No cards at all count as the same, and
// cards[0] is then not touched; a card that is too short throws.
static bool AreAllTheSame(std::span<const std::string> cards, size_t letter)
{
    return std::all_of(
        cards.begin(), cards.end(), [&](const std::string& card) { return card.at(letter) == cards[0].at(letter); });
}

bool Util::IsCardsSuited(std::span<const std::string> cards) { return AreAllTheSame(cards, 1); }

bool Util::IsCardsSameNumber(std::span<const std::string> cards) { return AreAllTheSame(cards, 0); }

// --- texts

bool Util::IsTrimNullOrEmpty(std::string_view text) { return Trim(text).empty(); }

bool Util::IsTrimEqual(std::string_view text1, std::string_view text2, bool ignoreCase)
{
    text1 = Trim(text1);
    text2 = Trim(text2);
    return ignoreCase ? EqualIgnoringCase(text1, text2) : text1 == text2;
}

static int PlaceOf(std::string_view text1, std::string_view text2, bool ignoreCase, bool last)
{
    // Without this, an empty text2 would be found in every text. Places count bytes from 0: "/" in
    // "a/b/c" is first at 1 and last at 3.
    if (text1.empty() || text2.empty())
        return -1;
    const std::string in = ignoreCase ? ToLower(text1) : std::string(text1);
    const std::string what = ignoreCase ? ToLower(text2) : std::string(text2);
    const size_t place = last ? in.rfind(what) : in.find(what);
    return place == in.npos ? -1 : int(place);
}

int Util::IndexOf(std::string_view text1, std::string_view text2, bool ignoreCase)
{
    return PlaceOf(text1, text2, ignoreCase, false);
}

int Util::LastIndexOf(std::string_view text1, std::string_view text2, bool ignoreCase)
{
    return PlaceOf(text1, text2, ignoreCase, true);
}

// --- files and addresses

std::string Util::GetFileURL(const std::string& path)
{
    // The scheme counts wherever it stands in the path, not just at the start.
    return path.find("file://") != path.npos ? path : "file://" + path;
}

std::string Util::UrlCombine(std::string_view url1, std::string_view url2)
{
    // With one part empty the other comes back as it is, its slashes included.
    if (url1.empty() || url2.empty())
        return std::string(url1.empty() ? url2 : url1);
    // "a//" and "/b" give "a/b". In a url1 of slashes alone nothing is found, and npos + 1 wraps
    // to 0, which leaves it empty.
    url1 = url1.substr(0, url1.find_last_not_of("/\\") + 1);
    // The min turns npos into the whole length, since remove_prefix must not go past the end.
    url2.remove_prefix(std::min(url2.find_first_not_of("/\\"), url2.size()));
    return std::string(url1) + "/" + std::string(url2);
}

// A missing file has size 0, just like an empty one.
uint64_t Util::GetFileSize(const std::string& path) { return Files::Exists(path) ? Files::Size(path) : 0; }

std::string Util::GetRelativePath(const std::string& from, const std::string& to)
{
    return Files::RelativePath(from, to);
}

std::string Util::GetMD5Hash(ByteView data) { return Md5(data); }

std::string Util::GetMD5HashPath(const std::string& path)
{
    // An empty text stands for a missing file; an empty file still has a hash.
    return Files::Exists(path) ? Md5(Files::ReadAll(path)) : "";
}

// --- JSON

std::string Util::DictToJson(const TextMap& texts)
{
    JsonValue object(JsonValue::Object {});
    for (const auto& [name, text] : texts)
        object.Set(name, text);
    return object.Write();
}

Util::TextMap Util::JsonToDict(std::string_view json)
{
    const auto value = JsonValue::Parse(json);
    // Text that doesn't parse throws, and so does JSON of another kind, such as an array.
    if (!value || !value->AsObject())
        throw std::invalid_argument("the text holds no JSON object");
    TextMap texts;
    for (const auto& [name, member] : *value->AsObject())
        texts[name] = member.Text();
    return texts;
}

// --- objects and screen

void Util::DestroyAllChildren(const SceneObject& object)
{
    const auto children = object.Children();
    std::for_each(children.rbegin(), children.rend(), [](SceneObject* child) { child->Destroy(); });
}

void Util::ResetTransform(SceneObject& object) { object.ResetPlacement(); }

int Util::GetScreenWidth() { return ScreenInfo::Width(); }

int Util::GetScreenHeight() { return ScreenInfo::Height(); }

bool Util::CheckStringSystemFontSupported(const Font& font, std::string_view text) { return font.HasGlyphs(text); }

void Util::SearchTypeOrderByMemory(AssetKind type, int maxPrintingCount)
{
    auto assets = App::Get().Assets.Loaded(type);
    // Largest first; equal sizes keep the order in which they came.
    std::stable_sort(assets.begin(), assets.end(),
        [](const auto& one, const auto& other) { return one->MemorySize() > other->MemorySize(); });
    EngineLog::Write("- Start LoadedAsset Searcher Result");
    int number = 0;
    size_t total = 0;
    for (const Asset<AssetObject>& asset : assets) {
        // These count neither for the numbering nor for the total.
        if (asset->Name().starts_with("d_"))
            continue;
        // The total runs along with the list: assets of 3072 and 1024 bytes show 3KB, then 4KB.
        total += asset->MemorySize();
        if (++number > maxPrintingCount)
            break;
        EngineLog::Write(EnumName(asset->GetKind()) + " Size#" + std::to_string(number) + " : " + asset->Name()
            + " / Instance ID : " + std::to_string(asset->InstanceId()) + " / Mem : "
            + std::to_string(asset->MemorySize()) + "B / Total : " + std::to_string(total / 1024) + "KB \n");
    }
}

// --- sprites

static bool ShowSprite(Sprite& sprite, const SpritePlace& place)
{
    if (place.Bundle.empty() || place.Sprite.empty())
        return false;
    const auto file = ResourceLoader::Instance()->Load<ObjectTemplate>(place.Bundle, place.Atlas);
    // The sprite is changed only once an atlas was found, so a failure up to here leaves the old
    // picture.
    if (!Atlas::Of(file))
        return false;
    sprite.SetAtlas(file);
    sprite.SetSprite(place.Sprite);
    return true;
}

static bool ShowEither(Sprite* sprite, const SpritePlace& picture, const SpritePlace& fallbackPicture, bool& fallback)
{
    // Set on every call: true means that the fallback was tried, not that it could be shown.
    fallback = false;
    // A picture without a bundle or sprite name fails at once, and its fallback isn't tried.
    if (!sprite || picture.Bundle.empty() || picture.Sprite.empty())
        return false;
    if (ShowSprite(*sprite, picture))
        return true;
    fallback = true;
    return ShowSprite(*sprite, fallbackPicture);
}

bool Util::SetUISprite(Sprite* sprite, const SpritePlace& picture, const SpritePlace& fallbackPicture, bool& fallback,
    bool maintainSprRatio)
{
    if (!ShowEither(sprite, picture, fallbackPicture, fallback))
        return false;
    if (maintainSprRatio)
        sprite->TakeNaturalSize();
    return true;
}

bool Util::SetUISpriteFit(Sprite* sprite, const SpritePlace& picture, const SpritePlace& fallbackPicture,
    bool& fallback, bool maintainSprRatio, float fitWidth, float fitHeight, float fitMargin)
{
    if (!ShowEither(sprite, picture, fallbackPicture, fallback))
        return false;
    const Vector2 box { float(sprite->Width()), float(sprite->Height()) };
    Vector2 size = maintainSprRatio ? sprite->NaturalSize() : box;
    // One limit of 0 leaves that side free; two of them make the sprite's present size the limit.
    if (fitWidth == 0 && fitHeight == 0) {
        fitWidth = box.X;
        fitHeight = box.Y;
    }
    // Both sides shrink by one factor, so the ratio stays, and a size that fits isn't enlarged.
    // With no margin, 200 by 100 in a box of 100 by 80 becomes 100 by 50, which the second call
    // leaves alone. Shrinking for the height can't make the width too large again.
    const auto fit = [&](float side, float limit) {
        if (limit != 0 && side > limit - fitMargin)
            size = size * ((limit - fitMargin) / side);
    };
    fit(size.X, fitWidth);
    fit(size.Y, fitHeight);
    sprite->SetSize(int(size.X), int(size.Y));
    return true;
}

// --- textures and shapes

Asset<Texture> Util::ResizeTextureBiliner(const Texture& texture, float width, float height)
{
    // Sides are cut to whole pixels but never below 1: 0.4 becomes 1.
    return texture.Resize(std::max(int(width), 1), std::max(int(height), 1));
}

// Makes each new pixel the plain average of a box of source pixels; weight is half the box's side,
// measured in source pixels per new pixel.
Asset<Texture> Util::ResizeTextureAverage(const Texture& texture, float width, float height, float weight)
{
    const auto made = Texture::Create(std::max(int(width), 1), std::max(int(height), 1));
    const auto from = texture.Pixels();
    // Without source pixels there is nothing to average, and the new texture is returned
    // unwritten.
    if (from.empty())
        return made;
    struct Reach {
        int First, End;
    };
    // Which source pixels the box around the same relative place covers.
    const auto reach = [weight](int place, int newSide, int side) {
        // From 8 pixels to 4 the step is 2; with weight 0.5, place 1 has its centre at 2 and
        // covers pixels 1 and 2.
        const float step = float(side) / float(newSide), centre = float(place) * step;
        const int first = std::clamp(int(centre - weight * step), 0, side - 1);
        // End is at least First + 1, so even a weight of 0 takes one pixel and count below is
        // never 0.
        return Reach { first, std::clamp(int(std::ceil(centre + weight * step)), first + 1, side) };
    };
    const auto out = made->Write();
    for (int y = 0; y < made->Height(); ++y) {
        const Reach rows = reach(y, made->Height(), texture.Height());
        for (int x = 0; x < made->Width(); ++x) {
            const Reach columns = reach(x, made->Width(), texture.Width());
            unsigned red = 0, green = 0, blue = 0, alpha = 0, count = 0;
            for (int row = rows.First; row < rows.End; ++row) {
                for (int column = columns.First; column < columns.End; ++column, ++count) {
                    const Pixel pixel = from[size_t(row) * size_t(texture.Width()) + size_t(column)];
                    red += pixel.R;
                    green += pixel.G;
                    blue += pixel.B;
                    alpha += pixel.A;
                }
            }
            out[size_t(y) * size_t(made->Width()) + size_t(x)] = { uint8_t(red / count), uint8_t(green / count),
                uint8_t(blue / count), uint8_t(alpha / count) };
        }
    }
    return made;
}

// Tests the stretch from p1 to p2 against the one from p3 to p4. point changes only when the
// result is true.
bool Util::LineIntersection(Vector2 p1, Vector2 p2, Vector2 p3, Vector2 p4, Vector2& point)
{
    const auto overlap = [](float a1, float a2, float b1, float b2) {
        return std::max(a1, a2) >= std::min(b1, b2) && std::max(b1, b2) >= std::min(a1, a2);
    };
    // Stretches whose bounding boxes lie apart can't meet, which settles many cases early. Boxes
    // that just touch go on to the full test.
    if (!overlap(p1.X, p2.X, p3.X, p4.X) || !overlap(p1.Y, p2.Y, p3.Y, p4.Y))
        return false;
    const Vector2 a = p2 - p1, b = p3 - p4, c = p1 - p3;
    const float denominator = a.Y * b.X - a.X * b.Y;
    // alpha / denominator is the share of the way from p1 to p2, beta / denominator that from p3
    // to p4. The diagonals of a square with side 4 give -16 / -32 for both: half way.
    const float alpha = b.Y * c.X - b.X * c.Y, beta = a.X * c.Y - a.Y * c.X;
    const auto isWithin = [denominator](float share) {
        // Tests for a share from 0 to 1 without dividing; a negative denominator turns the
        // comparisons round. Ends count as part of the stretch.
        return denominator > 0 ? share >= 0 && share <= denominator : share <= 0 && share >= denominator;
    };
    // A denominator of 0 means parallel stretches; they count as not meeting, even on one line.
    if (denominator == 0 || !isWithin(alpha) || !isWithin(beta))
        return false;
    const auto along = [&](float start, float way) {
        const float numerator = alpha * way;
        const float half = same_sign(numerator, denominator) ? denominator / 2 : -denominator / 2;
        return start + (numerator + half) / denominator;
    };
    point = { along(p1.X, a.X), along(p1.Y, a.Y) };
    return true;
}
