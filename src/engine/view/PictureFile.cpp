#include "engine/view/PictureFile.h"

#include <csetjmp>
#include <cstdio>
#include <jpeglib.h>
#include <png.h>

static bool IsSane(uint64_t width, uint64_t height)
{
    return width > 0 && height > 0 && width <= kMostPictureSide && height <= kMostPictureSide;
}

static PixelRows ReadPng(std::string_view file, bool withPixels)
{
    PixelRows rows;
    png_image image {};
    image.version = PNG_IMAGE_VERSION;
    if (!png_image_begin_read_from_memory(&image, file.data(), file.size()))
        return rows;
    if (IsSane(image.width, image.height)) {
        image.format = PNG_FORMAT_RGBA;
        rows = { int(image.width), int(image.height), {} };
        if (withPixels) {
            rows.Pixels.resize(size_t(image.width) * image.height);
            if (!png_image_finish_read(&image, nullptr, rows.Pixels.data(), 0, nullptr))
                rows = {};
        }
    }
    png_image_free(&image);
    return rows;
}

namespace {
struct JpegFailure : jpeg_error_mgr {
    jmp_buf Back;
};

// jpeglib leaves by longjmp: nothing in here may have a destructor.
bool ReadJpegRows(std::string_view file, jpeg_decompress_struct& image, JpegFailure& failure, std::vector<Pixel>* out)
{
    if (setjmp(failure.Back))
        return false;
    jpeg_create_decompress(&image);
    jpeg_mem_src(&image, reinterpret_cast<const unsigned char*>(file.data()), file.size());
    jpeg_read_header(&image, TRUE);
    if (!IsSane(image.image_width, image.image_height))
        return false;
    if (!out)
        return true;
    image.out_color_space = JCS_EXT_RGBA;
    jpeg_start_decompress(&image);
    out->resize(size_t(image.output_width) * image.output_height);
    while (image.output_scanline < image.output_height) {
        auto* row = reinterpret_cast<JSAMPLE*>(&(*out)[size_t(image.output_scanline) * image.output_width]);
        jpeg_read_scanlines(&image, &row, 1);
    }
    // A file that ends early is filled up with grey, and only warned of.
    return image.err->num_warnings == 0;
}
} // namespace

static PixelRows ReadJpeg(std::string_view file, bool withPixels)
{
    jpeg_decompress_struct image {};
    JpegFailure failure {};
    image.err = jpeg_std_error(&failure);
    failure.error_exit = [](j_common_ptr info) { longjmp(static_cast<JpegFailure*>(info->err)->Back, 1); };
    failure.output_message = [](j_common_ptr) {};
    PixelRows rows;
    if (ReadJpegRows(file, image, failure, withPixels ? &rows.Pixels : nullptr)) {
        rows.Width = int(image.image_width);
        rows.Height = int(image.image_height);
    } else {
        rows.Pixels.clear();
    }
    jpeg_destroy_decompress(&image);
    return rows;
}

static PixelRows ReadPicture(std::string_view file, bool withPixels)
{
    return file.starts_with("\xFF\xD8") ? ReadJpeg(file, withPixels) : ReadPng(file, withPixels);
}

PixelRows DecodePicture(std::string_view file) { return ReadPicture(file, true); }
PixelRows MeasurePicture(std::string_view file) { return ReadPicture(file, false); }

static PixelRows HalfSize(const PixelRows& from)
{
    PixelRows half { std::max(from.Width / 2, 1), std::max(from.Height / 2, 1), {} };
    half.Pixels.resize(size_t(half.Width) * size_t(half.Height));
    const size_t right = from.Width > 1 ? 1 : 0, below = from.Height > 1 ? size_t(from.Width) : 0;
    Pixel* out = half.Pixels.data();
    for (int y = 0; y < half.Height; ++y) {
        const Pixel* in = &from.Pixels[size_t(y) * 2 * size_t(from.Width)];
        for (int x = 0; x < half.Width; ++x, ++out, in += 2) {
            const Pixel &a = in[0], &b = in[right], &c = in[below], &d = in[below + right];
            const auto mean = [](int sum) { return uint8_t((sum + 2) / 4); };
            *out = { mean(a.R + b.R + c.R + d.R), mean(a.G + b.G + c.G + d.G), mean(a.B + b.B + c.B + d.B),
                mean(a.A + b.A + c.A + d.A) };
        }
    }
    return half;
}

std::vector<PixelRows> MakeLevels(PixelRows rows, bool withSmaller)
{
    if (rows.Pixels.empty())
        rows = { 1, 1, { Pixel() } };
    for (Pixel& pixel : rows.Pixels)
        pixel = MultiplyByAlpha(pixel);
    std::vector<PixelRows> levels;
    levels.push_back(std::move(rows));
    while (withSmaller && (levels.back().Width > 1 || levels.back().Height > 1))
        levels.push_back(HalfSize(levels.back()));
    return levels;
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
