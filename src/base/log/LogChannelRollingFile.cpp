/*
 * Writes log lines to a dated file through RollingLog and deletes old files by the date in their
 * names. The constructor settles the path, puts it into the XML set-up and opens the log; Write
 * then passes lines on, enciphered if there is a key.
 */
#include "base/log/LogChannelRollingFile.h"

#include <stdexcept>

#include "engine/files/Files.h"
#include "engine/time/WallClock.h"

namespace {
std::unique_ptr<RollingLog> OpenLog(const std::string& config, const std::string& path)
{
    const XmlDocument document(config);
    for (XmlElement appender : document.Root().Child("logger").Children()) {
        XmlElement file = appender.Child("file");
        // The first appender with the right type, a name and a file element is taken; the others
        // are skipped.
        if (appender.Attribute("type") != RollingLog::kType || !appender.Attribute("name") || !file)
            continue;
        // Must come before RollingLog is made from the element, which carries the path to it.
        file.SetAttribute("value", path);
        return std::make_unique<RollingLog>(appender);
    }
    throw std::runtime_error("the log's set-up names no rolling file");
}

void DeleteQuietly(const std::string& file)
{
    try {
        Files::Delete(file);
    } catch (const std::exception&) {
        // It goes with the next start.
    }
}
} // namespace

LogChannelRollingFile::LogChannelRollingFile(const Data& data)
    : _folder(data.dataFolder + "/Log")
{
    // Without encryption the optional stays empty, which is what Write tests.
    if (data.isEncrypted && !_encryptor.emplace().SetKey(AsBytes(data.encKey)))
        throw std::invalid_argument("the log's key must have 8 characters");
    Files::CreateFolder(_folder);
    const std::string today = WallClock::Now().Print(kDateFormat);
    _logger = OpenLog(data.config->Bytes, _folder + "/" + today + (data.isEncrypted ? ".txt" : "_Debug.txt"));
}

void LogChannelRollingFile::Write(LogLevelType, const std::string& line)
{
    _logger->Write(_encryptor ? _encryptor->Encrypt(line) : line);
}

void LogChannelRollingFile::DeleteLogs(LocalDateTime targetDate)
{
    const std::string target = targetDate.Print(kDateFormat);
    for (const std::string& file : Files::ListFiles(_folder)) {
        const std::string name = Files::LastComponent(file);
        // In this format the order of text is the order of dates: for 2024-03-05,
        // "2024-03-04_Debug.txt" goes and "2024-03-05.txt" stays. Names shorter than a date are
        // kept.
        if (name.size() >= target.size() && name.substr(0, target.size()) < target)
            DeleteQuietly(file);
    }
}

void LogChannelRollingFile::DeleteAllLogs()
{
    for (const std::string& file : Files::ListFiles(_folder))
        DeleteQuietly(file);
}
