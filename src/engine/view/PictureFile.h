#pragma once
#include <cstdint>
#include <string>
#include <string_view>
#include <vector>

// One pixel: red, green, blue, alpha, as they lie in memory. Its colours are not multiplied by its alpha.
struct Pixel {
    uint8_t R = 0, G = 0, B = 0, A = 0;
    bool operator==(const Pixel&) const = default;
};

inline Pixel MultiplyByAlpha(Pixel pixel)
{
    const auto multiply = [&](uint8_t part) { return uint8_t((part * pixel.A + 127) / 255); };
    return { multiply(pixel.R), multiply(pixel.G), multiply(pixel.B), pixel.A };
}

struct PixelRows {
    int Width = 0, Height = 0;
    std::vector<Pixel> Pixels; // from the top down
};

// What follows may run on any thread.

constexpr int kMostPictureSide = 4096;
// A PNG or JPEG file. Without width, height and pixels when it is broken or absurdly large. A photo stands upright, and
// comes at a half, a quarter or an eighth of its size as long as its longer side keeps `enough` pixels.
PixelRows DecodePicture(std::string_view file, int enough = kMostPictureSide);
// The same without pixels, at once: only the head of the file is looked at.
PixelRows MeasurePicture(std::string_view file);
// What the GPU takes: colours multiplied by their alpha, and copies of half the size, a quarter and so on
// down to one pixel, for what is shown smaller than it is. Of no picture it is one clear pixel.
std::vector<PixelRows> MakeLevels(PixelRows rows, bool withSmaller = true);
// Of pixels with three or four bytes each.
std::string EncodePng(int width, int height, const void* pixels, bool withAlpha);
