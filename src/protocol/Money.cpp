/*
 * Keeps chip arithmetic inside the uint64_t range and turns amounts into labels. An operator whose
 * result would not fit logs through OutOfRange and returns the limit instead. ToString settles the
 * separator and the unit first, then works on the decimal digits as text, so nothing is rounded.
 */
#include "protocol/Money.h"

#include <algorithm>

#include "base/log/L.h"

namespace {
Money OutOfRange(char operation, uint64_t result, uint64_t left, uint64_t right)
{
    Kuv::Common::L::O().G(Kuv::Common::LogLevel::ERROR,
        std::string("Out of range given operation. Op:") + operation + " RetValue:" + std::to_string(result) + " Max:"
            + std::to_string(Money::MaxValue) + " lhs:" + std::to_string(left) + " rhs:" + std::to_string(right));
    return result;
}

// Only the first character counts, and a longer text counts only if it begins like a usual separator.
std::string_view OneCharacter(std::string_view separator)
{
    if (separator.size() > 1 && separator[0] != ',' && separator[0] != ' ')
        return {};
    return separator.substr(0, 1);
}

std::string Group(std::string digits, std::string_view separator)
{
    if (!separator.empty()) {
        // Working from the right leaves the places still to come unmoved: 1234567 gets its
        // separator at 4, then at 1.
        for (int place = int(digits.size()) - 3; place > 0; place -= 3)
            digits.insert(place, separator);
    }
    return digits;
}

bool IsZero(std::string_view digits) { return digits.find_first_not_of('0') == std::string_view::npos; }
} // namespace

Money Money::operator+(Money other) const
{
    const uint64_t sum = Value + other.Value;
    // Unsigned addition wraps on overflow, and only then is the sum smaller than Value.
    return sum >= Value ? Money(sum) : OutOfRange('+', MaxValue, Value, other.Value);
}

Money Money::operator-(Money other) const
{
    return Value >= other.Value ? Money(Value - other.Value) : OutOfRange('-', 0, Value, other.Value);
}

Money Money::operator*(uint64_t factor) const
{
    const uint64_t product = Value * factor;
    // Dividing back exposes a wrapped product, and testing Value for 0 first keeps the division
    // legal.
    return Value == 0 || product / Value == factor ? Money(product) : OutOfRange('*', MaxValue, Value, factor);
}

Money::Unit Money::LargestUnit() const
{
    int unit = 0;
    // Stops at Quadrillion, so larger amounts keep more digits: MaxValue is cut down to 18446Q.
    for (uint64_t rest = Value / 1000; rest > 0 && unit < int(Unit::Quadrillion); rest /= 1000)
        ++unit;
    return Unit(unit);
}

std::string Money::ToString(std::string_view separator, Unit drop, Money dropFrom, int32_t point) const
{
    separator = OneCharacter(separator);
    if (drop == Unit::Maximum)
        drop = LargestUnit();
    const std::string digits = std::to_string(Value);
    if ((drop == Unit::None && separator.empty()) || *this < dropFrom)
        return digits;

    const size_t cut = 3 * size_t(drop);
    const size_t whole = digits.size() > cut ? digits.size() - cut : 0;
    std::string text = whole > 0 ? Group(digits.substr(0, whole), separator) : "0";
    if (point > 0) {
        // Zeros in front restore the places a short amount lacks: 50 in thousands becomes 050, so
        // two decimals give 0.05K.
        const std::string fraction = (std::string(cut - (digits.size() - whole), '0') + digits.substr(whole))
                                         .substr(0, std::min<size_t>(point, cut));
        if (!IsZero(fraction))
            text += "." + fraction;
    }
    if (drop != Unit::None)
        text += " KMBTQ"[int(drop)];
    return text;
}
