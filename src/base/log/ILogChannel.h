#pragma once
#include <string>

#include "engine/time/DateTime.h"

enum class LogLevelType { Debug, Info, Warning, Error, Fatal, Unknown };
enum class LogChannelType { Console, RollingFile, Custom, Max };

// One place where the log's lines go. Write is called from several threads at once.
class ILogChannel {
public:
    virtual ~ILogChannel() = default;

    virtual void Write(LogLevelType level, const std::string& line) = 0;
    // What was logged on days before this one.
    virtual void DeleteLogs(LocalDateTime) { }
    virtual void DeleteAllLogs() { }
};
