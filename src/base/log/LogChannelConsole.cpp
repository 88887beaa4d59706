/*
 * Passes each line to the engine's log, with the level choosing the call.
 */
#include "base/log/LogChannelConsole.h"

#include "engine/basics/Log.h"

void LogChannelConsole::Write(LogLevelType level, const std::string& line)
{
    // Debug, Info and Unknown share the plain call at the end.
    if (level == LogLevelType::Warning)
        EngineLog::Warn(line);
    else if (level == LogLevelType::Error || level == LogLevelType::Fatal)
        EngineLog::Error(line);
    else
        EngineLog::Write(line);
}
