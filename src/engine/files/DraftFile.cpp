#include "engine/files/DraftFile.h"

#include <atomic>
#include <cerrno>
#include <fcntl.h>
#include <filesystem>
#include <system_error>
#include <unistd.h>
#include <utility>

#include "engine/files/Files.h"

// Two drafts of one file may be there at once: a new one, and one that another thread is about to drop.
static std::string DraftName(const std::string& path)
{
    static std::atomic<int> number = 0;
    return path + ".new" + std::to_string(++number);
}

[[noreturn]] static void Fail(const std::string& path)
{
    throw std::system_error(errno, std::generic_category(), "cannot write \"" + path + "\"");
}

DraftFile::DraftFile(std::string path)
    : _path(std::move(path))
    , _draft(DraftName(_path))
    , _file(open(_draft.c_str(), O_WRONLY | O_CREAT | O_TRUNC | O_CLOEXEC, 0666))
{
    if (_file < 0)
        Fail(_path);
}

DraftFile::~DraftFile()
{
    if (_file < 0)
        return;
    close(_file);
    unlink(_draft.c_str());
}

void DraftFile::Add(ByteView piece)
{
    while (!piece.empty()) {
        const ssize_t count = write(_file, piece.data(), piece.size());
        if (count < 0 && errno != EINTR)
            Fail(_path);
        piece = piece.subspan(size_t(std::max<ssize_t>(count, 0)));
    }
}

void DraftFile::Flush()
{
    if (fsync(_file) != 0)
        Fail(_path);
}

void DraftFile::Finish()
{
    if (Files::IsFolder(_path))
        Files::PutAside(_path);
    std::filesystem::rename(_draft, _path);
    close(std::exchange(_file, -1));
}
