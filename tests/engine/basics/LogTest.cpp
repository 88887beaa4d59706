/*
 * Checks what the log's listeners are told: the message, its kind and the stack, once for each
 * entry. Further tests make sure that an exception's stack names the function that threw it, and
 * that removing a listener is final even while another thread writes.
 */
#include "engine/basics/Log.h"

#include <atomic>
#include <gmock/gmock.h>
#include <thread>

class LogTest : public testing::Test {
protected:
    // The console is shared by the whole process, so it is switched off only for the length of a
    // test.
    LogTest() { EngineLog::SetConsole(false); }
    ~LogTest() override { EngineLog::SetConsole(true); }
};

TEST_F(LogTest, ListenersHearEachEntryOnce)
{
    std::vector<std::pair<LogKind, std::string>> heard;
    const int number = EngineLog::AddListener([&](const std::string& message, const std::string& stack, LogKind kind) {
        heard.emplace_back(kind, message);
        // Only the warning comes without a stack; both exceptions bring one.
        EXPECT_EQ(stack.empty(), kind == LogKind::Warning);
        // What a listener logs is not handed back to it. Otherwise it would call itself without
        // end, and the expected list below would not match.
        EngineLog::Error("said by a listener");
    });
    EngineLog::Warn("careful");
    EngineLog::Report(std::runtime_error("no such table"));
    EngineLog::Report(std::make_exception_ptr(7));
    EngineLog::RemoveListener(number);
    EngineLog::Error("after");

    const std::vector<std::pair<LogKind, std::string>> expected = {
        { LogKind::Warning, "careful" },
        { LogKind::Exception, "std::runtime_error: no such table" },
        { LogKind::Exception, "an exception of an unknown type" },
    };
    EXPECT_EQ(heard, expected);
}

// Not static: the stack names only what other files see.
[[gnu::noinline]] void ThrowByItself() { throw std::runtime_error("by itself"); }
// For an empty text at(1) throws inside the standard library, so the throwing frame is not this
// function's own.
[[gnu::noinline]] char ThrowInTheLibrary(const std::string& text) { return text.at(1); }

TEST_F(LogTest, AnExceptionNamesTheFunctionThatThrewIt)
{
    const std::pair<const char*, void (*)()> faults[] = {
        { "ThrowByItself()", &ThrowByItself },
        { "ThrowInTheLibrary(", [] { ThrowInTheLibrary(""); } },
    };
    std::string heard;
    const int number = EngineLog::AddListener([&](const auto&, const std::string& stack, LogKind) { heard = stack; });
    for (const auto& [name, fail] : faults) {
        std::exception_ptr kept;
        try {
            fail();
        } catch (...) {
            kept = std::current_exception();
            EngineLog::Report(kept);
        }
        EXPECT_THAT(heard, testing::HasSubstr(name));
        // Cleared so that the second report can't pass on the stack of the first. It is made
        // outside the catch block and must still find the place of the throw.
        heard.clear();
        EngineLog::Report(kept); // as a routine does that another one awaits
        EXPECT_THAT(heard, testing::HasSubstr(name));
    }
    EngineLog::RemoveListener(number);
}

TEST_F(LogTest, ARemovedListenerIsNotCalledAnyMore)
{
    std::atomic<bool> stop = false;
    std::thread writer([&] {
        while (!stop)
            EngineLog::Write("busy");
    });
    for (int i = 0; i < 200; ++i) {
        auto calls = std::make_unique<std::atomic<int>>(0); // freed at once after the removal
        const int number = EngineLog::AddListener([&](auto&&...) { ++*calls; });
        // Every twentieth round waits until the listener was really called, so that removal also
        // meets a busy log.
        while (i % 20 == 0 && *calls == 0)
            std::this_thread::yield();
        // Must not return while a call is still running: the counter that the listener uses is
        // freed at the end of this round.
        EngineLog::RemoveListener(number);
    }
    stop = true;
    writer.join();
}
