#pragma once
#include <deque>
#include <limits>
#include <mutex>
#include <optional>

#include "protocol/ResultCode.h"

// What becomes of the next answers, one call for each. All others go out as they should, and at once unless a late one
// is before them. Any thread.
//
//   servers.Game().Pass();
//   servers.Game().Delay(3);     the first answer as usual, the second after three seconds
class AnswerScript {
public:
    void Refuse(ResultCode result) { Add({ .Refusal = result }); }
    void Delay(double seconds) { Add({ .Delay = seconds }); }
    void Cut() { Add({ .IsCut = true }); } // the connection ends instead
    void Silence() { Delay(std::numeric_limits<double>::infinity()); }
    void Pass() { Add({}); }

    struct Step {
        std::optional<ResultCode> Refusal;
        double Delay = 0; // seconds
        bool IsCut = false;
    };
    Step Next();

private:
    void Add(Step step);

    std::mutex _mutex;
    std::deque<Step> _steps;
};
