#include "engine/view/Texture.h"

#include <csetjmp>
#include <cstdio>

#include <jpeglib.h>
#include <png.h>

#include "engine/core/App.h"
#include "engine/core/AssetLibrary.h"
#include "engine/view/Canvas.h"

static uint32_t s_lastStamp = 0;

static bool IsSane(uint64_t width, uint64_t height)
{
    return width > 0 && height > 0 && width <= Texture::kMaxSide && height <= Texture::kMaxSide;
}

Asset<Texture> Texture::Create(int width, int height)
{
    auto texture = MakeAsset<Texture>();
    texture->_width = std::clamp(width, 1, kMaxSide);
    texture->_height = std::clamp(height, 1, kMaxSide);
    texture->_pixels.resize(size_t(texture->_width) * size_t(texture->_height));
    texture->Write();
    return texture;
}

Texture::~Texture() { Canvas::Forget(_handle); }

void Texture::OnDestroyed()
{
    Canvas::Forget(_handle);
    _handle = 0;
    FreePixels();
    App::Changed();
}

// Assigning an empty list would keep the memory.
void Texture::FreePixels() { std::vector<Pixel>().swap(_pixels); }

std::span<Pixel> Texture::Write() { return WriteRows(0, _height); }

std::span<Pixel> Texture::WriteRows(int first, int end)
{
    const bool none = _changedFrom >= _changedEnd;
    _changedFrom = none ? first : std::min(_changedFrom, first);
    _changedEnd = none ? end : std::max(_changedEnd, end);
    _stamp = ++s_lastStamp;
    App::Changed();
    return _pixels;
}

static PixelRows ReadPng(std::string_view file)
{
    PixelRows rows;
    png_image image {};
    image.version = PNG_IMAGE_VERSION;
    if (!png_image_begin_read_from_memory(&image, file.data(), file.size()))
        return rows;
    if (IsSane(image.width, image.height)) {
        image.format = PNG_FORMAT_RGBA;
        rows = { int(image.width), int(image.height), std::vector<Pixel>(size_t(image.width) * image.height) };
        if (!png_image_finish_read(&image, nullptr, rows.Pixels.data(), 0, nullptr))
            rows = {};
    }
    png_image_free(&image);
    return rows;
}

namespace {
struct JpegFailure : jpeg_error_mgr {
    jmp_buf Back;
};

// jpeglib leaves by longjmp: nothing in here may have a destructor.
bool ReadJpegRows(std::string_view file, jpeg_decompress_struct& image, JpegFailure& failure, std::vector<Pixel>& out)
{
    if (setjmp(failure.Back))
        return false;
    jpeg_create_decompress(&image);
    jpeg_mem_src(&image, reinterpret_cast<const unsigned char*>(file.data()), file.size());
    jpeg_read_header(&image, TRUE);
    if (!IsSane(image.image_width, image.image_height))
        return false;
    image.out_color_space = JCS_EXT_RGBA;
    jpeg_start_decompress(&image);
    out.resize(size_t(image.output_width) * image.output_height);
    while (image.output_scanline < image.output_height) {
        auto* row = reinterpret_cast<JSAMPLE*>(&out[size_t(image.output_scanline) * image.output_width]);
        jpeg_read_scanlines(&image, &row, 1);
    }
    // A file that ends early is filled up with grey, and only warned of.
    return image.err->num_warnings == 0;
}
} // namespace

static PixelRows ReadJpeg(std::string_view file)
{
    jpeg_decompress_struct image {};
    JpegFailure failure {};
    image.err = jpeg_std_error(&failure);
    failure.error_exit = [](j_common_ptr info) { longjmp(static_cast<JpegFailure*>(info->err)->Back, 1); };
    failure.output_message = [](j_common_ptr) {};
    PixelRows rows;
    if (ReadJpegRows(file, image, failure, rows.Pixels)) {
        rows.Width = int(image.output_width);
        rows.Height = int(image.output_height);
    } else {
        rows.Pixels.clear();
    }
    jpeg_destroy_decompress(&image);
    return rows;
}

PixelRows DecodePicture(std::string_view file) { return file.starts_with("\xFF\xD8") ? ReadJpeg(file) : ReadPng(file); }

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

// Packed pictures are only shown. Drawings say in their endings whether a pixel is a point of the design, or half one.
void Texture::AddReaders(AssetLibrary& assets)
{
    const auto reader = [](float pixelSize) {
        return [pixelSize](FileBytes bytes, const std::string&) -> AssetLibrary::Finish {
            auto rows = std::make_shared<PixelRows>(DecodePicture(bytes));
            return [rows, pixelSize]() -> Asset<AssetObject> {
                const Asset<Texture> texture = FromRows(std::move(*rows));
                if (texture) {
                    texture->SetPixelSize(pixelSize);
                    texture->DropPixelsOnceDrawn();
                }
                return texture;
            };
        };
    };
    for (const char* ending : { "png", "jpg" })
        assets.AddReader(ending, Kind, reader(1));
    static constexpr float kPoint = 1136.0f / 1280;
    assets.AddReader("point.png", Kind, reader(kPoint));
    assets.AddReader("half.png", Kind, reader(kPoint / 2));
}

Asset<Texture> Texture::Resize(int width, int height) const
{
    auto made = Create(width, height);
    if (_pixels.empty())
        return made;
    const auto out = made->Write();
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
                const float weight = part * float(from.A);
                red += weight * float(from.R);
                green += weight * float(from.G);
                blue += weight * float(from.B);
                alpha += weight;
            }
            const float f = alpha > 0 ? 1 / alpha : 0;
            out[size_t(y * made->_width + x)] = { uint8_t(red * f + 0.5f), uint8_t(green * f + 0.5f),
                uint8_t(blue * f + 0.5f), uint8_t(alpha + 0.5f) };
        }
    }
    return made;
}

std::string EncodePng(int width, int height, const void* pixels, bool withAlpha)
{
    png_image image {};
    image.version = PNG_IMAGE_VERSION;
    image.width = uint32_t(width);
    image.height = uint32_t(height);
    image.format = withAlpha ? PNG_FORMAT_RGBA : PNG_FORMAT_RGB;
    png_alloc_size_t size = PNG_IMAGE_PNG_SIZE_MAX(image);
    std::string file(size, '\0');
    if (!png_image_write_to_memory(&image, file.data(), &size, 0, pixels, 0, nullptr))
        size = 0;
    file.resize(size);
    return file;
}

std::string Texture::EncodePng() const
{
    return _pixels.empty() ? std::string() : ::EncodePng(_width, _height, _pixels.data(), true);
}
