#pragma once
#include <functional>
#include <memory>
#include <optional>
#include <vector>

#include "base/shared/ObjectPool.h"
#include "engine/core/ObjectTemplate.h"

class Panel;
class ScrollArea;

// A list of any number of items of any size, shown with as many slots as the view takes. It stands on an object of its
// own below a scroll area that moves along one axis; the first item laid out lies at its origin.
//
//   _list->onAdded.Add(this, &MailPage::FillBubble);
//   _list->maxCount = int(_mails.size());
//   _list->ResetContents();
class UIWrapContentEx : public Component {
public:
    static void Describe(ComponentInfo& info);

    // These count from the next reset.
    int slotPoolSize = 5; // as many as can be seen: the pool drops what goes far beyond
    Asset<ObjectTemplate> slotTemplate; // without one a slot is an empty object
    int maxCount = 0; // items
    int startIndex = 0; // laid out first
    bool loop = false; // after the last item comes the first
    float gap = 0; // between two slots
    bool oppositeDir = false; // to the left or downward

    // Fills a slot, whose size is taken afterwards.
    Event<SceneObject&, int> onAdded;
    // A slot has left the view.
    Event<SceneObject&, int> onRemoved;
    // Gives the box of an item in its slot's space, so that items out of sight need no slot.
    std::function<Box(int)> queryBoundsHandler;

    void ResetContents();
    // Fits the slots to the view. Runs by itself when that moves; call it when a slot's size has changed.
    void WrapContent();

    struct Span {
        float Min, Max; // along the axis, in the list's space
        float Length() const { return Max - Min; }
        bool Meets(Span other) const { return Min <= other.Max && other.Min <= Max; }
    };
    struct SlotData {
        Ref<SceneObject> trans;
        int realIndex; // the item that it shows
        Span Place;
    };
    const std::vector<SlotData>& slots() const { return _slots; } // the lowest place first

    int minIndex() const { return 0; }
    int maxIndex() const { return maxCount - 1; }
    Panel* panel();
    ScrollArea* scroll();
    bool putDebug = false; // logs each slot that is laid out

private:
    void OnStarted() override;
    bool InitScrollView();
    void InitSlotPool();

    // Lays out items from one beside the given place until the stop or the last item; true for the latter. Those out of
    // sight get no slot when their size is known. Gives back where the first one lies.
    struct Pass {
        std::optional<Span> From;
        bool IsForward;
        float Stop;
        int Item;
        Span Shown;
    };
    bool CreateSlots(const Pass& pass, std::optional<Span>* first = nullptr);
    Span AddSlot(int item, std::optional<Span> from, bool upward);
    bool ExtendTo(Span view, bool upward);
    void RemoveUnseen(Span view);
    void FillView(Span view, bool isEndSeen);

    Span Beside(const Box& box, std::optional<Span> from, bool upward) const;
    Span ViewSpan() const;
    float GetAllSlotsWidth() const { return _slots.empty() ? 0 : _slots.back().Place.Max - _slots.front().Place.Min; }
    float Along(Vector3 v) const { return _horizontal ? v.X : v.Y; }

    Ref<Panel> _panel;
    Ref<ScrollArea> _scroll;
    bool _horizontal = false;
    std::unique_ptr<ObjectPool<Ref<SceneObject>>> _slotPool;
    std::vector<SlotData> _slots;
};
