/*
 * Collects the descriptions of all families into one list on first use, and indexes those with a
 * Wire by packet head. The index holds pointers into that list, which stays unchanged once it is
 * built.
 */
#include "protocol/MessageTypes.h"

#include <algorithm>
#include <unordered_map>

#include "protocol/Messages.h"

// Compiled with each family.
template <class... T> std::vector<MessageType> DescribeFamily(MessageList<T...>);

const std::vector<MessageType>& AllMessageTypes()
{
    static const auto types = [] {
        std::vector<MessageType> all;
        const auto add = [&](std::vector<MessageType> family) { all.insert(all.end(), family.begin(), family.end()); };
        // The comma fold adds the families in the order of MessageFamilies.
        std::apply([&](auto... family) { (add(DescribeFamily(family)), ...); }, MessageFamilies());
        return all;
    }();
    return types;
}

const MessageType* FindMessageType(uint8_t category, uint16_t command)
{
    static const auto byHead = [] {
        std::unordered_map<uint32_t, const MessageType*> found;
        for (const MessageType& type : AllMessageTypes()) {
            if (type.Wire) // families name their requests first
                found.try_emplace(uint32_t(type.Wire->Kind) << 16 | uint32_t(type.Wire->Number), &type);
        }
        return found;
    }();
    // Category above, command in the lower 16 bits: 1 and 43 give 0x1002B.
    const auto type = byHead.find(uint32_t(category) << 16 | command);
    return type == byHead.end() ? nullptr : type->second;
}
