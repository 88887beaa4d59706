#include "tools/pack/AtlasPacker.h"

#include <algorithm>
#include <cmath>
#include <numeric>
#include <stdexcept>

// Smaller copies of the texture mix neighbours: sprites keep apart, repeat their edges outwards, and begin at places
// that three halvings keep whole.
static constexpr int kGap = 8, kEdge = 2, kGrid = 8;

// Pixels of the drawings lie two to a point of the design.
static constexpr const char* kPixelSize = "0.44375";

namespace {
struct Spot {
    int X = 0, Y = 0;
};

int Grid(int place) { return (place + kGrid - 1) / kGrid * kGrid; }

// Each drawing, the tallest first, goes where it lies highest on top of those before it. False when there is too
// little room.
bool Place(const std::vector<Drawing>& drawings, const std::vector<size_t>& order, int width, int height,
    std::vector<Spot>& spots)
{
    std::vector<int> taken(size_t(width / kGrid), kGap); // down to here, for each column of the grid
    for (const size_t i : order) {
        const PixelRows& rows = drawings[i].Rows;
        const int columns = Grid(rows.Width + kGap) / kGrid;
        Spot best { 0, height };
        for (int x = kGap / kGrid; x + columns <= int(taken.size()); ++x) {
            const int y = *std::max_element(taken.begin() + x, taken.begin() + x + columns);
            if (y < best.Y)
                best = { x * kGrid, y };
        }
        if (best.Y + rows.Height + kGap > height)
            return false;
        spots[i] = best;
        std::fill_n(taken.begin() + best.X / kGrid, columns, Grid(best.Y + rows.Height + kGap));
    }
    return true;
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
    // Both sides are powers of two, which old chips need for smaller copies.
    const auto fits = [&](int width, int height) {
        atlas.Width = width;
        atlas.Height = height;
        return Place(drawings, order, width, height, spots);
    };
    for (int side = 64; !fits(side, side); side *= 2) {
        if (side >= Texture::kMaxSide)
            throw std::runtime_error(name + " has more than fits on one texture: part it");
        if (fits(2 * side, side) || fits(side, 2 * side))
            break;
    }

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
