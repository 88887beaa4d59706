/*
 * Carries a spin from the button to its result and lets the player choose the bet. A spin walks
 * through SlotMachineState: SendPlaySlotMachine takes it from kReady to kStart, an answer handed
 * to PlaySlotMachine to kReelSpin, ShowResult to kWinResult and EndSpin back to kReady, while
 * FailSpin leads from kStart straight back. playModeTypeState runs beside it and decides whether
 * EndSpin asks for the next spin at once. ShowResult and EndSpin are called from outside, in that
 * order. Init has to come first, since it finds the labels and buttons the rest writes to.
 */
#include "minigames/slotmachineGame.h"

#include <fmt/format.h>

#include "base/time/TimerOldFactory.h"
#include "client/GameClient.h"
#include "client/TapRequests.h"
#include "client/player/MyUserData.h"
#include "data/GameScript.h"
#include "data/tables/SlotMachineBetMoneyScript.h"
#include "data/tables/SlotMachineReelScript.h"
#include "data/texts/TextId.h"
#include "engine/core/Clock.h"
#include "engine/core/ComponentInfo.h"
#include "engine/view/Label.h"
#include "engine/view/Sprite.h"
#include "minigames/Reel.h"
#include "minigames/SlotMachineManager.h"
#include "minigames/mainButtons.h"
#include "minigames/minBetUI.h"
#include "protocol/MiniGameMessages.h"
#include "protocol/ResultCode.h"
#include "table/space/IGameSpaceItem.h"
#include "ui/UIManager.h"
#include "ui/popup/data/BonusPopupData.h"
#include "ui/popup/data/MsgOkPopupData.h"

namespace {
constexpr float kReelGap = 150;
constexpr float kReelDelay = 0.4f; // seconds between two reels
constexpr float kHoldForAuto = 1; // seconds
constexpr float kCountTime = 3; // seconds in which the win is counted
const Colour kWinColour = Colour::Hex(0xFFD95A), kRestColour = Colour::Hex(0xFFE29A); // of the amount
constexpr int32_t kFirstRows[] = { 24, 12, 26 }; // on the pay line before the first spin

// A level is an index into the table's keys, and its list of bets has to run from lowest to
// highest: the level buttons show the front and the max bet button the back. at() throws for a
// level the table lacks.
const std::vector<int32_t>& BetsOf(MinBetType level)
{
    const SlotMachineBetMoneyScript& table = *GameScript::slotMachineBetMomeyData;
    return *table.GetMinBetList(table.GetMinBetKeyList().at(size_t(level)));
}

std::string Short(Money money) { return "$" + money.ToString(",", Money::Unit::Maximum, 1, 1); }
} // namespace

void slotmachineGame::Describe(ComponentInfo& info)
{
    info.Field("reel_object", &slotmachineGame::_reelObject);
    info.Field("reelCount", &slotmachineGame::_reelCount);
    info.Handler("PlayButtonOnPress", &slotmachineGame::PlayButtonOnPress);
    info.Handler("PlayButtonOnRelease", &slotmachineGame::PlayButtonOnRelease);
    info.Handler("PlayButtonClick", &slotmachineGame::PlayButtonClick);
    info.Handler("BetButtonClick", &slotmachineGame::BetButtonClick);
    info.Handler("MaxBetButtonClick", &slotmachineGame::MaxBetButtonClick);
    info.Handler("minBet01Click", &slotmachineGame::minBet01Click);
    info.Handler("minBet02Click", &slotmachineGame::minBet02Click);
    info.Handler("minBet03Click", &slotmachineGame::minBet03Click);
}

