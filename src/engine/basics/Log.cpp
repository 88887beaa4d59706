#include "engine/basics/Log.h"

#include <algorithm>
#include <atomic>
#include <cstdio>
#include <cstdlib>
#include <cxxabi.h>
#include <execinfo.h>
#include <memory>
#include <mutex>
#include <shared_mutex>
#include <typeinfo>
#include <vector>

namespace {
struct Entry {
    const int Number;
    const EngineLog::Listener Call;
    std::atomic<bool> Removed = false;
    std::shared_mutex Running {}; // shared while the listener is called, so that removing can wait for it
};

struct State {
    std::mutex Lock;
    std::vector<std::shared_ptr<Entry>> Entries;
    int LastNumber = 0;
    std::atomic<bool> Console = true;
};

// Never destroyed: threads and static objects log until the very end.
State& Shared()
{
    static State& state = *new State;
    return state;
}

thread_local bool insideListener = false;

std::string Demangle(const char* name)
{
    const std::unique_ptr<char, decltype(&std::free)> plain(
        abi::__cxa_demangle(name, nullptr, nullptr, nullptr), &std::free);
    return plain ? plain.get() : name;
}

// One line a call: "program(function+0x12) [0x...]", which addr2line understands.
std::string CaptureStack()
{
    constexpr int kOwnCalls = 2;
    void* calls[48];
    const int count = backtrace(calls, std::size(calls));
    const std::unique_ptr<char*, decltype(&std::free)> lines(backtrace_symbols(calls, count), &std::free);
    std::string stack;
    for (int i = kOwnCalls; lines && i < count; ++i)
        (stack += lines.get()[i]) += '\n';
    return stack;
}

void WriteToConsole(LogKind kind, std::string_view message)
{
    static constexpr const char* kMarks[] = { "", "warning: ", "error: ", "assert: ", "exception: " };
    std::string line = kMarks[static_cast<int>(kind)];
    (line += message) += '\n';
    fwrite(line.data(), 1, line.size(), stderr);
}
} // namespace

int EngineLog::AddListener(Listener listener)
{
    State& state = Shared();
    const std::lock_guard guard(state.Lock);
    const int number = ++state.LastNumber;
    state.Entries.push_back(std::shared_ptr<Entry>(new Entry { number, std::move(listener) }));
    return number;
}

void EngineLog::RemoveListener(int number)
{
    State& state = Shared();
    std::shared_ptr<Entry> removed;
    {
        const std::lock_guard guard(state.Lock);
        const auto found = std::find_if(state.Entries.begin(), state.Entries.end(),
            [number](const std::shared_ptr<Entry>& entry) { return entry->Number == number; });
        if (found == state.Entries.end())
            return;
        removed = *found;
        state.Entries.erase(found);
    }
    removed->Removed = true;
    if (!insideListener)
        const std::unique_lock wait(removed->Running);
}

void EngineLog::Report(const std::exception& exception)
{
    Write(LogKind::Exception, Demangle(typeid(exception).name()) + ": " + exception.what());
}

void EngineLog::Report(std::exception_ptr exception)
{
    try {
        if (exception)
            std::rethrow_exception(exception);
    } catch (const std::exception& known) {
        Report(known);
    } catch (...) {
        Write(LogKind::Exception, "an exception of an unknown type");
    }
}

void EngineLog::SetConsole(bool on) { Shared().Console = on; }

void EngineLog::Write(LogKind kind, std::string_view message)
{
    State& state = Shared();
    if (state.Console)
        WriteToConsole(kind, message);
    if (insideListener)
        return;

    std::vector<std::shared_ptr<Entry>> entries;
    {
        const std::lock_guard guard(state.Lock);
        entries = state.Entries;
    }
    if (entries.empty())
        return;

    const std::string text(message);
    const std::string stack = kind == LogKind::Message || kind == LogKind::Warning ? std::string() : CaptureStack();
    insideListener = true;
    for (const std::shared_ptr<Entry>& entry : entries) {
        const std::shared_lock running(entry->Running);
        try {
            if (!entry->Removed)
                entry->Call(text, stack, kind);
        } catch (...) {
            WriteToConsole(LogKind::Exception, "a listener of the log failed");
        }
    }
    insideListener = false;
}
