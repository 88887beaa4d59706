/*
 * A log channel with no state of its own to guard between threads.
 */
#pragma once
#include "base/log/ILogChannel.h"

// The engine's console.
class LogChannelConsole : public ILogChannel {
public:
    void Write(LogLevelType level, const std::string& line) override;
};
