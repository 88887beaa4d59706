// Turns the readable content into bundles, as the app and the content server want them.
//
//   pack content build/content
//
// Each folder with files becomes a bundle of its name, content/builtin one with all that lies below it. Only what
// changed since the last time is done again.
#include <algorithm>
#include <atomic>
#include <cstdio>
#include <filesystem>
#include <fstream>
#include <iostream>
#include <iterator>
#include <map>
#include <pugixml.hpp>
#include <set>
#include <sstream>
#include <thread>
#include <unistd.h>

#include "engine/basics/Text.h"
#include "engine/core/Bundle.h"
#include "engine/files/Files.h"
#include "tools/pack/AtlasPacker.h"
#include "tools/tables/TableWriter.h"

namespace fs = std::filesystem;

// Raise it when the same content packs into something else.
static constexpr int kPackerVersion = 3;

// The bundle with the game's database, which all of content/tables and content/texts become.
static constexpr char kTables[] = "base/script";

// Endings whose files go into a bundle byte for byte. An ending that neither stands here nor has a
// branch in Pack is left out without a message.
static const std::set<std::string> kCopied { "txt", "bytes", "json", "csv", "config", "ogg", "wav", "png", "jpg", "ttf",
    "otf", "ttc", "db" };

namespace {
std::string ReadFile(const fs::path& path)
{
    std::ifstream file(path, std::ios::binary);
    if (!file)
        throw std::runtime_error("can't read " + path.string());
    return { std::istreambuf_iterator<char>(file), {} };
}

void WriteFile(const fs::path& path, const std::string& bytes)
{
    fs::create_directories(path.parent_path());
    Files::ReplaceFile(path.string(), AsBytes(bytes));
}

// FNV-1a in 64 bits, as hex digits. It names the drawn pictures and makes the stamps, so another
// hash means that all is drawn and packed again. The cast keeps bytes from 0x80 up from changing
// the upper bits where char is signed.
std::string Hash(std::string_view text)
{
    uint64_t hash = 0xCBF29CE484222325;
    for (const char c : text)
        hash = (hash ^ uint8_t(c)) * 0x100000001B3;
    std::ostringstream out;
    out << std::hex << hash;
    return out.str();
}

// Threads take the next number from one counter, so each number is worked on at most once, in no
// fixed order; work must bear being called from several threads. After a failure no new number is
// begun, those under way finish, and the first exception is thrown to the caller.
void InParallel(size_t count, const std::function<void(size_t)>& work)
{
    std::atomic<size_t> next = 0;
    std::exception_ptr failure;
    std::atomic<bool> failed = false;
    std::vector<std::thread> threads;
    // hardware_concurrency() may give 0.
    for (unsigned i = 0; i < std::max(1u, std::thread::hardware_concurrency()); ++i) {
        threads.emplace_back([&] {
            for (size_t one = next++; one < count && !failed; one = next++) {
                // An exception that left a thread would end the program.
                try {
                    work(one);
                } catch (...) {
                    // Only the first to set the flag writes failure, and it is read after all
                    // threads have joined, so it needs no lock.
                    if (!failed.exchange(true))
                        failure = std::current_exception();
                }
            }
        });
    }
    for (std::thread& thread : threads)
        thread.join();
    if (failure)
        std::rethrow_exception(failure);
}

// Makes one word for the shell. Inside single quotes only the quote itself ends the text, so it is
// closed, escaped and opened again: it's becomes 'it'\''s'.
std::string Quoted(const std::string& path)
{
    std::string quoted = "'";
    for (const char c : path)
        quoted += c == '\'' ? "'\\''" : std::string(1, c);
    return quoted + "'";
}

// Sorts the content into bundles and packs those whose stamp no longer fits. DrawAll has to run
// before Pack, which only reads the pictures that it left in .drawn. No member changes after
// construction, so many bundles can be packed at once.
class Packer {
public:
    Packer(fs::path from, fs::path to)
        : _from(std::move(from))
        , _to(std::move(to))
    {
    }

    void Run()
    {
        std::map<std::string, std::vector<fs::path>> bundles; // files by bundle
        for (const auto& file : fs::recursive_directory_iterator(_from)) {
            // A file that lies directly in the content folder belongs to no bundle.
            if (file.is_regular_file() && file.path().parent_path() != _from)
                bundles[BundleOf(fs::relative(file.path(), _from))].push_back(file.path());
        }
        std::vector<std::pair<std::string, std::vector<fs::path>>> changed;
        for (auto& [name, files] : bundles) {
            // Folders are listed in no fixed order; sorted, the same files give the same stamp and
            // go into the bundle in the same order.
            std::sort(files.begin(), files.end());
            if (!IsCurrent(name, files))
                changed.emplace_back(name, files);
        }
        RemoveOld(bundles);
        DrawAll(changed);
        InParallel(changed.size(), [&](size_t i) { Pack(changed[i].first, changed[i].second); });
        std::cout << changed.size() << " of " << bundles.size() << " bundles packed\n";
    }

private:
    static bool IsAtlas(const fs::path& folder) { return folder.filename().string().starts_with("atlas_"); }

