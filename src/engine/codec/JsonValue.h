#pragma once
#include <concepts>
#include <string>
#include <variant>
#include <vector>

#include "engine/basics/Numbers.h"
#include "engine/basics/OrderedMap.h"

// A value of a JSON text. Objects keep their members' order.
//
//   JsonValue record(JsonValue::Object {});
//   record.Set("size", int64_t(12));
//   record.Write()                                  {"size":12}
//   JsonValue::Parse(text)                          none when the text is no JSON
//   value["size"].Number<int64_t>().value_or(0)     a missing member reads as null
class JsonValue {
public:
    using List = std::vector<JsonValue>;
    using Object = OrderedMap<std::string, JsonValue>;

    JsonValue() = default; // null
    JsonValue(std::string text)
        : _value(std::move(text))
    {
    }
    JsonValue(std::string_view text)
        : _value(std::string(text))
    {
    }
    JsonValue(const char* text)
        : _value(std::string(text))
    {
    }
    JsonValue(std::integral auto value)
    {
        if constexpr (std::same_as<decltype(value), bool>)
            _value = value;
        else if constexpr (std::signed_integral<decltype(value)>)
            _value = int64_t(value);
        else
            _value = uint64_t(value);
    }
    JsonValue(double value)
        : _value(value)
    {
    }
    explicit JsonValue(List elements);
    explicit JsonValue(Object members);

    static std::optional<JsonValue> Parse(std::string_view text);
    // Without white space. Broken UTF-8 is replaced.
    std::string Write() const;

    bool IsNull() const { return _value.index() == 0; }
    // None when it is another kind of value.
    const std::string* AsString() const { return std::get_if<std::string>(&_value); }
    const List* AsList() const { return std::get_if<List>(&_value); }
    const Object* AsObject() const { return std::get_if<Object>(&_value); }

    // A string as it stands, null as the empty text, anything else in its JSON spelling.
    std::string Text() const;
    // Also of a string that holds a number.
    template <class T> std::optional<T> Number() const { return ParseNumber<T>(Text()); }

    size_t Count() const; // of elements or members
    const JsonValue& operator[](const std::string& member) const; // null when there is none
    // Sets a member; a value that is no object becomes one.
    void Set(std::string member, JsonValue value);

private:
    void Append(std::string& text) const;

    std::variant<std::monostate, bool, int64_t, uint64_t, double, std::string, List, Object> _value;
};
