/*
 * Turns PNG and JPEG files into rows of RGBA pixels, prepares such rows for the GPU and writes PNG
 * files. The first two bytes choose the reader: photos go through jpeglib, and everything else is
 * tried as PNG. Both readers check the size before they make room for pixels and return empty rows
 * on failure, which MakeLevels turns into one clear pixel.
 */
#include "engine/view/PictureFile.h"

#include <csetjmp>
#include <cstdio>
#include <jerror.h>
#include <jpeglib.h>
#include <png.h>

// A limit on both sides is also one on memory: 4096 by 4096 pixels of four bytes take 64 MiB.
static bool IsSane(uint64_t width, uint64_t height)
{
    return width > 0 && height > 0 && width <= kMostPictureSide && height <= kMostPictureSide;
}

static PixelRows ReadPng(std::string_view file, bool withPixels)
{
    PixelRows rows;
    png_image image {};
    image.version = PNG_IMAGE_VERSION;
    // When this fails, libpng has already freed what it had made.
    if (!png_image_begin_read_from_memory(&image, file.data(), file.size()))
        return rows;
    if (IsSane(image.width, image.height)) {
        // Set after the call above, which fills in the file's own format. Whether the file holds
        // greys, a palette or 16 bits, libpng then converts to the four bytes that a Pixel has.
        image.format = PNG_FORMAT_RGBA;
        rows = { int(image.width), int(image.height), {} };
        if (withPixels) {
            rows.Pixels.resize(size_t(image.width) * image.height);
            if (!png_image_finish_read(&image, nullptr, rows.Pixels.data(), 0, nullptr))
                rows = {};
        }
    }
    // Needed when only the size was read or the size was refused. After png_image_finish_read
    // nothing is left to free, and the call does nothing.
    png_image_free(&image);
    return rows;
}

// --- photos

