/*
 * Fills a texture's table of sprites from object files and finds sprites by name or by the start
 * of a name. It also turns a sprite's pixels into interface units.
 */
#include "engine/view/Atlas.h"

#include "engine/core/ComponentInfo.h"

void Atlas::Describe(ComponentInfo& info)
{
    info.Field("texture", &Atlas::_texture);
    info.Field("pixelSize", &Atlas::_pixelSize);
    info.Field("sprite", &Atlas::_sprites);
}

void Atlas::Entry::Describe(ComponentInfo& info)
{
    info.Field("name", &Entry::Name);
    info.Field("x", &Entry::X);
    info.Field("y", &Entry::Y);
    info.Field("width", &Entry::Width);
    info.Field("height", &Entry::Height);
    info.Field("padding", &Entry::Padding);
    info.Field("border", &Entry::Border);
}

const Atlas::Entry* Atlas::Find(const std::string& name) const
{
    // Built by the first search and kept. Its keys and pointers lead into _sprites, which must not
    // change afterwards. Of two sprites with one name the first is found.
    if (_byName.empty()) {
        for (const Entry& sprite : _sprites)
            _byName.emplace(sprite.Name, &sprite);
    }
    const auto found = _byName.find(name);
    return found == _byName.end() ? nullptr : found->second;
}

std::vector<std::string> Atlas::NamesWith(std::string_view prefix) const
{
    std::vector<std::string> names;
    for (const Entry& sprite : _sprites) {
        if (sprite.Name.starts_with(prefix))
            names.push_back(sprite.Name);
    }
    std::sort(names.begin(), names.end());
    return names;
}

Vector2 Atlas::NaturalSize(const Entry& sprite) const
{
    // An odd size goes one further from zero: 25 pixels at 0.5 units each are 12.5, rounded to 13,
    // and give 14.
    const auto even = [this](float pixels) {
        const long size = std::lround(pixels * _pixelSize);
        return float(size + size % 2);
    };
    return { even(sprite.Width + sprite.Padding.Left + sprite.Padding.Right),
        even(sprite.Height + sprite.Padding.Top + sprite.Padding.Bottom) };
}
