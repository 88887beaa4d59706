/*
 * Checks DecodePicture and MeasurePicture against JPEG files that Photograph writes in memory with
 * libjpeg. The four coloured quarters show how a picture was turned, and Letter reads them back. A
 * refused file shows as a width of 0.
 */
#include "engine/view/PictureFile.h"

#include <cstdio>
#include <gtest/gtest.h>
#include <jpeglib.h>

namespace {
// A photo of four colours, red and green above blue and white, with the tag that says how the camera was held.
// Progressive files hold it in layers, each finer than the last.
std::string Photograph(int width, int height, int heldAs, std::vector<jpeg_scan_info> layers = {})
{
    jpeg_compress_struct image {};
    jpeg_error_mgr failure {};
    // The error handler must be in place before jpeg_create_compress, which may already report
    // through it.
    image.err = jpeg_std_error(&failure);
    jpeg_create_compress(&image);
    unsigned char* file = nullptr;
    unsigned long size = 0;
    // libjpeg allocates the buffer and sets file and size by the time compression finishes;
    // freeing it is left to the caller.
    jpeg_mem_dest(&image, &file, &size);
    image.image_width = JDIMENSION(width);
    image.image_height = JDIMENSION(height);
    image.input_components = 3;
    image.in_color_space = JCS_RGB;
    jpeg_set_defaults(&image);
    // Set after jpeg_set_defaults, which clears the scan list. The image keeps a pointer into
    // layers, so they must live until it is finished.
    if (!layers.empty()) {
        image.scan_info = layers.data();
        image.num_scans = int(layers.size());
    }
    jpeg_start_compress(&image, TRUE);
    // The length is given because the text holds zero bytes, at which the string would otherwise
    // end.
    const std::string tags("Exif\0\0MM\0*\0\0\0\10\0\1\1\x12\0\3\0\0\0\1\0", 25);
    const std::string marker = tags + char(heldAs) + std::string(6, '\0');
    // libjpeg takes extra markers just between the start and the first row.
    jpeg_write_marker(&image, JPEG_APP0 + 1, reinterpret_cast<const JOCTET*>(marker.data()), unsigned(marker.size()));
    for (int y = 0; y < height; ++y) {
        std::vector<JSAMPLE> row;
        for (int x = 0; x < width; ++x) {
            const bool isRight = x >= width / 2, isBelow = y >= height / 2;
            const auto part = [](bool isOn) { return JSAMPLE(isOn ? 255 : 0); };
            // Top left gives 255, 0, 0 and bottom right 255, 255, 255.
            row.insert(row.end(), { part(isRight == isBelow), part(isRight), part(isBelow) });
        }
        JSAMPLE* rows[] = { row.data() };
        jpeg_write_scanlines(&image, rows, 1);
    }
    jpeg_finish_compress(&image);
    jpeg_destroy_compress(&image);
    // Copied before the buffer is freed.
    const std::string bytes(reinterpret_cast<char*>(file), size);
    free(file);
    return bytes;
}

char Letter(Pixel pixel)
{
    // JPEG doesn't keep colours exactly, so half brightness decides.
    const bool red = pixel.R > 127, green = pixel.G > 127, blue = pixel.B > 127;
    return red && green && blue ? 'W' : red ? 'R' : green ? 'G' : blue ? 'B' : '?';
}
} // namespace

TEST(PictureFileTest, PhotosStandUpright)
{
    // The corners, row by row, for the eight ways in which a camera is held.
    const char* const seen[] = { "RGBW", "GRWB", "WBGR", "BWRG", "RBGW", "BRWG", "WGBR", "GWRB" };
    for (int heldAs = 1; heldAs <= 8; ++heldAs) {
        const std::string file = Photograph(64, 32, heldAs);
        const PixelRows rows = DecodePicture(file);
        // From 5 on the camera lay on its side, and width and height change places. With 6 the
        // blue corner from below left comes to the top left.
        EXPECT_EQ(rows.Width, heldAs < 5 ? 64 : 32);
        EXPECT_EQ(rows.Height, heldAs < 5 ? 32 : 64);
        EXPECT_EQ(MeasurePicture(file).Width, rows.Width);
        ASSERT_EQ(rows.Pixels.size(), 64u * 32);
        const size_t width = size_t(rows.Width), last = rows.Pixels.size() - 1;
        const std::string corners { Letter(rows.Pixels[0]), Letter(rows.Pixels[width - 1]),
            Letter(rows.Pixels[last - width + 1]), Letter(rows.Pixels[last]) };
        EXPECT_EQ(corners, seen[heldAs - 1]) << heldAs;
    }
}

TEST(PictureFileTest, LargePhotosComeSmaller)
{
    // Sides are halved up to three times to fit into 4096: 20,000 becomes 2500, but 40,000 would
    // still be 5000 and is refused.
    const std::pair<int, int> widths[] = { { 4096, 4096 }, { 4608, 2304 }, { 20'000, 2500 }, { 40'000, 0 } };
    for (const auto& [width, read] : widths)
        EXPECT_EQ(DecodePicture(Photograph(width, 16, 1)).Width, read) << width;
    // Half is 500; a quarter would be 250, less than the 256 asked for.
    EXPECT_EQ(DecodePicture(Photograph(1000, 500, 1), 256).Width, 500);
    EXPECT_EQ(DecodePicture(Photograph(200, 100, 1), 256).Width, 200);
}

// A stranger's photo could otherwise keep a thread busy for an hour.
TEST(PictureFileTest, APhotoHasFewLayers)
{
    // Four layers: the coarse one for three colours together, then the details of each.
    std::vector<jpeg_scan_info> layers { { 3, { 0, 1, 2 }, 0, 0, 0, 0 } };
    for (int colour = 0; colour < 3; ++colour)
        layers.push_back({ 1, { colour }, 1, 63, 0, 0 });
    EXPECT_EQ(DecodePicture(Photograph(64, 32, 1, layers)).Width, 64);
    layers.resize(1);
    // One layer for each of 63 details, 64 with the coarse one.
    for (int detail = 1; detail < 64; ++detail)
        layers.push_back({ 1, { 0 }, detail, detail, 0, 0 });
    EXPECT_EQ(DecodePicture(Photograph(64, 32, 1, layers)).Width, 0);
}

TEST(PictureFileTest, StrayBytesDoNoHarmToAPhotoButMissingOnesDo)
{
    const std::string photo = Photograph(64, 32, 1);
    const auto with = [&](size_t place, const char* bytes) { return std::string(photo).insert(place, bytes); };
    const size_t tables = photo.find("\xFF\xDB");
    // Before a marker, and before the two bytes that end the file.
    const std::string whole[] = { with(tables, "\xFF\xFF\xFF"), with(tables, "junk"), with(photo.size() - 2, "junk") };
    for (const std::string& file : whole)
        EXPECT_EQ(DecodePicture(file).Width, 64);
    EXPECT_EQ(DecodePicture(photo.substr(0, photo.size() - 20)).Width, 0);
}
