/*
 * Lets the player choose a bet by the width of a circle. UpdateControl gives the rings their
 * amounts, Open shows them, and drags and taps end in UpdateCurrentCircleWidth, which turns a
 * width into _currentBettingMoney and its captions. OnSelectBettingAmount hands that amount to the
 * control UI. The ranks go from the inside out, Begin, HalfPot, Pot and Max, and the code relies
 * on that order when it takes the ring before another. Init must come first, and UpdateControl
 * before Open, which already needs the amounts.
 */
#include "table/controls/RaiseCircleUI.h"

#include <algorithm>
#include <cmath>

#include "data/texts/ValueToString.h"
#include "engine/core/Clock.h"
#include "engine/core/ComponentInfo.h"
#include "engine/view/Camera.h"
#include "engine/view/Input.h"
#include "engine/view/Label.h"
#include "engine/view/TouchMute.h"
#include "engine/view/Tweens.h"
#include "table/controls/TableActionControlUI.h"
#include "table/model/HoldemGameManager.h"
#include "table/space/GameSpaceManager.h"
#include "table/view/ChipCounter.h"

static constexpr int kRingGap = 80; // at least, in width
static constexpr float kRingDelay = 0.1f; // from one ring to the next
static constexpr float kNameInset = 7; // from the ring's edge

void RaiseCircleUI::Describe(ComponentInfo& info)
{
    info.Field("actionName", &RaiseCircleUI::_actionName);
    info.Field("reached", &RaiseCircleUI::_reachedColour);
    info.Handler("OnSelectBettingAmount", &RaiseCircleUI::OnSelectBettingAmount);
    info.Handler("OnRequestClose", &RaiseCircleUI::OnRequestClose);
}

void RaiseCircleUI::Init(TableActionControlUI* controlUI)
{
    _controlUI = controlUI;
    const SceneObject& circle = *FindPart("circle");
    _current = circle.FindPart<Widget>("rank/current");
    _bettingMoneyCaption = circle.FindPart<Label>("betMoney");
    _confirm = circle.FindPart("confirm");
    _bettingPointerTweener = circle.FindPart<TweenPosition>("back/pointer");
    for (size_t i = 0; i < _ranks.size(); ++i) {
        const SceneObject& ring = *circle.FindPart("rank/" + std::to_string(i));
        RankData& rank = _ranks[i] = { ring.GetComponent<Widget>(), ring.GetComponent<TweenWidth>() };
        // Begin and Max keep the width they are laid out with; PlaceRing replaces that of HalfPot
        // and Pot.
        rank.width = rank.line->Width();
        rank.name = ring.Find<Widget>("name");
    }
    for (const char* const button : { "fold", "check", "call", "bet", "raise" })
        _buttonsBelow.push_back(Object().Parent()->FindPart<TweenAlpha>(button));
    _maxRankGlow = _ranks[Max].line->FindPart<TweenWidth>("glow");
    _openEffect = circle.GetComponent<TweenPosition>();
    _openEffect->OnFinished.Add(this, &RaiseCircleUI::OnOpened);
    _openEffect->Rewind();
    Object().SetActive(false);
}

// --- open and closed

void RaiseCircleUI::OnEnabled()
{
    UIManager* const ui = UIManager::Instance();
    _subscriptions.Add(ui->onPanStartedDetail, this, &RaiseCircleUI::OnPanStartedDetail);
    _subscriptions.Add(ui->onPannedDetail, this, &RaiseCircleUI::OnPannedDetail);
    _subscriptions.Add(ui->onPanCompletedDetail, this, &RaiseCircleUI::FinishDrag);
    _subscriptions.Add(ui->onTap, this, &RaiseCircleUI::OnTap);
    GameSpaceManager* const space = GameSpaceManager::Instance();
    _subscriptions.Add(space->onMoveToGameSpaceItem, this, &RaiseCircleUI::OnTableInView);
    _subscriptions.Add(space->onChangeCurrentGameSpaceItem, this, &RaiseCircleUI::OnTableInView);
}

