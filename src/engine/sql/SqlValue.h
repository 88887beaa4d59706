#pragma once
#include <concepts>
#include <cstdint>
#include <string>
#include <string_view>
#include <variant>

// A value for a "?" in a statement. Texts are only looked at during the call.
class SqlValue {
public:
    SqlValue(std::nullptr_t) { }
    SqlValue(std::integral auto number)
        : _value(int64_t(number)) // an unsigned 64-bit number keeps its bits
    {
    }
    SqlValue(std::floating_point auto number)
        : _value(double(number))
    {
    }
    SqlValue(std::string_view text)
        : _value(text)
    {
    }
    SqlValue(const std::string& text)
        : _value(std::string_view(text))
    {
    }
    SqlValue(const char* text)
        : _value(std::string_view(text))
    {
    }

    const auto& Content() const { return _value; }

private:
    std::variant<std::monostate, int64_t, double, std::string_view> _value;
};
