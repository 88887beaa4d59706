// The course of a hand, as the table's view shows it.
#include "data/GameScript.h"
#include "data/GlobalDataTableScript.h"
#include "data/tables/GameBuyinScript.h"
#include "data/texts/TextId.h"
#include "data/texts/ValueToString.h"
#include "engine/basics/EnumNames.h"
#include "engine/view/Label.h"
#include "table/model/ITableActionControl.h"
#include "table/view/PlayerUI.h"
#include "table/view/TableCommunityCardUI.h"
#include "table/view/TableDealerUI.h"
#include "table/view/TableHandResult.h"
#include "table/view/TablePotUI.h"
#include "table/view/TableResultNotifier.h"
#include "table/view/TableUI.h"
#include "ui/popup/data/TablePopupData.h"

// An all-in player still counts as in the hand; callers that care whether he can act again have to
// check Allin themselves.
static bool IsInHand(const IHoldemPlayerData& player)
{
    return player.info().playerState == PlayerState::Play && player.info().playState != PlayerPlayState::Fold;
}

bool TableUI::IsWaitingInHand() const
{
    const PlayerPtr me = _game->myPlayer();
    // Being all-in leaves nothing more to decide, so such a player counts as not waiting although
    // his cards are still in play.
    return me && IsInHand(*me) && me->info().playState != PlayerPlayState::Allin;
}

// --- phases

void TableUI::UpdateRoundState()
{
    const GameRound round = _game->tableRoundState();
    if (round == GameRound::StartRound)
        _commCardUI->OnStartRoundState();
    if (round == GameRound::EndRound) {
        _tableDealer->StopDealing();
        _seats.ForEachFrame([](PlayerFrameUI& frame) { frame.OnEndRoundState(); });
        // A watcher has seat -1 and no cards of his own to clear from the strip of tables.
        if (_myPlayerSeatNumber >= 0)
            Switchers().UpdateMultiTablePocketCards(_game->tableNumber(), {}, true);
        _resultNotifier->OnEndRoundState();
        _potUI->OnEndRoundState();
        _commCardUI->OnEndRoundState();
    }
    // This leans on the order of the GameRound values: Showdown and whatever comes after it allow
    // no betting, so the controls and the seats' turn displays go, even if the event that closes
    // the betting was not seen.
    if (round >= GameRound::Showdown) {
        if (_actionControlUI)
            _actionControlUI->Show(false, false);
        _seats.ForEachFrame([](PlayerFrameUI& frame) { frame.StopBetting(); });
    }
    // The banner with the winning hand belongs to Decision alone. Leaving that phase closes it and
    // brings back the info text, which NotifyTableResult hides for a winning local player.
    if (round != GameRound::Decision) {
        _tableHandResult->Close();
        _layerInfoUI->Object().SetActive(true);
    }
    _playLog.SetPlayLogGameRound(round);
    // Followers are told last, so the widgets have already taken on the new round when a handler
    // looks at them.
    OnChangeRoundState(this, round, _game->tableBettingRoundState());
}

// During a hand the button jumps.
void TableUI::UpdatePosition(bool justChange)
{
    if (const PlayerUI* const dealer = GetPlayerUI(_game->tablePosition().dealer))
        _dealerBtnUI->MoveDealerPosition(dealer->uiIndex(), justChange && _game->tableRoundState() == GameRound::Wait);
}

void TableUI::UpdateBlindMoney()
{
    // The exchange stores the new blind and compares the old one in a single step, so each change
    // is announced once: going from 100 to 200 opens the pop-up, and another call with 200 does
    // not. It runs only if the two checks before it hold, so a ring game never touches the
    // remembered value.
    const Money smallBlind = _game->tableBlindMoney().smallBlind;
    if (_game->rule() == GameRule::Tournament && _game->tableRoundState() != GameRound::None
        && std::exchange(_lastSmallBlind, smallBlind) != smallBlind)
        StartRoutine(OpenBlindMoneyPopup());
    UpdateTableInfo();
}

Routine TableUI::OpenBlindMoneyPopup()
{
    co_await Seconds { 1 };
    // The blind is read after the wait, so a change during that second shows the newest amount.
    UIManager::Instance()->OpenPopupTable(this, TournamentBlindPopupData { _lastSmallBlind });
}

