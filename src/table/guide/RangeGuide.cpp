/*
 * Keeps the player's ranges as the server last confirmed them and applies them to the open tables.
 * Login and user data events ask for the ranges; the answer fills _savedRanges, sets
 * _isRequestedLoad and goes to the open editors. Table events pass through IsReady, which notes in
 * _isNeedUpdateTable that one came too early, and FlushToPopup then catches up on all tables.
 */
#include "table/guide/RangeGuide.h"

#include <algorithm>

#include "base/text/StringToValue.h"
#include "base/text/Util.h"
#include "client/GameClient.h"
#include "client/TapRequests.h"
#include "client/login/GameLogin.h"
#include "client/player/MyUserData.h"
#include "data/GameScript.h"
#include "data/GlobalDataTableScript.h"
#include "data/tables/GamePocketRankTableScript.h"
#include "data/texts/TextId.h"
#include "engine/basics/Numbers.h"
#include "engine/basics/Text.h"
#include "protocol/HandRangeMessages.h"
#include "table/guide/RangeGuidePopup.h"
#include "table/model/HoldemGameManager.h"
#include "table/view/PlayerHandUI.h"
#include "table/view/PlayerUI.h"
#include "table/view/TableUI.h"
#include "ui/popup/PopupManager.h"

static constexpr float kTextSeconds = 10;

void RangeGuide::Create() { UIManager::Instance()->rangeGuide = std::make_shared<RangeGuide>(); }

RangeGuide::RangeGuide()
{
    HoldemGameManager::Instance()->OnCreateTable.Add(this, &RangeGuide::OnCreateTable);
    GameClient::Instance()->gameLogin()->onLogin.Add(this, &RangeGuide::OnLogin);
    MyUserData::Instance()->onChangePlayer.Add(this, &RangeGuide::Forget);
    MyUserData::Instance()->onUpdateUserData.Add(this, &RangeGuide::RequestToLoad);
}

// --- the ranges and the server

void RangeGuide::OnLogin()
{
    // Without this RequestToLoad would only pass the ranges of the former login to the editors.
    _isRequestedLoad = false;
    RequestToLoad();
}

void RangeGuide::RequestToLoad()
{
    if (_isRequestedLoad)
        FlushToPopup();
    else
        GameClient::Instance()->SendPacket(Request::LoadHandRange {});
}

void RangeGuide::OnLoadedHandRange(const Struct::Map<Struct::Text>& ranges)
{
    _savedRanges.clear();
    // A type that comes without text gets an empty range, whereas a type that doesn't come at all
    // has none and GetHandRangeList returns null for it.
    for (const auto& [type, text] : ranges)
        _savedRanges[HandRangeType(type)] = Parse(text.value_or(""));
    // Set before the flush: UpdateTables ends in OnOpenCard, which does nothing while IsReady is
    // false.
    _isRequestedLoad = true;
    FlushToPopup();
}

void RangeGuide::RequestToSave(HandRangeType type, Range checkRangeList)
{
    std::string text;
    for (const std::string& hand : checkRangeList)
        text += hand;
    Request::SaveHandRange request;
    request.HandRangeList.Add({ uint16_t(type), text });
    // The local copy changes only when the server accepts, so a refused save leaves the old range
    // in force. The list is moved away here, after the text has been built from it.
    const auto keep = [this, type, range = std::move(checkRangeList)] {
        _savedRanges[type] = range;
        FlushToPopup();
    };
    TapRequests::Send(std::move(request), { .OnAccepted = { this, keep } });
}

const RangeGuide::Range* RangeGuide::GetHandRangeList(HandRangeType type) const
{
    const auto found = _savedRanges.find(type);
    return found == _savedRanges.end() ? nullptr : &found->second;
}

bool RangeGuide::ExistsInGuide(HandRangeType type, const std::string& hand) const
{
    const Range* const range = GetHandRangeList(type);
    return range && std::find(range->begin(), range->end(), hand) != range->end();
}

void RangeGuide::FlushToPopup()
{
    for (RangeGuidePopup* const popup : OpenPopups<RangeGuidePopup>())
        popup->OnLoadHandRange();
    // The flag is taken down before the tables are visited, so one early event causes one pass
    // over them.
    if (std::exchange(_isNeedUpdateTable, false))
        UpdateTables();
}

// --- names of hands

RangeGuide::Range RangeGuide::Parse(std::string_view text)
{
    // A hand ends at its kind letter, at the end of the text, or before the third character if
    // that is no kind letter. In "AAAKs" the "A" at index 2 closes "AA" and begins the next hand,
    // which the "s" at index 4 closes as "AKs".
    static constexpr std::string_view kKinds = "osOS"; // "s" and "o" end a hand, a pair ends by itself
    Range range;
    size_t begin = 0;
    for (size_t i = 0; i < text.size(); ++i) {
        const bool isLast = kKinds.find(text[i]) != std::string_view::npos || i + 1 == text.size();
        if (!isLast && i - begin < 2)
            continue;
        const size_t end = isLast ? i + 1 : i;
        range.emplace_back(text.substr(begin, end - begin));
        begin = end;
    }
    return range;
}

std::string RangeGuide::NameOf(const PocketCards& cards)
{
    // A negative order means that the second card is the higher one, so its rank is written first.
    // Equal ranks give 0 and make a pair, which gets no ending.
    const int order = Util::CompareCardsByNum(cards[0], cards[1], true);
    const std::string name { cards[order < 0 ? 1 : 0][0], cards[order < 0 ? 0 : 1][0] };
    return order == 0 ? name : name + (Util::IsCardsSuited(cards) ? "s" : "o");
}

