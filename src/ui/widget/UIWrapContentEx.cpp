/*
 * Lays slots side by side along the scroll axis and keeps enough of them to fill the view.
 * ResetContents prepares the scroll area and the pool, then lays items out from the start item in
 * both directions; afterwards WrapContent, run when the clip moves, gives back slots out of sight
 * and adds others at the ends. Both rest on CreateSlots and on _slots being sorted by place.
 * Upward means toward larger coordinates and forward toward higher items; with oppositeDir these
 * two run against each other.
 */
#include "ui/widget/UIWrapContentEx.h"

#include "base/log/LogWriter.h"
#include "engine/basics/Log.h"
#include "engine/basics/Numbers.h"
#include "engine/core/ComponentInfo.h"
#include "engine/view/Panel.h"
#include "engine/view/ScrollArea.h"
#include "engine/view/Widget.h"

void UIWrapContentEx::Describe(ComponentInfo& info)
{
    info.Field("slotPoolSize", &UIWrapContentEx::slotPoolSize);
    info.Field("slotTemplate", &UIWrapContentEx::slotTemplate);
    info.Field("maxCount", &UIWrapContentEx::maxCount);
    info.Field("startIndex", &UIWrapContentEx::startIndex);
    info.Field("loop", &UIWrapContentEx::loop);
    info.Field("gap", &UIWrapContentEx::gap);
    info.Field("oppositeDir", &UIWrapContentEx::oppositeDir);
}

void UIWrapContentEx::OnStarted()
{
    // The scroll area counts it as the content's beginning when the slots there are gone.
    if (Object().GetComponent<Widget>())
        LogWriter::WriteErrorAll(
            "[WrapContentEx] {} already carries a widget. Move the list to an object of its own.", Object().Path());
    else
        Object().AddComponent<Widget>().SetSize(2, 2);
    // The widget is added before this, since the reset also sets its pivot.
    ResetContents();
}

Panel* UIWrapContentEx::panel()
{
    InitScrollView();
    return _panel.Get();
}

ScrollArea* UIWrapContentEx::scroll()
{
    InitScrollView();
    return _scroll.Get();
}

bool UIWrapContentEx::InitScrollView()
{
    if (!_panel && Object().Parent())
        _panel = Object().Parent()->GetComponentAbove<Panel>();
    if (!_scroll && _panel)
        _scroll = _panel->Object().GetComponent<ScrollArea>();
    if (!_scroll)
        return false;
    const Movement movement = _scroll->GetMovement();
    if (movement != Movement::Horizontal && movement != Movement::Vertical)
        return false;
    _horizontal = movement == Movement::Horizontal;
    // The pivot puts the small widget on the side where the list runs, not before the first item.
    if (Widget* widget = Object().GetComponent<Widget>())
        widget->SetRawPivot(
            _horizontal ? (oppositeDir ? Pivot::Right : Pivot::Left) : (oppositeDir ? Pivot::Top : Pivot::Bottom));
    return true;
}

void UIWrapContentEx::InitSlotPool()
{
    // Made once, so slotPoolSize is read at the first reset that gets here, while slotTemplate is
    // read anew for each slot made. A size below 1 becomes 5.
    if (_slotPool)
        return;
    const auto rest = [](Ref<SceneObject>& slot) {
        if (!slot)
            return;
        slot->SetName("(unmanaged)");
        slot->SetActive(false);
    };
    const auto make = [this, rest] {
        Ref<SceneObject> slot =
            slotTemplate ? &slotTemplate->Instantiate(&Object()) : &SceneObject::Create({}, &Object());
        rest(slot);
        return slot;
    };
    const auto destroy = [](Ref<SceneObject>& slot) {
        if (slot)
            slot->Destroy();
    };
    _slotPool = std::make_unique<ObjectPool<Ref<SceneObject>>>(
        slotPoolSize < 1 ? 5 : slotPoolSize, make, rest, destroy, LoadingMode::EagerExpanding);
}

