#pragma once
#include <string>
#include <string_view>
#include <unordered_map>
#include <vector>

#include "engine/core/Content.h"
#include "engine/core/ObjectTemplate.h"
#include "engine/view/Texture.h"

// Many sprites on one texture. It stands on the root of an object file of its own, which the packer writes.
class Atlas final : public Component {
public:
    static void Describe(ComponentInfo& info);

    // Four sides in pixels.
    struct Sides {
        float Left = 0, Top = 0, Right = 0, Bottom = 0;
    };
    struct Entry {
        static void Describe(ComponentInfo& info);
        std::string Name;
        float X = 0, Y = 0, Width = 0, Height = 0; // pixels from the top left corner
        // Counts to the sprite's own size. A shadow's margin is drawn outside of it, and so is below 0.
        Sides Padding;
        Sides Border; // keeps its size when the sprite is stretched; from the drawing's outer edge
    };

    // The atlas of an object file; none when there is none.
    static const Atlas* Of(const Asset<ObjectTemplate>& file) { return file ? file->Prototype<Atlas>() : nullptr; }

    const Entry* Find(const std::string& name) const;
    // In alphabetical order.
    std::vector<std::string> NamesWith(std::string_view prefix) const;
    const std::vector<Entry>& Entries() const { return _sprites; }
    // Interface units that one pixel takes.
    float PixelSize() const { return _pixelSize; }
    const Texture* Picture() const { return _texture.Get(); }
    // In interface units, both sides even.
    Vector2 NaturalSize(const Entry& sprite) const;

private:
    Asset<Texture> _texture;
    float _pixelSize = 1;
    std::vector<Entry> _sprites;
    mutable std::unordered_map<std::string_view, const Entry*> _byName;
};

template <> struct Content<Atlas::Sides> : PlainContent<Atlas::Sides> {
    static Atlas::Sides Read(std::string_view text, const FileReader& reader)
    {
        const std::vector<float> n = ContentDetail::ReadFloats(text, reader, 4, 4);
        return { n[0], n[1], n[2], n[3] };
    }
};
