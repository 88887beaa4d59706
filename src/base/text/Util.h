#pragma once
#include <map>
#include <span>
#include <string>
#include <string_view>

#include "engine/basics/Bytes.h"
#include "engine/core/Asset.h"
#include "engine/core/Maths.h"

class Font;
class SceneObject;
class Sprite;
class Texture;

// A sprite by its folder, atlas and name, as game data gives it.
struct SpritePlace {
    std::string Bundle, Atlas, Sprite;
};

// Small helpers that the whole client shares.
class Util {
public:
    using TextMap = std::map<std::string, std::string>;

    // --- cards are texts of a rank (A, K, Q, J, T, 9 to 2) and a suit (c, d, h, s)
    // -1, 0 or 1 by rank. The ace is the lowest, or the highest when asked.
    static int CompareCardsByNum(std::string_view card1, std::string_view card2, bool isAceTop);
    static bool IsCardsSuited(std::span<const std::string> cards);
    static bool IsCardsSameNumber(std::span<const std::string> cards);

    // --- texts
    static bool IsTrimNullOrEmpty(std::string_view text);
    static bool IsTrimEqual(std::string_view text1, std::string_view text2, bool ignoreCase);
    // -1 when absent, or when either is empty.
    static int IndexOf(std::string_view text1, std::string_view text2, bool ignoreCase);
    static int LastIndexOf(std::string_view text1, std::string_view text2, bool ignoreCase);

    // --- files and addresses
    static std::string GetFileURL(const std::string& path);
    static std::string UrlCombine(std::string_view url1, std::string_view url2); // with one "/" between them
    static uint64_t GetFileSize(const std::string& path); // 0 when it is missing
    static std::string GetRelativePath(const std::string& from, const std::string& to);
    static std::string GetMD5Hash(ByteView data);
    static std::string GetMD5HashPath(const std::string& path); // empty when it is missing

    // --- JSON
    static std::string DictToJson(const TextMap& texts);
    // Every member's value as text. Throws when the text holds no JSON object.
    static TextMap JsonToDict(std::string_view json);

    // --- objects and screen
    static void DestroyAllChildren(const SceneObject& object);
    static void ResetTransform(SceneObject& object);
    static int GetScreenWidth(); // pixels
    static int GetScreenHeight();
    static bool CheckStringSystemFontSupported(const Font& font, std::string_view text);
    // Lists what is loaded on the console, the largest first.
    static void SearchTypeOrderByMemory(AssetKind type, int maxPrintingCount);

    // Shows another picture, or the other one when that is missing; false when both are. The widget takes the picture's
    // shape when asked.
    static bool SetUISprite(Sprite* sprite, const SpritePlace& picture, const SpritePlace& fallbackPicture,
        bool& fallback, bool maintainSprRatio);
    // Then makes it smaller, never larger, until it fits into the box less the margin. A side of 0 doesn't limit; with
    // two of them the widget's size is the box.
    static bool SetUISpriteFit(Sprite* sprite, const SpritePlace& picture, const SpritePlace& fallbackPicture,
        bool& fallback, bool maintainSprRatio, float fitWidth, float fitHeight, float fitMargin = 0);

    // --- textures and shapes
    static Asset<Texture> ResizeTextureBiliner(const Texture& texture, float width, float height);
    // Each pixel is the average of a box that reaches so many new pixels to each side.
    static Asset<Texture> ResizeTextureAverage(const Texture& texture, float width, float height, float weight);
    // Where two lines cross, from p1 to p2 and from p3 to p4. The point is rounded as if it were counted in whole
    // units.
    static bool LineIntersection(Vector2 p1, Vector2 p2, Vector2 p3, Vector2 p4, Vector2& point);
    static bool same_sign(float a, float b) { return a * b >= 0; } // 0 has both
};
