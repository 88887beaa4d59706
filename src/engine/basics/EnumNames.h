#pragma once
#include <array>
#include <cstdint>
#include <optional>
#include <string>
#include <string_view>
#include <type_traits>
#include <utility>

#include "engine/basics/Text.h"

// Names of an enumeration's members, read from the compiler: include this in .cpp files only.
//
//   EnumName(SceneType::MainMenu)         "MainMenu"; the number when it has no member of that value
//   HasName(SceneType(7))                 false when it has no member of that value
//   ParseEnum<SceneType>("mainmenu")      SceneType::MainMenu; none when unknown
//
// Members from -1 to 62 are found. Where that is too few:
//   template <> inline constexpr EnumSpan kEnumSpan<Command> { 0, 160 };

struct EnumSpan {
    int First, Last;
};
template <class E> inline constexpr EnumSpan kEnumSpan { -1, 62 };

namespace EnumDetail {
template <auto Value> constexpr std::string_view NameOf()
{
    // "... [Value = SceneType::MainMenu]", or "... [Value = (SceneType)7]" without such a member.
    std::string_view text = __PRETTY_FUNCTION__;
    text.remove_suffix(1);
    text.remove_prefix(text.rfind("Value = ") + 8);
    text = text.substr(text.rfind(':') + 1);
    return text.find(')') == text.npos ? text : std::string_view();
}

template <class E, int First, int... I> constexpr auto Names(std::integer_sequence<int, I...>)
{
    return std::array<std::string_view, sizeof...(I)> { NameOf<static_cast<E>(First + I)>()... };
}

template <class E>
inline constexpr auto kNames = Names<E, kEnumSpan<E>.First>(
    std::make_integer_sequence<int, kEnumSpan<E>.Last - kEnumSpan<E>.First + 1>());

template <class E> std::string_view Find(E value)
{
    const int64_t index = static_cast<int64_t>(value) - kEnumSpan<E>.First;
    return index >= 0 && index < int64_t(kNames<E>.size()) ? kNames<E>[size_t(index)] : std::string_view();
}
} // namespace EnumDetail

template <class E> bool HasName(E value) { return !EnumDetail::Find(value).empty(); }

template <class E> std::string EnumName(E value)
{
    return HasName(value) ? std::string(EnumDetail::Find(value)) : std::to_string(static_cast<int64_t>(value));
}

template <class E> std::optional<E> ParseEnum(std::string_view name)
{
    for (size_t i = 0; i < EnumDetail::kNames<E>.size(); ++i) {
        if (!EnumDetail::kNames<E>[i].empty() && EqualIgnoringCase(EnumDetail::kNames<E>[i], name))
            return static_cast<E>(kEnumSpan<E>.First + int(i));
    }
    return std::nullopt;
}
