#pragma once
#include <deque>
#include <map>
#include <optional>

#include "engine/basics/Random.h"
#include "protocol/TableMessages.h"
#include "standin/player/Client.h"
#include "tests/LogLines.h"

struct Move;
class TableUI;

// Plays the whole client as somebody on a train would: taps whatever there is to tap, puts the game away in the middle
// of a hand, and has a network that comes and goes. Moves.cpp lists what he does.
//
// He looks at every frame. A table where nothing has happened for a moment, in view or not, has to show what the server
// holds; after each trouble something has to answer a touch, and soon he has to be where the server says. Whatever
// isn't so is thrown.
class RestlessPlayer {
public:
    RestlessPlayer(std::string folder, uint32_t seed);
    ~RestlessPlayer();

    void Play(int hands, int troubles); // at least
    uint32_t Seed() const { return _seed; }
    int Hands() const { return _hands; }
    int Troubles() const { return _troubles; }
    // The last 50, each with its time.
    std::string Steps() const;
    const std::string& Log(); // all lines of the client's log

    // --- for moves
    Client& Game() { return *_client; }
    StandIn& Servers() { return _client->Servers; }
    Random Chance;
    bool Happens(float probability) { return Chance.Range(0.0f, 1.0f) < probability; }
    void Step(double seconds);
    void Note(const std::string& step);
    void TapAnything();
    bool TapText(const std::string& text); // false when it isn't in sight

private:
    struct WatchedTable {
        std::string State; // as the server tells it
        double Still = 0; // seconds in which he saw nothing happen
        bool IsPlayed = false; // a hand has begun that isn't counted yet
    };

    void Start();
    void Make(const std::vector<Move>& moves); // one of them
    void EndTrouble();
    void WatchTables();
    std::vector<Notify::HoldemTablePlayData> TablesOnServer();
    std::optional<std::string> WhatIsWrongHere(); // none when he is where the server says, and nothing covers it
    static std::vector<SceneObject*> WhatCanBeTapped();

    const std::string _folder;
    const uint32_t _seed; // even ones play on a tablet
    std::optional<Client> _client;
    std::deque<std::string> _steps;
    LogLines _newLines;
    std::string _log;
    int _listener;
    std::mutex _mutex;
    std::string _exception;
    int _hands = 0, _troubles = 0;
    std::map<uint32_t, WatchedTable> _tables; // by their numbers
};
