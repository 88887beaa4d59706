#pragma once
#include <string>

class RowReader;

// A picture that the game data names; both are empty when it names none.
struct AtlasSprite {
    std::string AtlasName, SpriteName;

    // From two columns that follow each other.
    static AtlasSprite Read(const RowReader& row, int column);
    // Whether there is one to load.
    explicit operator bool() const { return !AtlasName.empty() && !SpriteName.empty(); }
    bool operator==(const AtlasSprite&) const = default;
};
