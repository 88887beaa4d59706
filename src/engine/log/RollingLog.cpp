/*
 * Appends each line to one file through a bare descriptor, and moves that file aside once the next
 * line would take it past the size limit. Write holds the lock around Append, which checks the
 * file, reopens or rolls it, and then writes. Append, Open, Close and Roll take no lock themselves
 * and rely on that one.
 */
#include "engine/log/RollingLog.h"

#include <cerrno>
#include <fcntl.h>
#include <sys/stat.h>
#include <system_error>
#include <unistd.h>

#include "engine/basics/Log.h"
#include "engine/basics/Numbers.h"

namespace {
// A missing element counts as 0; one that is there without a number throws.
uint64_t NumberIn(const XmlElement& appender, const std::string& name)
{
    const XmlElement element = appender.Child(name);
    if (!element)
        return 0;
    const auto number = ParseNumber<uint32_t>(element.Attribute("value").value_or(""));
    if (!number)
        throw std::invalid_argument("the log's set-up has no number in \"" + name + "\"");
    return *number;
}
} // namespace

RollingLog::RollingLog(const XmlElement& appender)
    : _path(appender.Child("file").Attribute("value").value_or(""))
    , _largestSize(NumberIn(appender, "largestSize"))
    , _olderFiles(int(NumberIn(appender, "olderFiles")))
{
    if (!Open())
        throw std::system_error(errno, std::generic_category(), "cannot open the log \"" + _path + "\"");
}

RollingLog::~RollingLog() { Close(); }

void RollingLog::Write(std::string_view line)
{
    const std::string text = std::string(line) + '\n';
    bool isNews;
    {
        const std::lock_guard guard(_lock);
        const bool failed = !Append(text);
        isNews = failed && !_isFailing;
        _isFailing = failed;
    }
    // Told on the change from working to failing, after the lock is released. A line that gets
    // through arms the warning again.
    if (isNews)
        EngineLog::Warn("The log file cannot be written, lines are lost: " + _path);
}

bool RollingLog::Append(std::string_view text)
{
    struct stat status { };
    // No links left means the file was deleted: writes would still succeed, but into a file
    // without a name. A negative descriptor is left by a failed Open, so each later line tries
    // again.
    if (_file < 0 || fstat(_file, &status) != 0 || status.st_nlink == 0) {
        Close();
        if (!Open())
            return false;
        status.st_size = 0;
    }
    // With a limit of 100 and 90 bytes in the file, a text of 10 still fits and one of 11 rolls.
    // An empty file never rolls, so a line above the limit is written whole.
    if (_largestSize > 0 && status.st_size > 0 && status.st_size + text.size() > _largestSize)
        Roll();

    while (!text.empty()) {
        const ssize_t written = write(_file, text.data(), text.size());
        if (written < 0 && errno != EINTR)
            return false;
        text.remove_prefix(std::max<ssize_t>(written, 0));
    }
    return true;
}

bool RollingLog::Open()
{
    _file = open(_path.c_str(), O_WRONLY | O_CREAT | O_APPEND | O_CLOEXEC, 0600);
    return _file >= 0;
}

void RollingLog::Close()
{
    if (_file >= 0)
        close(_file);
    _file = -1;
}

void RollingLog::Roll()
{
    Close();
    // The oldest goes first, so that no rename overwrites a file still to be moved. With 3 older
    // files, 2 replaces 3, 1 becomes 2 and the current file becomes 1.
    for (int i = _olderFiles; i > 0; --i)
        rename(OlderPath(i - 1).c_str(), OlderPath(i).c_str()); // the first rolls have no such file yet
    if (_olderFiles == 0)
        unlink(_path.c_str());
    Open();
}

std::string RollingLog::OlderPath(int number) const
{
    if (number == 0)
        return _path;
    // Without a slash rfind gives npos, and adding 1 makes that 0. Dots in directories don't
    // count: a.b/log.txt with 2 gives a.b/log.2.txt, and a name without a dot gets the number at
    // its end.
    const size_t name = _path.rfind('/') + 1;
    const size_t dot = std::min(_path.find('.', name), _path.size());
    return _path.substr(0, dot) + "." + std::to_string(number) + _path.substr(dot);
}
