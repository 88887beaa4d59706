#pragma once
#include <cstdint>
#include <span>
#include <string>
#include <string_view>
#include <vector>

#include "engine/core/Asset.h"

class AssetLibrary;

// One pixel: red, green, blue, alpha, as they lie in memory. Its colours are not multiplied by its alpha.
struct Pixel {
    uint8_t R = 0, G = 0, B = 0, A = 0;
    bool operator==(const Pixel&) const = default;
};

// A decoded file, made on any thread.
struct PixelRows {
    int Width = 0, Height = 0;
    std::vector<Pixel> Pixels; // from the top down; empty when the file is broken or absurdly large
};
PixelRows DecodePicture(std::string_view file);
// Of pixels with three or four bytes each.
std::string EncodePng(int width, int height, const void* pixels, bool withAlpha);

// A picture in memory, which the canvas takes to the graphics chip when it is first drawn.
class Texture final : public AssetObject {
public:
    static constexpr AssetKind Kind = AssetKind::Texture;
    static constexpr int kMaxSide = 4096;

    // From a PNG or JPEG file; none when it is broken or absurdly large.
    static Asset<Texture> Read(std::string_view file) { return FromRows(DecodePicture(file)); }
    static Asset<Texture> FromRows(PixelRows rows);
    // Clear pixels.
    static Asset<Texture> Create(int width, int height);
    ~Texture() override;

    static void AddReaders(AssetLibrary& assets);

    AssetKind GetKind() const override { return Kind; }
    int Width() const { return _width; }
    int Height() const { return _height; }
    size_t MemorySize() const override { return size_t(_width) * size_t(_height) * sizeof(Pixel); }

    // Rows from the top down. Empty once a packed picture was drawn: those keep no second copy.
    std::span<const Pixel> Pixels() const { return _pixels; }
    std::span<Pixel> Write(); // and shows what is written
    std::span<Pixel> WriteRows(int first, int end); // the same pixels; only these rows are taken over
    Asset<Texture> Resize(int width, int height) const; // bilinear
    std::string EncodePng() const;

    // Interface units that one pixel takes at the picture's own size.
    float PixelSize() const { return _pixelSize; }
    void SetPixelSize(float size) { _pixelSize = size; }

    // For what is shown at its own size or larger: no smaller copies are made of it.
    void SetWithoutMipmaps() { _mipmaps = false; }
    void DropPixelsOnceDrawn() { _keepsPixels = false; }

private:
    friend class Canvas;
    void OnDestroyed() override;
    void FreePixels();

    int _width = 0, _height = 0;
    std::vector<Pixel> _pixels;
    float _pixelSize = 1;
    bool _mipmaps = true, _keepsPixels = true;
    // What the canvas knows of it.
    mutable uint32_t _handle = 0;
    mutable int _changedFrom = 0, _changedEnd = 0; // rows
    uint32_t _stamp = 0; // a new one with each change
};
