#pragma once
#include "engine/core/Component.h"

// What a developer's buttons do.
class DebugControlHandler : public Component {
public:
    static void Describe(ComponentInfo& info);

    void OnDebugConsole();
    void OnSendTodayLog();
    void OnPrintLoadedTexture2DList();
};
