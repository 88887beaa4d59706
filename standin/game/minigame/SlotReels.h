#pragma once
#include <array>
#include <cstdint>
#include <vector>

// What the slot machine pays for where its reels stop.
class SlotReels {
public:
    static constexpr int kReels = 3;
    struct Result {
        std::array<uint32_t, kReels> Rows; // of the strip, which counts from 1
        uint32_t PayRow = 0; // from 1 on, 0 without a win
        uint64_t Factor = 0; // times the bet
    };

    // The symbol of each row of the strip; every second row can be stopped at.
    explicit SlotReels(std::vector<uint64_t> strip)
        : _strip(std::move(strip))
    {
    }
    int Stops() const { return int(_strip.size() / 2); }
    // Counts the stops from 0.
    Result Stop(const std::array<int, kReels>& stops) const;

private:
    const std::vector<uint64_t> _strip;
};
