/*
 * Slides a list of poker hands into view and moves a pointer along it. OnInit measures the rows
 * once into _handTypePosTable, and UpdateHandType looks up the pointer's height there, at opening
 * and again at each change of hand that the table reports. Place works out both ends of the slide,
 * so it has to run before the tween plays.
 */
#include "table/guide/HandTreePopup.h"

#include "engine/basics/Numbers.h"
#include "engine/core/ComponentInfo.h"
#include "engine/view/Camera.h"
#include "engine/view/Rect.h"
#include "engine/view/ScreenInfo.h"
#include "engine/view/Tweens.h"
#include "table/hand/Hand.h"
#include "table/view/TableUI.h"
#include "ui/UIManager.h"
#include "ui/popup/IPopupBackground.h"

static constexpr int kRoyalFlushRow = 99; // the others are named after their HandType
static constexpr float kMargin = 10; // from the screen's edges
static constexpr float kAboveRow = 5; // from a row's text to the pointer's upper edge

void HandTreePopup::Describe(ComponentInfo& info)
{
    IPopup::Describe(info);
    info.Handler("OnYes", &HandTreePopup::OnYes);
}

void HandTreePopup::OnInit()
{
    _tweenPos = Object().GetComponent<TweenPosition>();
    _pointerTweenPos = FindPart<TweenPosition>("pointer");
    FindRows();
    // FindRows must have run, and a row named 0 must exist, because at() throws for a missing key.
    _pointerTweenPos->From.Y = _pointerTweenPos->To.Y = _handTypePosTable.at(0);
    _pointerTweenPos->Rewind();
    _pointerTweenPos->SetEnabled(false);
    _pointerTweenPos->Object().SetActive(false);
}

void HandTreePopup::FindRows()
{
    // Children whose names are not numbers get no entry.
    for (const SceneObject* const row : FindPart("text")->Children()) {
        if (const auto key = ParseNumber<int>(row->Name()))
            _handTypePosTable.emplace(*key, WidgetBounds(*row, &Object(), true).Max.Y + kAboveRow);
    }
}

// He may play on beside it.
void HandTreePopup::OnOpen(const HandTreePopupData& data)
{
    UpdateHandType(data.Cards);
    if (TableUI* const table = Object().GetComponentAbove<TableUI>())
        whileOpen.Add(table->OnChangeHand(), this, &HandTreePopup::UpdateHandType);
}

void HandTreePopup::UpdateHandType(const std::string& cards)
{
    using pelnarpoker_hand::Hand;
    using HandType = pelnarpoker_hand::HandConst::HandType;
    SceneObject& pointer = _pointerTweenPos->Object();
    pointer.SetActive(!cards.empty());
    if (cards.empty())
        return;
    const HandType type = Hand(cards).HandType();
    // Starting from the present place keeps the pointer from jumping when the hand changes during
    // a glide.
    _pointerTweenPos->From = pointer.LocalPosition();
    // Each type that can come out of Hand needs a row with its number as name, or at() throws.
    _pointerTweenPos->To.Y = _handTypePosTable.at(type == HandType::RoyalStraightFlush ? kRoyalFlushRow : int(type));
    _pointerTweenPos->Rewind();
    _pointerTweenPos->PlayForward();
}

Routine HandTreePopup::BeginOpen()
{
    StartRoutine(popupBackground->BeginClose()); // the table stays in sight
    // Comes before Rewind, which puts the pop-up at the From set here.
    Place();
    _tweenPos->Rewind();
    co_await _tweenPos->PlayToEnd(true);
}

// The table's view has its origin in the middle of the screen.
void HandTreePopup::Place()
{
    _screen = ScreenInfo::Size();
    const Camera* const camera = Camera::ForLayer(Object().Layer());
    if (!camera)
        return;
    const Vector3 size = WidgetBounds(Object(), &Object()).Size();
    // Dividing by the parent's scale turns the camera's half height into local units. With top
    // 360, aspect 2 and a pop-up of 200 by 300, x is -720 + 100 + 10 = -610, and y runs from 660
    // down to 200.
    const float top = camera->HalfHeight() / Object().Parent()->Scale().Y, z = Object().LocalPosition().Z;
    const float x = -top * camera->Aspect() + size.X / 2 + kMargin;
    _tweenPos->From = { x, top + size.Y, z };
    _tweenPos->To = { x, top - size.Y / 2 - kMargin, z };
}

// Phones unfold, and the pop-up has another size then.
void HandTreePopup::OnFrame()
{
    if (_screen == ScreenInfo::Size())
        return;
    Place();
    _tweenPos->SetToEnd();
}

Routine HandTreePopup::BeginClose()
{
    // An opening that was cut short is completed first, so that the way back starts from the end.
    _tweenPos->SetToEnd();
    return _tweenPos->PlayToEnd(false);
}

void HandTreePopup::OnYes()
{
    Close();
    UIManager::Instance()->PlayClickSFX();
}
