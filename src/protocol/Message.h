#pragma once
#include <cstdint>
#include <optional>
#include <span>
#include <stdexcept>
#include <string>
#include <vector>

// What a packet's head says of the message in its body. Names of both enumerations stand in log lines.
enum class Category : uint32_t { REQUEST = 1, RESPONSE = 2, NOTIFY = 4, COMMAND = 8, TIMER = 16 };
enum class Command : uint16_t; // listed in Command.h, for those who speak of single ones

// The head under which a message class travels.
struct Binding {
    Category Kind;
    Command Number;
};

// What messages are made of. A message is a plain struct that names its members once, in Fields, by ascending number:
//
//   struct ChangeName {
//       static constexpr Binding Wire { Category::REQUEST, Command(81) };
//
//       Text Name;
//
//       static void Fields(auto& self, auto&& field) { field(1, "Name", self.Name); }
//   };
//
// Numbers that are 0 and members that are absent don't travel; a record held by value always does. Absent and empty
// are two things, and a reader finds for what did not travel whatever a new message holds there.
namespace Struct {
template <class T> using Opt = std::optional<T>;
using Text = Opt<std::string>;

// A text that is never printed: keys, passwords, tokens, receipts.
struct Secret : Text {
    using Text::Text;
    Secret(Text text)
        : Text(std::move(text))
    {
    }
};

// Absent until it is made or gets its first element, and looped over like an empty one until then.
template <class T> struct List : Opt<std::vector<T>> {
    using Opt<std::vector<T>>::Opt;

    const T* begin() const { return this->has_value() ? (*this)->data() : nullptr; }
    const T* end() const { return begin() + size(); }
    size_t size() const { return this->has_value() ? (*this)->size() : 0; }
    T& Add(T element = {})
    {
        if (!this->has_value())
            this->emplace();
        return (*this)->emplace_back(std::move(element));
    }
};

// Keeps the order of its entries. A body that names a key twice can't be read.
template <class V> struct Entry {
    uint16_t Key = 0;
    V Value {};
};
template <class V> using Map = List<Entry<V>>;

// For members that a new message holds, without content: List<PlayerData> PlayersData { Empty };
inline constexpr std::in_place_t Empty {};
} // namespace Struct

namespace Request {
using namespace Struct;
using Struct::Text; // comes before the function of that name
} // namespace Request
namespace Response {
using namespace Struct;
using Struct::Text;
} // namespace Response
namespace Notify {
using namespace Struct;
using Struct::Text;
} // namespace Notify

class MessageError : public std::runtime_error {
public:
    enum class Kind {
        Malformed, // cut short, a length past its frame, nesting without end
        WireType, // a member's number with a form that the member can't have
        OutOfRange, // a number too large or too small for its member
        UnknownValue, // a value that a closed enumeration doesn't have
        RepeatedKey // a map that names a key twice
    };
    MessageError(Kind kind, const char* text)
        : std::runtime_error(text)
        , Reason(kind)
    {
    }

    Kind Reason;
};

// For every type of the protocol, compiled with its family. They keep no state and may run on any thread.

// Appends the body to what is there.
template <class T> void WriteMessage(const T& message, std::vector<uint8_t>& body);
template <class T> T ReadMessage(std::span<const uint8_t> body);
// "Request::CommandBetting {TableNumber: 7, BetAction: 8}", for logs: secrets are masked.
template <class T> std::string PrintMessage(const T& message);

// The types of a family, at the end of its header.
template <class... T> struct MessageList {
};
