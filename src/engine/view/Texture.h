#pragma once
#include <memory>
#include <span>

#include "engine/core/Asset.h"
#include "engine/view/PictureFile.h"

class AssetLibrary;
template <class T> class RoutineOf;

// A picture in memory, which the painter takes to the GPU before it is first drawn.
class Texture final : public AssetObject {
public:
    static constexpr AssetKind Kind = AssetKind::Texture;
    static constexpr int kMaxSide = kMostPictureSide;

    // From a PNG or JPEG file; none when it is broken or absurdly large.
    static Asset<Texture> Read(std::string_view file) { return FromRows(DecodePicture(file)); }
    // The same, unpacked beside the frames; a large photo smaller than it is, if its longer side keeps `enough` pixels.
    static RoutineOf<Asset<Texture>> ReadAside(std::string file, int enough = kMaxSide);
    static Asset<Texture> FromRows(PixelRows rows);
    // Clear pixels.
    static Asset<Texture> Create(int width, int height);
    // The same for parts that are written one by one and shown at their own size; room is made beside the frames.
    static Asset<Texture> CreateLarge(int side);
    ~Texture() override;

    static void AddReaders(AssetLibrary& assets);

    AssetKind GetKind() const override { return Kind; }
    int Width() const { return _width; }
    int Height() const { return _height; }
    size_t MemorySize() const override { return size_t(_width) * size_t(_height) * sizeof(Pixel); }

    // Packed pictures are unpacked by another thread, which goes on after they are loaded.
    bool IsReady() const override;

    // Rows from the top down. Packed pictures are only shown, and have none.
    std::span<const Pixel> Pixels() const { return _pixels; }
    std::span<Pixel> Write(); // and shows what is written
    std::span<Pixel> WriteRows(int first, int end); // the same pixels; only these rows are taken over
    // All are clear. What was shown before may stay on the GPU until something is written there.
    void StartOver();
    Asset<Texture> Resize(int width, int height) const; // bilinear
    std::string EncodePng() const;

    // Interface units that one pixel takes at the picture's own size.
    float PixelSize() const { return _pixelSize; }

    // For what is shown at its own size or larger: no smaller copies are made of it.
    void SetWithoutMipmaps() { _mipmaps = false; }

    uint32_t Stamp() const { return _stamp; } // a new one with each change

private:
    friend class Painter;
    struct Packed;
    void SetOnChip(std::shared_ptr<Packed> packed);
    void OnDestroyed() override;

    int _width = 0, _height = 0;
    std::vector<Pixel> _pixels;
    float _pixelSize = 1;
    bool _mipmaps = true;
    uint32_t _stamp = 0;
    // What the painter knows of it.
    mutable std::shared_ptr<Packed> _packed; // until the painter has taken it over
    mutable uint32_t _handle = 0;
    mutable int _changedFrom = 0, _changedEnd = 0; // rows
};