void UIWrapContentEx::ResetContents()
{
    if (!InitScrollView())
        return;
    InitSlotPool();
    _panel->SetOnClipMoved([list = Ref(this)](Panel&) {
        if (list)
            list->WrapContent();
    });
    _scroll->SetRestricted(false);
    // These go back without a call of onRemoved.
    for (const SlotData& slot : _slots)
        _slotPool->Release(slot.trans);
    _slots.clear();
    if (maxCount < 1)
        return;

    const Span view = ViewSpan();
    const int start = startIndex >= 0 && startIndex < maxCount ? startIndex : 0;
    std::optional<Span> startPlace;
    const bool isEndSeen = CreateSlots({ {}, true, oppositeDir ? view.Min : view.Max, start, view }, &startPlace);
    const bool hasBefore = loop || start > 0;
    // The second pass goes back from the start item's place. It is left out when the view lies
    // where the first pass laid out nothing.
    const bool isBeginSeen = hasBefore && startPlace
        && CreateSlots({ startPlace, false, oppositeDir ? view.Max : view.Min, start - 1, view });
    if (isEndSeen || isBeginSeen)
        FillView(view, isEndSeen);
}

// With one end of the items in sight, there must be enough of them for the scroll area to draw the end to its place.
void UIWrapContentEx::FillView(Span view, bool isEndSeen)
{
    const float space = view.Length() - GetAllSlotsWidth();
    if (space <= 0 || _slots.empty())
        return;
    const bool isForward = !isEndSeen;
    const bool upward = isForward != oppositeDir;
    const SlotData& last = upward ? _slots.back() : _slots.front();
    const float stop = upward ? last.Place.Max + space : last.Place.Min - space;
    // The missing stretch counts as shown, so its items get slots though they may lie outside the
    // view. In a view of 500 with slots of 200 in all, the stop is 300 beyond the last one.
    const Span shown { std::min(stop, last.Place.Min), std::max(stop, last.Place.Max) };
    CreateSlots({ last.Place, isForward, stop, last.realIndex + (isForward ? 1 : -1), shown });
}

void UIWrapContentEx::WrapContent()
{
    if (_slots.empty() || !_scroll)
        return;
    const Span view = ViewSpan();
    // Removing first lets the slots be used again for the items added below.
    RemoveUnseen(view);
    if (_slots.empty())
        return;
    const bool isLowEndSeen = ExtendTo(view, false);
    const bool isHighEndSeen = ExtendTo(view, true);
    // Restricted only when the items end on a side; otherwise the slots at hand would pass for the
    // whole content.
    _scroll->SetRestricted(isLowEndSeen || isHighEndSeen);
}

// True when the items end on this side.
bool UIWrapContentEx::ExtendTo(Span view, bool upward)
{
    const SlotData& last = upward ? _slots.back() : _slots.front();
    const bool isForward = upward != oppositeDir;
    const int item = last.realIndex + (isForward ? 1 : -1);
    if (!loop && (item < 0 || item >= maxCount))
        return true;
    return CreateSlots({ last.Place, isForward, upward ? view.Max : view.Min, item, view });
}

// As many slots stay as fill a view, so that the content never becomes shorter than that.
void UIWrapContentEx::RemoveUnseen(Span view)
{
    const float total = GetAllSlotsWidth();
    if (total <= view.Length())
        return;
    for (size_t i = _slots.size(); i-- > 0;) {
        const SlotData slot = _slots[i];
        if (slot.Place.Meets(view))
            continue;
        // With a view of 500 and slots of 550 in all, an unseen one of 100 stays, since only 450
        // would be left.
        if (view.Length() > total - slot.Place.Length())
            return;
        if (slot.trans)
            onRemoved(*slot.trans, slot.realIndex);
        _slotPool->Release(slot.trans);
        _slots.erase(_slots.begin() + ptrdiff_t(i));
        if (view.Length() >= GetAllSlotsWidth())
            return;
    }
}

