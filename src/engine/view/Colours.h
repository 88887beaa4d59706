#pragma once
#include <optional>
#include <string_view>

#include "engine/core/Content.h"

// The design's colours by their names, as content/builtin/Config/colours.txt lists them.
class Colours {
public:
    // A name, "#rrggbb" or "#rrggbbaa".
    static std::optional<Colour> Find(std::string_view text);
};

template <> struct Content<Colour> : PlainContent<Colour> {
    static Colour Read(std::string_view text, const FileReader& reader);
};
