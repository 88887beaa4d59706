/*
 * Wraps the system's file calls and std::filesystem so that a failure comes out as an exception.
 * Content passes through an OpenFile, which closes its descriptor at the end of the scope, or
 * through a DraftFile where the old content has to stay until the new is whole. A folder in the
 * way of WriteAll, or a file in the way of CreateFolder, is renamed by PutAside, not deleted. No
 * state is kept between calls.
 */
#include "engine/files/Files.h"

#include <algorithm>
#include <cerrno>
#include <fcntl.h>
#include <filesystem>
#include <sys/stat.h>
#include <system_error>
#include <unistd.h>

#include "engine/files/DraftFile.h"

namespace fs = std::filesystem;

namespace {
// The reason is taken from errno, so this has to follow the failed call at once.
[[noreturn]] void Fail(const char* action, const std::string& path)
{
    throw std::system_error(errno, std::generic_category(), std::string("cannot ") + action + " \"" + path + "\"");
}

class OpenFile {
public:
    OpenFile(const char* action, const std::string& path, int flags)
        : _action(action)
        , _path(path)
        , _file(open(path.c_str(), flags | O_CLOEXEC, 0666))
    {
        // An object whose constructor throws gets no destructor call, so close doesn't see the -1.
        if (_file < 0)
            Fail(action, path);
    }
    ~OpenFile() { close(_file); }
    OpenFile(const OpenFile&) = delete;

    // Like read and write, which take the rest at the next call when they are interrupted.
    size_t Transfer(auto function, auto* data, size_t size) const
    {
        ssize_t count;
        do {
            count = function(_file, data, size);
        } while (count < 0 && errno == EINTR);
        if (count < 0)
            Fail(_action, _path);
        return size_t(count);
    }

private:
    const char* const _action;
    // Not a copy: the caller's string must outlive this object.
    const std::string& _path;
    const int _file;
};

std::vector<std::string> List(const std::string& folder, bool folders)
{
    std::vector<std::string> paths;
    for (const fs::directory_entry& entry : fs::directory_iterator(folder)) {
        if (folders ? entry.is_directory() : entry.is_regular_file())
            paths.push_back(entry.path());
    }
    // A directory is walked in no particular order. Names compare byte by byte, so "a10" comes
    // before "a2".
    std::sort(paths.begin(), paths.end());
    return paths;
}
} // namespace

bool Files::Exists(const std::string& path) { return fs::exists(path); }
bool Files::IsFolder(const std::string& path) { return fs::is_directory(path); }
uint64_t Files::Size(const std::string& path) { return fs::file_size(path); }

UtcDateTime Files::LastWriteTime(const std::string& path)
{
    struct stat status;
    if (stat(path.c_str(), &status) != 0)
        Fail("look at", path);
    return UtcDateTime(std::chrono::seconds(status.st_mtim.tv_sec)
        + std::chrono::floor<UtcDateTime::Span>(std::chrono::nanoseconds(status.st_mtim.tv_nsec)));
}

Bytes Files::ReadAll(const std::string& path)
{
    const OpenFile file("read", path, O_RDONLY);
    Bytes content(fs::file_size(path) + 1); // one more, to meet the end in the first round
    size_t length = 0;
    // Ten bytes make a buffer of 11: the first read brings 10, the second has room for one more
    // and brings 0, the end. If the file has grown and fills the buffer, that doubles, since a
    // read without room would bring 0 as well and pass for the end.
    while (const size_t count = file.Transfer(read, content.data() + length, content.size() - length)) {
        length += count;
        if (length == content.size())
            content.resize(length * 2);
    }
    content.resize(length);
    return content;
}

void Files::WriteAll(const std::string& path, ByteView content)
{
    if (IsFolder(path))
        PutAside(path);
    const OpenFile file("write", path, O_WRONLY | O_CREAT | O_TRUNC);
    // One write may take only a part; the rest goes with the next.
    while (!content.empty())
        content = content.subspan(file.Transfer(write, content.data(), content.size()));
}

void Files::ReplaceFile(const std::string& path, ByteView content)
{
    // If Add throws, the destructor removes the draft and the old file is untouched.
    DraftFile draft(path);
    draft.Add(content);
    draft.Finish();
}

void Files::Copy(const std::string& from, const std::string& to)
{
    // This compares the files themselves, so a link or another spelling of the same path is
    // recognised too.
    if (!fs::exists(to) || !fs::equivalent(from, to))
        fs::copy_file(from, to, fs::copy_options::overwrite_existing);
}

void Files::Rename(const std::string& from, const std::string& to) { fs::rename(from, to); }
void Files::Delete(const std::string& file) { fs::remove(file); }

void Files::PutAside(const std::string& path)
{
    const std::string aside = path + ".broken";
    std::string name = aside;
    // Renaming onto an existing file would replace it, so the search goes on until a name is free.
    for (int number = 2; fs::exists(name); ++number)
        name = aside + std::to_string(number);
    fs::rename(path, name); // takes no room on the disk
}

void Files::CreateFolder(const std::string& path)
{
    // "saves/" becomes "saves". "/" becomes an empty name, which doesn't exist, so nothing is put
    // aside.
    const std::string name = path.substr(0, path.find_last_not_of('/') + 1); // with a "/" a file isn't found
    if (fs::exists(name) && !fs::is_directory(name))
        PutAside(name);
    fs::create_directories(path);
}

void Files::CreatePrivateFolder(const std::string& path)
{
    fs::create_directories(path);
    // Also narrows a folder that was there before. Parents made on the way keep the usual
    // permissions.
    fs::permissions(path, fs::perms::owner_all);
}

void Files::DeleteTree(const std::string& folder) { fs::remove_all(folder); }
std::vector<std::string> Files::ListFiles(const std::string& folder) { return List(folder, false); }
std::vector<std::string> Files::ListFolders(const std::string& folder) { return List(folder, true); }

// Works on the text alone: the path needn't exist, and ".." is resolved without following links.
std::string Files::FullPath(const std::string& path) { return fs::absolute(path).lexically_normal(); }

std::string Files::LastComponent(const std::string& path) { return path.substr(path.rfind('/') + 1); }

std::string Files::RelativePath(const std::string& folder, const std::string& path)
{
    // "data" and "data/maps/a.png" give "maps/a.png"; a path outside the folder begins with "..".
    return fs::path(FullPath(path)).lexically_relative(FullPath(folder + "/"));
}

std::string Files::ChildPath(const std::string& folder, std::string_view name)
{
    // The length 3 makes the null character one of those searched for; without it the text would
    // end there.
    if (name.empty() || name == "." || name == ".." || name.find_first_of(std::string_view("/\\\0", 3)) != name.npos)
        throw std::invalid_argument("\"" + std::string(name) + "\" is not the name of a file");
    return folder + (folder.ends_with('/') ? "" : "/") + std::string(name);
}
