/*
 * Rolls a few slot objects downward as if they were a long strip, giving the lowest one a new row
 * and the top place when it has sunk far enough. Spin starts the fast roll, and SetResultSpin,
 * SetEffectResultSpin and SetWinEffectFinish lead on through the slow roll, the win effect and
 * rest. Slots show every second row, so the rows between them stand for gaps. The slot machine
 * manager is told when the reel shows its result and when it rests.
 */
#include "minigames/Reel.h"

#include "data/GameScript.h"
#include "data/tables/SlotMachineReelScript.h"
#include "engine/core/Clock.h"
#include "engine/core/ComponentInfo.h"
#include "engine/view/Sprite.h"
#include "minigames/SlotMachineManager.h"
#include "ui/widget/TweenValue.h"

namespace {
constexpr float kGap = 100; // between two symbols
constexpr float kFast = 28.8f * kGap, kSlow = 11.2f * kGap; // a second
constexpr float kBlurred = 0.5f; // of the full speed
} // namespace

void Reel::Describe(ComponentInfo& info)
{
    info.Field("slot_object", &Reel::_slotObject);
    info.Field("slotCount", &Reel::_slotCount);
    info.Handler("SetResultSpin", &Reel::SetResultSpin);
    info.Handler("SetEffectResultSpin", &Reel::SetEffectResultSpin);
    info.Handler("SetWinEffectFinish", &Reel::SetWinEffectFinish);
}

void Reel::Init(float x, int32_t row, float startDelay, float winDelay)
{
    _rowCount = GameScript::slotMachineReelData->GetSymbolCount();
    LogWriter::WriteDebugAll("ReelStart");
    Object().SetLocalPosition({ x, 0, 0 });
    _speed = Object().GetComponent<TweenValue>();
    _speed->Delay = startDelay;
    _kick = Object().GetComponent<TweenPosition>();
    _kick->From.X = _kick->To.X = x;
    _winDelay = winDelay;
    _height = -kGap;
    // The lowest slot lies one gap under the pay line and shows the row two further on, so that
    // the next slot has the given row on the line. In a strip of 20, row 20 gives 2 here.
    _lastRow = Wrap(row + 2 - _rowCount);
    for (int i = 0; i < _slotCount; ++i) {
        SceneObject& slot = _slotObject->Instantiate(&Object());
        _slots.push_back(&slot);
        ShowRow(slot, _lastRow);
        _lastRow = Wrap(_lastRow - 2);
    }
    // Undoes the loop's last step, so this is again the row in the highest slot.
    _lastRow = Wrap(_lastRow + 2 - _rowCount);
    PlaceSlots();
}

// The row is kept as the server counts it; SetResultSpin converts it in place and so must run once
// for each spin.
void Reel::Spin(int32_t row, bool isWinning)
{
    _wantedRow = row;
    _isWinning = isWinning;
    _state = ReelStateType::kNormalSpin;
    _speed->Rewind();
    _speed->PlayForward();
}

// The strip has to pass once as a whole before the wanted row comes, so all reels take as long.
void Reel::SetResultSpin()
{
    _state = ReelStateType::kResultSpin;
    const bool isBetween = _wantedRow % 2 != 0;
    _stopOffset = isBetween ? kGap / 2 : 0;
    // With four slots the highest shows four rows less than the one on the line. Row 8 gives 4,
    // for slots showing 10, 8, 6 and 4; row 7 gives 4 as well, but stops half a gap lower, between
    // 8 and 6.
    _wantedRow = Wrap(_wantedRow + isBetween - 4); // the highest slot's, when the stop row is on the line
    // Just past the wanted row, so that the strip must come round to it: in a strip of 20 with 4
    // wanted, it starts at 2 and takes nine lifts.
    _lastRow = Wrap(_wantedRow - 2);
}

void Reel::OnFrame()
{
    if (_state == ReelStateType::kNormalSpin && _speed->HasStarted())
        Roll(kFast * _speed->Value() * Clock::SmoothDelta());
    else if (_state == ReelStateType::kResultSpin)
        Roll(kSlow * Clock::SmoothDelta());
}

// As many slots go to the top as the way asks for: a slow device shows fewer of them, but stops where a fast one does.
void Reel::Roll(float way)
{
    _height -= way;
    while (true) {
        const bool hasCome = _state == ReelStateType::kResultSpin && _lastRow == _wantedRow;
        // Tested before another lift, so that a long frame can't carry the wanted row past its
        // place; Stop then drops what is left of the way.
        if (hasCome && _height <= -(kGap + _stopOffset)) {
            Stop();
            break;
        }
        if (_height > -2 * kGap)
            break;
        LiftLowest();
    }
    PlaceSlots();
}

void Reel::LiftLowest()
{
    _lastRow = Wrap(_lastRow - 2);
    ShowRow(Slot(0), _lastRow);
    _lowest = (_lowest + 1) % int(_slots.size());
    // The new lowest slot was one gap above the old one, so the other slots stay where they are on
    // the screen.
    _height += kGap;
}

void Reel::Stop()
{
    _state = ReelStateType::kResultEffectSpin;
    _height = -(kGap + _stopOffset);
    _kick->Rewind();
    _kick->PlayForward();
    SlotMachineManager::Instance()->PlaySound(SoundId::reel_stop);
}

void Reel::SetEffectResultSpin()
{
    _state = ReelStateType::kWinEffect;
    // Must come before the finish below. Otherwise the last reel without a win would end the
    // board's effect before it had begun.
    SlotMachineManager::Instance()->WinEffectStart();
    if (!_isWinning) {
        SetWinEffectFinish();
        return;
    }
    for (Tween* const effect : Slot(1).GetComponentsBelow<Tween>()) {
        effect->Delay = _winDelay;
        effect->Rewind();
        effect->PlayForward();
    }
}

void Reel::SetWinEffectFinish()
{
    _state = ReelStateType::kStop;
    SlotMachineManager::Instance()->ReelStateStop();
}

SceneObject& Reel::Slot(int place) const { return *_slots[size_t(_lowest + place) % _slots.size()]; }

void Reel::PlaceSlots()
{
    for (int i = 0; i < int(_slots.size()); ++i)
        Slot(i).SetLocalPosition({ 0, _height + float(i) * kGap, 0 });
}

void Reel::ShowRow(SceneObject& slot, int32_t row)
{
    // Decided when a slot gets its row, so a blurred symbol stays blurred until that slot is
    // lifted again; the slow roll hands out sharp ones.
    const bool isBlurred = _state == ReelStateType::kNormalSpin && _speed->Value() > kBlurred;
    slot.FindPart<Sprite>("symbol")->SetSprite(
        std::to_string(GameScript::slotMachineReelData->GetSymbol(row)) + (isBlurred ? "_fast" : ""));
}

std::string Reel::SymbolOnLine() const
{
    return _stopOffset == 0 ? Slot(1).FindPart<Sprite>("symbol")->SpriteName() : "";
}
