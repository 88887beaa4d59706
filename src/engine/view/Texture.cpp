/*
 * Holds a picture as pixels in memory, as a packed form that a worker fills, or as both. Write and
 * WriteRows hand out the pixels and note the changed rows and a new stamp, by which a change can
 * be told. Pictures from the asset readers have only the packed form, while ReadAside and
 * CreateLarge make both. Workers share ownership of what they fill, so it outlives a texture that
 * goes before they are done.
 */
#include "engine/view/Texture.h"

#include "engine/core/App.h"
#include "engine/core/AssetLibrary.h"
#include "engine/core/Routine.h"
#include "engine/core/Workers.h"
#include "engine/view/PackedPicture.h"

// One counter for all textures, so two of them don't get the same stamp either.
static uint32_t s_lastStamp = 0;

Asset<Texture> Texture::Create(int width, int height)
{
    auto texture = MakeAsset<Texture>();
    texture->_width = std::clamp(width, 1, kMaxSide);
    texture->_height = std::clamp(height, 1, kMaxSide);
    texture->_pixels.resize(size_t(texture->_width) * size_t(texture->_height));
    texture->Write();
    return texture;
}

Texture::~Texture() { GpuTexture::Forget(_handle); }

void Texture::OnDestroyed()
{
    GpuTexture::Forget(_handle);
    // The destructor calls Forget as well; with a zero here it doesn't name the same handle again.
    _handle = 0;
    _packed.reset();
    std::vector<Pixel>().swap(_pixels); // assigning an empty list would keep the memory
    App::Changed();
}

bool Texture::IsReady() const { return !_packed || _packed->IsReady; }

std::span<Pixel> Texture::Write() { return WriteRows(0, _height); }

// The rows are noted when the span is handed out, so a later write through an old span goes
// unnoticed. The span covers the whole picture, not just these rows.
std::span<Pixel> Texture::WriteRows(int first, int end)
{
    // An empty range means that nothing is waiting. Otherwise the two are joined with what lies
    // between: rows 2 to 5 and then 10 to 12 give 2 to 12.
    const bool none = _changedFrom >= _changedEnd;
    _changedFrom = none ? first : std::min(_changedFrom, first);
    _changedEnd = none ? end : std::max(_changedEnd, end);
    _stamp = ++s_lastStamp;
    App::Changed();
    return _pixels;
}

void Texture::StartOver()
{
    std::ranges::fill(_pixels, Pixel());
    _changedFrom = _changedEnd = 0;
}

Asset<Texture> Texture::FromRows(PixelRows rows)
{
    if (rows.Pixels.empty())
        return nullptr;
    auto texture = MakeAsset<Texture>();
    texture->_width = rows.Width;
    texture->_height = rows.Height;
    texture->_pixels = std::move(rows.Pixels);
    texture->Write();
    return texture;
}

RoutineOf<Asset<Texture>> Texture::ReadAside(std::string file, int enough)
{
    struct Result {
        PixelRows Rows;
        std::shared_ptr<Packed> OnChip = std::make_shared<Packed>();
    };
    const auto result = std::make_shared<Result>();
    Workers::Do([result, enough, file = std::move(file)] {
        // Rows must be complete before Take, because the routine moves them away as soon as the
        // packed form is ready.
        result->Rows = DecodePicture(file, enough);
        result->OnChip->Take(MakeLevels(result->Rows));
    });
    while (!result->OnChip->IsReady)
        co_await NextFrame();
    const Asset<Texture> texture = FromRows(std::move(result->Rows));
    if (texture)
        texture->SetOnChip(std::move(result->OnChip));
    co_return texture;
}

Asset<Texture> Texture::CreateLarge(int side)
{
    const Asset<Texture> texture = Create(side, side);
    texture->SetWithoutMipmaps();
    const auto packed = std::make_shared<Packed>();
    // The worker packs clear pixels of its own, as the caller may already be writing to those of
    // the texture.
    Workers::Do([packed, side] { packed->Take({ { side, side, std::vector<Pixel>(size_t(side) * size_t(side)) } }); });
    texture->SetOnChip(packed);
    return texture;
}

