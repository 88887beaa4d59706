#pragma once
#include <mutex>
#include <string>
#include <string_view>

#include "engine/codec/XmlDocument.h"

// Appends lines to a file, from any thread. A line is in the file when Write returns, for the next may never come.
//
// It is set up by an element like this, where the sizes may be left out:
//
//   <appender name="daily" type="RollingFile">
//     <file value="/data/Log/2024-03-05.txt"/>
//     <largestSize value="10000000"/>    in bytes; a full file becomes 2024-03-05.1.txt, and that 2024-03-05.2.txt
//     <olderFiles value="3"/>            so many full files are kept
//   </appender>
class RollingLog {
public:
    static constexpr std::string_view kType = "RollingFile";

    explicit RollingLog(const XmlElement& appender); // throws when the file cannot be written
    ~RollingLog();
    RollingLog(const RollingLog&) = delete;

    // The line as it stands and a line feed. A file deleted in the meantime is made anew.
    // Never throws: on a full disk lines are lost, and the engine's log is told once.
    void Write(std::string_view line);

private:
    bool Append(std::string_view text);
    bool Open();
    void Close();
    void Roll();
    std::string OlderPath(int number) const;

    std::string _path;
    uint64_t _largestSize = 0; // 0: it grows without end
    int _olderFiles = 0;

    std::mutex _lock;
    int _file = -1;
    bool _isFailing = false;
};
