/*
 * Gathers the network log's lines while an instance lives and hands them over through Take(),
 * which also empties the list. Lines can come from other threads, so a lock guards them.
 */
#pragma once
#include <mutex>
#include <vector>

#include "engine/basics/EnumNames.h"
#include "net/NetLog.h"

// What the transport logs from a level on while this lives: "ERROR ◈Session(2:7) ●Full  ※MemoryStreamEx buffer".
class NetLines {
public:
    explicit NetLines(Kuv::Net::LogLevel least = Kuv::Net::LogLevel::WARNING)
        : _handler(Kuv::Net::L::O().OnLog.Add([state = _state, least](Kuv::Net::LogLevel level, const auto& text) {
            const std::lock_guard lock(state->Lock);
            if (level >= least)
                state->Lines.push_back(EnumName(level) + " " + text);
        }))
    {
    }
    ~NetLines() { Kuv::Net::L::O().OnLog.Remove(_handler); }

    std::vector<std::string> Take()
    {
        const std::lock_guard lock(_state->Lock);
        return std::exchange(_state->Lines, {});
    }

private:
    struct State {
        std::mutex Lock;
        std::vector<std::string> Lines;
    };
    // Declared before _handler, whose initialiser copies it. The callback shares the ownership, so
    // lock and list live as long as it does.
    const std::shared_ptr<State> _state = std::make_shared<State>();
    const int _handler;
};
