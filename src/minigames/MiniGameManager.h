#pragma once
#include <string_view>

#include "base/shared/SingletonComponent.h"

enum class MinigameType { JacksOrBetter };

struct MinigameType_CONVERTER {
    // An unknown name gives the last type.
    static MinigameType toType(std::string_view, bool) { return MinigameType::JacksOrBetter; }
    static const char* toType(MinigameType) { return "JacksOrBetter"; }
};

// Opens a mini-game, which has a scene of its own.
class MiniGameManager : public SingletonComponent<MiniGameManager> {
public:
    void OpenMinigame(MinigameType type) { StartRoutine(_OpenMinigame(type)); }

private:
    Routine _OpenMinigame(MinigameType type);
};
