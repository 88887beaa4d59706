/*
 * Shows the chosen text and unfolds a list of items to choose from. Open remembers the list's
 * parent and place, moves it out of clipping panels, fits its height and has FillRow write the
 * rows. A click on a row leads to Choose, which calls Close to put the list back, then sets the
 * text and tells Chosen. The text alone says which item is chosen.
 */
#include "engine/view/ChoiceList.h"

#include <algorithm>

#include "engine/core/ComponentInfo.h"
#include "engine/view/Camera.h"
#include "engine/view/Input.h"
#include "engine/view/Label.h"
#include "engine/view/Panel.h"
#include "engine/view/RowList.h"
#include "engine/view/ScrollArea.h"
#include "engine/view/TouchEvents.h"

void ChoiceList::Describe(ComponentInfo& info)
{
    info.Field("label", &ChoiceList::_label);
    info.Field("list", &ChoiceList::_list);
    info.Field("rows", &ChoiceList::_rows);
    info.Field("back", &ChoiceList::_back);
    info.Field("rowsInView", &ChoiceList::_rowsInView);
    info.Field("onChoose", &ChoiceList::Chosen);
}

void ChoiceList::OnCreated()
{
    // A text that was set before goes ahead of the label's own.
    if (_label && _text.empty())
        _text = _label->Text();
    if (!_rows)
        return;
    _rows->FillRow.Add(this, &ChoiceList::FillRow);
    // Only rows that already hang below the list at this moment are given the click.
    for (SceneObject* row : _rows->Object().Children())
        row->GetOrAddComponent<TouchEvents>().Clicked.Add(this, &ChoiceList::Choose);
}

void ChoiceList::AddItem(std::string text, AnyValue data) { _items.push_back({ std::move(text), std::move(data) }); }

void ChoiceList::SetText(std::string text)
{
    _text = std::move(text);
    if (_label)
        _label->SetText(_text);
}

const AnyValue& ChoiceList::Data() const
{
    static const AnyValue none;
    // Of items with the same text the first one counts. A text that is no item's gives the empty
    // value.
    const auto item = std::find_if(_items.begin(), _items.end(), [&](const Item& one) { return one.Text == _text; });
    return item == _items.end() ? none : item->Data;
}

void ChoiceList::OnClick()
{
    if (IsOpen())
        Close();
    else if (IsEnabled())
        Open();
}

// A touch anywhere else folds it up.
void ChoiceList::OnSelect(bool selected)
{
    if (selected || !IsOpen())
        return;
    // A touch inside the list leaves it open, for a row's click closes it in Choose.
    for (const SceneObject* touched = Input::Get().SelectedObject(); touched; touched = touched->Parent()) {
        if (touched == _list.Get())
            return;
    }
    Close();
}

// Nothing that clips this object may cut the list, and it lies on top of every panel around.
void ChoiceList::Open()
{
    if (!_list || !_rows || _items.empty() || IsOpen())
        return;
    _home = _list->Parent();
    _place = _list->LocalPosition();
    SceneObject* outside = _home.Get();
    // Goes all the way up, so that the outermost clipping panel decides; the list moves to that
    // panel's parent.
    for (SceneObject* above = _home.Get(); above; above = above->Parent()) {
        const Panel* panel = above->GetComponent<Panel>();
        if (panel && panel->IsClipping() && above->Parent())
            outside = above->Parent();
    }
    int depth = 0;
    // With 7 as the highest depth found, the list's panels get 8, 9 and so on.
    for (const Panel* panel : outside->GetComponentsBelow<Panel>())
        depth = std::max(depth, panel->Depth());
    _list->SetParent(outside);
    for (Panel* panel : _list->GetComponentsBelow<Panel>(true))
        panel->SetDepth(++depth);
    _list->SetActive(true);

    // Three items with room for eight make the list three rows high; twenty make it eight.
    const int rows = std::min(int(_items.size()), _rowsInView);
    const int height = int(std::lround(_rows->RowSize() * float(rows)));
    if (Panel* view = _rows->Object().GetComponentAbove<Panel>()) {
        const Vector4 region = view->BaseClipRegion();
        const float top = region.Y + region.W / 2;
        // Measured once, before any height changes: a back of 210 around a region of 200 has a
        // margin of 10. Three rows of 30 then need a back of 100.
        if (_back && _backMargin < 0)
            _backMargin = _back->Height() - int(region.W);
        if (_back)
            _back->SetHeight(height + _backMargin);
        // The region is given by its middle, which has to move for the upper edge to stay. From
        // middle 0 and height 200 the top is 100; at height 90 the middle becomes 55.
        view->SetBaseClipRegion({ region.X, top - float(height) / 2, region.Z, float(height) });
    }
    // Needs the new height of the back, so it comes after the sizing.
    KeepOnScreen();
    _rows->SetRange(0, int(_items.size()) - 1);
    _rows->Refill();
    if (auto* area = _rows->Object().GetComponentAbove<ScrollArea>())
        area->GoToStart();
}

// A list that would reach below the screen moves up.
void ChoiceList::KeepOnScreen()
{
    const Camera* camera = Camera::ForLayer(_list->Layer());
    if (!camera || !_back)
        return;
    const Vector3 corner = _back->WorldCorners()[0], place = camera->ToScreen(corner);
    // Moves by the way from the corner to the screen's lower edge at the same depth: a corner at
    // -30 pixels ends at 0.
    if (place.Y < 0)
        _list->SetPosition(_list->Position() + camera->ToWorld({ place.X, 0, place.Z }) - corner);
}

void ChoiceList::Close()
{
    if (!IsOpen() || !_list)
        return;
    SceneObject* home = _home.Get();
    _home = nullptr;
    _list->SetActive(false);
    _list->SetParent(home);
    // The place counts from the old parent, so it is set once the list hangs there again.
    _list->SetLocalPosition(_place);
}

void ChoiceList::FillRow(SceneObject& row, int, int item)
{
    const std::string& text = _items[size_t(item)].Text;
    if (Label* label = row.GetComponentBelow<Label>(true))
        label->SetText(text);
    if (SceneObject* mark = row.Find("chosen"))
        mark->SetActive(text == _text);
}

void ChoiceList::Choose(SceneObject& row)
{
    const Label* label = row.GetComponentBelow<Label>(true);
    const std::string text = label ? label->Text() : std::string();
    Close();
    // Choosing the same text again only folds the list up. Otherwise the text is set before Chosen
    // is called, so handlers that ask for Data get the new item's.
    if (text == _text)
        return;
    SetText(text);
    Chosen(*this);
}
