#pragma once
#include <string>

#include "base/shared/ThreadEvent.h"

namespace Kuv::Common {
enum class LogLevel { DEBUG, INFO, WARNING, ERROR, FATAL, ACTION };

// The log of the transport's library. It writes nothing itself: whoever subscribes does, on the thread that logs.
class L {
public:
    static L& O();

    ThreadEvent<LogLevel, std::string> OnLog;

    void G(LogLevel level, const std::string& message) { OnLog.Raise(level, message); }

private:
    L() = default;
};
} // namespace Kuv::Common
