#include "engine/basics/Log.h"

#include <algorithm>
#include <atomic>
#include <cstdio>
#include <cstdlib>
#include <cxxabi.h>
#include <dlfcn.h>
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

struct Calls {
    void* Places[48]; // the innermost first
    int Count;
};

// One line a call: "poker+0x1a2b App::Step(float)". A function in an unnamed namespace has no name here; with the same
// program, addr2line -Cfpe poker 0x1a2b tells it, and the line.
std::string Print(const Calls& calls, int ownCalls)
{
    std::string stack;
    for (int i = ownCalls; i < calls.Count; ++i) {
        // A call that doesn't return may be the last of its function: what follows it is another one.
        const char* const place = static_cast<char*>(calls.Places[i]) - 1;
        Dl_info found;
        if (!dladdr(place, &found))
            continue;
        char offset[24];
        snprintf(offset, sizeof offset, "+0x%zx ", size_t(place - static_cast<char*>(found.dli_fbase)));
        const std::string_view program = found.dli_fname;
        (stack += program.substr(program.rfind('/') + 1)) += offset;
        (stack += found.dli_sname ? Demangle(found.dli_sname) : "") += '\n';
    }
    return stack;
}

std::string CaptureStack()
{
    Calls calls;
    calls.Count = backtrace(calls.Places, std::size(calls.Places));
    return Print(calls, 2);
}

// This thread's last exception. By the time that somebody catches it, the calls that failed are gone.
thread_local struct {
    const void* Exception;
    Calls From;
} thrown;

std::string StackOfException()
{
    const std::exception_ptr current = std::current_exception();
    const void* const address = *reinterpret_cast<void* const*>(&current); // its only member
    return address && address == thrown.Exception ? Print(thrown.From, 1) : CaptureStack();
}

void WriteToConsole(LogKind kind, std::string_view message)
{
    static constexpr const char* kMarks[] = { "", "warning: ", "error: ", "assert: ", "exception: " };
    std::string line = kMarks[static_cast<int>(kind)];
    (line += message) += '\n';
    fwrite(line.data(), 1, line.size(), stderr);
}
} // namespace

// Takes the place of the C++ library's own, for whatever is thrown in this program and in the library itself.
extern "C" void __cxxabiv1::__cxa_throw(void* exception, std::type_info* type, void (*destroy)(void*))
{
    static const auto next = reinterpret_cast<decltype(&__cxa_throw)>(dlsym(RTLD_NEXT, "__cxa_throw"));
    thrown.Exception = exception;
    thrown.From.Count = backtrace(thrown.From.Places, std::size(thrown.From.Places));
    next(exception, type, destroy);
    __builtin_unreachable();
}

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
    const std::string stack = kind == LogKind::Exception       ? StackOfException()
        : kind == LogKind::Message || kind == LogKind::Warning ? ""
                                                               : CaptureStack();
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