void slotmachineGame::Init(SceneObject& machine)
{
    BuildReels();
    _winLine = machine.FindPart<Sprite>("UI/miniUI/winLine");
    _levels = machine.FindPart<minBetUI>("UI/fullUI/minBetUI");
    _levels->Init(machine.FindPart<Sprite>("UI/fullUI/mainUI/scoreBoard/winEffect"));
    for (const MinBetType level : { MinBetType::kMinBet1, MinBetType::kMinBet2, MinBetType::kMinBet3 })
        _levels->SetLowestBet(level, Short(uint64_t(BetsOf(level).front())));
    _buttons = machine.FindPart<mainButtons>("UI/fullUI/mainUI/mainButtons");
    _buttons->Init();
    _maxBetLabel = _buttons->FindPart<Label>("maxbetButton/face/amount");
    const SceneObject& scores = *machine.FindPart("UI/fullUI/mainUI/ScoreUI");
    _betLabel = scores.FindPart<Label>("Bet");
    _bankrollLabel = scores.FindPart<Label>("TotalCredit");
    _winLabel = scores.FindPart<Label>("winScore");
    _todayLabel = scores.FindPart<Label>("TodayWinScore");

    TimerOld* const timer = TimerOldFactory::CreateTimer(Object(), TimeFuncType::EngineTime);
    _win = std::make_unique<IncreasingUint>(timer);
    _win->SetDesireElapsedTime(kCountTime);
    MyUserData::Instance()->onUpdateUserData.Add(this, &slotmachineGame::OnUpdateUserData);
    OnUpdateUserData();
    SetBet(0);
    _winLine->SetEnabled(false);
}

void slotmachineGame::BuildReels()
{
    for (int i = 0; i < _reelCount; ++i) {
        Reel& reel = *_reelObject->Instantiate(&Object()).GetComponent<Reel>();
        // With three reels they stand at -150, 0 and 150. The first delay grows from 0 over 0.4 to
        // 0.8 seconds and the second shrinks from 0.8 to 0, so the two add up to 0.8 for each
        // reel.
        reel.Init(
            kReelGap * float(i - 1), kFirstRows[i % 3], kReelDelay * float(i), kReelDelay * float(_reelCount - 1 - i));
        _reels.push_back(&reel);
    }
}

void slotmachineGame::OnUpdateUserData()
{
    _bankrollLabel->SetText(Short(MyUserData::Instance()->bankroll()));
    _todayLabel->SetText(Short(MyUserData::Instance()->slotTodayWinMoney()));
}

// --- a spin

void slotmachineGame::SendPlaySlotMachine()
{
    // One request at a time: once it is sent, the state stays away from kReady until EndSpin or
    // FailSpin.
    if (SlotMachineState != SlotStateType::kReady)
        return;
    const Request::PlaySlotMachine request {
        .SlotMachineType = uint16_t(GameScript::slotMachineBetMomeyData->GetMinBetKeyList().at(size_t(_level))),
        .BetMoney = uint32_t(_bet.Value)
    };
    if (!TapRequests::Send(
            request, { .OnFailed = { this, &slotmachineGame::FailSpin }, .IsSilenceTold = false, .MayCost = true })) {
        SetPlayMode(SlotPlayModeType::kSlotPlayManual);
        return;
    }
    SlotMachineState = SlotStateType::kStart;
    _buttons->SetMainButtonsEnabled(false, playModeTypeState);
}

bool slotmachineGame::PlaySlotMachine(PlaySlotMachineData data)
{
    // A late answer, whose win the server pays by itself.
    if (SlotMachineState == SlotStateType::kReelSpin || SlotMachineState == SlotStateType::kWinResult)
        return false;
    // Rows count from 1, so with 30 symbols the rows 1 to 30 pass, and 0 and 31 are refused.
    const auto isOnStrip = [](uint32_t row) {
        return row > 0 && row <= uint32_t(GameScript::slotMachineReelData->GetSymbolCount());
    };
    if (data.RealReelNums.size() != _reels.size()
        || !std::all_of(data.RealReelNums.begin(), data.RealReelNums.end(), isOnStrip)) {
        FailSpin(ResultCode::InvalidParam);
        return false;
    }
    // They are off since the request, but an answer is also taken in kReady, where they are still
    // on.
    _buttons->SetMainButtonsEnabled(false, playModeTypeState);
    PlaySlotdata = std::move(data);
    LogWriter::WriteDebugAll(fmt::format("slotmachineStart {}", fmt::join(PlaySlotdata.RealReelNums, ",")));
    for (size_t i = 0; i < _reels.size(); ++i) {
        const uint32_t row = PlaySlotdata.RealReelNums[i];
        // The flag is true just for an even row of a spin whose PayTableIndex isn't 0: then rows
        // 24, 7 and 12 give true, false and true.
        _reels[i]->Spin(int32_t(row), PlaySlotdata.PayTableIndex != 0 && row % 2 == 0);
    }
    SlotMachineState = SlotStateType::kReelSpin;
    return true;
}