void RaiseCircleUI::Open(GameAction offered, float remainingBettingTimeoutSec, float bettingTotalTimeoutSec)
{
    // The object is the key of the block, and Close lifts it with the same one; until then a drag
    // belongs to the circle and not to the camera.
    HoldemGameManager::Instance()->BlockMoveSpaceCamera(&Object());
    _offered = offered;
    _elapsedTime = 0;
    _remainingBettingTimeoutSec = remainingBettingTimeoutSec;
    _bettingTotalTimeoutSec = bettingTotalTimeoutSec;
    for (const RankData& rank : _ranks) {
        if (rank.grow) {
            // The rings wait at the width of the smallest one while the circle opens; OnOpened
            // then lets them grow.
            rank.grow->From = float(_ranks[Begin].width);
            rank.grow->SetEnabled(false);
            rank.grow->Rewind();
        }
    }
    _maxRankGlow->SetEnabled(false);
    _maxRankGlow->Rewind();
    for (const Ref<TweenAlpha>& button : _buttonsBelow)
        button->PlayForward();
    Object().SetActive(true);
    _confirm->GetOrAddComponent<TouchMute>().SetEnabled(true); // it comes where the player has just tapped
    PlaceNames();
    // An opening starts at the lowest amount, whatever was chosen the last time.
    UpdateCurrentCircleWidth(_ranks[Begin].width);
    _openEffect->Rewind();
    _openEffect->PlayForward();
}

// The rings grow out of the smallest one after another.
void RaiseCircleUI::OnOpened()
{
    // The same tween runs both ways and reports its end here: forwards the circle has opened,
    // backwards it has closed and can be hidden.
    if (!_openEffect->IsForward()) {
        Object().SetActive(false);
        return;
    }
    TouchMute::Briefly(*_confirm); // the amount is to be read first
    float delay = 0;
    for (const RankData& rank : _ranks) {
        // A hidden ring uses up no delay: three growing rings start at 0, 0.1 and 0.2 seconds, two
        // at 0 and 0.1.
        if (!rank.grow || !rank.line->IsEnabled())
            continue;
        rank.grow->To = float(rank.width);
        rank.grow->Delay = delay;
        rank.grow->Rewind();
        rank.grow->PlayForward();
        delay += kRingDelay;
    }
    // The glow belongs to the largest ring and copies its timing, so this has to follow the loop
    // that sets the ring's delay.
    _maxRankGlow->Delay = _ranks[Max].grow->Delay;
    _maxRankGlow->Duration = _ranks[Max].grow->Duration;
    _maxRankGlow->Rewind();
    _maxRankGlow->PlayForward();
}

void RaiseCircleUI::Close()
{
    FinishDrag();
    if (!Object().IsActive())
        return;
    HoldemGameManager::Instance()->UnblockMoveSpaceCamera(&Object());
    _confirm->GetOrAddComponent<TouchMute>().SetEnabled(true);
    // The object stays active while this plays; OnOpened hides it at the end.
    _openEffect->PlayReverse();
    _controlUI->WhenButtonsSettled([this] { // when the turn is over, they come back with the next one
        for (const Ref<TweenAlpha>& button : _buttonsBelow)
            button->PlayReverse();
    });
}

// The pointer hurries more and more while the time runs out.
void RaiseCircleUI::OnFrame()
{
    // Done in each frame, because the names follow the edges of rings that may still be growing.
    PlaceNames();
    _elapsedTime += Clock::UnscaledDelta();
    const float left = std::max(_remainingBettingTimeoutSec - _elapsedTime, 0.0f);
    // With 5 of 20 seconds left the share is 0.25 and the tween lasts 0.3 seconds. The 0.05 keeps
    // the duration above zero when the time is up, and without a total the pointer keeps the pace
    // of a full one.
    const float share = _bettingTotalTimeoutSec > 0 ? left / _bettingTotalTimeoutSec : 1;
    _bettingPointerTweener->Duration = share + 0.05f;
}

// --- the rings and what they stand for