// "$500/$1K    $20K/$200K    Ring game"; the blinds alone for a game that only newer versions know.
void TableUI::UpdateTableInfo()
{
    const GameBuyinScript& levels = *GameScript::gameBuyinData;
    const bool isRing = _game->rule() == GameRule::RingGame, isTournament = _game->rule() == GameRule::Tournament;
    const auto amount = [](Money money) { return "$" + money.ToString(",", Money::Unit::Maximum, 0, 1); };
    // A ring game's blinds are fixed by its buy-in level, while other games take the blind now in
    // force at the table. The big blind is written as twice the small one.
    const Money smallBlind = isRing ? levels.GetRingSmallBlind(_game->buyinIdx()) : _game->tableBlindMoney().smallBlind;
    std::string text;
    // The gap goes in front of a part only if some text is there already, so a part left out for a
    // zero amount leaves no hole.
    const auto add = [&](const std::string& part) { text += (text.empty() ? "" : "    ") + part; };
    if (smallBlind != 0)
        add(amount(smallBlind) + "/" + amount(smallBlind * 2));
    if (isRing) {
        const Money least = levels.GetRingMinBuyin(_game->buyinIdx()), most = levels.GetRingMaxBuyin(_game->buyinIdx());
        if (least != 0 && most != 0)
            add(amount(least) + "/" + amount(most));
    } else if (const Money buyin = levels.GetTournamentBuyinMoney(_game->buyinIdx()); isTournament && buyin != 0) {
        add(amount(buyin));
    }
    if (isRing || isTournament)
        add(Text(isRing ? TextId::RingGame : TextId::SitAndGo));
    _layerInfoUI->SetText(text);
}

// --- turns

void TableUI::BeginBetting()
{
    // Every seat and the strip are reset before the turn is read, so the last player's gauge
    // cannot keep running beside the new one, and nothing runs if there is no turn.
    _seats.ForEachFrame([](PlayerFrameUI& frame) { frame.StopBetting(); });
    Switchers().UpdateMultiTableBetting(_game->tableNumber(), false, 0, 0);
    const IHoldemTableData::Turn turn = _game->TryGetCurrentBettingData();
    if (!turn.isRunning)
        return;
    // The gauge can start part of the way through, for instance when the event arrives late: with
    // a limit of 15 seconds and 9 remaining, it begins at 6.
    const float gone = turn.limitSec - turn.remainingSec;
    if (PlayerFrameUI* const frame = _seats.Frame(turn.player->info().seatNumber))
        frame->BeginBetting(gone, turn.limitSec);
    const bool isMine = turn.player->isMyPlayer();
    if (isMine)
        Switchers().UpdateMultiTableBetting(_game->tableNumber(), true, gone, turn.limitSec);
    // The first flag also holds for a player who may act later in the hand, the second only while
    // it is his turn.
    if (_actionControlUI)
        _actionControlUI->Show(isMine || IsWaitingInHand(), isMine);
}

// His buttons come back, unless his turn is over by now.
void TableUI::OnBettingRefused()
{
    const IHoldemTableData::Turn turn = _game->TryGetCurrentBettingData();
    if (!_isLockUpdateUI && _actionControlUI && turn.isRunning && turn.player->isMyPlayer())
        _actionControlUI->Show(true, true);
}

void TableUI::Betting(const BettingData& data)
{
    const bool isMine = data.player->isMyPlayer();
    // After his own action the local player's controls go. After another's they stay for him as
    // long as he is in the hand and not all-in, but not as on his turn.
    if (_actionControlUI)
        _actionControlUI->Show(!isMine && IsWaitingInHand(), false);
    PlayExcitement(data);
    if (PlayerFrameUI* const frame = _seats.Frame(data.player->info().seatNumber))
        frame->Betting();
    if (isMine) {
        static constexpr Colour kYellow { 1, 0.9215686f, 0.0156863f };
        OpenPlayerPopText(
            data.player->info().seatNumber, kYellow, ValueToString::GameActionToString(data.action), 1.5f);
    }
    _playLog.SetPlayLogGmaeAction(data);
    Switchers().UpdateMultiTableBetting(_game->tableNumber(), false, 0, 0);
}

// The audience gasps at a raise of a large share of what the table plays for.
void TableUI::PlayExcitement(const BettingData& data)
{
    // Only an action that lifted the highest bet counts, so folds, checks and plain calls pass in
    // silence.
    if (data.prevHighestBetMoney >= _game->highestBetMoney())
        return;
    const GameBuyinScript& levels = *GameScript::gameBuyinData;
    const Money least = levels.GetRingMinBuyin(_game->buyinIdx());
    const Money range = levels.GetRingMaxBuyin(_game->buyinIdx()) - least;
    // The share is taken of the span between the buy-in limits and added to the lower one: with
    // limits of 1000 and 5000 and a share of 0.5, a bet has to reach 3000. The higher level is
    // tried first, so a bet that reaches both plays one sound.
    const auto reaches = [&](const char* level) {
        const float share = GameScript::globalData->GetFloat(level);
        return least + uint64_t(float(range.Value) * share) <= data.betMoneyThisTime;
    };
    if (reaches("BETTING_GASP_LEVEL2"))
        PlaySound(SoundId::exciting_lv2);
    else if (reaches("BETTING_GASP_LEVEL1"))
        PlaySound(SoundId::exciting_lv1);
}

