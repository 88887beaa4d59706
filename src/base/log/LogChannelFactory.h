#pragma once
#include <variant>

#include "base/log/LogChannelCustom.h"
#include "base/log/LogChannelRollingFile.h"

// What a channel is made from; the console needs nothing.
struct LogChannelData : std::variant<std::monostate, LogChannelRollingFile::Data, LogChannelCustom::Callback> {
    using variant::variant;
};

class LogChannelFactory {
public:
    // None for Max, and for a file that cannot be set up, which the console is told. Data of another channel throws.
    static std::shared_ptr<ILogChannel> Create(LogChannelType channelType, const LogChannelData& data);
};
