#include "engine/files/DraftFile.h"

#include <cerrno>
#include <fcntl.h>
#include <filesystem>
#include <sys/file.h>
#include <sys/stat.h>
#include <system_error>
#include <unistd.h>
#include <utility>

#include "engine/files/Files.h"

[[noreturn]] static void Fail(const std::string& path, int error = errno)
{
    throw std::system_error(error, std::generic_category(), "cannot write \"" + path + "\"");
}

// Two drafts of one file may be there at once: a new one, and one that another thread is about to drop.
DraftFile::DraftFile(std::string path)
    : _path(std::move(path))
{
    for (int number = 1; _file < 0; ++number) {
        _draft = _path + ".new" + std::to_string(number);
        _file = Open();
    }
}

// None when somebody else has it. Whoever writes a draft holds its lock, so one that a killed process has left is free.
int DraftFile::Open() const
{
    const int file = open(_draft.c_str(), O_WRONLY | O_CREAT | O_CLOEXEC, 0666);
    if (file < 0) {
        const int error = errno;
        if (!Files::Exists(_draft))
            Fail(_path, error);
        return -1; // a folder, or another user's
    }
    // Until it was locked, its last owner may have finished it.
    struct stat locked, there;
    const bool isFree = (flock(file, LOCK_EX | LOCK_NB) == 0 || errno != EWOULDBLOCK) && fstat(file, &locked) == 0
        && stat(_draft.c_str(), &there) == 0 && locked.st_ino == there.st_ino && ftruncate(file, 0) == 0;
    if (isFree)
        return file;
    close(file);
    return -1;
}

DraftFile::~DraftFile()
{
    if (_file < 0)
        return;
    unlink(_draft.c_str()); // while it is locked
    close(_file);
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
