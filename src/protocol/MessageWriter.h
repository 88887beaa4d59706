/*
 * Encodes a message into memory that the caller provides. RoomFor adds up an upper bound, then
 * Message writes without looking at the room left, so the message mustn't change between the two.
 * Member leaves out zeros and what is unset, Element writes a tag and its value, and Record does
 * so for nested content; each returns the place behind its last byte. Whatever Element learns to
 * write has to stay within what RoomOf counts.
 */
#pragma once
#include <bit>
#include <cstring>

#include "protocol/MessageKinds.h"

// Writes a message's members from a place onward and returns where they end. RoomFor says how much room that takes at
// most, so that writing needn't look.
class MessageWriter {
public:
    template <class M> static size_t RoomFor(const M& message)
    {
        size_t room = 0;
        VisitFields(message, [&](uint32_t, const char*, const auto& member) ALWAYS_INLINE { room += RoomOf(member); });
        return room;
    }

    template <class M> static uint8_t* Message(uint8_t* at, const M& message)
    {
        VisitFields(message,
            [&](uint32_t number, const char*, const auto& member) ALWAYS_INLINE { at = Member(at, number, member); });
        return at;
    }

private:
    // A varint of 32 bits takes five bytes at most.
    static constexpr size_t kTag = 5, kLength = 5;

    template <class T> static size_t RoomOf(const T& member)
    {
        if constexpr (kIsScalar<T>) {
            // An uint16_t needs three bytes and is given four, an uint64_t needs ten and is given
            // ten. Signed numbers and enumerations get ten at once, because a negative one is
            // extended to 64 bits.
            return kTag + (std::is_unsigned_v<T> ? sizeof(T) + 2 : 10); // a byte holds seven bits
        } else if constexpr (kIsList<T>) {
            size_t room = 0;
            for (const auto& element : member)
                room += RoomOf(element);
            return room;
        } else if constexpr (kIsOptional<T>) {
            return member ? RoomOf(*member) : 0;
        } else if constexpr (std::is_same_v<T, std::string>) {
            return kTag + kLength + member.size();
        } else if constexpr (kIsEntry<T>) {
            return kTag + kLength + RoomOf(member.Key) + RoomOf(member.Value);
        } else {
            return kTag + kLength + RoomFor(member);
        }
    }

    template <class T> ALWAYS_INLINE static uint8_t* Member(uint8_t* at, uint32_t number, const T& member)
    {
        if constexpr (kIsScalar<T>) {
            return member != T() ? Element(at, number, member) : at;
        } else if constexpr (kIsList<T>) {
            // Elements skip the test for zero that single members have: leaving one out would
            // shift those behind it.
            for (const auto& element : member)
                at = Element(at, number, element);
            return at;
        } else if constexpr (kIsOptional<T>) {
            return member ? Element(at, number, *member) : at;
        } else {
            return Element(at, number, member);
        }
    }

    template <class T> ALWAYS_INLINE static uint8_t* Element(uint8_t* at, uint32_t number, const T& value)
    {
        if constexpr (std::is_same_v<T, float>) {
            at = Varint(at, number << 3 | kFixed32);
            std::memcpy(at, &value, 4);
            return at + 4;
        } else if constexpr (kIsScalar<T>) {
            if constexpr (std::is_enum_v<T>)
                CheckValue(value);
            at = Varint(at, number << 3 | kVarintType);
            // Going through int64_t extends the sign, which the reader's range check relies on;
            // the bits of an uint64_t come through unchanged.
            return Varint(at, static_cast<uint64_t>(static_cast<int64_t>(value)));
        } else if constexpr (std::is_same_v<T, std::string>) {
            at = Varint(at, number << 3 | kLengthDelimited);
            return Copy(Varint(at, value.size()), value.data(), value.size());
        } else {
            return Record(Varint(at, number << 3 | kLengthDelimited), value);
        }
    }

    template <class T> static uint8_t* Record(uint8_t* at, const T& record)
    {
        // Nearly every record is shorter than 128 bytes, so its length takes one; a longer one moves up.
        uint8_t* const start = at + 1;
        uint8_t* const end = Content(start, record);
        const size_t length = end - start;
        if (length < 0x80) {
            *at = static_cast<uint8_t>(length);
            return end;
        }
        // The length takes one byte for every seven bits, rounded up: 300 has nine bits, (9 + 6) /
        // 7 is 2, so the content moves up by one. RoomOf has counted five bytes for the length,
        // which leaves room for the move.
        std::memmove(at + (std::bit_width(length) + 6) / 7, start, length);
        return Varint(at, length) + length;
    }

    template <class M> static uint8_t* Content(uint8_t* at, const M& message) { return Message(at, message); }
    template <class V> static uint8_t* Content(uint8_t* at, const Struct::Entry<V>& entry)
    {
        // The key is written even when it is 0. An optional value goes through Member, which
        // leaves it out when unset instead of dereferencing it.
        at = Element(at, 1, entry.Key);
        if constexpr (kIsOptional<V>)
            return Member(at, 2, entry.Value);
        else
            return Element(at, 2, entry.Value);
    }

    // Most texts are short, and two moves that overlap beat a call.
    ALWAYS_INLINE static uint8_t* Copy(uint8_t* at, const char* text, size_t length)
    {
        if (length > 32)
            std::memcpy(at, text, length);
        else if (length >= 16)
            CopyEnds<16>(at, text, length);
        else if (length >= 8)
            CopyEnds<8>(at, text, length);
        else if (length >= 4)
            CopyEnds<4>(at, text, length);
        else
            for (size_t i = 0; i < length; ++i)
                at[i] = text[i];
        return at + length;
    }
    // Needs a length from Size to twice Size. Eleven bytes with a Size of 8 are copied as 0 to 7
    // and 3 to 10; those in the middle are written twice with the same content.
    template <size_t Size> ALWAYS_INLINE static void CopyEnds(uint8_t* at, const char* text, size_t length)
    {
        std::memcpy(at, text, Size);
        std::memcpy(at + length - Size, text + length - Size, Size);
    }

    ALWAYS_INLINE static uint8_t* Varint(uint8_t* at, uint64_t value)
    {
        // Low seven bits first, with the high bit set while more follow: 300 becomes AC 02.
        while (value >= 0x80) {
            *at++ = static_cast<uint8_t>(value | 0x80);
            value >>= 7;
        }
        *at++ = static_cast<uint8_t>(value);
        return at;
    }
};
