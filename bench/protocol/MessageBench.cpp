/*
 * Races the project's message codec against protobuf, writing and reading a full table of nine
 * players and a short betting command. Race writes each message once with our codec, has protobuf
 * parse those bytes and write them again, and registers four benchmarks if both agree.
 * Registration happens while static objects are initialised, and the benchmarks run later from
 * their own copies of the data.
 */
#include <Rival.pb.h>
#include <benchmark/benchmark.h>

#include "protocol/TableMessages.h"

// Our codec beside protobuf's generated code: the same members, the same bytes.
namespace {
using Bytes = std::vector<uint8_t>;

Notify::HoldemTablePlayData NinePlayers()
{
    Notify::HoldemTablePlayData data { .TableNumber = 4711, .TableRoundState = 4 };
    data.TablePosition = { .Dealer = 3, .BigBlind = 5, .SmallBlind = 4, .UnderTheGun = 6 };
    data.TableBlindMoney = { .SmallBlindMoney = 500, .BigBlindMoney = 1000 };
    data.TablePotAmountMoney = 123456;
    data.TableCommunityCards = "Ah Kd 7c";
    data.CurrentBettingSeatNumber = 6;
    data.CurrentBettingRemainingMillisec = 9500;
    data.BettingLimitMillisec = 12000;
    data.HighestBetMoney = 4000;
    data.TableBettingRoundState = 2;
    for (int seat = 0; seat < 9; ++seat) {
        // Values vary with the seat: seat 8 has the uid 100063352 and the name Player888. Seat 6,
        // whose turn it is, is the one with pocket cards.
        data.PlayersData.Add({ .PlayerUid = 100000000u + seat * 7919,
            .SeatNumber = seat,
            .AccountName = "Player" + std::to_string(seat * 111),
            .AvatarUrl = "u/" + std::to_string(1000000 + seat) + "/avatar.png",
            .AvatarType = 1,
            .PlayerState = 2,
            .PlayState = 1,
            .StackMoney = 250000u + seat * 33333,
            .BetAction = 6,
            .BetMoney = 4000,
            .PocketCards = seat == 6 ? "As Ad" : "",
            .TableItemIndex = 300u + seat });
    }
    return data;
}

template <class T> Bytes Write(const T& message)
{
    Bytes body;
    WriteMessage(message, body);
    return body;
}

// The rival's message with the same content; both must give the same bytes, or the race means nothing.
template <class Theirs> Theirs Same(const Bytes& body)
{
    Theirs message;
    // Parsing alone would not be enough, since protobuf accepts fields it doesn't know; writing
    // the message again also shows that order and encoding agree.
    if (!message.ParseFromArray(body.data(), int(body.size()))
        || message.SerializeAsString() != std::string(body.begin(), body.end()))
        std::abort();
    return message;
}

template <class T> void WriteOurs(benchmark::State& state, const T& message)
{
    Bytes body;
    for (auto _ : state) {
        // Clearing keeps the vector's memory, so after the first iteration the writing is measured
        // rather than the growing. The string on protobuf's side is reused in the same way.
        body.clear();
        WriteMessage(message, body);
        benchmark::DoNotOptimize(body.data());
    }
    // Every iteration writes the same message, so the size left by the last one stands for all.
    state.SetBytesProcessed(int64_t(state.iterations() * body.size()));
}

template <class Theirs> void WriteTheirs(benchmark::State& state, const Theirs& message)
{
    std::string body;
    for (auto _ : state) {
        message.SerializeToString(&body);
        benchmark::DoNotOptimize(body.data());
    }
    state.SetBytesProcessed(int64_t(state.iterations() * body.size()));
}

template <class T> void ReadOurs(benchmark::State& state, const Bytes& body)
{
    for (auto _ : state) {
        // A new message for each iteration, so building and destroying it are counted, as they are
        // for protobuf.
        T message = ReadMessage<T>(body);
        benchmark::DoNotOptimize(message);
    }
}

template <class Theirs> void ReadTheirs(benchmark::State& state, const Bytes& body)
{
    for (auto _ : state) {
        Theirs message;
        // The result needs no test, as Same has already parsed these very bytes.
        message.ParseFromArray(body.data(), int(body.size()));
        benchmark::DoNotOptimize(message);
    }
}

template <class Ours, class Theirs> void Race(const std::string& name, const Ours& message)
{
    const Bytes body = Write(message);
    const Theirs same = Same<Theirs>(body);
    const auto add = [&](const char* work, auto run) { benchmark::RegisterBenchmark((name + work).c_str(), run); };
    // The lambdas capture by value because they run long after Race has returned; a reference to
    // message, same or body would dangle.
    add("/write", [message](benchmark::State& state) { WriteOurs(state, message); });
    add("/write/protobuf", [same](benchmark::State& state) { WriteTheirs(state, same); });
    add("/read", [body](benchmark::State& state) { ReadOurs<Ours>(state, body); });
    add("/read/protobuf", [body](benchmark::State& state) { ReadTheirs<Theirs>(state, body); });
}

// The initialiser exists for its effect: it registers the benchmarks before main starts, so a
// mismatch in Same also aborts before main.
const bool kRegistered = [] {
    Race<Notify::HoldemTablePlayData, Rival::HoldemTablePlayData>("TablePlayData", NinePlayers());
    Race<Request::CommandBetting, Rival::CommandBetting>(
        "CommandBetting", { .TableNumber = 4711, .BetAction = 6, .BetMoney = 1500 });
    return true;
}();
} // namespace
