/*
 * Turns a message into one line of text, held in a single string that each step appends to.
 * Message writes the braces and walks the members; Member drops zeros and what is unset, and Value
 * picks the form by type, going back to Message for a nested record. Text moves the string out, so
 * it is the last call on a printer.
 */
#pragma once
#include "engine/basics/Numbers.h"
#include "protocol/MessageKinds.h"

// Prints the members that hold something, and masks secrets.
class MessagePrinter {
public:
    template <class M> void Message(const M& message)
    {
        _text += '{';
        VisitFields(message, [this](uint32_t, const char* name, const auto& member) { this->Member(name, member); });
        _text += '}';
    }
    std::string Text() && { return std::move(_text); }

private:
    template <class T> void Member(const char* name, const T& member)
    {
        if constexpr (kIsScalar<T>) {
            if (member == T())
                return;
        } else if constexpr (kIsOptional<T> || kIsList<T>) {
            if (!member)
                return;
        }
        Separate();
        _text += name;
        _text += ": ";
        Value(member);
    }

    template <class T> void Value(const T& value)
    {
        // Secret has to be tested first: it counts as an optional too, and that branch would print
        // what it holds.
        if constexpr (std::is_same_v<T, Struct::Secret>) {
            _text += "***";
        } else if constexpr (std::is_same_v<T, bool>) {
            _text += value ? "true" : "false";
        } else if constexpr (std::is_same_v<T, float>) {
            _text += PrintNumber(value);
        } else if constexpr (std::is_enum_v<T>) {
            _text += EnumName(value);
        } else if constexpr (kIsScalar<T>) {
            _text += std::to_string(value);
        } else if constexpr (std::is_same_v<T, std::string>) {
            _text += '"';
            // Without the cast, bytes from 0x80 on would be negative where char is signed, and
            // letters outside ASCII would turn into spaces.
            for (const char letter : value)
                _text += static_cast<uint8_t>(letter) < ' ' ? ' ' : letter; // players write some: a log line stays one
            _text += '"';
        } else if constexpr (kIsList<T>) {
            _text += '[';
            for (const auto& element : value) {
                Separate();
                Value(element);
            }
            _text += ']';
        } else if constexpr (kIsOptional<T>) {
            // Unset values get here only from entries or list elements, since Member has already
            // dropped the others.
            value ? Value(*value) : void(_text += "none");
        } else if constexpr (kIsEntry<T>) {
            Value(value.Key);
            _text += ": ";
            Value(value.Value);
        } else {
            Message(value);
        }
    }

    // Looks at the last character to tell a first item from a later one, which needs Message to
    // have written its brace.
    void Separate()
    {
        if (_text.back() != '{' && _text.back() != '[')
            _text += ", ";
    }

    std::string _text;
};