void Texture::SetOnChip(std::shared_ptr<Packed> packed)
{
    _packed = std::move(packed);
    // The packed form stands for the pixels that Create or FromRows has just marked as changed, so
    // these rows needn't be taken over again.
    _changedFrom = _changedEnd = 0;
}

// Drawings say in their endings whether a pixel is a point of the design, or half one.
void Texture::AddReaders(AssetLibrary& assets)
{
    const auto reader = [](float pixelSize, bool isLarge = false) {
        return [=](FileBytes bytes, const std::string&) -> AssetLibrary::Finish {
            // The size is read first, while the bytes are still here; then they move to the
            // worker. So the texture made below knows its width and height even while its pixels
            // are being unpacked.
            const PixelRows size = MeasurePicture(bytes);
            if (size.Width == 0)
                return {};
            const auto packed = std::make_shared<Packed>();
            Workers::Do([packed, bytes = std::move(bytes), isLarge] {
                packed->Take(MakeLevels(DecodePicture(bytes), !isLarge));
            });
            return [packed, size, pixelSize]() -> Asset<AssetObject> {
                auto texture = MakeAsset<Texture>();
                texture->_width = size.Width;
                texture->_height = size.Height;
                texture->_pixelSize = pixelSize;
                texture->_packed = packed;
                texture->_stamp = ++s_lastStamp;
                return texture;
            };
        };
    };
    for (const char* ending : { "png", "jpg" })
        assets.AddReader(ending, Kind, reader(1));
    // 0.8875 units a pixel: 1280 pixels take 1136 units, and in a "half.png" it takes 2560 pixels
    // to fill them.
    static constexpr float kPoint = 1136.0f / 1280;
    assets.AddReader("point.png", Kind, reader(kPoint, true));
    assets.AddReader("half.png", Kind, reader(kPoint / 2));
}

Asset<Texture> Texture::Resize(int width, int height) const
{
    auto made = Create(width, height);
    if (_pixels.empty())
        return made;
    const auto out = made->Write();
    // Matches the centres of pixels. From 4 to 2 pixels, the first lands at 0.5, midway between
    // the old 0 and 1. From 2 to 4 it would be -0.25, which is held at 0.
    const auto place = [](int i, int from, int to) {
        return std::clamp((float(i) + 0.5f) * float(from) / float(to) - 0.5f, 0.0f, float(from - 1));
    };
    for (int y = 0; y < made->_height; ++y) {
        const float sourceY = place(y, _height, made->_height);
        const int top = int(sourceY), bottom = std::min(top + 1, _height - 1);
        for (int x = 0; x < made->_width; ++x) {
            const float sourceX = place(x, _width, made->_width);
            const int left = int(sourceX), right = std::min(left + 1, _width - 1);
            const float down = sourceY - float(top), across = sourceX - float(left);
            const struct {
                Pixel From;
                float Part;
            } parts[] = { { _pixels[size_t(top * _width + left)], (1 - down) * (1 - across) },
                { _pixels[size_t(top * _width + right)], (1 - down) * across },
                { _pixels[size_t(bottom * _width + left)], down * (1 - across) },
                { _pixels[size_t(bottom * _width + right)], down * across } };
            // Clear pixels must not lend their colour.
            float red = 0, green = 0, blue = 0, alpha = 0;
            for (const auto& [from, part] : parts) {
                // Colours count by their alpha: half opaque red and half clear give full red with
                // an alpha of 128, not a darker red.
                const float weight = part * float(from.A);
                red += weight * float(from.R);
                green += weight * float(from.G);
                blue += weight * float(from.B);
                alpha += weight;
            }
            // Where all four pixels are clear there is nothing to divide by, and the result is
            // clear, too.
            const float f = alpha > 0 ? 1 / alpha : 0;
            out[size_t(y * made->_width + x)] = { uint8_t(red * f + 0.5f), uint8_t(green * f + 0.5f),
                uint8_t(blue * f + 0.5f), uint8_t(alpha + 0.5f) };
        }
    }
    return made;
}

std::string Texture::EncodePng() const
{
    // A picture that has only its packed form gives an empty string.
    return _pixels.empty() ? std::string() : ::EncodePng(_width, _height, _pixels.data(), true);
}
