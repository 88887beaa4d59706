/*
 * Keeps one process-wide map from category and command number to handler. Lookups return the
 * handler by value, so removing an entry does not disturb a caller that already has it.
 */
#include "net/CommandTable.h"

namespace Kuv::Net {
// Category 2 with command 5 gives 0x200000005. The cast comes first, since the shift needs 64
// bits.
static uint64_t KeyOf(CmdCategory cate, uint32_t command) { return uint64_t(cate) << 32 | command; }

// Never destroyed: socket threads may look something up until the very end.
CommandTable& CommandTable::CommandTable_()
{
    static CommandTable& table = *new CommandTable;
    return table;
}

bool CommandTable::AddCmdTable(CmdCategory cate, uint32_t command, NetCommand::Handler func)
{
    return _commandDictionary.Add(KeyOf(cate, command), std::move(func));
}

bool CommandTable::DelCmdTable(CmdCategory cate, uint32_t command)
{
    return _commandDictionary.Remove(KeyOf(cate, command));
}

std::optional<NetCommand::Handler> CommandTable::TryGetValue(CmdCategory cate, uint32_t command) const
{
    return _commandDictionary.Find(KeyOf(cate, command));
}
} // namespace Kuv::Net
