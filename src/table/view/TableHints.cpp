/*
 * Works out which made hand the local player's open cards form, and shows it as a text hint and as
 * marks on the cards at the seats and on the table. CheckHandMade does the main work: it clears
 * what stood before, gathers the open cards, reports them through OnChangeHand and marks the new
 * hand. The name gives way to the action hint and to the winner's banner, so OpenActionHint runs
 * the check again. Init comes before all other calls, since they use the parts it finds.
 */
#include "table/view/TableHints.h"

#include "data/texts/ValueToString.h"
#include "engine/basics/Text.h"
#include "engine/view/Label.h"
#include "table/hand/Hand.h"
#include "table/view/PlayerHandUI.h"
#include "table/view/PlayerUI.h"
#include "table/view/TableCommunityCardUI.h"
#include "table/view/TableHandResult.h"
#include "table/view/TableSeats.h"

void TableHints::Init(TablePtr game, const TableSeats& seats, const SceneObject& table)
{
    _game = std::move(game);
    _seats = &seats;
    _actionHintUI = table.FindPart<Label>("action_hint/hint");
    _handHintUI = table.FindPart<Label>("hand_hint/hint");
    _commCardUI = table.FindPart<TableCommunityCardUI>("commcards");
    _tableHandResult = table.FindPart<TableHandResult>("hand_result");
    _actionHintUI->Object().Parent()->SetActive(false);
    HideHandHint();
}

PlayerFrameUI* TableHints::MyFrame() const
{
    const PlayerPtr me = _game->myPlayer();
    return me ? _seats->Frame(me->info().seatNumber) : nullptr;
}

void TableHints::HideHandHint() { _handHintUI->Object().Parent()->SetActive(false); }

void TableHints::ForgetHand()
{
    HideHandHint();
    OnChangeHand("");
    if (_game->tableRoundState() < GameRound::Decision) // from then on the marks are the winners'
        FocusAll(CardUI::FocusType::HandMade, "");
}

void TableHints::FocusAll(CardUI::FocusType focusType, const std::string& cards)
{
    // An empty string gives an empty list; callers pass that for HandMade to take the marks off.
    const auto pieces = SplitDroppingEmpty(cards, " ");
    const std::vector<std::string> focused(pieces.begin(), pieces.end());
    _seats->ForEachFrame([&](PlayerFrameUI& frame) { frame.hand().FocusPocketCards(focusType, focused); });
    _commCardUI->FocusPocketCards(focusType, focused);
}

// From a pair on. What lies face down, or is just turning over, doesn't count yet.
void TableHints::CheckHandMade()
{
    using pelnarpoker_hand::Hand;
    // Clearing comes first because the early returns below rely on it: they leave neither a name
    // nor marks behind.
    HideHandHint();
    FocusAll(CardUI::FocusType::HandMade, "");
    const PlayerPtr me = _game->myPlayer();
    if (!me || me->info().playerState != PlayerState::Play)
        return OnChangeHand("");
    const PlayerFrameUI* const frame = MyFrame();
    std::string cards;
    for (size_t i = 0; i < _game->commCards().size(); ++i) {
        if (!_commCardUI->IsTurning(i))
            cards += _game->commCards()[i] + " ";
    }
    const bool isSeen = !frame || !frame->hand().IsFaceDown();
    if (isSeen)
        cards += me->pocketCards()[0] + " " + me->pocketCards()[1];
    // Listeners get an empty string unless his own cards are dealt and lie open, even when the
    // table's cards are known.
    OnChangeHand(isSeen && !me->pocketCards()[0].empty() ? cards : "");
    if (frame && me->info().playState == PlayerPlayState::Fold)
        frame->hand().FocusPocketCards(CardUI::FocusType::Win, {}); // darkens them
    const Hand hand(cards);
    const auto type = HandType(hand.HandType());
    if (hand.MadeHandCardMask == 0 || type < HandType::Pair)
        return;
    FocusAll(CardUI::FocusType::HandMade, Hand::Parse(hand.MadeHandCardMask));
    _handHintUI->SetText(ValueToString::CombinationToString(type));
    // The text is already set, but its box stays hidden while the action hint or the banner is up.
    _handHintUI->Object().Parent()->SetActive(
        !_actionHintUI->Object().Parent()->IsActive() && !_tableHandResult->IsBannerOpen());
}

Routine TableHints::CheckHandMadeWhenSeen()
{
    const auto isFaceDown = [this] {
        // Looked up again on each pass: if he stands up while the loop waits, there is no frame
        // and his cards no longer hold it up.
        const PlayerFrameUI* const mine = MyFrame();
        return mine && mine->hand().IsFaceDown();
    };
    CheckHandMade();
    while (_commCardUI->IsTurning() || isFaceDown())
        co_await NextFrame();
    if (_game->tableRoundState() < GameRound::Decision) // from then on only what wins stands out
        CheckHandMade();
}

void TableHints::MarkWinningCards(const std::string& cards)
{
    FocusAll(CardUI::FocusType::HandMade, "");
    if (!cards.empty())
        FocusAll(CardUI::FocusType::Win, cards);
}

void TableHints::UpdateActionHint(const std::string& text) { _actionHintUI->SetText(text); }

void TableHints::OpenActionHint(bool isOpen)
{
    // Switched before the check, which reads this state to decide whether the hand's name may
    // show.
    _actionHintUI->Object().Parent()->SetActive(isOpen);
    CheckHandMade();
}
