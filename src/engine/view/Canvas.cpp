/*
 * Gathers the quads of a frame into draw calls and finds the boxes of the screen where it differs
 * from the frame before. Begin makes the finished frame the last one, Quads appends to the new
 * one, and End compares the two. FindChanges pairs the calls, Compare the quads within a pair, and
 * AddChanged notes the boxes of both old and new quads, since a place that something left must be
 * drawn anew, too.
 */
#include "engine/view/Canvas.h"

#include <cstring>

#include "engine/view/Texture.h"

// Where so many quads of a draw change at once, the others between them are taken for changed, too: looking for them
// would cost more than it saves.
static constexpr size_t kMany = 100;

// Beyond it lies nothing that is seen.
static int ToPixel(float place) { return place > -1e6f ? int(std::min(place, 1e6f)) : -1000000; }

// As ToWholePixel, these call no function.
static int Floor(float place)
{
    // The cast cuts towards zero, so -1.5 becomes -1, which lies above it; taking 1 off gives -2.
    const int cut = ToPixel(place);
    return cut - int(float(cut) > place);
}
static int Ceil(float place)
{
    const int cut = ToPixel(place);
    return cut + int(float(cut) < place);
}

PixelBox BoundsOf(const Vertex* quads, size_t count)
{
    float left = quads->X, right = left, bottom = quads->Y, top = bottom;
    for (const Vertex* quad = quads; quad < quads + count * 4; quad += 4) {
        // In pairs: no comparison waits for the one before it.
        left = std::min(left, std::min(std::min(quad[0].X, quad[1].X), std::min(quad[2].X, quad[3].X)));
        right = std::max(right, std::max(std::max(quad[0].X, quad[1].X), std::max(quad[2].X, quad[3].X)));
        bottom = std::min(bottom, std::min(std::min(quad[0].Y, quad[1].Y), std::min(quad[2].Y, quad[3].Y)));
        top = std::max(top, std::max(std::max(quad[0].Y, quad[1].Y), std::max(quad[2].Y, quad[3].Y)));
    }
    return { Floor(left), Floor(bottom), Ceil(right), Ceil(top) };
}

void Canvas::Begin(int width, int height)
{
    // Only the first Begin swaps. A second one before End would otherwise put the unfinished frame
    // in place of the last one.
    if (!std::exchange(_isBegun, true))
        std::swap(_frame, _last);
    _frame.Width = width;
    _frame.Height = height;
    // The vertices themselves stay, so that their memory is used again. Quads hands out room that
    // may still hold old values, and the caller has to fill all of it.
    _frame.Used = 0;
    _frame.Calls.clear();
}

Vertex* Canvas::Quads(const DrawState& state, size_t count)
{
    const size_t first = _frame.Used;
    _frame.Used += count * 4;
    // Growing may move the vertices: a pointer from an earlier call is only good until the next
    // one.
    if (_frame.Used > _frame.Vertices.size())
        _frame.Vertices.resize(std::max(_frame.Used, _frame.Vertices.size() * 2));
    const auto end = uint32_t(_frame.Used / 4);
    // Only the latest call is looked at. Joining an earlier one would change what lies on top.
    if (!_frame.Calls.empty() && _frame.Calls.back().State == state) {
        _frame.Calls.back().EndQuad = end;
    } else {
        _frame.Calls.push_back({ state, uint32_t(first / 4), end, 0, 0 });
    }
    return &_frame.Vertices[first];
}

bool Canvas::End()
{
    _isBegun = false;
    const auto stamp = [](const Texture* texture) { return texture ? texture->Stamp() : 0; };
    for (Call& call : _frame.Calls) {
        // The stamp is kept with the frame, so a texture whose stamp has changed since is noticed
        // though the pointer is the same.
        call.PictureStamp = stamp(call.State.Picture);
        call.PhotoStamp = stamp(call.State.Photo);
    }
    ChangedParts before;
    // Boxes not yet painted are set aside, so that the answer speaks of this frame alone. They are
    // added again below, because the painter still has to draw them.
    std::swap(before, _changes);
    FindChanges();
    const bool isNew = !_changes.Boxes().empty();
    for (const PixelBox& box : before.Boxes())
        _changes.Add(box);
    return isNew;
}

