#pragma once
#include <compare>
#include <cstdint>
#include <string>
#include <string_view>

// An amount of chips. Its arithmetic never wraps: it stops at zero and at MaxValue, and logs that it did.
class Money {
public:
    // What a label cuts the amount down to; Maximum takes the largest unit that the amount reaches.
    enum class Unit : int32_t { None, Thousand, Million, Billion, Trillion, Quadrillion, Maximum };

    static constexpr uint64_t MaxValue = UINT64_MAX;
    static const Money Zero;

    constexpr Money(uint64_t value = 0)
        : Value(value)
    {
    }

    uint64_t Value;

    Money operator+(Money other) const;
    Money operator-(Money other) const;
    Money operator*(uint64_t factor) const;
    Money operator/(uint64_t divisor) const { return Value / divisor; }
    Money operator%(Money divisor) const { return Value % divisor.Value; }
    friend constexpr auto operator<=>(Money, Money) = default;

    int32_t GetHashCode() const { return static_cast<int32_t>(Value ^ Value >> 32); }

    // "1,234,567" with the separator ","; "1.2M" with Maximum and one decimal, which is cut off, not rounded.
    // Amounts below dropFrom stay plain digits, without a separator.
    std::string ToString(
        std::string_view separator = "", Unit drop = Unit::None, Money dropFrom = 0, int32_t point = 0) const;
    // For narrow places: "1000", "1.2K", "34M".
    std::string ToShortString() const { return ToString(",", Unit::Maximum, 1001, 1); }

private:
    Unit LargestUnit() const;
};

inline constexpr Money Money::Zero = 0;
