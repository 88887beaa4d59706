/*
 * Turns a 52-bit card mask into one comparable number, and that number back into cards. Suits
 * splits the mask into four 13-bit rank sets, ValueOf picks the hand type by table lookups, and
 * ValueOfEqualRanks takes over when ranks repeat. FindCards then reads the ranks out of the
 * finished value and picks matching cards from the mask, so the layout of a value and its decoding
 * must change together.
 */
#include "table/hand/Hand.h"

#include "engine/basics/Random.h"
#include "table/hand/HandCacheTable.h"
#include "table/hand/HandHelper.h"

namespace pelnarpoker_hand {
namespace {
constexpr const auto& kCount = HandCacheTable::rankCountTable;
constexpr const auto& kStraightTop = HandCacheTable::straightTopCardTable;
constexpr const auto& kTopFive = HandCacheTable::topFiveCardsTable;

// The ranks that each suit holds.
struct Suits {
    uint32_t Clubs, Diamonds, Hearts, Spades;

    explicit Suits(uint64_t cardMask)
        : Clubs(cardMask >> HandConst::ClubsOffset & 0x1FFF)
        , Diamonds(cardMask >> HandConst::DiamondsOffset & 0x1FFF)
        , Hearts(cardMask >> HandConst::HeartsOffset & 0x1FFF)
        , Spades(cardMask >> HandConst::SpadesOffset & 0x1FFF)
    {
    }
    int Count() const { return kCount[Clubs] + kCount[Diamonds] + kCount[Hearts] + kCount[Spades]; }
    // At most one suit has five of seven cards.
    uint32_t Flush() const
    {
        for (const uint32_t suit : { Clubs, Diamonds, Hearts, Spades }) {
            if (kCount[suit] >= 5)
                return suit;
        }
        return 0;
    }
};

// Some ranks are held more than once.
uint32_t ValueOfEqualRanks(const Suits& s, uint32_t ranks, int repeated)
{
    const uint32_t odd = s.Clubs ^ s.Diamonds ^ s.Hearts ^ s.Spades; // held once or three times
    const uint32_t pairs = ranks & ~odd; // held twice or four times
    // One repeat can only be a single pair. Its rank goes to bit 16 and three kickers to bits 8 to
    // 0: kings with A, 9 and 5 give 0xD0E95.
    if (repeated == 1)
        return HandConst::HandValuePairBegin + kTopFive[pairs] + (kTopFive[odd] >> 8);

    const uint32_t two = s.Clubs & s.Diamonds, otherTwo = s.Hearts & s.Spades;
    if (const uint32_t four = two & otherTwo)
        return HandConst::HandValueFourOfAKindBegin + kTopFive[four] + (kTopFive[ranks & ~four] >> 16);

    // Three of the four suits include both of one half and at least one of the other. Four of a
    // kind would match too, so it has to be returned before.
    const uint32_t three = (two & (s.Hearts | s.Spades)) | (otherTwo & (s.Clubs | s.Diamonds));
    if (!three) {
        // Seven cards can hold three pairs; the lowest then competes with the single cards for the
        // one kicker. A A K K Q Q J has places 0xEDC00, the queen beats the jack, and the result
        // is 0xED00C. Without a third pair the shift would be negative, hence the test.
        const uint32_t places = kTopFive[pairs];
        const uint32_t thirdPair = places >> 8 & 0xF;
        const uint32_t kickers = odd | (thirdPair ? 1u << (thirdPair - 2) : 0);
        return HandConst::HandValueTwoPairBegin + (places & 0xFF000) + (kTopFive[kickers] >> 16);
    }
    // A second three serves as the pair, and seven cards leave no room for a real pair beside it.
    // 7 7 7 4 4 4 gives 0x74000.
    const uint32_t top = kTopFive[three] & 0xF0000, secondThree = kTopFive[three] & 0xF000;
    if (secondThree || pairs)
        return HandConst::HandValueFullhouseBegin + top + (secondThree ? secondThree : kTopFive[pairs] >> 4 & 0xF000);
    return HandConst::HandValueThreeOfAKindBegin + top + (kTopFive[ranks & ~three] >> 12);
}

uint32_t ValueOf(const Suits& s)
{
    const int count = s.Count();
    if (count > 7)
        return 0;
    const uint32_t ranks = s.Clubs | s.Diamonds | s.Hearts | s.Spades;
    const int repeated = count - kCount[ranks];
    // Five different ranks among at most seven cards leave at most two repeats, while a full house
    // or four of a kind needs three. A flush or straight can therefore be returned at once.
    if (kCount[ranks] >= 5) {
        if (const uint32_t flush = s.Flush()) {
            const uint32_t top = kStraightTop[flush];
            return top ? HandConst::HandValueStraightFlushBegin + top
                       : HandConst::HandValueFlushBegin + kTopFive[flush];
        }
        if (const uint32_t top = kStraightTop[ranks])
            return HandConst::HandValueStraightBegin + top;
    }
    return repeated == 0 ? HandConst::HandValueHighCardBegin + kTopFive[ranks] : ValueOfEqualRanks(s, ranks, repeated);
}

// Cards of the ranks that stand in these places, clubs first: one of each rank, or all of them up to five cards.
uint64_t TakeCards(uint64_t cardMask, uint32_t places, bool allOfRank)
{
    uint64_t taken = 0;
    int count = 0;
    // The places run from the most important rank down, so the limit of five drops the least
    // important cards: of A A K K Q Q, the second queen. An empty place is skipped, since rank 0
    // has no bit of its own.
    for (int shift = 16; shift >= 0; shift -= 4) {
        const uint32_t rank = places >> shift & 0xF;
        int ofRank = 0;
        for (int suit = 0; suit < 4 && rank; ++suit) {
            const uint64_t card = 1ull << (suit * HandConst::AllRanksCount + int(rank) - 2);
            if (!(cardMask & card) || count == 5 || (ofRank == 1 && !allOfRank))
                continue;
            taken |= card;
            ++count;
            ++ofRank;
        }
    }
    return taken;
}

// The places of a straight's ranks; below the deuce comes the ace.
uint32_t StraightPlaces(uint32_t top)
{
    // Top 14 gives 0xEDCBA. Five-high is written out because counting down would end at 1, while
    // the ace's value is 14.
    return top == 5 ? 0x5432E : top << 16 | (top - 1) << 12 | (top - 2) << 8 | (top - 3) << 4 | (top - 4);
}

// TakeCards tries clubs first, so on the whole mask a spade flush could pick up a club of the same
// rank. Cutting the mask down to the flush suit prevents that.
uint64_t OnlyFlush(uint64_t cardMask)
{
    for (int suit = 0; suit < 4; ++suit) {
        const uint64_t cards = cardMask & 0x1FFFull << suit * HandConst::AllRanksCount;
        if (Hand::GetCardCount(cards) >= 5)
            return cards;
    }
    return 0;
}

// The value says which ranks count; here they become cards again.
void FindCards(uint64_t cardMask, uint32_t value, uint64_t& made, uint64_t& best)
{
    // The low 20 bits are the five places; for straights they hold just the top rank, which
    // StraightPlaces expands. More than seven cards arrive here as value 0, which leaves both
    // masks empty.
    const uint32_t places = value & 0xFFFFF;
    switch (Hand::GetHandType(value)) {
    case HandConst::HandType::HighCard:
        made = 0;
        best = TakeCards(cardMask, places, false);
        break;
    case HandConst::HandType::Pair:
    case HandConst::HandType::ThreeOfAKind:
    case HandConst::HandType::FourOfAKind:
        made = TakeCards(cardMask, places & 0xF0000, true);
        best = TakeCards(cardMask, places, true);
        break;
    case HandConst::HandType::TwoPair:
        made = TakeCards(cardMask, places & 0xFF000, true);
        best = TakeCards(cardMask, places, true);
        break;
    case HandConst::HandType::FullHouse:
        made = best = TakeCards(cardMask, places, true);
        break;
    case HandConst::HandType::Straight:
        made = best = TakeCards(cardMask, StraightPlaces(places), false);
        break;
    case HandConst::HandType::Flush:
        made = best = TakeCards(OnlyFlush(cardMask), places, false);
        break;
    case HandConst::HandType::StraightFlush:
    case HandConst::HandType::RoyalStraightFlush:
        made = best = TakeCards(OnlyFlush(cardMask), StraightPlaces(places), false);
        break;
    }
}
} // namespace

Hand::Hand(std::string_view cards)
    : HandValue(0)
    , CardMask(Parse(cards))
{
    // This must wait for the body: HandValue is initialized before CardMask, and the zeros given
    // to the two other masks in the class would overwrite what Evaluate had stored there.
    HandValue = Evaluate(CardMask, MadeHandCardMask, BestHandCardMask);
}

uint32_t Hand::Evaluate(uint64_t cardMask) { return ValueOf(Suits(cardMask)); }

uint32_t Hand::Evaluate(uint64_t cardMask, uint64_t& madeHandCardMask)
{
    uint64_t bestHandCardMask;
    return Evaluate(cardMask, madeHandCardMask, bestHandCardMask);
}

uint32_t Hand::Evaluate(uint64_t cardMask, uint64_t& madeHandCardMask, uint64_t& bestHandCardMask)
{
    const uint32_t value = Evaluate(cardMask);
    FindCards(cardMask, value, madeHandCardMask, bestHandCardMask);
    return value;
}

HandConst::HandType Hand::GetHandType(uint32_t handValue)
{
    // The royal flush shares type byte 8 with the other straight flushes, so the shift alone can't
    // tell it apart.
    if (handValue == HandConst::HandValueRoyalStraightFlush)
        return HandConst::HandType::RoyalStraightFlush;
    return HandConst::HandType(std::min(handValue, HandConst::HandValueStraightFlushBegin) >> HandConst::HandTypeShift);
}

int Hand::GetCardCount(uint64_t cardMask) { return Suits(cardMask).Count(); }

uint64_t Hand::Parse(std::string_view cards, char sep)
{
    static constexpr std::string_view kRanks = "23456789TJQKA23456789tjqka", kSuits = "cdhsCDHS";
    uint64_t mask = 0;
    for (size_t i = 0; i + 1 < cards.size(); ++i) {
        const size_t rank = kRanks.find(cards[i]);
        if (cards[i] == sep || rank == kRanks.npos)
            continue;
        // The character after a rank is used up even when it is no suit. "Ah" has rank 12 and suit
        // 2 and sets bit 38; a repeated card sets the same bit again.
        const size_t suit = kSuits.find(cards[++i]);
        if (suit != kSuits.npos)
            mask |= 1ull << (suit % 4 * HandConst::AllRanksCount + rank % HandConst::AllRanksCount);
    }
    return mask;
}

std::string Hand::Parse(uint64_t cardMask)
{
    std::string text;
    for (int rank = HandConst::AllRanksCount - 1; rank >= 0; --rank) {
        for (int suit = 0; suit < 4; ++suit) {
            if (!(cardMask >> (suit * HandConst::AllRanksCount + rank) & 1))
                continue;
            if (!text.empty())
                text += ' ';
            text += HandHelper::GetRankByShiftCount(rank);
            text += HandHelper::GetSuit(HandConst::SuitType(suit), false);
        }
    }
    return text;
}

uint64_t Hand::GetRandomMask(int cards)
{
    // A card drawn twice leaves the count unchanged and the loop draws again. Above 52 the count
    // could never be reached, so the full deck is returned first.
    if (cards >= 52)
        return HandConst::Cards52Mask;
    Random random;
    uint64_t mask = 0;
    while (GetCardCount(mask) < cards)
        mask |= 1ull << random.Range(0, 52);
    return mask;
}
} // namespace pelnarpoker_hand
