/*
 * Decodes a body in the protobuf wire format in one forward pass, without copying it first.
 * Message keeps the tag of the coming field in _tag and offers it to each member; the one whose
 * number matches reads the value and loads the next tag, so that the walk goes on with the field
 * behind it. Nested records and packed numbers get a reader of their own, bounded by their frame.
 * Whatever doesn't fit ends in a MessageError, and the message may then be partly filled.
 */
#pragma once
#include <cstring>
#include <limits>
#include <utility>

#include "protocol/MessageKinds.h"

// Reads the fields of a body, or of a record inside one, into a message's members.
//
// A reader lives in registers: what takes one is inlined, and what isn't gets and returns places.
class MessageReader {
public:
    template <class M> static void Message(std::span<const uint8_t> body, M& message)
    {
        MessageReader in(body);
        in.NextTag();
        while (in._tag != 0) {
            // Members come in ascending order, so one walk over them reads nearly every body.
            const uint8_t* const before = in._at;
            // Fields out of order only cost more walks: with the numbers 1, 3, 2 the first walk
            // reads 1 and 3, the second reads 2.
            VisitFields(message, [&in](uint32_t number, const char*, auto& member) ALWAYS_INLINE {
                if (in._tag >> 3 == number)
                    in.Member(member);
            });
            // A value takes at least one byte, so a place that hasn't moved means that no member
            // took the field. Without the skip the loop would never end.
            if (in._at == before)
                in.SkipField();
        }
        // Keys are checked after the whole body, because the entries of one map may come in
        // several runs with other fields between them.
        VisitFields(message, [](uint32_t, const char*, const auto& member) ALWAYS_INLINE { CheckKeys(member); });
    }

private:
    using Kind = MessageError::Kind;
    using Place = const uint8_t*;

    explicit MessageReader(std::span<const uint8_t> body)
        : _at(body.data())
        , _end(body.data() + body.size())
    {
    }

    template <class T> ALWAYS_INLINE void Member(T& member)
    {
        if constexpr (kIsList<T>) {
            Elements(member);
        } else {
            // Only an unset member is emplaced, so a record that comes twice goes on filling the
            // first one.
            if constexpr (kIsOptional<T>) {
                if (!member)
                    member.emplace();
                Value(*member);
            } else {
                Value(member);
            }
            NextTag();
        }
    }

    template <class T> ALWAYS_INLINE void Elements(Struct::List<T>& list)
    {
        if (!list)
            list.emplace();
        if constexpr (kIsScalar<T>) {
            // Numbers may come packed into one frame or each under its own tag. 0A 03 01 02 03 is
            // field 1 with 1, 2 and 3 packed.
            if ((_tag & 7) == kLengthDelimited) {
                MessageReader packed(Frame());
                while (packed._at != packed._end)
                    packed.Number(list->emplace_back());
                return NextTag();
            }
        } else if (list->empty()) {
            list->reserve(CountRun());
        }
        // The wire type is part of the comparison. If a list changes from single to packed
        // numbers, this loop ends and a later walk appends the rest.
        const uint32_t tag = _tag;
        do {
            Value(list->emplace_back());
            NextTag();
        } while (_tag == tag);
    }

    // How many fields like this one follow each other, itself included: a list grows once.
    ALWAYS_INLINE size_t CountRun() const
    {
        size_t count = 0;
        // A copy looks ahead, so this reader keeps its place. Frame fits, since all elements other
        // than scalars are length-delimited.
        MessageReader ahead = *this;
        do {
            ++count;
            ahead.Frame();
            ahead.NextTag();
        } while (ahead._tag == _tag);
        return count;
    }

    template <class T> ALWAYS_INLINE void Value(T& value)
    {
        if constexpr (std::is_same_v<T, float>) {
            Expect(kFixed32);
            std::memcpy(&value, Take(4), 4);
        } else if constexpr (kIsScalar<T>) {
            Expect(kVarintType);
            Number(value);
        } else if constexpr (std::is_same_v<T, std::string>) {
            const auto text = Frame();
            value.assign(reinterpret_cast<const char*>(text.data()), text.size());
        } else if constexpr (kIsEntry<T>) {
            ReadEntry(Frame(), value);
        } else {
            Message(Frame(), value);
        }
    }

    // Field 1 is the key and 2 the value, in either order; one that is absent keeps what the entry
    // was made with.
    template <class V> static void ReadEntry(std::span<const uint8_t> body, Struct::Entry<V>& entry)
    {
        MessageReader in(body);
        in.NextTag();
        while (in._tag != 0) {
            if (in._tag >> 3 == 1)
                in.Member(entry.Key);
            else if (in._tag >> 3 == 2)
                in.Member(entry.Value);
            else
                in.SkipField();
        }
    }