    // Takes a path relative to the content: ui/shop/atlas_icons/coin.svg belongs to ui/shop, as an
    // atlas is part of the bundle around it, and builtin/a/b.png to builtin.
    static std::string BundleOf(const fs::path& file)
    {
        if (*file.begin() == "builtin")
            return "builtin";
        if (*file.begin() == "tables" || *file.begin() == "texts")
            return kTables;
        const fs::path folder = file.parent_path();
        return (IsAtlas(folder) ? folder.parent_path() : folder).generic_string();
    }
    fs::path BundleFile(const std::string& name) const { return _to / (name + ".bundle"); }

    // Sizes and times of all files: a changed one is packed again.
    static std::string StampOf(const std::vector<fs::path>& files)
    {
        // The paths count too, so a file that is added, renamed or gone changes the stamp. The
        // contents aren't read.
        std::string all = std::to_string(kPackerVersion);
        for (const fs::path& file : files) {
            all += file.string() + " " + std::to_string(fs::file_size(file)) + " "
                + std::to_string(fs::last_write_time(file).time_since_epoch().count()) + "\n";
        }
        return Hash(all);
    }
    bool IsCurrent(const std::string& name, const std::vector<fs::path>& files) const
    {
        const fs::path stamp = BundleFile(name).string() + ".stamp";
        // The order matters: ReadFile throws when there is no stamp.
        return fs::exists(BundleFile(name)) && fs::exists(stamp) && ReadFile(stamp) == StampOf(files);
    }
    void RemoveOld(const std::map<std::string, std::vector<fs::path>>& bundles) const
    {
        if (!fs::exists(_to))
            return;
        // Gathered first, since it isn't specified what the iterator does with files that are
        // removed while it walks.
        std::vector<fs::path> old;
        for (const auto& file : fs::recursive_directory_iterator(_to)) {
            const std::string name = fs::relative(file.path(), _to).replace_extension().generic_string();
            if (file.path().extension() == ".bundle" && !bundles.contains(name))
                old.push_back(file.path());
        }
        for (const fs::path& file : old) {
            fs::remove(file);
            fs::remove(file.string() + ".stamp");
        }
    }

    // Pixels that a point of the design takes: large pictures are soft and need no second one.
    static int ZoomOf(const fs::path& svg, const std::string& text)
    {
        static constexpr float kLarge = 256;
        pugi::xml_document document;
        document.load_string(text.c_str());
        std::istringstream box(document.document_element().attribute("viewBox").value());
        float x = 0, y = 0, width = 0, height = 0;
        box >> x >> y >> width >> height;
        // An atlas has one pixel size for all its sprites, so its drawings are taken twofold
        // whatever their size. Elsewhere a viewBox of "0 0 256 100" gives 2 and "0 0 300 100"
        // gives 1; without one the sides are 0 and it gives 2.
        return IsAtlas(svg.parent_path()) || std::max(width, height) <= kLarge ? 2 : 1;
    }
    fs::path PixelsOf(const fs::path& svg, const std::string& text) const
    {
        // The name comes from zoom and text, so an unchanged drawing is found again even under
        // another file name, and the same text at another zoom gets its own picture.
        return _to / ".drawn" / (Hash(std::to_string(ZoomOf(svg, text)) + text) + ".png");
    }

    void DrawAll(const std::vector<std::pair<std::string, std::vector<fs::path>>>& bundles) const
    {
        std::vector<fs::path> drawings;
        for (const auto& [_, files] : bundles)
            std::copy_if(files.begin(), files.end(), std::back_inserter(drawings),
                [](const fs::path& file) { return file.extension() == ".svg"; });
        fs::create_directories(_to / ".drawn");
        InParallel(drawings.size(), [&](size_t i) {
            const fs::path& svg = drawings[i];
            const std::string text = ReadFile(svg);
            const fs::path out = PixelsOf(svg, text);
            if (fs::exists(out))
                return;
            // Two drawings may be the same file, and another pack may be at work in the same folder.
            const std::string draft = out.string() + "." + std::to_string(getpid()) + "." + std::to_string(i);
            const std::string command = "rsvg-convert -z " + std::to_string(ZoomOf(svg, text)) + " -o " + Quoted(draft)
                + " " + Quoted(svg.string());
            if (std::system(command.c_str()) != 0) {
                fs::remove(draft);
                throw std::runtime_error(svg.string() + " can't be drawn");
            }
            // Renamed only when whole: whoever finds this name takes the picture as done.
            fs::rename(draft, out);
        });
    }

