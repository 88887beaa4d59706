/*
 * Fills messages with random members, writes them, and lets the type's table entry print and
 * rewrite the bytes, which must give the same text and the same bytes. Filler visits members
 * through Fields and goes down into optionals, lists and records. It also checks that members are
 * listed by ascending number.
 */
#include <gtest/gtest.h>
#include <limits>

#include "engine/basics/Random.h"
#include "protocol/MessageTypes.h"
#include "protocol/Messages.h"
#include "tests/protocol/Hex.h"

namespace {
// Puts something into every member: limits, zeros and absence as often as ordinary values.
class Filler {
public:
    // Reports once for each filler, however many messages were out of order.
    ~Filler() { EXPECT_TRUE(_ascending) << "members out of order"; }

    template <class M> void Message(M& message)
    {
        int last = 0;
        if constexpr (!std::is_empty_v<M>) {
            M::Fields(message, [&](int number, const char*, auto& member) {
                // The exchange gives back the previous number while storing this one. Numbers 3,
                // 7, 5 fail at 7 < 5, and starting from 0 also refuses a number 0.
                _ascending &= std::exchange(last, number) < number;
                this->Value(member);
            });
        }
    }

private:
    template <class T> [[gnu::noinline]] void Value(T& value)
    {
        if constexpr (std::is_enum_v<T>) {
            value = T(_random.Range(0, 3)); // every closed enumeration has these
        } else if constexpr (std::is_same_v<T, float>) {
            value = _random.Range(0, 3) == 0 ? 0 : _random.Range(-1e6f, 1e6f);
        } else if constexpr (std::is_arithmetic_v<T>) {
            // For unsigned types T(-1) is the largest value.
            const T some[] { 0, 1, T(-1), std::numeric_limits<T>::min(), std::numeric_limits<T>::max(),
                T(_random.Range(0, std::numeric_limits<int>::max())) };
            value = some[_random.Range(0, std::size(some))];
        } else {
            Other(value);
        }
    }
    // A length of 300 needs two bytes as a varint, while the other lengths need one.
    void Other(std::string& text) { text.assign(_random.Range(0, 5) == 0 ? 300 : _random.Range(0, 20), 'x'); }
    template <class T> void Other(std::optional<T>& optional)
    {
        // What a new message holds can't be told from absence by its reader, so it stays.
        if (optional || _random.Range(0, 4) != 0)
            Value(optional.emplace());
    }
    template <class T> void Other(Struct::List<T>& list)
    {
        for (int count = _random.Range(0, 4); count > 0; --count) {
            Value(list.Add());
            // Random keys could repeat, which the reader refuses, so entries get 1000, 2000 and so
            // on.
            if constexpr (requires { list.begin()->Key; })
                (*list).back().Key = uint16_t(list.size() * 1000);
        }
    }
    template <class V> void Other(Struct::Entry<V>& entry) { Value(entry.Value); }
    // Names the base type on purpose: with Secret deduced, Value and this method would call each
    // other forever.
    void Other(Struct::Secret& secret) { Value<Struct::Text>(secret); }
    template <class M> void Other(M& message) { Message(message); }

    // The fixed seed makes every run use the same messages, so a failure can be repeated.
    Random _random { 1 };
    bool _ascending = true;
};

// One function for all types keeps the compiler's work small.
void ExpectRead(const MessageType& type, const std::vector<uint8_t>& body, const std::string& printed)
{
    ASSERT_EQ(type.Print(body), printed);
    ASSERT_EQ(ToHex(type.Rewrite(body)), ToHex(body)) << printed;
}

template <class T> void RoundTrip(const MessageType& type)
{
    Filler filler;
    for (int i = 0; i < 200; ++i) {
        // A new message each time, because the filler leaves some members as they are.
        T message;
        filler.Message(message);
        std::vector<uint8_t> body;
        WriteMessage(message, body);
        ExpectRead(type, body, PrintMessage(message));
    }
}
} // namespace

TEST(RoundTrip, EveryTypeWithRandomMembers)
{
    auto type = AllMessageTypes().begin();
    // The entries and the type lists must have the same order. The fold runs from left to right,
    // so each type meets its own entry.
    const auto walk = [&]<class... T>(MessageList<T...>) { (RoundTrip<T>(*type++), ...); };
    std::apply([&](auto... family) { (walk(family), ...); }, MessageFamilies());
}
