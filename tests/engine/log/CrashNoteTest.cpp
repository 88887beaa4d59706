/*
 * Crashes on purpose in several ways and reads the note that the dying process leaves in a file.
 * The note must name the signal and the version, and hold code addresses that lead back to the
 * function that failed. Each crash happens in a child process, so the test itself lives on to read
 * the file.
 */
#include "engine/log/CrashNote.h"

#include <dlfcn.h>
#include <gtest/gtest.h>

#include "engine/basics/Text.h"
#include "engine/files/Files.h"

extern "C" const char __executable_start; // the linker's

// Not static: calls are looked up by the functions that other files see.
[[gnu::noinline]] void ReadNowhere() { *reinterpret_cast<volatile int*>(16); }
[[gnu::noinline]] void GiveUp() { std::abort(); }
// The volatile array fills the stack quickly, and using it after the call keeps the compiler from
// turning the recursion into a loop.
[[gnu::noinline]] void CallItself()
{
    volatile char room[1024] { 1 };
    if (room[0])
        CallItself();
    room[0] = 0;
}

static bool HasCallIn(void (*function)(), const std::vector<std::string_view>& note)
{
    // Lines with "+0x" hold offsets from the start of the program, so adding its present start
    // gives an address that dladdr can assign to a function.
    for (const std::string_view line : note) {
        Dl_info found;
        if (line.starts_with("+0x") && dladdr(&__executable_start + std::stoul(std::string(line), nullptr, 16), &found)
            && found.dli_saddr == reinterpret_cast<void*>(function))
            return true;
    }
    return false;
}

TEST(CrashNote, HoldsTheSignalAndTheFunctionThatFailed)
{
    const std::string file = testing::TempDir() + "crash-" + std::to_string(getpid());
    // Address 16 reads as 0x10. Where the stack runs out can't be foretold, so the last entry
    // gives only the beginning.
    const std::pair<std::string, void (*)()> crashes[] = {
        { "SIGSEGV at 0x10", &ReadNowhere },
        { "SIGABRT", &GiveUp },
        { "SIGSEGV at 0x", &CallItself },
    };
    for (const auto& [signal, function] : crashes) {
        SCOPED_TRACE(signal);
        const auto crash = [&, function = function] {
            LeaveNoteOfCrash(file, "1.0.7");
            function();
        };
        EXPECT_DEATH(crash(), "");
        const Bytes content = Files::ReadAll(file);
        const auto note = SplitDroppingEmpty(AsText(content), "\n");
        // The lines below index into the note, so a short one must end the test here.
        ASSERT_GT(note.size(), 2u);
        EXPECT_TRUE(note[0].starts_with(signal)) << note[0];
        EXPECT_EQ(note[1], "version 1.0.7");
        EXPECT_TRUE(HasCallIn(function, note)) << AsText(content);
    }
    Files::Delete(file);
}