void slotmachineGame::FailSpin(ResultCode result)
{
    // A refusal that comes when no request is waiting must not reset a spin that runs.
    if (SlotMachineState != SlotStateType::kStart)
        return;
    SlotMachineState = SlotStateType::kReady;
    SetPlayMode(SlotPlayModeType::kSlotPlayManual);
    _buttons->SetMainButtonsEnabled(true, playModeTypeState);
    // Of a cut line he reads after the login.
    if (result != ResultCode::ExpiredTime || !GameClient::Instance()->gameNetworkManager()->IsOver())
        StartRoutine(ExplainRefusal(result));
}

// The machine spins on while he plays at a table. There he isn't disturbed: he hears of it when he is back.
Routine slotmachineGame::ExplainRefusal(ResultCode result)
{
    // Counted anew at each call, and kept from going below zero: a bet of 500 with 300 in hand
    // lacks 200, with 800 in hand nothing.
    const auto missing = [this] {
        const Money bankroll = MyUserData::Instance()->bankroll();
        return bankroll < _bet ? _bet - bankroll : Money::Zero;
    };
    // If the answer is ShortMoney but the local bankroll covers the bet, the general text is shown
    // instead of a missing sum of zero.
    const bool isShort = result == ResultCode::ShortMoney && missing() > 0;
    while (!_buttons->Object().IsActiveInScene())
        co_await NextFrame();
    const auto* const machine = Object().GetComponentAbove<IGameSpaceItem>();
    UIManager* const ui = UIManager::Instance();
    if (!isShort)
        ui->OpenPopupTable(machine,
            MsgOkPopupData {
                Text(result == ResultCode::ExpiredTime ? TextId::ChipsMayBeSpent : TextId::SomethingWentWrong) });
    else if (missing() > 0) // he may have won some meanwhile
        ui->OpenPopupTable(machine, BuyChipsGuidePopupData { missing() });
}

void slotmachineGame::ShowResult()
{
    // A loss shows 0 at once, while a win counts up over kCountTime.
    SlotMachineState = SlotStateType::kWinResult;
    _winLine->SetSprite("slot_pay_line_0" + std::to_string(int(_level) + 1));
    _winLine->SetEnabled(true);
    if (PlaySlotdata.WinMoney == 0)
        _win->Set(0);
    else
        _win->IncreasingSet(int64_t(PlaySlotdata.WinMoney.Value));
}

void slotmachineGame::EndSpin()
{
    GameClient::Instance()->SendPacket(Request::EndSlotMachine {});
    _winLine->SetEnabled(false);
    // The state has to be kReady before the next request, or SendPlaySlotMachine would return at
    // once and auto mode would stall. In auto mode the buttons go on here only until that request
    // switches them off again.
    SlotMachineState = SlotStateType::kReady;
    _buttons->SetMainButtonsEnabled(true, playModeTypeState);
    if (playModeTypeState == SlotPlayModeType::kSlotPlayAuto)
        SendPlaySlotMachine();
}

