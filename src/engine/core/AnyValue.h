#pragma once
#include <any>
#include <string>
#include <utility>

// Any copyable value, or none. It is taken out by its exact type; another type is an answer, not a crash.
// A literal goes in as a std::string.
class AnyValue {
public:
    AnyValue() = default;
    template <class T>
    requires(!std::is_same_v<std::remove_cvref_t<T>, AnyValue> && !std::is_convertible_v<T, const char*>)
        AnyValue(T&& value)
        : _value(std::forward<T>(value))
    {
    }

    AnyValue(std::nullptr_t) { }
    AnyValue(const char* text)
        : _value(std::string(text))
    {
    }

    explicit operator bool() const { return _value.has_value(); }
    template <class T> bool Is() const { return Get<T>() != nullptr; }
    // None when empty or of another type.
    template <class T> const T* Get() const { return std::any_cast<T>(&_value); }
    template <class T> T GetOr(T otherwise) const { return Is<T>() ? *Get<T>() : std::move(otherwise); }

private:
    std::any _value;
};
