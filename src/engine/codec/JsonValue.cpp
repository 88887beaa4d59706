#include "engine/codec/JsonValue.h"

#include <charconv>
#include <cmath>
#include <nlohmann/json.hpp>

#include "engine/basics/Text.h"

namespace {
// Receives the parser's events.
class Builder : public nlohmann::json_sax<nlohmann::json> {
public:
    JsonValue Root;

    bool null() override { return Put({}); }
    bool boolean(bool value) override { return Put(value); }
    bool number_integer(int64_t value) override { return Put(value); }
    bool number_unsigned(uint64_t value) override { return Put(value); }
    bool number_float(double value, const std::string&) override { return Put(value); }
    bool string(std::string& value) override { return Put(std::move(value)); }
    bool binary(nlohmann::json::binary_t&) override { return false; }

    bool start_object(size_t) override { return Open(JsonValue::Object()); }
    bool key(std::string& name) override
    {
        _open.back().Name = std::move(name);
        return true;
    }
    bool end_object() override { return Close(); }
    bool start_array(size_t) override { return Open(JsonValue::List()); }
    bool end_array() override { return Close(); }
    bool parse_error(size_t, const std::string&, const nlohmann::json::exception&) override { return false; }

private:
    // Values are written and destroyed recursively: a hostile text must not use up the stack.
    static constexpr size_t kDeepest = 200;

    struct Container {
        std::variant<JsonValue::List, JsonValue::Object> Content;
        std::string Name; // of the next member
    };

    bool Put(JsonValue value)
    {
        if (_open.empty())
            Root = std::move(value);
        else if (auto* list = std::get_if<JsonValue::List>(&_open.back().Content))
            list->push_back(std::move(value));
        else
            std::get<JsonValue::Object>(_open.back().Content).Set(std::move(_open.back().Name), std::move(value));
        return true;
    }

    template <class T> bool Open(T content)
    {
        _open.push_back({ std::move(content), {} });
        return _open.size() <= kDeepest;
    }

    bool Close()
    {
        auto content = std::move(_open.back().Content);
        _open.pop_back();
        return std::visit([this](auto& filled) { return Put(JsonValue(std::move(filled))); }, content);
    }

    std::vector<Container> _open;
};

void AppendString(std::string& text, std::string_view content)
{
    text += '"';
    for (const char32_t letter : ToCodePoints(content)) {
        switch (letter) {
        case '"':
            text += "\\\"";
            break;
        case '\\':
            text += "\\\\";
            break;
        case '\n':
            text += "\\n";
            break;
        case '\r':
            text += "\\r";
            break;
        case '\t':
            text += "\\t";
            break;
        default:
            if (letter < 0x20)
                (text += letter < 0x10 ? "\\u000" : "\\u001") += "0123456789abcdef"[letter & 15];
            else
                AppendUtf8(text, letter);
        }
    }
    text += '"';
}
} // namespace

JsonValue::JsonValue(List elements)
    : _value(std::move(elements))
{
}

JsonValue::JsonValue(Object members)
    : _value(std::move(members))
{
}

std::optional<JsonValue> JsonValue::Parse(std::string_view text)
{
    Builder builder;
    if (!nlohmann::json::sax_parse(text, &builder))
        return std::nullopt;
    return std::move(builder.Root);
}

std::string JsonValue::Write() const
{
    std::string text;
    Append(text);
    return text;
}

void JsonValue::Append(std::string& text) const
{
    struct Writer {
        std::string& Text;

        void operator()(std::monostate) { Text += "null"; }
        void operator()(bool value) { Text += value ? "true" : "false"; }
        void operator()(int64_t value) { Text += std::to_string(value); }
        void operator()(uint64_t value) { Text += std::to_string(value); }
        void operator()(double value)
        {
            char digits[32];
            if (std::isfinite(value))
                Text.append(digits, std::to_chars(digits, std::end(digits), value).ptr);
            else
                Text += "null";
        }
        void operator()(const std::string& value) { AppendString(Text, value); }
        void operator()(const List& elements)
        {
            Text += '[';
            for (const JsonValue& element : elements) {
                if (&element != &elements.front())
                    Text += ',';
                element.Append(Text);
            }
            Text += ']';
        }
        void operator()(const Object& members)
        {
            char separator = '{';
            for (const auto& [name, value] : members) {
                Text += separator;
                AppendString(Text, name);
                Text += ':';
                value.Append(Text);
                separator = ',';
            }
            Text += members.Count() == 0 ? "{}" : "}";
        }
    };
    std::visit(Writer { text }, _value);
}

std::string JsonValue::Text() const
{
    if (const std::string* text = AsString())
        return *text;
    return IsNull() ? std::string() : Write();
}

size_t JsonValue::Count() const
{
    if (const List* elements = AsList())
        return elements->size();
    const Object* members = AsObject();
    return members ? members->Count() : 0;
}

const JsonValue& JsonValue::operator[](const std::string& member) const
{
    static const JsonValue null;
    const Object* members = AsObject();
    const JsonValue* value = members ? members->Find(member) : nullptr;
    return value ? *value : null;
}

void JsonValue::Set(std::string member, JsonValue value)
{
    if (!AsObject())
        _value = Object();
    std::get<Object>(_value).Set(std::move(member), std::move(value));
}