void slotmachineGame::OnFrame()
{
    if (!_winLabel)
        return; // its machine hasn't set it up
    // _shownWin starts at -1, so the first frame writes even a win of 0; after that the text is
    // built only when the number changes.
    if (const int64_t win = _win->currNumber(); win != _shownWin) {
        _shownWin = win;
        _winLabel->SetText("$" + Money(uint64_t(win)).ToString(","));
    }
    _winLabel->SetColour(_win->IsIncreasing() ? kWinColour : kRestColour);
    if (playModeTypeState != SlotPlayModeType::kSlotPlayReadyAuto)
        return;
    if (!_buttons->IsSpinHeld())
        return SetPlayMode(SlotPlayModeType::kSlotPlayManual); // the finger has slid off
    // PlayButtonOnPress sets this to 0, so each press has to last the whole second by itself.
    _heldSeconds += Clock::GameDelta();
    if (_heldSeconds > kHoldForAuto) {
        LogWriter::WriteDebugAll("autoautoauto");
        SetPlayMode(SlotPlayModeType::kSlotPlayAuto);
        SendPlaySlotMachine();
    }
}

// --- the spin button: a click spins, a long press spins until the next click. Logs are searched for its odd words.

void slotmachineGame::SetPlayMode(SlotPlayModeType mode)
{
    playModeTypeState = mode;
    _buttons->ChangeSlotStartButton(mode);
}

void slotmachineGame::PlayButtonOnPress()
{
    _heldSeconds = 0;
    _isPressUsed = playModeTypeState == SlotPlayModeType::kSlotPlayAuto;
    // Set without SetPlayMode, so the button keeps its look while the press is undecided. A press
    // in auto mode is spent on ending it, and _isPressUsed keeps its click from spinning.
    playModeTypeState = _isPressUsed ? SlotPlayModeType::kSlotPlayReadyManual : SlotPlayModeType::kSlotPlayReadyAuto;
    LogWriter::WriteDebugAll(_isPressUsed ? "manual" : "readyready");
}

void slotmachineGame::PlayButtonOnRelease()
{
    if (playModeTypeState == SlotPlayModeType::kSlotPlayAuto)
        _isPressUsed = true; // held long enough
    else
        SetPlayMode(SlotPlayModeType::kSlotPlayManual);
    // A press that ends auto mode in mid-spin leaves the buttons off until EndSpin.
    _buttons->SetMainButtonsEnabled(SlotMachineState == SlotStateType::kReady, playModeTypeState);
}

void slotmachineGame::PlayButtonClick()
{
    if (_isPressUsed)
        return;
    LogWriter::WriteDebugAll("slotmachineStartSend");
    SendPlaySlotMachine();
}

// --- bets

void slotmachineGame::SetBet(size_t index)
{
    const std::vector<int32_t>& bets = BetsOf(_level);
    // Past the end it starts over: with five bets, index 5 becomes 0.
    _betIndex = index < bets.size() ? index : 0;
    _bet = Money(uint64_t(bets.at(_betIndex)));
    _betLabel->SetText(Short(_bet));
    _maxBetLabel->SetText(Short(uint64_t(bets.back()))); // a tap pays it
}

void slotmachineGame::BetButtonClick()
{
    SetBet(_betIndex + 1);
    UIManager::Instance()->PlayClickSFX();
}

void slotmachineGame::MaxBetButtonClick()
{
    SetBet(BetsOf(_level).size() - 1);
    SendPlaySlotMachine();
}

void slotmachineGame::ChooseLevel(MinBetType level)
{
    // The level buttons aren't among those that SetMainButtonsEnabled switches off, so this check
    // keeps the level fixed during a spin; ShowResult picks the win line by it.
    if (SlotMachineState != SlotStateType::kReady)
        return;
    _level = level;
    _levels->changeMinBetUI(level);
    _levels->changeMinBetButtonsUI(level);
    // Each level has its own list, so the old index could mean another bet or none.
    SetBet(0);
    UIManager::Instance()->PlayClickSFX();
}
