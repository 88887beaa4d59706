#pragma once
#include "engine/net/ConcurrentMap.h"
#include "net/CmdCategory.h"
#include "net/NetCommand.h"

namespace Kuv::Net {
// Which handler a received command is given to, for all links of the process. Any thread.
class CommandTable {
public:
    static CommandTable& CommandTable_();

    // False when the number has one already, which stays.
    bool AddCmdTable(CmdCategory cate, uint32_t command, NetCommand::Handler func);
    bool DelCmdTable(CmdCategory cate, uint32_t command);
    std::optional<NetCommand::Handler> TryGetValue(CmdCategory cate, uint32_t command) const;

private:
    CommandTable() = default;

    ConcurrentMap<uint64_t, NetCommand::Handler> _commandDictionary; // by category and number
};
} // namespace Kuv::Net
