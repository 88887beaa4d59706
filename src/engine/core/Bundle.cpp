/*
 * Packs files into one run of bytes and finds them again by an index. Write puts the index before
 * the contents; FromBytes checks the whole index at once, so Read can later cut a file out by
 * place and size alone. FromFolder builds the same kind of index over loose files, and OpenOver
 * merges the two. An entry's File decides where Read goes.
 */
#include "engine/core/Bundle.h"

#include <algorithm>
#include <filesystem>
#include <fstream>
#include <iterator>

#include "engine/core/MappedFile.h"

// A bundle's file, numbers little-endian:
//   "KUVB" 1   u32 length and text: name   u32 count
//   for each file: path and ending (u32 length and text each), u64 place from the start, u64 size
//   the files' bytes
static constexpr std::string_view kMark("KUVB\x01", 5);

namespace {
// Lowest byte first: 258 in 4 bytes is appended as 2, 1, 0, 0.
void PutNumber(std::string& out, uint64_t number, int bytes)
{
    for (int i = 0; i < bytes; ++i)
        out.push_back(char(number >> 8 * i));
}

void PutText(std::string& out, std::string_view text)
{
    PutNumber(out, text.size(), 4);
    out += text;
}

// Reads forward; whatever passes the end fails, for good.
struct Cursor {
    std::string_view Rest;
    bool Failed = false;

    uint64_t Number(int bytes)
    {
        uint64_t number = 0;
        if (Rest.size() < size_t(bytes))
            Failed = true;
        // Without the uint8_t step, a byte from 0x80 up could turn negative and set all the higher
        // bits of the number.
        for (int i = 0; i < bytes && !Failed; ++i)
            number |= uint64_t(uint8_t(Rest[i])) << 8 * i;
        // A failure drops the rest, so later numbers read as 0 and later texts as empty, and a
        // caller may check Failed once at the end.
        Rest.remove_prefix(Failed ? Rest.size() : bytes);
        return number;
    }
    std::string Text()
    {
        const uint64_t size = Number(4);
        if (size > Rest.size())
            Failed = true;
        if (Failed)
            return {};
        const std::string text(Rest.substr(0, size));
        Rest.remove_prefix(size);
        return text;
    }
};

std::string ReadFile(const std::string& path)
{
    std::ifstream file(path, std::ios::binary);
    return { std::istreambuf_iterator<char>(file), {} };
}
} // namespace

std::shared_ptr<const Bundle> Bundle::Open(const std::string& path) { return FromBytes(MapFile(path)); }

std::shared_ptr<const Bundle> Bundle::FromBytes(FileBytes bytes)
{
    const auto bundle = std::make_shared<Bundle>();
    bundle->_bytes = std::move(bytes);
    return bundle->ReadIndex() ? bundle : nullptr;
}

bool Bundle::ReadIndex()
{
    const std::string_view bytes = _bytes;
    if (!bytes.starts_with(kMark))
        return false;
    Cursor cursor { bytes.substr(kMark.size()) };
    _name = cursor.Text();
    const uint64_t count = cursor.Number(4);
    // The count comes from the file; a far too large one ends with the first read that fails, not
    // after that many rounds.
    for (uint64_t i = 0; i < count && !cursor.Failed; ++i) {
        // Braces evaluate from left to right, so the four reads follow the order in the file.
        // Arguments in parentheses would have no such order.
        Entry entry { cursor.Text(), cursor.Text(), cursor.Number(8), cursor.Number(8), {} };
        // Subtracting can't overflow, while the sum of two large numbers could wrap and pass. In
        // 100 bytes, place 90 with size 20 fails, as only 10 are left.
        if (entry.Offset > bytes.size() || entry.Size > bytes.size() - entry.Offset)
            return false;
        _entries.push_back(std::move(entry));
    }
    return !cursor.Failed;
}

std::shared_ptr<const Bundle> Bundle::FromFolder(const std::string& folder, std::string name)
{
    namespace fs = std::filesystem;
    const auto bundle = std::make_shared<Bundle>();
    bundle->_name = std::move(name);
    std::error_code error;
    // With the error code given, a folder that can't be opened yields no files, and the bundle is
    // empty instead of null.
    for (const auto& file : fs::recursive_directory_iterator(folder, error)) {
        if (!file.is_regular_file())
            continue;
        const std::string path = fs::relative(file.path(), folder).generic_string();
        // Looks for the first dot of the file name, not of its folders. Without a slash, rfind
        // gives npos, and adding 1 wraps to 0. "ui/menu.scene.xml" becomes "ui/menu" and
        // "scene.xml"; a name without a dot is left out.
        const size_t dot = path.find('.', path.rfind('/') + 1);
        if (dot != std::string::npos) {
            bundle->_entries.push_back(
                { path.substr(0, dot), path.substr(dot + 1), 0, file.file_size(), file.path().string() });
        }
    }
    bundle->Sort();
    return bundle;
}

void Bundle::Sort()
{
    std::sort(_entries.begin(), _entries.end(),
        [](const Entry& a, const Entry& b) { return a.Path != b.Path ? a.Path < b.Path : a.Ending < b.Ending; });
}

std::shared_ptr<const Bundle> Bundle::OpenOver(const std::string& path, const std::string& folder)
{
    const auto bundle = std::make_shared<Bundle>();
    bundle->_bytes = MapFile(path);
    if (!bundle->ReadIndex())
        return nullptr;
    const auto readable = FromFolder(folder);
    for (const Entry& newer : readable->_entries) {
        const auto isSame = [&](const Entry& old) { return old.Path == newer.Path && old.Ending == newer.Ending; };
        const auto old = std::find_if(bundle->_entries.begin(), bundle->_entries.end(), isSame);
        // The whole entry is replaced, File included, so Read takes the loose file. A file the
        // bundle doesn't know joins only when its ending ends with "xml": a new "scene.xml" does,
        // a new "png" doesn't.
        if (old != bundle->_entries.end())
            *old = newer;
        else if (newer.Ending.ends_with("xml"))
            bundle->_entries.push_back(newer);
    }
    bundle->Sort();
    return bundle;
}

FileBytes Bundle::Read(const Entry& entry) const
{
    return entry.File.empty() ? _bytes.Part(entry.Offset, entry.Size) : FileBytes(ReadFile(entry.File));
}

bool Bundle::HasScenes() const
{
    return std::any_of(
        _entries.begin(), _entries.end(), [](const Entry& entry) { return entry.Ending == "scene.xml"; });
}

std::string Bundle::Write(std::string_view name, std::vector<File> files)
{
    std::sort(files.begin(), files.end(),
        [](const File& a, const File& b) { return a.Path != b.Path ? a.Path < b.Path : a.Ending < b.Ending; });
    std::string out(kMark);
    PutText(out, name);
    PutNumber(out, files.size(), 4);
    // Contents begin right behind the index, so its full length must be known before the first
    // place is written. Path "a" with ending "xml" takes 4 + 1 + 4 + 3 + 16 = 28 bytes. A change
    // to the entry's layout must change this sum too.
    size_t place = out.size();
    for (const File& file : files)
        place += 4 + file.Path.size() + 4 + file.Ending.size() + 16;
    for (const File& file : files) {
        PutText(out, file.Path);
        PutText(out, file.Ending);
        PutNumber(out, place, 8);
        PutNumber(out, file.Bytes.size(), 8);
        place += file.Bytes.size();
    }
    for (const File& file : files)
        out += file.Bytes;
    return out;
}