void RaiseCircleUI::UpdateControl(Money bettableLowestMoney, Money bettableHighestMoney)
{
    _bettableLowestMoney = bettableLowestMoney;
    _bettableHighestMoney = bettableHighestMoney;
    // Begin and Max need their amounts first, since PlaceRing measures the middle rings between
    // them. HalfPot comes before Pot, which keeps its distance from it.
    _ranks[Begin].money = bettableLowestMoney;
    _ranks[Max].money = bettableHighestMoney;
    const Money pot = _controlUI->tableUI()->GetTableData()->potMoney();
    PlaceRing(HalfPot, pot / 2);
    PlaceRing(Pot, pot);
}

// A middle ring lies where its amount lies between lowest and highest, but apart from the ring inside it.
void RaiseCircleUI::PlaceRing(RankType type, Money money)
{
    RankData& rank = _ranks[type];
    const Money lowest = _bettableLowestMoney, highest = _bettableHighestMoney;
    // Strictly between: an amount equal to the lowest or highest would double a ring that is there
    // already.
    const bool isShown = lowest < money && money < highest;
    rank.line->SetEnabled(isShown);
    // A hidden ring takes the amount and width of the smallest one, so Pot outside a hidden
    // HalfPot keeps its gap from there.
    rank.money = isShown ? money : lowest;
    rank.width = _ranks[Begin].width;
    if (isShown) {
        // With amounts from 100 to 1700 and widths from 200 to 1000, a pot of 400 puts HalfPot, at
        // 200, a sixteenth of the way out: 250, which the gap raises to 280. Pot would come to 350
        // and is moved to 360.
        const float share = float((money - lowest).Value) / float((highest - lowest).Value);
        const int width = rank.width + int(share * float(_ranks[Max].width - rank.width));
        rank.width = std::max(width, _ranks[type - 1].width + kRingGap);
    }
}

// Each inside its ring, however wide that is now.
void RaiseCircleUI::PlaceNames()
{
    for (const RankData& rank : _ranks) {
        if (!rank.name)
            continue;
        SceneObject& name = rank.name->Object();
        name.SetActive(rank.line->IsEnabled());
        // The name ends where the ring's edge lies at its height: a radius of 100 and a y of 60
        // give 80, less the inset 73. If the name lies higher than the ring reaches, the maximum
        // avoids the root of a negative number.
        const float radius = float(rank.line->Width()) / 2, y = name.LocalPosition().Y;
        name.SetLocalPosition({ std::sqrt(std::max(radius * radius - y * y, 0.0f)) - kNameInset, y });
    }
}

void RaiseCircleUI::UpdateCurrentCircleWidth(int width)
{
    // A drag can ask for a width beyond the rings; the clamp also keeps the amount within the
    // bettable range.
    width = std::clamp(width, _ranks[Begin].width, _ranks[Max].width);
    _current->SetSize(width, width);
    for (const RankData& rank : _ranks)
        rank.line->SetColour(width < rank.width ? Colour() : _reachedColour);

    _currentBettingMoney = AmountAt(width);
    const bool isAllin = _currentBettingMoney >= MyStack();
    const std::string action = ValueToString::GameActionToString(isAllin ? GameAction::Allin : _offered);
    _bettingMoneyCaption->SetText(isAllin ? action : ChipText(_currentBettingMoney));
    _actionName->SetText(action);
}

Money RaiseCircleUI::AmountAt(int width) const
{
    if (width <= _ranks[Begin].width)
        return _ranks[Begin].money;
    // Picks the ring at or outside the width, then goes in proportion from the one before it:
    // between 100 at 200 wide and 200 at 280, a width of 240 is half the way and gives 150.
    const int outer = width <= _ranks[HalfPot].width ? HalfPot : width <= _ranks[Pot].width ? Pot : Max;
    const RankData &from = _ranks[size_t(outer - 1)], &to = _ranks[size_t(outer)];
    const double share = double(width - from.width) / double(to.width - from.width);
    const Money range = to.money > from.money ? to.money - from.money : Money::Zero;
    // Rounded up: a third of the way through a range of 100 adds 34.
    const Money amount = from.money + uint64_t(std::ceil(share * double(range.Value)));
    return std::min(std::max(amount, _bettableLowestMoney), _bettableHighestMoney);
}

