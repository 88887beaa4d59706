#pragma once
#include <chrono>
#include <functional>
#include <optional>
#include <string>
#include <vector>

// What a WebServer answers, well or badly.
//
//   { .Body = "ok" }
//   { .Status = 404 }
//   { .Status = 302, .Headers = { { "Location", "/elsewhere" } } }
//   { .Body = picture, .CutAfter = 100 }                               the connection ends in the middle
//   { .Body = bundle, .PieceSize = 4096, .PieceDelay = 50ms }          a slow line
struct WebAnswer {
    int Status = 200;
    std::vector<std::pair<std::string, std::string>> Headers;
    std::string Body;

    std::chrono::milliseconds Delay {}; // before the answer begins
    std::function<bool()> IsHeld; // it doesn't begin either as long as this is true
    size_t PieceSize = SIZE_MAX; // the body comes in pieces of this size…
    std::chrono::milliseconds PieceDelay {}; // …with a pause after each
    std::optional<size_t> CutAfter; // bytes of the body, though all are announced; nothing at all when Status is 0
};
