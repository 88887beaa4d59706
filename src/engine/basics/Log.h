#pragma once
#include <exception>
#include <functional>
#include <string>
#include <string_view>

// The engine's own log: the console, and whoever listens. Callable from any thread.
enum class LogKind { Message, Warning, Error, Assert, Exception };

class EngineLog {
public:
    // Called at once, on the thread that logs. What a listener logs itself is not given to listeners again.
    using Listener = std::function<void(const std::string& message, const std::string& stack, LogKind kind)>;
    static int AddListener(Listener listener);
    // Once this returns, the listener is not called any more, unless it removes itself.
    static void RemoveListener(int number);

    static void Write(std::string_view message) { Write(LogKind::Message, message); }
    static void Warn(std::string_view message) { Write(LogKind::Warning, message); }
    static void Error(std::string_view message) { Write(LogKind::Error, message); }
    // Reports an exception without throwing it; the entry begins with its type's name.
    static void Report(const std::exception& exception);
    static void Report(std::exception_ptr exception);

    // Tests and tools keep the console quiet.
    static void SetConsole(bool on);

private:
    static void Write(LogKind kind, std::string_view message);
};
