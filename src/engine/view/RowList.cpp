/*
 * Lets a few rows stand for a long range of items by moving those that left the view to the items
 * that enter it. Prepare gathers the children as rows and hooks the list to the panel and scroll
 * area above; after that the panel's clip handler runs Arrange. SetRange shows nothing by itself,
 * Refill must follow. Handlers that hide trailing rows shorten _end, and with it the Bounds that
 * limit scrolling.
 */
#include "engine/view/RowList.h"

#include "engine/core/ComponentInfo.h"
#include "engine/core/SceneObject.h"
#include "engine/view/Panel.h"
#include "engine/view/ScrollArea.h"
#include "engine/view/TouchMute.h"

void RowList::Describe(ComponentInfo& info)
{
    info.Field("rowSize", &RowList::_rowSize);
    info.Field("direction", &RowList::_direction);
}

void RowList::Prepare()
{
    if (_panel)
        return;
    _panel = Object().GetComponentAbove<Panel>();
    _area = Object().GetComponentAbove<ScrollArea>();
    for (SceneObject* child : Object().Children())
        _rows.push_back({ child });
    if (_area)
        _area->SetRows(this);
    if (_panel)
        _panel->SetOnClipMoved([list = Ref<RowList>(this)](Panel&) {
            if (list)
                list->Arrange(false);
        });
}

void RowList::SetRange(int lowest, int highest)
{
    _lowest = lowest;
    // An empty range is kept as one below the lowest: 0 to -5 becomes 0 to -1.
    _highest = _end = std::max(highest, lowest - 1);
}

void RowList::Refill()
{
    Prepare();
    _end = _highest;
    Arrange(true);
}

static Vector3 Step(RowDirection direction)
{
    switch (direction) {
    case RowDirection::Down:
        return { 0, -1 };
    case RowDirection::Right:
        return { 1, 0 };
    case RowDirection::Up:
        return { 0, 1 };
    }
    return {};
}

Vector3 RowList::PlaceOf(float item) const { return Step(_direction) * (item * _rowSize); }

std::pair<int, int> RowList::InView() const
{
    const Vector4 region = _panel->FinalClipRegion();
    float least = INFINITY, most = -INFINITY;
    // Down and Up count in opposite senses, so the two corners are sorted. Edges at -0.5 and 4.5
    // give items 0 to 4.
    for (const float corner : { -0.5f, 0.5f }) {
        const Vector3 point { region.X + corner * region.Z, region.Y + corner * region.W };
        const Vector3 place = Object().ToLocal(_panel->Object().ToWorld(point));
        const float item = Vector3::Dot(place, Step(_direction)) / _rowSize;
        least = std::min(least, item);
        most = std::max(most, item);
    }
    // An edge that only meets a row's edge doesn't show it.
    return { int(std::floor(least + 0.501f)), int(std::ceil(most - 0.501f)) };
}

void RowList::Arrange(bool refill)
{
    const int count = int(_rows.size());
    if (count == 0 || !_panel || _rowSize <= 0)
        return;
    const auto [from, to] = InView();
    // Rows that are still in view stay where they are.
    int first = std::max(_first, to - count + 1);
    // With 6 rows, items 3 to 7 in view and _first at 0, this gives 2: items 2 to 5 keep their
    // rows, those of 0 and 1 go to 6 and 7.
    first = std::min(first, from);
    // Near the end the last row stays on _highest; with fewer items than rows, the surplus rows
    // are hidden below.
    _first = first = std::clamp(first, _lowest, std::max(_lowest, _highest - count + 1));

    const int arrangement = ++_arrangement;
    for (int item = first; item < first + count; ++item) {
        // Stays positive below zero: with 6 rows, item -1 takes row 5.
        const int number = (item % count + count) % count;
        Row& row = _rows[number];
        if (!row.Object || (row.Item == item && !refill))
            continue;
        // True only in a refill, since unmoved rows are otherwise skipped above.
        const bool isInPlace = std::exchange(row.Item, item) == item;
        SceneObject& object = *row.Object;
        const Vector3 place = object.LocalPosition(), along = PlaceOf(float(item));
        object.SetLocalPosition(_direction == RowDirection::Right ? Vector3 { along.X, place.Y, place.Z }
                                                                  : Vector3 { place.X, along.Y, place.Z });
        object.SetActive(item <= _highest);
        if (item > _highest)
            continue;
        const uint64_t id = IdOf ? IdOf(item) : 0;
        if (std::exchange(row.Id, id) != id && isInPlace)
            TouchMute::Briefly(object);
        FillRow(object, number, item);
        if (arrangement != _arrangement)
            return; // the handler had the list arranged anew
    }
    // Steps back over items whose own rows were hidden and stops where an item has no row at
    // present. If 8 and 9 of 0 to 9 are hidden, _end becomes 7.
    for (; _end >= _lowest; --_end) {
        const Row& last = _rows[(_end % count + count) % count];
        if (last.Item != _end || !last.Object || last.Object->IsActive())
            break;
    }
}

Box RowList::Bounds(const SceneObject& space) const
{
    Box box;
    if (_end < _lowest || !_panel)
        return box;
    const auto add = [&](Vector3 place) { box.Add(space.ToLocal(Object().ToWorld(place))); };
    add(PlaceOf(float(_lowest) - 0.5f));
    add(PlaceOf(float(_end) + 0.5f));
    // Across its direction the list always fits.
    const Vector4 view = _panel->FinalClipRegion();
    if (_direction == RowDirection::Right) {
        box.Min.Y = view.Y - view.W / 2;
        box.Max.Y = view.Y + view.W / 2;
    } else {
        box.Min.X = view.X - view.Z / 2;
        box.Max.X = view.X + view.Z / 2;
    }
    return box;
}
