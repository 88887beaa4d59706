/*
 * Times Hand::Evaluate on every set of seven cards out of 52, each given as a mask with one bit
 * per card. The hands are counted by type and compared with the known totals, so a fast but wrong
 * evaluation fails.
 */
#include "table/hand/Hand.h"

#include <benchmark/benchmark.h>

using namespace pelnarpoker_hand;

// Calls with each mask of seven cards that contains these and otherwise cards below this one only.
template <int Left, class F> static void ForEachHand(uint64_t cards, int below, const F& call)
{
    // Each further card is lower than the one before, so a set comes up once and not in every
    // order. Starting at Left - 1 leaves enough lower cards: the first of seven is at least card
    // 6.
    for (int card = Left - 1; card < below; ++card) {
        if constexpr (Left == 1)
            call(cards | 1ull << card);
        else
            ForEachHand<Left - 1>(cards | 1ull << card, card, call);
    }
}

// All 133,784,560 hands of seven cards.
static void EvaluateEverySevenCardHand(benchmark::State& state)
{
    static constexpr int64_t kExpected[10] = { 23294460, 58627800, 31433400, 6461620, 6180020, 4047644, 3473184, 224848,
        37260, 4324 };
    int64_t hands = 0;
    for (auto _ : state) {
        int64_t counts[16] = {};
        int64_t royal = 0;
        ForEachHand<7>(0, 52, [&](uint64_t cards) {
            const uint32_t value = Hand::Evaluate(cards);
            ++counts[value >> HandConst::HandTypeShift];
            royal += value == HandConst::HandValueRoyalStraightFlush;
        });
        // The type bits count royal flushes among the straight flushes, so they are moved to a
        // place of their own: 41,584 become 37,260 and 4,324.
        counts[8] -= royal;
        counts[9] = royal;
        for (int type = 0; type < 10; ++type) {
            hands += counts[type];
            if (counts[type] != kExpected[type])
                state.SkipWithError("the counts of the hands are wrong");
        }
    }
    state.SetItemsProcessed(hands);
}
BENCHMARK(EvaluateEverySevenCardHand)->Unit(benchmark::kMillisecond);
