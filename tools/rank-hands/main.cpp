// Ranks the 169 kinds of starting hands by their share of the pots against 1, 4 and 8 opponents who never fold, and
// writes content/tables/game_pocketranktable.csv. Takes some minutes.
//
//   rank-hands content/tables/game_pocketranktable.csv
#include <algorithm>
#include <array>
#include <atomic>
#include <cstdio>
#include <fstream>
#include <random>
#include <thread>

#include "table/hand/Hand.h"
#include "table/hand/HandHelper.h"

using namespace pelnarpoker_hand;

// The order matters: the three places of Shares and of rankings, the summary and the columns opp1,
// opp4 and opp8 written at the end all follow it.
static constexpr int kOpponents[] = { 1, 4, 8 };
static constexpr int kDeals = 4'000'000; // for each kind and number of opponents: an error of about 0.02 %

namespace {
struct Kind {
    std::string Name;
    int First, Second; // cards, by their bits
    std::array<double, std::size(kOpponents)> Shares {};
};

// Gives 13 pairs, 78 suited and 78 unsuited kinds, 169 in all, each with the higher rank first.
// One pair of real cards stands for each kind.
std::vector<Kind> AllKinds()
{
    std::vector<Kind> kinds;
    for (int high = 12; high >= 0; --high) {
        for (int low = high; low >= 0; --low) {
            const std::string name { HandHelper::GetRankByShiftCount(high), HandHelper::GetRankByShiftCount(low) };
            // The low rank in a second suit. It makes the unsuited hand, and for a pair it keeps
            // the two cards from being the same one.
            const int other = HandConst::DiamondsOffset + low;
            if (high != low)
                kinds.push_back({ name + "s", high, low });
            kinds.push_back({ high == low ? name : name + "o", high, other });
        }
    }
    return kinds;
}

// The share of the pot that the cards win on average, ties divided.
double Play(const Kind& kind, int opponents, uint64_t seed)
{
    std::mt19937_64 random(seed);
    std::array<uint8_t, 50> deck {};
    for (int card = 0, place = 0; card < 52; ++card) {
        if (card != kind.First && card != kind.Second)
            deck[size_t(place++)] = uint8_t(card);
    }
    // One step of a shuffle: swaps a random card from place or beyond into place, and gives its
    // bit. The upper half of the random number is scaled to the cards left: at place 0, 2^31 * 50
    // >> 32 is 25. Places must be drawn in rising order within a deal, but the deck needs no reset
    // between deals, as any order of it is as good a start.
    const auto draw = [&](uint32_t place) {
        const uint32_t from = place + uint32_t((random() >> 32) * (deck.size() - place) >> 32);
        std::swap(deck[place], deck[from]);
        return 1ull << deck[place];
    };
    double won = 0;
    for (int deal = 0; deal < kDeals; ++deal) {
        uint64_t board = 0;
        uint32_t place = 0;
        while (place < 5)
            board |= draw(place++);
        const uint32_t own = Hand::Evaluate(board | 1ull << kind.First | 1ull << kind.Second);
        int winners = 1;
        // Stops at the first better hand, since the pot is then lost. Two opponents with an equal
        // value make winners 3, which is a share of 1/3.
        for (int i = 0; i < opponents && winners; ++i) {
            const uint64_t first = draw(place++), second = draw(place++);
            const uint32_t value = Hand::Evaluate(board | first | second);
            winners = value > own ? 0 : winners + (value == own);
        }
        won += winners ? 1.0 / winners : 0;
    }
    return won / kDeals;
}
} // namespace

int main(int count, char** arguments)
{
    if (count != 2) {
        fputs("rank-hands FILE\n", stderr);
        return 2;
    }
    std::vector<Kind> kinds = AllKinds();
    // Hands each index to one thread only, so the threads write to different kinds and need no
    // lock.
    std::atomic<size_t> next = 0;
    std::vector<std::thread> threads(std::max(1u, std::thread::hardware_concurrency()));
    for (std::thread& thread : threads) {
        thread = std::thread([&] {
            for (size_t i = next++; i < kinds.size(); i = next++) {
                // The seed depends on the kind and the column, not on the thread, so results
                // repeat whatever the number of threads.
                for (size_t n = 0; n < std::size(kOpponents); ++n)
                    kinds[i].Shares[n] = Play(kinds[i], kOpponents[n], i * 10 + n + 1);
            }
        });
    }
    for (std::thread& thread : threads)
        thread.join();

    std::array<std::vector<std::string>, std::size(kOpponents)> rankings;
    for (size_t n = 0; n < rankings.size(); ++n) {
        // Each pass reorders the kinds themselves, shares included, so the names are copied out
        // before the next one.
        std::sort(kinds.begin(), kinds.end(), [n](const Kind& a, const Kind& b) { return a.Shares[n] > b.Shares[n]; });
        for (const Kind& kind : kinds)
            rankings[n].push_back(kind.Name);
        printf("%d opponents: %s %.4f, %s %.4f … %s %.4f\n", kOpponents[n], kinds[0].Name.c_str(), kinds[0].Shares[n],
            kinds[1].Name.c_str(), kinds[1].Shares[n], kinds.back().Name.c_str(), kinds.back().Shares[n]);
    }
    std::ofstream file(arguments[1]);
    file << "rank:int,opp1:text,opp4:text,opp8:text\n";
    for (size_t i = 0; i < kinds.size(); ++i)
        file << i + 1 << ',' << rankings[0][i] << ',' << rankings[1][i] << ',' << rankings[2][i] << '\n';
    return file ? 0 : 1;
}
