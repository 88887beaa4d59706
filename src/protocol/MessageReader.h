#pragma once
#include "protocol/MessageKinds.h"
#include <cstring>
#include <limits>
#include <utility>

// Reads the fields of a body, or of a record inside one, into a message's members.
class MessageReader {
public:
    explicit MessageReader(std::span<const uint8_t> body)
        : _at(body.data())
        , _end(body.data() + body.size())
    {
    }

    template <class M> void Message(M& message)
    {
        NextTag();
        while (_tag != 0) {
            // Members come in ascending order, so one walk over them reads nearly every body.
            const uint8_t* const before = _at;
            VisitFields(message, [this](uint32_t number, const char*, auto& member) ALWAYS_INLINE {
                if (this->_tag >> 3 == number)
                    this->Member(member);
            });
            if (_at == before) {
                Skip(_tag, 0);
                NextTag();
            }
        }
        VisitFields(message, [](uint32_t, const char*, const auto& member) ALWAYS_INLINE { CheckKeys(member); });
    }

private:
    using Kind = MessageError::Kind;

    template <class T> ALWAYS_INLINE void Member(T& member)
    {
        if constexpr (kIsList<T>) {
            Elements(member);
        } else {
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

    template <class T> void Elements(Struct::List<T>& list)
    {
        if (!list)
            list.emplace();
        if constexpr (kIsScalar<T>) {
            if ((_tag & 7) == kLengthDelimited) {
                MessageReader packed(Frame());
                while (packed._at != packed._end)
                    packed.Number(list->emplace_back());
                return NextTag();
            }
        } else if (list->empty()) {
            list->reserve(CountRun());
        }
        const uint32_t tag = _tag;
        do {
            Value(list->emplace_back());
            NextTag();
        } while (_tag == tag);
    }

    // How many fields like this one follow each other, itself included: a list grows once.
    size_t CountRun() const
    {
        size_t count = 0;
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
            MessageReader(Frame()).ReadEntry(value);
        } else {
            MessageReader(Frame()).Message(value);
        }
    }

    template <class V> void ReadEntry(Struct::Entry<V>& entry)
    {
        for (NextTag(); _tag != 0;) {
            if (_tag >> 3 == 1) {
                Member(entry.Key);
            } else if (_tag >> 3 == 2) {
                Member(entry.Value);
            } else {
                Skip(_tag, 0);
                NextTag();
            }
        }
    }

    template <class T> static void CheckKeys(const T&) { }
    template <class V> static void CheckKeys(const Struct::Map<V>& map)
    {
        if (map.size() < 2)
            return;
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
        if constexpr (std::is_enum_v<T>) {
            const auto known = static_cast<T>(value);
            if (static_cast<uint64_t>(static_cast<int64_t>(known)) != value)
                FailRange();
            CheckValue(known);
            number = known;
        } else {
            if constexpr (std::is_signed_v<T>) {
                if (static_cast<int64_t>(value) != static_cast<T>(value))
                    FailRange();
            } else if (value > std::numeric_limits<T>::max()) {
                FailRange();
            }
            number = static_cast<T>(value);
        }
    }

    ALWAYS_INLINE uint64_t Varint()
    {
        if (_at != _end && *_at < 0x80)
            return *_at++;
        return LongVarint();
    }

    uint64_t LongVarint()
    {
        uint64_t value = 0;
        for (int shift = 0; shift < 64; shift += 7) {
            const uint8_t byte = *Take(1);
            value |= uint64_t(byte & 0x7F) << shift;
            if (byte < 0x80) {
                if (shift == 63 && byte > 1)
                    FailRange();
                return value;
            }
        }
        FailMalformed();
    }

    const uint8_t* Take(uint64_t length)
    {
        if (length > uint64_t(_end - _at))
            FailMalformed();
        return std::exchange(_at, _at + length);
    }

    std::span<const uint8_t> Frame()
    {
        Expect(kLengthDelimited);
        const uint64_t length = Varint();
        return { Take(length), size_t(length) };
    }

    ALWAYS_INLINE void Expect(WireType type) const
    {
        if ((_tag & 7) != type)
            throw MessageError(Kind::WireType, "a member's field has another wire type");
    }

    // 0 at the end.
    ALWAYS_INLINE void NextTag()
    {
        if (_at == _end) {
            _tag = 0;
            return;
        }
        const uint64_t tag = Varint();
        if (tag < 8 || tag > std::numeric_limits<uint32_t>::max())
            FailMalformed();
        _tag = uint32_t(tag);
    }

    void Skip(uint32_t tag, int depth)
    {
        switch (tag & 7) {
        case kVarintType:
            Varint();
            return;
        case kFixed64:
            Take(8);
            return;
        case kLengthDelimited:
            Take(Varint());
            return;
        case kFixed32:
            Take(4);
            return;
        case kGroup:
            for (NextTag(); _tag != (tag ^ kGroup ^ kGroupEnd); NextTag()) {
                if (_tag == 0 || depth == kDeepestGroup)
                    FailMalformed();
                Skip(_tag, depth + 1);
            }
            return;
        default:
            FailMalformed();
        }
    }

    [[noreturn, gnu::cold]] static void FailMalformed()
    {
        throw MessageError(Kind::Malformed, "the body is cut short or malformed");
    }
    [[noreturn, gnu::cold]] static void FailRange()
    {
        throw MessageError(Kind::OutOfRange, "a number doesn't fit its member");
    }

    static constexpr int kDeepestGroup = 50;

    const uint8_t* _at;
    const uint8_t* _end;
    uint32_t _tag = 0; // of the field whose value comes next
};
