#pragma once
#include <string>

#include "engine/core/Component.h"

// Gives its object the picture that the game data has for a chair, when it starts. An object with a sprite keeps it.
class TableChairExportable : public Component {
public:
    static void Describe(ComponentInfo& info);

    std::string chairCategory, chairID;

private:
    void OnStarted() override;
};