bool UIWrapContentEx::CreateSlots(const Pass& pass, std::optional<Span>* first)
{
    const bool upward = pass.IsForward != oppositeDir;
    std::optional<Span> from = pass.From;
    int item = pass.Item;
    float roundBegin = NAN; // where the last item of the round before ended
    for (;;) {
        const float place = !from ? 0 : upward ? from->Max : from->Min;
        // Strictly beyond: a view from 0 to 500 with items of 100 and no gap gets six slots, as
        // the one that begins at 500 is still laid out.
        if (upward ? place > pass.Stop : place < pass.Stop)
            return false;
        if (item < 0 || item >= maxCount) {
            // A loop of slots without any size would never fill the view.
            if (!loop || maxCount < 1 || place == std::exchange(roundBegin, place))
                return true;
            item = item < 0 ? maxIndex() : 0;
        }

        std::optional<Span> known;
        // Only an item that begins out of sight is asked for. With a view from 1000 to 1500 and
        // items of 100 from 0 on, the first nine are passed over; the tenth ends at 1000, touches
        // the view and gets a slot.
        if (queryBoundsHandler && !Span { place, place }.Meets(pass.Shown))
            known = Beside(queryBoundsHandler(item), from, upward);
        from = known && !known->Meets(pass.Shown) ? *known : AddSlot(item, from, upward);
        if (first && !*first)
            *first = from;
        if (putDebug)
            EngineLog::Write("[WrapContentEx] nextPos: " + PrintNumber(upward ? from->Max : from->Min)
                + ", realIndex: " + std::to_string(item));

        item += pass.IsForward ? 1 : -1;
        if (!loop && (item < 0 || item >= maxCount))
            return true;
    }
}

UIWrapContentEx::Span UIWrapContentEx::AddSlot(int item, std::optional<Span> from, bool upward)
{
    const Ref<SceneObject> slot = _slotPool->Acquire();
    slot->SetActive(true);
    slot->SetName(std::to_string(item));
    // Later slots need no reset along the axis: the shift below brings them to their place from
    // wherever they lay.
    if (!from)
        slot->SetLocalPosition({});
    onAdded(*slot, item);

    Box box = WidgetBounds(*slot, &Object());
    // A slot with nothing to measure counts as a point, so it still gets a place.
    if (box.IsEmpty())
        box.Add(slot->LocalPosition());
    const Span place = Beside(box, from, upward);
    const float way = place.Min - Along(box.Min);
    slot->SetLocalPosition(slot->LocalPosition() + (_horizontal ? Vector3(way, 0) : Vector3(0, way)));
    // The new slot lies outside those at hand on its side, so the list stays sorted.
    _slots.insert(upward ? _slots.end() : _slots.begin(), { slot, item, place });
    return place;
}

// Where a box lies next to a slot; the first one stays as it is.
UIWrapContentEx::Span UIWrapContentEx::Beside(const Box& box, std::optional<Span> from, bool upward) const
{
    const float min = box.IsEmpty() ? 0 : Along(box.Min), max = box.IsEmpty() ? 0 : Along(box.Max);
    // Upward, a box from 30 to 80 beside a slot that ends at 200, with a gap of 10, moves by 180
    // and lies from 210 to 260.
    const float way = !from ? 0 : upward ? from->Max + gap - min : from->Min - gap - max;
    return { min + way, max + way };
}

UIWrapContentEx::Span UIWrapContentEx::ViewSpan() const
{
    const Vector4 clip = _panel->FinalClipRegion();
    const auto toList = [this](float x, float y) {
        return Along(Object().ToLocal(_panel->Object().ToWorld({ x, y })));
    };
    // Two opposite corners are taken into the list's space; a turn or a negative scale may swap
    // them, hence the sorting below.
    const float a = toList(clip.X - clip.Z / 2, clip.Y - clip.W / 2);
    const float b = toList(clip.X + clip.Z / 2, clip.Y + clip.W / 2);
    return { std::min(a, b), std::max(a, b) };
}