// Draws with the same texture and clip are taken for the same ones, from the front and from the back. What lies between
// has come or gone.
void Canvas::FindChanges()
{
    if (_frame.Width != _last.Width || _frame.Height != _last.Height) {
        _changes.Add({ 0, 0, _frame.Width, _frame.Height });
        return;
    }
    const std::vector<Call>&calls = _frame.Calls, &last = _last.Calls;
    const auto isSame = [](const Call& a, const Call& b) {
        return a.State.Picture == b.State.Picture && a.State.Photo == b.State.Photo && a.State.Kind == b.State.Kind
            && a.State.Clip == b.State.Clip;
    };
    size_t front = 0, end = calls.size(), lastEnd = last.size();
    // Calls A B C followed by A X B C: the front pairs A, the back pairs C and B, and only X is
    // left over as new.
    for (; front < end && front < lastEnd && isSame(last[front], calls[front]); ++front)
        Compare(last[front], calls[front]);
    for (; front < end && front < lastEnd && isSame(last[lastEnd - 1], calls[end - 1]); --end, --lastEnd)
        Compare(last[lastEnd - 1], calls[end - 1]);
    for (size_t i = front; i < lastEnd; ++i)
        AddChanged(_last, last[i], last[i].FirstQuad, last[i].EndQuad);
    for (size_t i = front; i < end; ++i)
        AddChanged(_frame, calls[i], calls[i].FirstQuad, calls[i].EndQuad);
}

void Canvas::Compare(const Call& last, const Call& call)
{
    size_t first = call.FirstQuad, end = call.EndQuad, lastFirst = last.FirstQuad, lastEnd = last.EndQuad;
    // When the values or a picture differ, each quad counts as changed, even with equal vertices.
    const bool looksSame = call.State.Values == last.State.Values && call.PictureStamp == last.PictureStamp
        && call.PhotoStamp == last.PhotoStamp;
    const auto isSame = [&](size_t lastQuad, size_t quad) {
        return looksSame && std::memcmp(_last.Quad(lastQuad), _frame.Quad(quad), 4 * sizeof(Vertex)) == 0;
    };
    if (end - first == lastEnd - lastFirst) {
        if (looksSame
            && std::memcmp(_last.Quad(lastFirst), _frame.Quad(first), (end - first) * 4 * sizeof(Vertex)) == 0)
            return;
        // With equal counts quads are compared place by place. After kMany changes the loop stops,
        // and the steps below narrow down the rest; if it got to the end, they find nothing left
        // to add.
        for (size_t changed = 0; first < end && changed < kMany; ++first, ++lastFirst) {
            if (!isSame(lastFirst, first)) {
                AddChanged(_last, last, lastFirst, lastFirst + 1);
                AddChanged(_frame, call, first, first + 1);
                ++changed;
            }
        }
    }
    // Cuts off what is equal at both ends. When one quad was put in after the fourth of ten, four
    // match in front and six at the back, and only the new one is added.
    while (first < end && lastFirst < lastEnd && isSame(lastFirst, first))
        ++first, ++lastFirst;
    while (first < end && lastFirst < lastEnd && isSame(lastEnd - 1, end - 1))
        --end, --lastEnd;
    AddChanged(_last, last, lastFirst, lastEnd);
    AddChanged(_frame, call, first, end);
}

void Canvas::AddChanged(const Frame& frame, const Call& call, size_t firstQuad, size_t endQuad)
{
    // More than kMany quads get one box around them all, fewer get a box each.
    const size_t step = endQuad - firstQuad > kMany ? endQuad - firstQuad : 1;
    for (size_t quad = firstQuad; quad < endQuad; quad += step)
        _changes.Add(BoundsOf(frame.Quad(quad), step).And(call.State.Clip));
}