    Drawing ReadDrawing(const fs::path& svg) const
    {
        const std::string text = ReadFile(svg);
        Drawing drawing;
        drawing.Name = svg.stem().string();
        drawing.Rows = DecodePicture(ReadFile(PixelsOf(svg, text)));
        // PackAtlas repeats a drawing's outermost pixels, so there must be some.
        if (drawing.Rows.Pixels.empty())
            throw std::runtime_error(svg.string() + " gives no picture");
        pugi::xml_document document;
        document.load_string(text.c_str());
        const auto read = [&](const char* attribute, float(&sides)[4]) {
            std::istringstream numbers(document.document_element().attribute(attribute).value());
            // Points of the design become pixels: "4 2" at zoom 2 gives 8, 4, 0, 0, as sides
            // without a number stay 0.
            for (float& side : sides) {
                if (numbers >> side)
                    side *= float(ZoomOf(svg, text));
            }
        };
        read("data-padding", drawing.Padding);
        read("data-border", drawing.Border);
        return drawing;
    }

    // Samples fill a screen for pictures only.
    static std::string WithoutSamples(const fs::path& file)
    {
        const std::string text = ReadFile(file);
        pugi::xml_document document;
        const pugi::xml_parse_result result = document.load_buffer(text.data(), text.size());
        if (!result) {
            // pugixml gives an offset into the text; the line breaks before it, plus one, are the
            // line.
            const auto line = 1 + std::count(text.begin(), text.begin() + result.offset, '\n');
            throw std::runtime_error(file.string() + ":" + std::to_string(line) + ": " + result.description());
        }
        for (const pugi::xpath_node& sample : document.select_nodes("//sample"))
            sample.parent().remove_child(sample.node());
        std::ostringstream out;
        document.save(out, "", pugi::format_raw);
        return out.str();
    }

    void Pack(const std::string& name, const std::vector<fs::path>& files) const
    {
        std::vector<Bundle::File> packed;
        std::map<fs::path, std::vector<Drawing>> atlases;
        const fs::path root = _from / name;
        // WriteTables gets the content folder itself; files only serves for the stamp here.
        if (name == kTables)
            return Finish(name, files, { { "clientscript", "bytes", WriteTables(_from.string()) } });
        for (const fs::path& file : files) {
            const std::string path = fs::relative(file, root).generic_string();
            // The ending begins at the first dot of the file's name, not the last: main.scene.xml
            // is the asset main with the ending scene.xml. Dots in folders don't count. Without a
            // slash rfind gives npos, and one more is 0, the start.
            const size_t dot = path.find('.', path.rfind('/') + 1);
            const std::string asset = path.substr(0, dot), ending = dot == path.npos ? "" : path.substr(dot + 1);
            if (ending == "svg" && IsAtlas(file.parent_path())) {
                // An atlas needs all its drawings at once, so they are only gathered here.
                atlases[file.parent_path()].push_back(ReadDrawing(file));
            } else if (ending == "svg") {
                const std::string text = ReadFile(file);
                const char* size = ZoomOf(file, text) == 2 ? "half.png" : "point.png";
                packed.push_back({ asset, size, ReadFile(PixelsOf(file, text)) });
            } else if (ending == "xml" || ending == "scene.xml" || ending == "clip.xml") {
                packed.push_back({ asset, ending, WithoutSamples(file) });
            } else if (ending.ends_with(".from")) {
                // A file that a package of the system brings: its path stands inside.
                const std::string from(Trim(ReadFile(file)));
                // logo.png.from is packed as logo with the ending png: the five letters of ".from"
                // are cut off.
                packed.push_back({ asset, ending.substr(0, ending.size() - 5), ReadFile(from) });
            } else if (kCopied.contains(ending)) {
                packed.push_back({ asset, ending, ReadFile(file) });
            }
        }
        for (const auto& [folder, drawings] : atlases) {
            const std::string path = fs::relative(folder, root).generic_string(), texture = path + "_pixels";
            // The texture is named by its bundle and path, such as ui/shop/atlas_icons_pixels, in
            // builtin by the path alone.
            const std::string place = name == "builtin" ? texture : name + "/" + texture;
            const PackedAtlas atlas = PackAtlas(folder.filename().string(), place, drawings);
            packed.push_back({ path, "xml", atlas.ObjectFile });
            packed.push_back({ texture, "png", EncodePng(atlas.Width, atlas.Height, atlas.Pixels.data(), true) });
        }
        Finish(name, files, std::move(packed));
    }
    void Finish(const std::string& name, const std::vector<fs::path>& files, std::vector<Bundle::File> packed) const
    {
        WriteFile(BundleFile(name), Bundle::Write(name, std::move(packed)));
        // Written last: a run that breaks off before leaves no stamp that fits, and the bundle is
        // packed again.
        WriteFile(BundleFile(name).string() + ".stamp", StampOf(files));
    }

    const fs::path _from, _to;
};
} // namespace

int main(int count, char** arguments)
{
    if (count != 3) {
        std::cerr << "pack CONTENT OUTPUT\n";
        return 2;
    }
    try {
        Packer(arguments[1], arguments[2]).Run();
        return 0;
    } catch (const std::exception& error) {
        std::cerr << error.what() << "\n";
        return 1;
    }
}
