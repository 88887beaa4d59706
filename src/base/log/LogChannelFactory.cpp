/*
 * Makes the channel for a type, taking its settings from the alternative of the data that belongs
 * to that type.
 */
#include "base/log/LogChannelFactory.h"

#include "base/log/LogChannelConsole.h"
#include "engine/basics/Log.h"

std::shared_ptr<ILogChannel> LogChannelFactory::Create(LogChannelType channelType, const LogChannelData& data)
{
    switch (channelType) {
    case LogChannelType::Console:
        return std::make_shared<LogChannelConsole>();
    case LogChannelType::RollingFile: {
        // Stands outside the try, so data of the wrong kind reaches the caller as
        // std::bad_variant_access, while a failure to set up the file becomes null.
        const auto& setUp = std::get<LogChannelRollingFile::Data>(data);
        try {
            return std::make_shared<LogChannelRollingFile>(setUp);
        } catch (const std::exception& failure) {
            EngineLog::Write(failure.what());
            EngineLog::Write("error occurred calling LogChannelRollingFile()");
            return nullptr;
        }
    }
    case LogChannelType::Custom:
        return std::make_shared<LogChannelCustom>(std::get<LogChannelCustom::Callback>(data));
    default:
        return nullptr;
    }
}
