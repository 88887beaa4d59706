#pragma once
#include <string>
#include <vector>

#include "engine/view/Texture.h"

// A drawing turned into pixels, with what its file says of it. Left, top, right and bottom in pixels.
struct Drawing {
    std::string Name;
    PixelRows Rows;
    float Padding[4] = {}, Border[4] = {};
};

struct PackedAtlas {
    int Width = 0, Height = 0;
    std::vector<Pixel> Pixels;
    std::string ObjectFile;
};

// Puts many drawings on the smallest texture that has room for them, and writes the object file that says where they
// are.
PackedAtlas PackAtlas(const std::string& name, const std::string& texture, const std::vector<Drawing>& drawings);