namespace {
// The error manager is the base, so the error handler can cast info->err back to this struct and
// reach Back.
struct JpegFailure : jpeg_error_mgr {
    jmp_buf Back;
    jpeg_progress_mgr Progress;
};

// A picture may come in layers, each of which takes time, and then all of it lies in memory. Programs write about ten.
constexpr int kMostScans = 50;
constexpr long kMostJpegMemory = 256 << 20;

void CheckScans(j_common_ptr info)
{
    // Does not return: error_exit jumps back into ReadJpegRows, which then reports failure.
    if (reinterpret_cast<j_decompress_ptr>(info)->input_scan_number > kMostScans)
        info->err->error_exit(info);
}

// Stray bytes between its parts, or an odd word in its head: the picture is whole.
bool IsHarmless(int warning)
{
    return warning == JWRN_EXTRANEOUS_DATA || warning == JWRN_JFIF_MAJOR || warning == JWRN_ADOBE_XFORM;
}

// jpeglib leaves by longjmp: nothing in here may have a destructor.
bool ReadJpegRows(
    std::string_view file, jpeg_decompress_struct& image, JpegFailure& failure, int enough, std::vector<Pixel>* out)
{
    // Gives 0 at first, and 1 when an error jumps back here. The decoder and the pixels belong to
    // ReadJpeg, which cleans up after a jump as after a plain return.
    if (setjmp(failure.Back))
        return false;
    jpeg_create_decompress(&image);
    // These settings must follow jpeg_create_decompress, which clears the struct except for a few
    // fields such as err.
    image.mem->max_memory_to_use = kMostJpegMemory;
    image.progress = &failure.Progress;
    jpeg_mem_src(&image, reinterpret_cast<const unsigned char*>(file.data()), file.size());
    // Keeps the block with the camera's tags for HeldAs; jpeglib would otherwise skip it while it
    // reads the header.
    jpeg_save_markers(&image, JPEG_APP0 + 1, 0xFFFF);
    jpeg_read_header(&image, TRUE);
    const uint64_t side = std::max(image.image_width, image.image_height);
    // The largest divisor that passes stays: with 1000 as enough, a side of 5000 passes at 2 and 4
    // but not at 8, and comes out at 1250. The first condition brings the side under the limit
    // whatever enough says: with the default, 5000 becomes 2500.
    for (uint64_t smaller = 2; smaller <= 8; smaller *= 2) {
        if (side > kMostPictureSide * smaller / 2 || side >= uint64_t(enough) * smaller)
            image.scale_denom = unsigned(smaller);
    }
    // Works out the size after scaling without decoding, so a measurement can end right after the
    // check.
    jpeg_calc_output_dimensions(&image);
    if (!IsSane(image.output_width, image.output_height))
        return false;
    if (!out)
        return true;
    // The fourth byte is filled with 255, so photos are opaque.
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

// How the camera was held: 1 to 8, as the photo's first directory of tags says.
int HeldAs(const jpeg_decompress_struct& image)
{
    static constexpr std::string_view kHead("Exif\0\0", 6);
    const jpeg_marker_struct* const marker = image.marker_list;
    // Only the first saved marker is looked at; if it is missing or holds something else, the
    // photo counts as upright.
    if (!marker)
        return 1;
    const std::string_view all(reinterpret_cast<const char*>(marker->data), marker->data_length);
    if (!all.starts_with(kHead))
        return 1;
    const std::string_view tags = all.substr(kHead.size());
    const bool isBigFirst = tags.starts_with("MM");
    const auto number = [&](size_t place, size_t bytes) { // 0 beyond the end
        size_t value = 0;
        // The bytes 01 12 with the big end first and 12 01 with the small end first both give
        // 0x112.
        for (size_t i = 0; i < bytes && place + bytes <= tags.size(); ++i)
            value |= size_t(uint8_t(tags[place + i])) << 8 * (isBigFirst ? bytes - 1 - i : i);
        return value;
    };
    // Places count from the start of the tags, after the Exif head. The count has two bytes, so
    // even a broken file costs at most 65535 rounds.
    const size_t directory = number(4, 4), count = number(directory, 2);
    for (size_t i = 0; i < count; ++i) {
        static constexpr size_t kOrientation = 0x112;
        const size_t entry = directory + 2 + i * 12;
        if (number(entry, 2) == kOrientation)
            return int(number(entry + 8, 2));
    }
    return 1;
}

// Such a photo as it was seen.
PixelRows Upright(PixelRows rows, int heldAs)
{
    // 1 is upright already, and numbers beyond 8 have no meaning.
    if (heldAs < 2 || heldAs > 8)
        return rows;
    // From 5 on, the sides change places. A photo of 4 by 3 held as 6 becomes 3 by 4, and its new
    // top-left pixel comes from column 0, row 2, the old bottom left: a quarter turn clockwise.
    const bool lies = heldAs >= 5;
    const bool isLeftRight = heldAs == 2 || heldAs == 3 || heldAs >= 7;
    const bool isUpsideDown = heldAs == 3 || heldAs == 4 || heldAs == 6 || heldAs == 7;
    PixelRows turned { lies ? rows.Height : rows.Width, lies ? rows.Width : rows.Height, {} };
    turned.Pixels.reserve(rows.Pixels.size());
    // After a measurement there are no pixels, and only the sides are swapped.
    for (int y = 0; y < turned.Height && !rows.Pixels.empty(); ++y) {
        for (int x = 0; x < turned.Width; ++x) {
            const int fromX = lies ? y : x, fromY = lies ? x : y;
            const int column = isLeftRight ? rows.Width - 1 - fromX : fromX;
            const int row = isUpsideDown ? rows.Height - 1 - fromY : fromY;
            turned.Pixels.push_back(rows.Pixels[size_t(row) * size_t(rows.Width) + size_t(column)]);
        }
    }
    return turned;
}
} // namespace

static PixelRows ReadJpeg(std::string_view file, int enough, bool withPixels)
{
    jpeg_decompress_struct image {};
    JpegFailure failure {};
    image.err = jpeg_std_error(&failure);
    // jpeglib relies on this not returning, and its own version would end the program.
    failure.error_exit = [](j_common_ptr info) { longjmp(static_cast<JpegFailure*>(info->err)->Back, 1); };
    failure.Progress.progress_monitor = &CheckScans;
    // Levels from 0 up are mere traces. A counted warning makes ReadJpegRows refuse the photo.
    failure.emit_message = [](j_common_ptr info, int level) {
        if (level < 0 && !IsHarmless(info->err->msg_code))
            ++info->err->num_warnings;
    };
    PixelRows rows;
    if (ReadJpegRows(file, image, failure, enough, withPixels ? &rows.Pixels : nullptr)) {
        rows.Width = int(image.output_width);
        rows.Height = int(image.output_height);
        // The markers that HeldAs reads belong to the decoder, so this must come before it is
        // destroyed.
        rows = Upright(std::move(rows), HeldAs(image));
    } else {
        // An error may have left the pixels half filled; width and height are still 0.
        rows.Pixels.clear();
    }
    jpeg_destroy_decompress(&image);
    return rows;
}

static bool IsPhoto(std::string_view file) { return file.starts_with("\xFF\xD8"); }

PixelRows DecodePicture(std::string_view file, int enough)
{
    return IsPhoto(file) ? ReadJpeg(file, enough, true) : ReadPng(file, true);
}

PixelRows MeasurePicture(std::string_view file)
{
    // The same limit as DecodePicture has by default, so both then give a photo the same size.
    return IsPhoto(file) ? ReadJpeg(file, kMostPictureSide, false) : ReadPng(file, false);
}

// --- for the GPU

static PixelRows HalfSize(const PixelRows& from)
{
    PixelRows half { std::max(from.Width / 2, 1), std::max(from.Height / 2, 1), {} };
    half.Pixels.resize(size_t(half.Width) * size_t(half.Height));
    // With a side of one pixel the step is 0: the same pixel counts twice, and nothing beyond the
    // rows is read. An odd side loses its last column or row, as 5 becomes 2.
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
    // Done before halving, so that the hidden colour of clear pixels does not bleed into the
    // means.
    for (Pixel& pixel : rows.Pixels)
        pixel = MultiplyByAlpha(pixel);
    std::vector<PixelRows> levels;
    levels.push_back(std::move(rows));
    // Rows of 8 by 2 are followed by 4 by 1, 2 by 1 and 1 by 1.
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
    // An upper bound to write into; the call below puts the true length into size, and the string
    // is cut to it, or to nothing on failure.
    png_alloc_size_t size = PNG_IMAGE_PNG_SIZE_MAX(image);
    std::string file(size, '\0');
    if (!png_image_write_to_memory(&image, file.data(), &size, 0, pixels, 0, nullptr))
        size = 0;
    file.resize(size);
    return file;
}
