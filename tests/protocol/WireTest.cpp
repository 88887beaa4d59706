/*
 * Describes every message type in one line of text and compares it with the line of the same name
 * in wire.txt. WireDescriber first maps types to names, then builds each line from the head and
 * the members of a new message. A change of a number, name or form shows up here even where
 * reading and writing still agree with each other.
 */
#include <fmt/core.h>
#include <fstream>
#include <gtest/gtest.h>
#include <map>
#include <typeindex>

#include "protocol/MessageTypes.h"
#include "protocol/Messages.h"

namespace {
// Says of a type what a server has to know: its head, and each member's number, name and form.
class WireDescriber {
public:
    WireDescriber()
    {
        // Entries and type lists run in the same order, so each type is paired with its own name.
        auto type = AllMessageTypes().begin();
        const auto walk = [&]<class... T>(MessageList<T...>) { ((_names[typeid(T)] = type++->Name), ...); };
        std::apply([&](auto... family) { (walk(family), ...); }, MessageFamilies());
    }

    template <class M> std::string Describe(const MessageType& type, const M& message) const
    {
        std::string text(type.Name);
        if (type.Wire)
            text += fmt::format(" ({} {})", int(type.Wire->Kind), int(type.Wire->Number));
        if constexpr (!std::is_empty_v<M>) {
            M::Fields(message, [&](int number, const char* name, const auto& member) {
                text += fmt::format(" {} {} {};", number, name, Form(member));
            });
        }
        return text;
    }

private:
    template <class T> std::string Form(const T& member) const
    {
        // The order of the cases matters: bool and float are arithmetic too and would otherwise be
        // described as integers, bool as "uint8".
        if constexpr (std::is_enum_v<T>)
            return "enumeration";
        else if constexpr (std::is_same_v<T, bool>)
            return "bool";
        else if constexpr (std::is_same_v<T, float>)
            return "float";
        else if constexpr (std::is_arithmetic_v<T>)
            return (std::is_signed_v<T> ? "int" : "uint") + std::to_string(8 * sizeof(T));
        else
            return Other(member);
    }
    std::string Other(const std::string&) const { return "text"; }
    std::string Other(const Struct::Text& text) const { return text ? "text {}" : "text"; }
    // On the wire a secret is an ordinary text, so it is described as its base.
    std::string Other(const Struct::Secret& secret) const { return Other(static_cast<const Struct::Text&>(secret)); }
    template <class T> std::string Other(const Struct::Opt<T>&) const { return "optional " + Form(T()); }
    template <class T> std::string Other(const Struct::List<T>& list) const
    {
        return "list of " + Form(T()) + (list ? " {}" : "");
    }
    template <class V> std::string Other(const Struct::Map<V>& map) const
    {
        return "map to " + Form(V()) + (map ? " {}" : "");
    }
    // Nested records are given by name only. One that isn't in the lists makes at() throw.
    template <class M> std::string Other(const M&) const { return std::string(_names.at(typeid(M))); }

    std::map<std::type_index, std::string_view> _names;
};
} // namespace

// The servers that the client meets have the numbers and forms of wire.txt, while both ends of every test are compiled
// from the same structs. {} stands after what a new message holds without content.
TEST(Wire, IsWhatServersKnow)
{
    std::map<std::string, std::string> known;
    // The path is relative, so the test has to run from the project's root directory.
    std::ifstream file("tests/protocol/wire.txt");
    for (std::string line; std::getline(file, line);)
        known[line.substr(0, line.find(' '))] = line;

    const WireDescriber describer;
    auto type = AllMessageTypes().begin();
    // A type without a line gets an empty one from the map and fails the comparison. The iterator
    // moves on only here, after Describe has used it.
    const auto check = [&](const std::string& now) { EXPECT_EQ(now, known[std::string(type++->Name)]); };
    const auto walk = [&]<class... T>(MessageList<T...>) { (check(describer.Describe(*type, T())), ...); };
    std::apply([&](auto... family) { (walk(family), ...); }, MessageFamilies());
    // Missing types were added by the lookups above, so a larger count means lines for types that
    // no longer exist.
    EXPECT_EQ(known.size(), AllMessageTypes().size());
}
