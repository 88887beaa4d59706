#include "engine/log/CrashNote.h"

#include <charconv>
#include <csignal>
#include <cstring>
#include <execinfo.h>
#include <fcntl.h>
#include <iterator>
#include <unistd.h>

extern "C" const char __executable_start, _end; // the linker's

namespace {
struct Fault {
    int Signal;
    const char* Name;
    struct sigaction Before { };
};
Fault s_faults[] { { SIGSEGV, "SIGSEGV" }, { SIGBUS, "SIGBUS" }, { SIGILL, "SIGILL" }, { SIGFPE, "SIGFPE" },
    { SIGABRT, "SIGABRT" } };
char s_path[4096], s_version[32];
alignas(16) char s_stack[1 << 16];

void Write(int file, const char* text)
{
    if (write(file, text, strlen(text)) < 0)
        return; // there is nobody left to tell
}

void Write(int file, const char* before, uintptr_t number)
{
    char text[20] {};
    std::to_chars(text, std::end(text), number, 16);
    Write(file, before);
    Write(file, text);
    Write(file, "\n");
}

bool IsInProgram(const void* place) { return place >= &__executable_start && place < &_end; }

void WriteCalls(int file)
{
    void* calls[48];
    const int count = backtrace(calls, std::size(calls));
    // First come those of this handler, up to the system's that has called it.
    int fault = 0;
    while (fault < count && IsInProgram(calls[fault]))
        ++fault;
    ++fault;
    for (int i = fault; i < count; ++i) {
        // All but the innermost are where a call returns to, which may be the next line.
        const char* const place = static_cast<char*>(calls[i]) - (i > fault);
        if (IsInProgram(place))
            Write(file, "+0x", uintptr_t(place - &__executable_start));
        else
            Write(file, "in a library\n");
    }
}

// Any lock may be taken and the heap may be damaged: what this calls must do without both.
void OnFault(int signal, siginfo_t* info, void*)
{
    const Fault* fault = s_faults;
    while (fault->Signal != signal)
        ++fault;
    const bool isSent = info->si_code <= 0; // by abort, or from outside
    const int file = open(s_path, O_WRONLY | O_CREAT | O_TRUNC | O_CLOEXEC, 0600);
    if (file >= 0) {
        Write(file, fault->Name);
        if (isSent)
            Write(file, "\n");
        else
            Write(file, " at 0x", uintptr_t(info->si_addr));
        Write(file, "version ");
        Write(file, s_version);
        Write(file, "\n");
        WriteCalls(file);
        close(file);
    }
    // Once this returns, the fault happens again. A signal that was only sent doesn't by itself.
    sigaction(signal, &fault->Before, nullptr);
    if (isSent)
        raise(signal);
}
} // namespace

void LeaveNoteOfCrash(const std::string& file, const std::string& version)
{
    file.copy(s_path, std::size(s_path) - 1);
    version.copy(s_version, std::size(s_version) - 1);
    void* call;
    backtrace(&call, 1); // its first call loads a library
    const stack_t stack { .ss_sp = s_stack, .ss_flags = 0, .ss_size = sizeof s_stack };
    sigaltstack(&stack, nullptr);
    struct sigaction action { };
    action.sa_sigaction = &OnFault;
    action.sa_flags = SA_SIGINFO | SA_ONSTACK;
    for (Fault& fault : s_faults)
        sigaction(fault.Signal, &action, &fault.Before);
}
