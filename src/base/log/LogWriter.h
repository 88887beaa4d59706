#pragma once
#include <fmt/core.h>
#include <string_view>

#include "base/log/ILogChannel.h"

struct LogChannelData;

// The client's log: numbers and stamps each line and hands it to the open channels. Callable from any thread.
//
//   LogWriter::WriteInfoAll("[System] OnAppQuit");      37 (14:03:59)[1][Info] [System] OnAppQuit
class LogWriter {
public:
    // Opens a channel in the place of the one of its type, or leaves that place empty when it cannot be made.
    static void Create(LogChannelType type, const LogChannelData& initData);
    static void Create(LogChannelType type);
    // Closes one: whoever gave a callback takes it back before it ends.
    static void Remove(LogChannelType type);
    // Off at first.
    static void CanLogDebug(bool can);

    // A text with places for the values after it: "[Game] table {} is gone". Checked as it compiles.
    template <class... Values> using Format = fmt::format_string<const Values&...>;

    // To every open channel.
    static void WriteDebugAll(std::string_view text) { WriteAll(LogLevelType::Debug, text); }
    template <class First, class... More>
    static void WriteDebugAll(Format<First, More...> format, const First& first, const More&... more)
    {
        WriteAll(LogLevelType::Debug, fmt::format(format, first, more...));
    }
    static void WriteInfoAll(std::string_view text) { WriteAll(LogLevelType::Info, text); }
    template <class First, class... More>
    static void WriteInfoAll(Format<First, More...> format, const First& first, const More&... more)
    {
        WriteAll(LogLevelType::Info, fmt::format(format, first, more...));
    }
    static void WriteWarningAll(std::string_view text) { WriteAll(LogLevelType::Warning, text); }
    template <class First, class... More>
    static void WriteWarningAll(Format<First, More...> format, const First& first, const More&... more)
    {
        WriteAll(LogLevelType::Warning, fmt::format(format, first, more...));
    }
    static void WriteErrorAll(std::string_view text) { WriteAll(LogLevelType::Error, text); }
    template <class First, class... More>
    static void WriteErrorAll(Format<First, More...> format, const First& first, const More&... more)
    {
        WriteAll(LogLevelType::Error, fmt::format(format, first, more...));
    }
    static void WriteFatalAll(std::string_view text) { WriteAll(LogLevelType::Fatal, text); }
    template <class First, class... More>
    static void WriteFatalAll(Format<First, More...> format, const First& first, const More&... more)
    {
        WriteAll(LogLevelType::Fatal, fmt::format(format, first, more...));
    }
    static void WriteUnknownAll(std::string_view text) { WriteAll(LogLevelType::Unknown, text); }
    template <class First, class... More>
    static void WriteUnknownAll(Format<First, More...> format, const First& first, const More&... more)
    {
        WriteAll(LogLevelType::Unknown, fmt::format(format, first, more...));
    }

    // To one channel, if it is open.
    static void WriteDebug(LogChannelType channel, std::string_view text) { Write(LogLevelType::Debug, channel, text); }
    static void WriteInfo(LogChannelType channel, std::string_view text) { Write(LogLevelType::Info, channel, text); }
    static void WriteWarning(LogChannelType channel, std::string_view text)
    {
        Write(LogLevelType::Warning, channel, text);
    }
    static void WriteError(LogChannelType channel, std::string_view text) { Write(LogLevelType::Error, channel, text); }
    static void WriteFatal(LogChannelType channel, std::string_view text) { Write(LogLevelType::Fatal, channel, text); }
    static void WriteUnknown(LogChannelType channel, std::string_view text)
    {
        Write(LogLevelType::Unknown, channel, text);
    }

    // Reports an exception of this text to the engine's log, where it counts as a crash. Nothing is thrown.
    static void RaiseException(const std::string& text);

    // Files of days before this one.
    static void DeleteLogs(LogChannelType channel, LocalDateTime targetDate);
    static void DeleteLogsAll(LocalDateTime targetDate);

private:
    static void Write(LogLevelType level, LogChannelType channel, std::string_view text);
    static void WriteAll(LogLevelType level, std::string_view text);
    static std::string BuildLog(LogLevelType level, std::string_view text);
};
