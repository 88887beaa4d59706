#pragma once
#include <memory>
#include <optional>

#include "base/log/ILogChannel.h"
#include "base/text/DESCrypt.h"
#include "engine/core/TextAsset.h"
#include "engine/log/RollingLog.h"

// A file for each day on which the client starts: "Log/2024-03-05.txt" with each line enciphered, or
// "Log/2024-03-05_Debug.txt" with the lines as they are.
class LogChannelRollingFile : public ILogChannel {
public:
    struct Data {
        // Holds an element as RollingLog takes it, whose path is set here:
        //   <configuration><logger><appender name="daily" type="RollingFile"><file value=""/></appender></logger>...
        Asset<TextAsset> config;
        std::string encKey; // of 8 characters
        bool isEncrypted = false;
        std::string dataFolder; // the app's
    };

    explicit LogChannelRollingFile(const Data& data); // throws on a refused key, set-up or file

    void Write(LogLevelType level, const std::string& line) override;
    void DeleteLogs(LocalDateTime targetDate) override;
    void DeleteAllLogs() override;

private:
    static constexpr std::string_view kDateFormat = "yyyy-MM-dd";

    const std::string _folder;
    std::optional<Kuv::Common::DESCrypt> _encryptor;
    std::unique_ptr<RollingLog> _logger;
};
