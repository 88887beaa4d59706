#pragma once
#include <functional>
#include <vector>

#include "engine/core/Component.h"
#include "engine/core/Maths.h"

class Panel;
class ScrollArea;

enum class RowDirection { Down, Right, Up };

// Shows any number of items with a few equal rows, its children, which wrap round while the scroll area above moves.
// The middle of item 0 lies at the list's origin.
class RowList : public Component {
public:
    static void Describe(ComponentInfo& info);

    // First and last item, both included; 0 to 0 is one item. Counts from the next Refill.
    void SetRange(int lowest, int highest);
    // Fills every row anew, where the view stands now.
    void Refill();

    // Fills a row: its object, its number, the item. The row is shown before and may be hidden here; the way ends at
    // the last item whose row was left active. Rows without an item are hidden without a call.
    Event<SceneObject&, int, int> FillRow;
    // Which one an item is. A row that begins to stand for another one where it lies takes no tap for a moment.
    std::function<uint64_t(int item)> IdOf;

    float RowSize() const { return _rowSize; }
    // What scrolling may show, in an object's space.
    Box Bounds(const SceneObject& space) const;

private:
    void OnCreated() override { Prepare(); }
    void Prepare();
    void Arrange(bool refill);
    Vector3 PlaceOf(float item) const;
    // First and last item that the view touches.
    std::pair<int, int> InView() const;

    struct Row {
        Ref<SceneObject> Object;
        int Item = INT_MIN;
        uint64_t Id = 0;
    };
    float _rowSize = 0;
    RowDirection _direction = RowDirection::Down;

    std::vector<Row> _rows;
    Ref<ScrollArea> _area;
    Ref<Panel> _panel;
    int _lowest = 0, _highest = -1;
    int _end = -1; // the last item that is not known to be hidden
    int _first = 0; // the item of the first row in the cycle
    int _arrangement = 0;
};
