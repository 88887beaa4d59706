/*
 * Keeps one place for each channel type in a state shared by the whole process, and sends
 * numbered, stamped lines to the channels in those places. A write first drops debug lines while
 * they are switched off, then copies the channel pointers under the lock and calls the channels
 * outside it. Create and Remove swap a pointer under the same lock, so a channel just replaced may
 * still get a line from a write that took its copy earlier.
 */
#include "base/log/LogWriter.h"

#include <array>
#include <atomic>
#include <mutex>

#include "base/log/LogChannelFactory.h"
#include "engine/basics/EnumNames.h"
#include "engine/basics/Log.h"
#include "engine/basics/Random.h"
#include "engine/log/ThreadNumber.h"
#include "engine/time/WallClock.h"

namespace {
using Channels = std::array<std::shared_ptr<ILogChannel>, size_t(LogChannelType::Max)>;

struct State {
    std::mutex Lock;
    Channels Open;
    std::atomic<bool> CanLogDebug = false;
    // One count for all channels; after 255 comes 0.
    std::atomic<uint8_t> Number = uint8_t(Random().Range(0, 256));
};

// Never destroyed: socket threads may log until the very end.
State& Shared()
{
    static State& state = *new State;
    return state;
}

// The copied pointers keep the channels alive while they are in use, even if Remove runs
// meanwhile, and a slow channel doesn't hold the lock.
Channels OpenChannels()
{
    const std::lock_guard lock(Shared().Lock);
    return Shared().Open;
}

bool IsLeftOut(LogLevelType level) { return level == LogLevelType::Debug && !Shared().CanLogDebug; }

void Put(LogChannelType type, std::shared_ptr<ILogChannel> channel)
{
    // The old one ends outside the lock.
    const std::lock_guard lock(Shared().Lock);
    // After the swap the parameter holds the old channel, and it outlives the guard. Max is the
    // array's size, not a place, so at() throws for it.
    Shared().Open.at(size_t(type)).swap(channel);
}
} // namespace

void LogWriter::Create(LogChannelType type, const LogChannelData& initData)
{
    Put(type, LogChannelFactory::Create(type, initData));
    // Goes to the new channel only; if the factory gave null, nothing is written.
    WriteInfo(type, "[LogWriter] LogChannel Inited: kuvbase.ILogChannel[]");
}

void LogWriter::Create(LogChannelType type) { Create(type, {}); }

void LogWriter::Remove(LogChannelType type) { Put(type, nullptr); }

void LogWriter::CanLogDebug(bool can) { Shared().CanLogDebug = can; }

void LogWriter::Write(LogLevelType level, LogChannelType channel, std::string_view text)
{
    if (IsLeftOut(level))
        return;
    if (const auto open = OpenChannels().at(size_t(channel)))
        open->Write(level, BuildLog(level, text));
}

void LogWriter::WriteAll(LogLevelType level, std::string_view text)
{
    if (IsLeftOut(level))
        return;
    // Built once, so that all channels show the same number and time for this line.
    const std::string line = BuildLog(level, text);
    for (const auto& open : OpenChannels()) {
        if (open)
            open->Write(level, line);
    }
}

std::string LogWriter::BuildLog(LogLevelType level, std::string_view text)
{
    // The increment is one atomic step, so threads that log at the same time take successive
    // numbers.
    std::string line = std::to_string(Shared().Number++);
    line += " (" + WallClock::Now().Print("HH:mm:ss") + ")[" + std::to_string(ThreadNumber()) + "][";
    line += EnumName(level) + "] ";
    return line += text;
}

void LogWriter::RaiseException(const std::string& text) { EngineLog::Report(std::runtime_error(text)); }

void LogWriter::DeleteLogs(LogChannelType channel, LocalDateTime targetDate)
{
    if (const auto open = OpenChannels().at(size_t(channel)))
        open->DeleteLogs(targetDate);
}

void LogWriter::DeleteLogsAll(LocalDateTime targetDate)
{
    for (const auto& open : OpenChannels()) {
        if (open)
            open->DeleteLogs(targetDate);
    }
}