void TableUI::CloseBettingState()
{
    _seats.ForEachFrame([](PlayerFrameUI& frame) {
        frame.StopBetting();
        frame.OnCloseBettingState();
    });
    Switchers().UpdateMultiTableBetting(_game->tableNumber(), false, 0, 0);
    if (_actionControlUI)
        _actionControlUI->ForgetChoice();
}

// What the player can put in: no more than the richest other player in the hand can match, and no less than a raise.
void TableUI::UpdateTableActionControlUI()
{
    const PlayerPtr me = _game->GetPlayerDataBySeatNumber(_myPlayerSeatNumber);
    if (!me || !_actionControlUI)
        return;
    // These keep the two largest totals seen so far, and second has to be updated before richest
    // loses its old value. Totals of 300, 800 and 500 end with richest 800 and second 500.
    Money richest, second;
    for (const PlayerPtr& player : _game->players()) {
        if (!IsInHand(*player))
            continue;
        const Money total = player->money().stackMoney + player->money().betMoney;
        second = std::max(second, std::min(richest, total));
        richest = std::max(richest, total);
    }
    const Money stack = me->money().stackMoney, bet = me->money().betMoney;
    const auto above = [](Money a, Money b) { return a > b ? a - b : Money::Zero; };
    const Money highest = std::min(stack, above(second, bet));
    // If the local player has the largest total in the hand, second is the best of the others and
    // caps him. Otherwise second is at least his own total, and his stack becomes the limit.
    const Money toCall = above(_game->highestBetMoney(), bet);
    const Money bigBlind = _game->tableBlindMoney().bigBlind;
    // Amounts are counted on top of what he has already bet. With 100 bet, a highest bet of 300
    // and a big blind of 100, he calls 200 and raises with at least 400; with 250 bet, he calls 50
    // and raises with 150.
    const Money lowest = toCall >= bigBlind ? toCall * 2 : toCall + bigBlind;
    // A player too short for the least raise gets both limits equal, so all he can add is highest.
    _actionControlUI->UpdateControlData(bet, stack, std::min(lowest, highest), highest);
}

// --- cards

void TableUI::DistributePlayerPocketCard()
{
    std::vector<int32_t> seats;
    PlayerPtr me;
    for (const PlayerPtr& player : _game->players()) {
        if (!IsInHand(*player))
            continue;
        if (player->isMyPlayer())
            me = player;
        else
            seats.push_back(player->info().seatNumber);
    }
    // A deal needs two hands. With fewer, the state of every player goes to the log and no cards
    // are dealt.
    if (seats.size() + (me ? 1 : 0) < 2) {
        LogWriter::WriteWarningAll("[Game] playableCount < 2. check out why called DistributePlayerPocketCard.");
        std::string lines;
        for (const PlayerPtr& player : _game->players()) {
            lines += "[Game] name=" + player->info().accountName + " playerState="
                + EnumName(player->info().playerState) + " playState=" + EnumName(player->info().playState) + "\n";
        }
        LogWriter::WriteWarningAll(lines);
        return;
    }
    // The dealer gets the other seats in rising order and the index at which to start: seats 1, 3
    // and 5 with a start at 3 give index 1. The local player is passed separately, as -1 if he has
    // no part in the hand.
    std::sort(seats.begin(), seats.end());
    const int32_t start = GetUnderTheGunForDistribution();
    const auto first = std::find(seats.begin(), seats.end(), start);
    if (first == seats.end()) {
        LogWriter::WriteErrorAll("[Game] startSeatNumber is -1 in DistributePlayerPocketCard()");
        return;
    }
    _tableDealer->DistributePlayerPocketCard(me ? _myPlayerSeatNumber : -1, seats, size_t(first - seats.begin()));
    if (me) {
        Switchers().UpdateMultiTablePocketCards(_game->tableNumber(), me->pocketCards(), true);
        OnOpenCard(this, _myPlayerSeatNumber, me->pocketCards());
    }
    StartRoutine(_hints.CheckHandMadeWhenSeen());
}

