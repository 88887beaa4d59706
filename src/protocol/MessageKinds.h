#pragma once
#include <type_traits>

#include "engine/basics/EnumNames.h"
#include "protocol/Message.h"

// What writer, reader and printer have in common. For the families' .cpp files only.

#define ALWAYS_INLINE __attribute__((always_inline)) // so that each member's number becomes a constant of its code

enum WireType : uint32_t {
    kVarintType = 0,
    kFixed64 = 1,
    kLengthDelimited = 2,
    kGroup = 3,
    kGroupEnd = 4,
    kFixed32 = 5
};

template <class T> inline constexpr bool kIsScalar = std::is_arithmetic_v<T> || std::is_enum_v<T>;

template <class T> inline constexpr bool kIsList = false;
template <class T> inline constexpr bool kIsList<Struct::List<T>> = true;

template <class T> inline constexpr bool kIsOptional = false;
template <class T> inline constexpr bool kIsOptional<std::optional<T>> = true;
template <> inline constexpr bool kIsOptional<Struct::Secret> = true;

template <class T> inline constexpr bool kIsEntry = false;
template <class V> inline constexpr bool kIsEntry<Struct::Entry<V>> = true;

// Messages without members don't need to say so.
template <class M, class F> [[gnu::flatten]] ALWAYS_INLINE void VisitFields(M& message, F&& field)
{
    if constexpr (!std::is_empty_v<M>)
        M::Fields(message, field);
}

// Members with an enumeration for their type take its values only; the others that carry one are plain numbers.
template <class E> void CheckValue(E value)
{
    const auto index = static_cast<int64_t>(value) - kEnumSpan<E>.First;
    const auto& names = EnumDetail::kNames<E>;
    if (index < 0 || index >= int64_t(names.size()) || names[index].empty())
        throw MessageError(MessageError::Kind::UnknownValue, "a value that the enumeration doesn't have");
}
