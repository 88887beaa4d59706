#pragma once
#include "protocol/Message.h"
#include "protocol/MessageKinds.h"
#include <bit>
#include <cstring>

// Writes members into room that is large enough for sure: RoomFor says how much that is.
class MessageWriter {
public:
    explicit MessageWriter(uint8_t* at)
        : _at(at)
    {
    }
    uint8_t* End() const { return _at; }

    template <class M> static size_t RoomFor(const M& message)
    {
        size_t room = 0;
        VisitFields(message, [&](uint32_t, const char*, const auto& member) ALWAYS_INLINE { room += RoomOf(member); });
        return room;
    }

    template <class M> void Message(const M& message)
    {
        VisitFields(message,
            [this](uint32_t number, const char*, const auto& member) ALWAYS_INLINE { this->Member(number, member); });
    }

private:
    static constexpr size_t kTag = 5, kVarint = 10;

    template <class T> static size_t RoomOf(const T& member)
    {
        if constexpr (kIsScalar<T>) {
            return kTag + kVarint;
        } else if constexpr (kIsList<T>) {
            size_t room = 0;
            for (const auto& element : member)
                room += RoomOf(element);
            return room;
        } else if constexpr (std::is_same_v<T, std::string>) {
            return kTag + kVarint + member.size();
        } else if constexpr (kIsOptional<T>) {
            return member ? RoomOf(*member) : 0;
        } else if constexpr (kIsEntry<T>) {
            return kTag + kVarint + RoomOf(member.Key) + RoomOf(member.Value);
        } else {
            return kTag + kVarint + RoomFor(member);
        }
    }

    template <class T> ALWAYS_INLINE void Member(uint32_t number, const T& member)
    {
        if constexpr (kIsScalar<T>) {
            if (member != T())
                Element(number, member);
        } else if constexpr (kIsList<T>) {
            for (const auto& element : member)
                Element(number, element);
        } else if constexpr (kIsOptional<T>) {
            if (member)
                Element(number, *member);
        } else {
            Element(number, member);
        }
    }

    template <class T> ALWAYS_INLINE void Element(uint32_t number, const T& value)
    {
        if constexpr (std::is_same_v<T, float>) {
            Varint(number << 3 | kFixed32);
            std::memcpy(_at, &value, 4);
            _at += 4;
        } else if constexpr (kIsScalar<T>) {
            if constexpr (std::is_enum_v<T>)
                CheckValue(value);
            Varint(number << 3 | kVarintType);
            Varint(static_cast<uint64_t>(static_cast<int64_t>(value)));
        } else if constexpr (std::is_same_v<T, std::string>) {
            Varint(number << 3 | kLengthDelimited);
            Varint(value.size());
            std::memcpy(_at, value.data(), value.size());
            _at += value.size();
        } else {
            Varint(number << 3 | kLengthDelimited);
            Record(value);
        }
    }

    template <class T> void Record(const T& record)
    {
        // Nearly every record is shorter than 128 bytes, so its length takes one; a longer one moves up.
        uint8_t* const start = ++_at;
        if constexpr (kIsEntry<T>) {
            Element(1, record.Key);
            if constexpr (kIsOptional<decltype(record.Value)>)
                Member(2, record.Value);
            else
                Element(2, record.Value);
        } else {
            Message(record);
        }
        const size_t length = _at - start;
        if (length < 0x80) {
            start[-1] = static_cast<uint8_t>(length);
            return;
        }
        const size_t more = (std::bit_width(length) - 1) / 7;
        std::memmove(start + more, start, length);
        _at = start - 1;
        Varint(length);
        _at += length;
    }

    ALWAYS_INLINE void Varint(uint64_t value)
    {
        while (value >= 0x80) {
            *_at++ = static_cast<uint8_t>(value | 0x80);
            value >>= 7;
        }
        *_at++ = static_cast<uint8_t>(value);
    }

    uint8_t* _at;
};
