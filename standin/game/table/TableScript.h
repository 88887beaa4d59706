#pragma once
#include <array>
#include <atomic>
#include <deque>
#include <mutex>

#include "engine/basics/Random.h"
#include "standin/game/table/Bot.h"

// What comes next at the tables, for tests. Any thread.
//
//   servers.Play().Deal("As Ad  7h 2c  Kh Kd 3s 4c 9c");
//   servers.Play().BotDoes(GameAction::Call);
//   servers.Play().StopThinking();
class TableScript {
public:
    // The next hand's cards: two for each player in the order of the seats, then the board. What the text leaves open
    // is shuffled.
    void Deal(std::string cards);
    // One call for each of the bots' turns.
    void BotDoes(GameAction action, uint64_t chips = 0);
    // Where the slot machine's reels stop next, counted from 0.
    void StopReels(std::array<int, 3> stops);
    // From now on bots act at once and say nothing.
    void StopThinking() { _isThinking = false; }
    // In tournaments, instead of some minutes.
    void RaiseBlindsEvery(double seconds) { _blindTime = seconds; }

    std::vector<std::string> NextDeck(Random& random);
    std::array<int, 3> NextStops(Random& random, int count);
    std::optional<Bot::Move> NextMove();
    bool IsThinking() const { return _isThinking; }
    double BlindTimeOr(double usual) const { return _blindTime > 0 ? double(_blindTime) : usual; }

private:
    std::mutex _mutex;
    std::deque<std::string> _decks;
    std::deque<Bot::Move> _moves;
    std::deque<std::array<int, 3>> _stops;
    std::atomic<bool> _isThinking = true;
    std::atomic<double> _blindTime = 0;
};
