#include "tools/pack/AtlasPacker.h"

#include <algorithm>
#include <climits>
#include <cmath>
#include <numeric>
#include <stdexcept>

// Smaller copies of the texture mix neighbours: sprites keep apart, repeat their edges outwards, and begin at places
// that three halvings keep whole.
static constexpr int kGap = 8, kEdge = 2, kGrid = 8;
static constexpr int kWidthStep = 64;

// Pixels of the drawings lie two to a point of the design.
static constexpr const char* kPixelSize = "0.44375";

namespace {
struct Spot {
    int X = 0, Y = 0;
};

int Grid(int place) { return (place + kGrid - 1) / kGrid * kGrid; }

// Each drawing, the tallest first, goes where it lies highest on top of those before it. Gives the height that all
// take; no number is that high when one is too wide.
int Place(const std::vector<Drawing>& drawings, const std::vector<size_t>& order, int width, std::vector<Spot>& spots)
{
    std::vector<int> taken(size_t(width / kGrid), kGap); // down to here, for each column of the grid
    for (const size_t i : order) {
        const PixelRows& rows = drawings[i].Rows;
        const int columns = Grid(rows.Width + kGap) / kGrid;
        Spot best { 0, INT_MAX };
        for (int x = kGap / kGrid; x + columns <= int(taken.size()); ++x) {
            const int y = *std::max_element(taken.begin() + x, taken.begin() + x + columns);
            if (y < best.Y)
                best = { x * kGrid, y };
        }
        if (best.Y == INT_MAX)
            return INT_MAX;
        spots[i] = best;
        std::fill_n(taken.begin() + best.X / kGrid, columns, Grid(best.Y + rows.Height + kGap));
    }
    return *std::max_element(taken.begin(), taken.end());
}

std::string FourNumbers(const float (&numbers)[4], float factor)
{
    std::string text;
    for (const float number : numbers)
        text += (text.empty() ? "" : " ") + std::to_string(int(std::lround(number * factor)));
    return text;
}
} // namespace

PackedAtlas PackAtlas(const std::string& name, const std::string& texture, const std::vector<Drawing>& drawings)
{
    std::vector<size_t> order(drawings.size());
    std::iota(order.begin(), order.end(), size_t(0));
    std::stable_sort(order.begin(), order.end(),
        [&](size_t a, size_t b) { return drawings[a].Rows.Height > drawings[b].Rows.Height; });
    std::vector<Spot> spots(drawings.size());
    PackedAtlas atlas;
    // The width that takes the least memory; long sides only where nothing else has room.
    for (const int most : { Texture::kMaxSide / 2, Texture::kMaxSide }) {
        if (atlas.Width > 0)
            break;
        for (int width = kWidthStep; width <= most; width += kWidthStep) {
            std::vector<Spot> tried(drawings.size());
            const int height = Place(drawings, order, width, tried);
            if (height > most || (atlas.Width > 0 && width * height >= atlas.Width * atlas.Height))
                continue;
            atlas.Width = width;
            atlas.Height = height;
            spots = std::move(tried);
        }
    }
    if (atlas.Width == 0)
        throw std::runtime_error(name + " has more than fits on one texture: part it");

    atlas.Pixels.resize(size_t(atlas.Width) * size_t(atlas.Height));
    atlas.ObjectFile =
        "<object name=\"" + name + "\">\n<Atlas texture=\"" + texture + "\" pixelSize=\"" + kPixelSize + "\">\n";
    for (size_t i = 0; i < drawings.size(); ++i) {
        const Drawing& drawing = drawings[i];
        const int width = drawing.Rows.Width, height = drawing.Rows.Height;
        for (int y = -kEdge; y < height + kEdge; ++y) {
            for (int x = -kEdge; x < width + kEdge; ++x) {
                const int fromX = std::clamp(x, 0, width - 1), fromY = std::clamp(y, 0, height - 1);
                atlas.Pixels[size_t((spots[i].Y + y) * atlas.Width + spots[i].X + x)] =
                    drawing.Rows.Pixels[size_t(fromY * width + fromX)];
            }
        }
        atlas.ObjectFile += "<sprite name=\"" + drawing.Name + "\" x=\"" + std::to_string(spots[i].X) + "\" y=\""
            + std::to_string(spots[i].Y) + "\" width=\"" + std::to_string(width) + "\" height=\""
            + std::to_string(height) + "\" padding=\"" + FourNumbers(drawing.Padding, -1) + "\" border=\""
            + FourNumbers(drawing.Border, 1) + "\"/>\n";
    }
    atlas.ObjectFile += "</Atlas>\n</object>\n";
    return atlas;
}