std::string RangeGuide::TopShare(float share) { return Text(TextId::Top) + " " + PrintShort(share * 100) + "%"; }

// --- tables

bool RangeGuide::IsReady()
{
    // Once set, the flag stays until FlushToPopup takes it, even if further events follow.
    _isNeedUpdateTable |= !_isRequestedLoad;
    return _isRequestedLoad;
}

void RangeGuide::OnCreateTable(uint32_t tableNumber)
{
    const HoldemTableCtrler* const table = HoldemGameManager::Instance()->GetTableCtrler(tableNumber);
    auto* const view = table ? dynamic_cast<TableUI*>(table->tableUI()) : nullptr;
    if (!view)
        return;
    view->OnOpenCard.Add(this, &RangeGuide::OnOpenCard);
    view->OnChangeRoundState.Add(this, &RangeGuide::OnChangeRoundState);
    view->OnUpdatePlayerState.Add(this, &RangeGuide::OnUpdatePlayerState);
}

static bool AreCards(const PocketCards& cards)
{
    // Both characters, rank and suit, must be there, since NameOf reads the rank without a check.
    return std::all_of(cards.begin(), cards.end(), [](const auto& card) { return card.size() == 2; });
}

void RangeGuide::UpdateTables()
{
    HoldemGameManager* const tables = HoldemGameManager::Instance();
    for (const uint32_t number : tables->GetTableNumberList()) {
        const HoldemTableCtrler* const table = tables->GetTableCtrler(number);
        const PlayerPtr me = table && table->holdemTable() ? table->holdemTable()->myPlayer() : nullptr;
        auto* const view = table ? dynamic_cast<TableUI*>(table->tableUI()) : nullptr;
        // The cards may have been opened before the ranges came, so their event is played again
        // with the cards held now.
        if (view && me && AreCards(me->pocketCards()))
            OnOpenCard(view, me->info().seatNumber, me->pocketCards());
    }
}

static bool IsBeforeFlop(GameRound round, GameBettingRound bettingRound)
{
    // StartRound counts whatever the betting round says; Open and Betting count only together with
    // Preflop.
    return round == GameRound::StartRound
        || ((round == GameRound::Open || round == GameRound::Betting) && bettingRound == GameBettingRound::Preflop);
}

static bool IsMySeat(TableUI& table, int32_t seatNumber)
{
    const PlayerPtr me = table.game()->myPlayer();
    const PlayerUI* const seat = table.GetPlayerUI(seatNumber);
    return me && seat && seat->playerFrame() && seat->player() == me;
}

// The seat and its frame are not tested here; callers must have passed IsMySeat first.
void RangeGuide::Focus(TableUI& table, int32_t seatNumber, bool focus)
{
    for (const int card : { 0, 1 }) {
        table.GetPlayerUI(seatNumber)
            ->playerFrame()
            ->hand()
            .FocusPocketCard(card, CardUI::FocusType::RangeGuide, focus);
    }
}

void RangeGuide::OnOpenCard(TableUI* table, int32_t seatNumber, PocketCards cards)
{
    // IsReady stands first because its call also records that the tables need another look.
    if (!IsReady() || !IsMySeat(*table, seatNumber) || !AreCards(cards))
        return;
    const auto& game = *table->game();
    const HandRangeType type = game.rule() == GameRule::RingGame ? HandRangeType::Ring : HandRangeType::Tournament;
    const std::string hand = NameOf(cards);
    const bool isInRange =
        IsBeforeFlop(game.tableRoundState(), game.tableBettingRoundState()) && ExistsInGuide(type, hand);
    // Called for hands outside the range too, which takes away a mark left from earlier cards.
    Focus(*table, seatNumber, isInRange);
    if (!isInRange)
        return;
    const std::string colour = GameScript::globalData->GetData("RANGE_GUIDE_TEXT_COLOR").value_or("");
    // Fewer than four parts make no colour; the text is then left out, but the mark stays.
    if (SplitDroppingEmpty(colour, ",").size() < 4)
        return;
    // The setting counts from 0 to 255 and Colour from 0 to 1, so "255,51,0,255" becomes 1, 0.2,
    // 0, 1.
    const Vector4 parts = StringToValue::StringToVector4(colour);
    table->OpenPlayerPopText(seatNumber, Colour { parts.X, parts.Y, parts.Z, parts.W } * (1 / 255.0f),
        TopShare(GameScript::contents.gamePocketRankTable->GetRankRatio(1, hand)), kTextSeconds);
}

void RangeGuide::OnChangeRoundState(TableUI* table, GameRound round, GameBettingRound bettingRound)
{
    const PlayerPtr me = table->game()->myPlayer();
    // The mark is taken away as soon as the round is past the stage in which OnOpenCard would set
    // it.
    if (IsReady() && me && !IsBeforeFlop(round, bettingRound) && IsMySeat(*table, me->info().seatNumber))
        Focus(*table, me->info().seatNumber, false);
}

void RangeGuide::OnUpdatePlayerState(
    TableUI* table, int32_t seatNumber, PlayerState /*state*/, PlayerPlayState playState)
{
    if (IsReady() && playState == PlayerPlayState::Fold && IsMySeat(*table, seatNumber))
        Focus(*table, seatNumber, false);
}
