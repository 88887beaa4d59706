#include "engine/view/SystemFonts.h"

#include <algorithm>
#include <filesystem>
#include <ft2build.h>
#include FT_FREETYPE_H

#include "engine/core/App.h"
#include "engine/core/MappedFile.h"
#include "engine/core/Workers.h"
#include "engine/view/GlyphTexture.h"

// Of desktops, phones and tablets.
static constexpr const char* kFolders[] = { "/usr/share/fonts", "/system/fonts", "/System/Library/Fonts" };

// What looks most like the game's own fonts comes first; emoji have their own.
static int RankOf(std::string_view path)
{
    const auto has = [path](std::string_view word) { return path.find(word) != path.npos; };
    if (has("Emoji"))
        return 0;
    const bool isOdd = has("Italic") || has("Oblique") || has("Serif") || has("Mono") || has("Condensed");
    return 1 + (has("Bold") ? 0 : 1) + (has("Sans") ? 0 : 2) + (isOdd ? 4 : 0);
}

static std::vector<std::string> AllFiles()
{
    namespace fs = std::filesystem;
    std::vector<std::string> files;
    std::error_code error;
    for (const char* const folder : kFolders) {
        // A folder that can't be read ends the walk, as one that doesn't exist.
        for (fs::recursive_directory_iterator file(folder, error), end; !error && file != end; file.increment(error)) {
            const std::string ending = file->path().extension();
            if (ending == ".ttf" || ending == ".otf" || ending == ".ttc")
                files.push_back(file->path());
        }
    }
    std::ranges::sort(files, {}, [](const std::string& path) { return std::pair(RankOf(path), path); });
    return files;
}

// As few as have these letters, as far as there are any.
static std::vector<FileBytes> FindFiles(std::u32string letters)
{
    std::vector<FileBytes> found;
    // One of its own: a library serves one thread.
    FT_Library library = nullptr;
    if (FT_Init_FreeType(&library) != 0)
        return found;
    for (const std::string& path : AllFiles()) {
        FT_Face face = nullptr;
        if (FT_New_Face(library, path.c_str(), 0, &face) != 0)
            continue;
        if (std::erase_if(letters, [face](char32_t letter) { return FT_Get_Char_Index(face, letter) != 0; }) > 0)
            found.push_back(MapFile(path));
        FT_Done_Face(face);
        if (letters.empty())
            break;
    }
    FT_Done_FreeType(library);
    return found;
}

// The last posted calls run when the view is gone already.
static void PostToView(std::function<void()> call)
{
    App::PostToMain([call = std::move(call)] {
        if (!App::Get().HasQuit())
            call();
    });
}

void SystemFonts::LookFor(char32_t letter)
{
    if (_known.find(letter) != _known.npos)
        return;
    _known += letter;
    _next += letter;
    if (_next.size() == 1)
        PostToView([] { GlyphTexture::Get().System.Begin(); });
}

void SystemFonts::Begin()
{
    Workers::Do([letters = std::exchange(_next, {})] {
        const std::vector<FileBytes> files = FindFiles(letters);
        if (files.empty())
            return;
        PostToView([files] {
            for (const FileBytes& file : files)
                GlyphTexture::Get().System.Found.push_back(Font::Read(file));
            std::erase(GlyphTexture::Get().System.Found, nullptr);
            Font::Renew();
        });
    });
}
