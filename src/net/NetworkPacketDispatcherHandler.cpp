/*
 * Connects a link's handlers to the command table that all links share. The shared table gets a
 * small forwarder, while the real handler stays in this component's own table, where Dispatch
 * looks it up when the command is run. The two tables must change together: a number is in
 * _dispatcherTable only if this component has claimed it in the shared one.
 */
#include "net/NetworkPacketDispatcherHandler.h"

#include <thread>

#include "base/log/LogWriter.h"
#include "engine/basics/Text.h"
#include "net/CommandTable.h"
#include "protocol/Command.h"
#include "protocol/Message.h"

using Kuv::Net::CmdCategory;
using Kuv::Net::CommandTable;
using Kuv::Net::NetCommand;

void NetworkPacketDispatcherHandler::OnCreated()
{
    Component::OnCreated();
    LogWriter::WriteInfoAll(
        "[Network] packet dispatcher table created. processor count: {}", std::thread::hardware_concurrency());
}

void NetworkPacketDispatcherHandler::OnDestroyed()
{
    // Removes just the numbers that this component registered; those of other links stay.
    for (const auto& [command, dispatcher] : _dispatcherTable)
        CommandTable::CommandTable_().DelCmdTable(CmdCategory::DEFAULT, command);
    Component::OnDestroyed();
}

void NetworkPacketDispatcherHandler::RegisterDispatcher(uint32_t command, NetCommand::Handler packetDispatcher)
{
    // Another link's socket thread may find this entry, too.
    const auto dispatch = [self = Ref(this)](const NetCommand& received) {
        if (self)
            self->Dispatch(received);
    };
    // The shared table is claimed first, so a number that is refused leaves both tables, and the
    // earlier handler, as they were.
    if (!CommandTable::CommandTable_().AddCmdTable(CmdCategory::DEFAULT, command, dispatch)) {
        LogWriter::WriteErrorAll("[Network] packet dispatcher has already registered: {}", command);
        return;
    }
    _dispatcherTable[command] = std::make_shared<const NetCommand::Handler>(std::move(packetDispatcher));
}

void NetworkPacketDispatcherHandler::UnregisterDispatch(uint32_t command)
{
    // erase returns 0 for a number that is not this component's, and then another link's entry is
    // left alone.
    if (_dispatcherTable.erase(command))
        CommandTable::CommandTable_().DelCmdTable(CmdCategory::DEFAULT, command);
}

void NetworkPacketDispatcherHandler::Dispatch(const NetCommand& command)
{
    const auto number = Command(command.Header.Command);
    if (number != Command::ECHO)
        LogWriter::WriteInfo(LogChannelType::RollingFile,
            FillPlaceholders("[Network] Packet received. [RecvPacket({0}, {1}, {2}]",
                { NameOf(number), NameOf(Category(command.Header.Category)),
                    std::to_string(command.Header.BodyLength) }));
    const auto found = _dispatcherTable.find(command.Header.Command);
    if (found == _dispatcherTable.end())
        return LogWriter::WriteInfoAll("[Network] unregistered packet dispatcher:{}", command.Header.Command);
    // Copies the shared pointer, not a reference to it: if the handler unregisters itself, its map
    // entry goes, but the function that is running stays alive.
    const auto dispatcher = found->second;
    // Only a body that can't be read is dealt with here; other exceptions from a handler go on to
    // the caller.
    try {
        (*dispatcher)(command);
    } catch (const MessageError& error) { // a server that is newer, or older
        LogWriter::WriteErrorAll("[Network] {} can't be read: {}", NameOf(number), error.what());
    }
}