Money RaiseCircleUI::MyStack() const
{
    const PlayerPtr me = _controlUI->tableUI()->GetTableData()->myPlayer();
    return me ? me->money().stackMoney : Money::Zero;
}

GameAction RaiseCircleUI::Action() const
{
    // As long as nobody has bet, this is a bet even if it takes the whole stack, though the
    // caption then speaks of all-in.
    if (_controlUI->tableUI()->GetTableData()->highestBetMoney() == 0)
        return GameAction::Bet;
    return _currentBettingMoney >= MyStack() ? GameAction::Allin : GameAction::Raise;
}

void RaiseCircleUI::OnSelectBettingAmount() { _controlUI->Command(Action(), _currentBettingMoney); }

// --- gestures

// The camera that comes with a gesture is that of the pop-ups; the circle is seen by its table's.
Vector3 RaiseCircleUI::ToWorld(Vector2 screenPos) const
{
    return Camera::ForLayer(Object().Layer())->ToWorld(Vector3(screenPos));
}

float RaiseCircleUI::DistanceFromCentre(Vector2 screenPos) const
{
    // Measured in the space of the circle's parent, with its origin as the centre, so the result
    // can be compared with the widths of the rings.
    return _current->Object().Parent()->ToLocal(ToWorld(screenPos)).XY().Length();
}

// From within the circle. What lies inside the smallest ring counts as its edge.
void RaiseCircleUI::OnPanStartedDetail(Camera*, Vector2 startScreenPos)
{
    const float distance = DistanceFromCentre(startScreenPos);
    if (distance >= float(_current->Width() / 2))
        return;
    // With a smallest ring 200 wide, a drag that starts 30 from the centre counts as starting at
    // 100.
    _startDistance = int(std::ceil(std::max(distance, float(_ranks[Begin].width) / 2)));
    _currentWidthAtDragStart = _current->Width();
    _isRaiseStarted = true;
}

void RaiseCircleUI::OnPannedDetail(Camera*, Vector2, Vector2 currScreenPos)
{
    if (_isRaiseStarted) {
        const int distance = int(std::ceil(DistanceFromCentre(currScreenPos)));
        // The circle grows on both sides, so its width changes by twice the way of the finger:
        // from 100 to 130, a width of 300 becomes 360. Both values come from the start of the
        // drag, so rounding and clamping don't add up from step to step.
        UpdateCurrentCircleWidth(_currentWidthAtDragStart + 2 * (distance - _startDistance));
    }
}

// A name means its ring, also where it reaches into the ring inside. What lies on the rings means something else.
void RaiseCircleUI::OnTap(Camera*, Vector2 tapScreenPos)
{
    const TouchBox* const box = Input::Get().LastHit();
    if (!box || &box->Object() == _confirm.Get() || box->Object().GetComponentAbove<RaiseCircleUI>() != this)
        return;
    const Vector3 tapped = ToWorld(tapScreenPos);
    for (const RankData& rank : _ranks) {
        if (rank.name && rank.name->Object().IsActive()
            && rank.name->LocalArea().Contains(rank.name->Object().ToLocal(tapped).XY()))
            return UpdateCurrentCircleWidth(rank.width);
    }
    const float distance = DistanceFromCentre(tapScreenPos);
    // From the inside out, so the tap goes to the first ring that encloses it; beyond the largest
    // one nothing changes.
    for (const RankData& rank : _ranks) {
        if (distance < float(rank.line->Width()) / 2)
            return UpdateCurrentCircleWidth(rank.line->Width());
    }
}

void RaiseCircleUI::OnRequestClose()
{
    const Vector3 touch = _current->Object().Parent()->ToLocal(Input::Get().WorldPosition());
    // Within the largest ring a touch is meant for the circle, so it closes nothing.
    if (touch.XY().Length() > float(_ranks[Max].width / 2))
        Close();
}

// Whoever looks at another table doesn't bet here.
void RaiseCircleUI::OnTableInView(IGameSpaceItem* table)
{
    if (table != _controlUI->tableUI())
        Close();
}
