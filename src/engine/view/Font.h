#pragma once
#include <memory>
#include <string>
#include <string_view>
#include <vector>

#include "engine/core/Asset.h"
#include "engine/core/FileBytes.h"

class AssetLibrary;
class FontFace;

// A letter's picture in a line of text. Measures are in em: the same at every size and on every screen.
struct Glyph {
    const FontFace* From;
    uint32_t Id;
    float X, Y; // of its origin, from the line's beginning
    float Advance;
    uint32_t Letter; // where its letter begins in the text
    uint8_t Level = 0; // as WritingLevels has it
};

// A font file. A letter that it lacks comes from the common fallback font, which content brings, from the built-in one,
// or from the machine's own fonts.
class Font final : public AssetObject {
public:
    static constexpr AssetKind Kind = AssetKind::Font;

    // None when the bytes are no font.
    static Asset<Font> Read(FileBytes file);
    ~Font() override;

    // The one that is part of the app.
    static Asset<Font> BuiltIn();
    // "ja", "ko", "zh-Hans", "zh-Hant" or any other: characters that these languages share differ in their shapes.
    static void SetLanguage(std::string_view language);
    static const std::string& Language();
    // Every text is laid out anew, because letters may look otherwise. The stamp is another one then.
    static void Renew();
    static uint32_t Stamp();

    static void AddReaders(AssetLibrary& assets);

    AssetKind GetKind() const override { return Kind; }
    size_t MemorySize() const override { return _file.Size(); }
    // One that comes as pixels, and that no variant font replaces.
    bool IsBitmap() const { return _isBitmap; }
    // Has it a visible or spacing glyph of its own for each character?
    bool HasGlyphs(std::string_view text) const;

    // Adds the glyphs of a line and gives its width.
    float Shape(std::string_view line, std::vector<Glyph>& out) const;
    // How far capitals reach above the baseline.
    float CapHeight() const;

private:
    const FontFace* FaceFor(char32_t letter) const;
    const FontFace& OwnFace() const;

    FileBytes _file;
    // Several only in collections, one for each language; opened when it is first needed.
    mutable std::vector<std::unique_ptr<FontFace>> _faces;
    bool _isBitmap = false;
};
