#pragma once
#include <string>

#include "base/shared/Singleton.h"
#include "engine/core/Callbacks.h"

// A photo that the player has uploaded and that the game server has yet to accept. Until then he keeps his old one.
class MyNewPhoto : public Singleton<MyNewPhoto> {
public:
    void Offer(std::string png, std::string avatarUrl);
    bool IsAwaited() const { return !_png.empty(); }
    void OnAnswer(bool isAccepted);
    Event<bool> onAnswer;

private:
    std::string _png, _avatarUrl; // below the photo server's address
};
