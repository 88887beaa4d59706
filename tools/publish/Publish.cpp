/*
 * Turns packed bundles into the folder that clients are served from: one file for each bundle and
 * an enciphered list of them. PublishContent first reads all bundles and notes file name,
 * checksums and links for each; only then does it write the list, since ListEntry follows links
 * from bundle to bundle through the whole map. Files whose bytes are the same as before are left
 * alone.
 */
#include "tools/publish/Publish.h"

#include <algorithm>
#include <filesystem>
#include <set>
#include <zlib.h>

#include "engine/basics/Text.h"
#include "engine/codec/Base64.h"
#include "engine/codec/DesCbc.h"
#include "engine/codec/Md5.h"
#include "engine/core/Bundle.h"
#include "engine/files/Files.h"

namespace fs = std::filesystem;

namespace {
// Has to match the name that tools/pack gives the bundle with the tables.
constexpr char kScript[] = "base/script";

struct Published {
    std::string FileName, Checksum;
    uint32_t Crc;
    std::set<std::string> Uses; // names of bundles that its object files link to
};
using AllPublished = std::map<std::string, Published>; // by the bundles' names

// Links are written "folder/name", perhaps with a sprite or an operation behind them.
std::set<std::string> FindLinkedFolders(const Bundle& bundle)
{
    std::set<std::string> folders;
    for (const Bundle::Entry& entry : bundle.Entries()) {
        if (!entry.Ending.ends_with("xml"))
            continue;
        const FileBytes file = bundle.Read(entry);
        const std::string_view text = file;
        for (size_t begin = 0; begin < text.size();) {
            const size_t end = std::min(text.find_first_of("\"'<>:;,() \t\r\n", begin), text.size());
            const std::string_view word = text.substr(begin, end - begin);
            // ui/shop/atlas_icons:coin gives ui/shop. Any word with a slash counts, also one that
            // is no link: CollectDependencies passes over names that aren't published.
            if (const size_t slash = word.rfind('/'); slash != word.npos)
                folders.emplace(word.substr(0, slash));
            begin = end + 1;
        }
    }
    return folders;
}

// Clients open only what the list names for a bundle, so it names everything, what is needed first in front.
void CollectDependencies(
    const AllPublished& all, const std::string& name, std::set<std::string>& seen, std::vector<std::string>& found)
{
    // Marked before its links are followed, so bundles that link to each other in a circle come to
    // an end.
    if (!seen.insert(name).second)
        return;
    for (const std::string& used : all.at(name).Uses) {
        if (all.contains(used))
            CollectDependencies(all, used, seen, found);
    }
    found.push_back(name);
}

std::string ListEntry(const AllPublished& all, const std::string& name)
{
    std::set<std::string> seen;
    std::vector<std::string> dependencies;
    CollectDependencies(all, name, seen, dependencies);
    // A bundle is added after all that it uses, so this one is last.
    dependencies.pop_back(); // itself
    std::string joined;
    for (const std::string& one : dependencies)
        joined += (joined.empty() ? "" : ";") + one;
    const Published& bundle = all.at(name);
    return name + ":" + bundle.FileName + ":1:" + std::to_string(bundle.Crc) + ":" + bundle.Checksum
        + ":False:False:" + joined + ":\n";
}

// A file that has not changed keeps its time.
void WriteIfChanged(const std::string& path, ByteView bytes)
{
    // The size is compared first, so the old file is only read when both are equally long.
    if (!Files::Exists(path) || Files::Size(path) != bytes.size() || Md5(Files::ReadAll(path)) != Md5(bytes))
        Files::ReplaceFile(path, bytes);
}
} // namespace

void PublishContent(const PublishOptions& options)
{
    std::string version = options.Version;
    std::replace(version.begin(), version.end(), '.', '_');
    const std::string folder = options.Folder + "/" + version + "/Android";
    Files::CreateFolder(folder);

    AllPublished all;
    for (const auto& file : fs::recursive_directory_iterator(options.Packed)) {
        const std::string name = fs::relative(file.path(), options.Packed).replace_extension().generic_string();
        if (file.path().extension() != ".bundle" || name == "builtin")
            continue;
        Bytes bytes = Files::ReadAll(file.path());
        // A script given in the options takes the place of the packed one; checksum and CRC below
        // are then those of the new bundle.
        if (name == kScript && !options.Script.empty()) {
            const std::string script = Bundle::Write(name, { { "clientscript", "bytes", options.Script } });
            bytes.assign(script.begin(), script.end());
        }
        const auto bundle = Bundle::FromBytes(std::string(AsText(bytes)));
        if (!bundle)
            throw std::runtime_error(file.path().string() + " is no bundle");
        // All files lie in one folder: ui/shop becomes ui.shop.bytes.
        std::string fileName = name + ".bytes";
        std::replace(fileName.begin(), fileName.end(), '/', '.');
        WriteIfChanged(folder + "/" + fileName, bytes);
        const auto crc = uint32_t(crc32_z(0, bytes.data(), bytes.size()));
        all[name] = { fileName, Md5(bytes), crc, FindLinkedFolders(*bundle) };
    }

    // The packer's version, and a key that no bundle uses.
    std::string body = "1\n00000000\n";
    for (const auto& [name, _] : all)
        body += ListEntry(all, name);
    const std::string list = ToBase64(DesCbc(AsBytes(options.Key)).Encrypt(AsBytes(body)));
    // The version stands readable in the first line, the enciphered list behind it in Base64.
    WriteIfChanged(folder + "/_dlcdata.txt", AsBytes(options.Version + "\n" + list));
}
