#pragma once
#include <mutex>
#include <vector>

#include "base/log/LogChannelFactory.h"
#include "base/log/LogWriter.h"

// What the log gets while this lives, without number, time and thread: "[Info] [System] OnAppQuit".
class LogLines {
public:
    LogLines()
    {
        LogWriter::Create(LogChannelType::Custom, LogChannelCustom::Callback([this](LogLevelType, const auto& line) {
            const std::lock_guard lock(_mutex);
            _lines.push_back(line.substr(line.find("][") + 1));
        }));
        Take();
    }
    ~LogLines() { LogWriter::Remove(LogChannelType::Custom); }

    // Those since the last call.
    std::vector<std::string> Take()
    {
        const std::lock_guard lock(_mutex);
        return std::exchange(_lines, {});
    }

private:
    std::mutex _mutex;
    std::vector<std::string> _lines;
};
