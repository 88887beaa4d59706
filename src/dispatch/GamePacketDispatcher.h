#pragma once

class NetworkPacketDispatcherHandler;

// Gives each message of the game server to what it concerns: a profile, a table, a pop-up. Whoever takes a message only
// while he is there, as a mini-game, registers for it himself.
struct GamePacketDispatcher {
    static void Init(NetworkPacketDispatcherHandler& dispatcher);
};
