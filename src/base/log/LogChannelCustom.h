#pragma once
#include <functional>

#include "base/log/ILogChannel.h"

// A caller's function, which must accept calls from several threads at once.
class LogChannelCustom : public ILogChannel {
public:
    using Callback = std::function<void(LogLevelType level, const std::string& line)>;

    explicit LogChannelCustom(Callback logCallback)
        : _logCallback(std::move(logCallback))
    {
    }
    void Write(LogLevelType level, const std::string& line) override { _logCallback(level, line); }

private:
    const Callback _logCallback;
};