    template <class T> static void CheckKeys(const T&) { }
    template <class V> static void CheckKeys(const Struct::Map<V>& map)
    {
        if (map.size() < 2)
            return;
        // One flag for each value of 16 bits, 65,536 in all, finds a repeated key in a single
        // pass. Shorter maps have returned before this is allocated.
        std::vector<bool> seen(size_t(std::numeric_limits<uint16_t>::max()) + 1);
        for (const auto& entry : map) {
            if (seen[entry.Key])
                throw MessageError(Kind::RepeatedKey, "a map names a key twice");
            seen[entry.Key] = true;
        }
    }

    template <class T> ALWAYS_INLINE void Number(T& number)
    {
        const uint64_t value = Varint();
        // Narrows first and then checks that nothing was lost. Negative numbers travel extended to
        // 64 bits, so -1 comes back equal, while 40000 for an int16_t turns into -25536 and is
        // refused. A bool is unsigned here and takes 0 and 1 only.
        number = static_cast<T>(value);
        if constexpr (std::is_unsigned_v<T>) {
            if (value > std::numeric_limits<T>::max())
                FailRange();
        } else {
            if (static_cast<int64_t>(value) != static_cast<int64_t>(number))
                FailRange();
            if constexpr (std::is_enum_v<T>)
                CheckValue(number);
        }
    }

    ALWAYS_INLINE uint64_t Varint()
    {
        if (_at != _end && *_at < 0x80)
            return *_at++;
        // An exhausted body comes this way too and fails there, as the loop finds no byte.
        const auto [value, next] = LongVarint(_at, _end);
        _at = next;
        return value;
    }

    static std::pair<uint64_t, Place> LongVarint(Place at, Place end)
    {
        uint64_t value = 0;
        for (int shift = 0; shift < 64 && at != end; shift += 7) {
            const uint8_t byte = *at++;
            value |= uint64_t(byte & 0x7F) << shift;
            if (byte < 0x80) {
                // The tenth byte starts at bit 63 and has room for a single bit; more would
                // overflow 64.
                if (shift == 63 && byte > 1)
                    FailRange();
                return { value, at };
            }
        }
        FailMalformed();
    }

    ALWAYS_INLINE Place Take(uint64_t length)
    {
        // Compared with what is left before anything moves, so that a huge length can't carry _at
        // past _end.
        if (length > uint64_t(_end - _at))
            FailMalformed();
        return std::exchange(_at, _at + length);
    }

    ALWAYS_INLINE std::span<const uint8_t> Frame()
    {
        Expect(kLengthDelimited);
        const uint64_t length = Varint();
        return { Take(length), size_t(length) };
    }

    ALWAYS_INLINE void Expect(WireType type) const
    {
        if ((_tag & 7) != type)
            FailWireType();
    }

    // 0 at the end.
    ALWAYS_INLINE void NextTag()
    {
        if (_at == _end) {
            _tag = 0;
            return;
        }
        const uint64_t tag = Varint();
        // Below 8 the field number would be 0. Refusing it keeps a _tag of 0 free to mean the end.
        if (tag < 8 || tag > std::numeric_limits<uint32_t>::max())
            FailMalformed();
        _tag = uint32_t(tag);
    }

    // Members that a later version may have added.
    ALWAYS_INLINE void SkipField()
    {
        _at = Skip(_at, _end, _tag, 0);
        NextTag();
    }

    static Place Skip(Place at, Place end, uint32_t tag, int depth)
    {
        MessageReader in({ at, end });
        switch (tag & 7) {
        case kVarintType:
            in.Varint();
            break;
        case kFixed64:
            in.Take(8);
            break;
        case kLengthDelimited:
            in.Take(in.Varint());
            break;
        case kFixed32:
            in.Take(4);
            break;
        case kGroup:
            // The two XORs turn a group's opening tag into its closing one with the same number:
            // 11, field 1 opened, becomes 12, field 1 closed. Fields inside are skipped one by
            // one, and the depth limit bounds the recursion.
            for (in.NextTag(); in._tag != (tag ^ kGroup ^ kGroupEnd); in.NextTag()) {
                if (in._tag == 0 || depth == kDeepestGroup)
                    FailMalformed();
                in._at = Skip(in._at, end, in._tag, depth + 1);
            }
            break;
        // A group's end without its start lands here, as do the wire types 6 and 7.
        default:
            FailMalformed();
        }
        return in._at;
    }

    [[noreturn, gnu::cold]] static void FailMalformed()
    {
        throw MessageError(Kind::Malformed, "the body is cut short or malformed");
    }
    [[noreturn, gnu::cold]] static void FailWireType()
    {
        throw MessageError(Kind::WireType, "a member's field has another wire type");
    }
    [[noreturn, gnu::cold]] static void FailRange()
    {
        throw MessageError(Kind::OutOfRange, "a number doesn't fit its member");
    }

    static constexpr int kDeepestGroup = 50;

    Place _at;
    Place _end;
    uint32_t _tag = 0; // of the field whose value comes next
};