// The first other player in the hand from there on, going round.
int32_t TableUI::GetUnderTheGunForDistribution() const
{
    int32_t seat = _game->tablePosition().underTheGun;
    // The number of tries is bounded, so the search ends with -1 if nobody suits. The local player
    // is skipped because the caller looks the result up in a list without him.
    for (int i = 0; i <= _game->maxPlayers(); ++i) {
        seat = _game->GetClosestPlayerSeatNumber(seat);
        if (seat < 0)
            return -1;
        if (seat != _myPlayerSeatNumber && IsInHand(*_game->GetPlayerDataBySeatNumber(seat)))
            return seat;
        ++seat;
    }
    return -1;
}

void TableUI::ShowdownPlayerPocketCard()
{
    for (const PlayerPtr& player : _game->players()) {
        PlayerUI* const seat = GetPlayerUI(player->info().seatNumber);
        if (!seat || !IsInHand(*player))
            continue;
        seat->OpenPocketCard(true);
        OnOpenCard(this, player->info().seatNumber, player->pocketCards());
    }
}

void TableUI::UpdatePlayerPocketCard()
{
    const GameRound round = _game->tableRoundState();
    const uint32_t table = _game->tableNumber();
    for (const PlayerPtr& player : _game->players()) {
        PlayerUI* const seat = GetPlayerUI(player->info().seatNumber);
        const bool isFolded = player->info().playState == PlayerPlayState::Fold;
        if (!seat)
            continue;
        // Between hands there may be cards of one whose end was missed.
        if (player->info().playerState != PlayerState::Play || !IsHandPlayed(round)) {
            seat->DiscardPocketCard();
            if (player->isMyPlayer())
                Switchers().UpdateMultiTablePocketCards(table, {}, false);
            continue;
        }
        // Another player's folded cards are not put back on the table, but the local player goes
        // on seeing his own.
        if (isFolded && !player->isMyPlayer())
            continue;
        const bool isOpen = round >= GameRound::Showdown && !isFolded;
        if (isOpen)
            seat->OpenPocketCard(false);
        else
            seat->ShowPocketCardInitPos();
        if (player->isMyPlayer())
            Switchers().UpdateMultiTablePocketCards(table, player->pocketCards(), false);
        if (isOpen || player->isMyPlayer())
            OnOpenCard(this, player->info().seatNumber, player->pocketCards());
    }
    // For a watcher the loop above never reaches the strip, so cards shown there earlier are
    // cleared here.
    if (!_game->myPlayer())
        Switchers().UpdateMultiTablePocketCards(table, {}, false);
    _hints.CheckHandMade();
}

// --- pot and results

void TableUI::UpdatePot()
{
    _seats.ForEachFrame([](PlayerFrameUI& frame) { frame.DisappearAmountToPotBettingUI(); });
    _potUI->DisappearPotToPlayerUI();
    _potUI->SetAmount(_game->potMoney());
}

void TableUI::NotifyTableResult(const std::vector<PlayerResultData>& results)
{
    if (results.empty())
        return;
    PlaySound(SoundId::win_clapping);
    const PlayerResultData& first = results.front();
    // A ranking of 0 in the first result means that no hand was compared, so there is no banner
    // and no card is marked.
    const bool isContested = first.ranking != 0;
    const PlayerPtr me = _game->myPlayer();
    const bool isMine = me && std::any_of(results.begin(), results.end(), [&](const PlayerResultData& result) {
        return result.seatNumber == me->info().seatNumber;
    });
    if (isContested) {
        const std::string hand = ValueToString::CombinationToString(first.combination);
        if (!hand.empty())
            StartRoutine(_tableHandResult->Open(isMine, hand));
        _layerInfoUI->Object().SetActive(!isMine); // the banner lies there
        if (isMine)
            _hints.HideHandHint(); // and says it
    }
    // Cards of all winners with a seat on view are joined, so a split pot marks each winning
    // combination.
    std::string winning;
    for (const PlayerResultData& result : results) {
        PlayerFrameUI* const frame = _seats.Frame(result.seatNumber);
        if (!frame)
            continue;
        _potUI->DistributeWinningAmount(
            result.potAmountMoney, result.seatNumber, frame->playerUI()->Object().Position());
        frame->UpdatePlayerResult(result);
        winning += result.combinationCards + " ";
    }
    _hints.MarkWinningCards(isContested ? winning : "");
    // Earlier results leave the pot's amount standing, since more of it is still to be given out.
    if (first.isFinalRank)
        _potUI->SetAmount(0);
    _tableDealer->Applause();
}

void TableUI::FinishDistWinningAmount(int32_t seatNumber)
{
    PlayerFrameUI* const frame = _seats.Frame(seatNumber);
    if (!frame)
        return;
    if (frame->isMine())
        UIManager::Instance()->PlayStackingChipsSFX(this);
    frame->UpdateMoney();
}
