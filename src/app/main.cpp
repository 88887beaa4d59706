/*
 * Reads the command line and then either plays the game in a window or saves pictures of its
 * screens. The words of the command line end up in two objects: Options, which is used here, and
 * HostSetup, which is handed on to the stages. Both ways build a Stage for one size, language and
 * content folder, let it show something and destroy it before the next is built. Pictures are
 * shared out among forked processes that report failure through their exit codes, while playing
 * stays in this process and repeats for as long as a restart is asked for.
 */
#include <SDL.h>
#include <algorithm>
#include <cstdio>
#include <filesystem>
#include <fstream>
#include <optional>
#include <string>
#include <sys/wait.h>
#include <thread>
#include <unistd.h>
#include <vector>

#include "app/Stage.h"
#include "client/report/BugReporter.h"
#include "engine/basics/Numbers.h"
#include "engine/device/HostSetup.h"
#include "engine/files/Files.h"
#include "engine/sound/Mixer.h"
#include "engine/view/ScreenInfo.h"
#include "engine/web/WebRequest.h"

#ifdef __GLIBC__
#include <malloc.h>
#endif

static constexpr char kHelp[] = R"(poker [NAME]             plays; or shows one scene or object file
poker --picture [NAME…]  saves pictures in build/pictures/; without a name of every scene and pop-up
  --size WIDTHxHEIGHT    one size instead of two phones and two tablets
  --language CODE        such as ko or ja; en if not given
  --content FOLDER       readable object files that come before the packed ones
  --developer            the log on the terminal, and buttons for it on the screen
)";

#if __has_feature(address_sanitizer)
// Graphics drivers are unloaded at the end, and what they still hold would count as leaked from an unknown module.
extern "C" int dlclose(void*) { return 0; }
#endif

namespace {
struct Size {
    int Width, Height;
};

// Without names, Play starts the game and SavePictures takes every screen. Without a Screen,
// playing uses 1280x720 and pictures come in the four sizes listed in SavePictures.
struct Options {
    std::vector<std::string> Names;
    std::string Language = "en", Content;
    std::optional<Size> Screen;
    bool TakesPicture = false;
};

// For "1280x720" the x is at index 4, so the width is read from "1280" and the height from "720".
// Without an x the height is read from an empty text. Both have to fit into 16 bits, and zero is
// refused.
std::optional<Size> ReadSize(const std::string& text)
{
    const size_t cross = text.find('x');
    const auto width = ParseNumber<uint16_t>(text.substr(0, cross));
    const auto height = ParseNumber<uint16_t>(cross == text.npos ? "" : text.substr(cross + 1));
    if (!width || !height || *width == 0 || *height == 0)
        return std::nullopt;
    return Size { *width, *height };
}

std::optional<Options> ReadOptions(const std::vector<std::string>& words, HostSetup& setup)
{
    Options options;
    for (size_t i = 0; i < words.size(); ++i) {
        const std::string& word = words[i];
        // The last word has no follower and gets an empty one, so an option that needs a value is
        // refused below when it stands last.
        const std::string next = i + 1 < words.size() ? words[i + 1] : "";
        if (word == "--picture") {
            options.TakesPicture = true;
        } else if (word == "--developer") {
            setup.IsForDeveloper = true;
        } else if (!word.starts_with("--")) {
            options.Names.push_back(word);
        } else if (next.empty()) {
            return std::nullopt;
        } else {
            // The value is used up here, or the next round would take it for a name.
            ++i;
            // A size that can't be read matches none of these branches and goes on to SetOption,
            // just like an option that only HostSetup knows.
            if (word == "--size" && ReadSize(next))
                options.Screen = ReadSize(next);
            else if (word == "--language")
                options.Language = next;
            else if (word == "--content")
                options.Content = next;
            else if (!setup.SetOption(word, next))
                return std::nullopt;
        }
    }
    return options;
}

bool SavePicture(const HostSetup& setup, const Options& options, const std::string& name, Size size)
{
    Stage stage(setup, size.Width, size.Height, options.Language, options.Content);
    if (!stage.Show(name)) {
        fprintf(stderr, "There is no scene or object file \"%s\" that can be shown.\n", name.c_str());
        return false;
    }
    stage.Running.Step(2); // what moves when a screen opens has arrived
    std::filesystem::create_directories("build/pictures");
    // Only what follows the last slash goes into the file name. Without a slash, rfind gives npos,
    // and adding 1 wraps to 0, which keeps the whole name: "menu" becomes menu-1280x720-en.png.
    const std::string file = "build/pictures/" + name.substr(name.rfind('/') + 1) + "-" + std::to_string(size.Width)
        + "x" + std::to_string(size.Height) + "-" + options.Language + ".png";
    const std::string png = stage.Window.CapturePng();
    std::ofstream(file, std::ios::binary).write(png.data(), std::streamsize(png.size()));
    printf("%s\n", file.c_str());
    return !png.empty();
}

int SavePictures(HostSetup& setup, const Options& options)
{
    // A process has one stage at a time: there is one for each core, and each starts the next.
    const unsigned shares = options.Names.size() == 1 ? 1 : std::max(1u, std::thread::hardware_concurrency());
    unsigned share = 0;
    pid_t next = 0;
    // The child stays in the loop and the parent leaves it, so a process has at most one child.
    // With 4 shares they form the chain 0, 1, 2, 3; if share 1 can't fork, it does the work of 1
    // to 3.
    while (share + 1 < shares && (next = fork()) == 0)
        ++share;
    const unsigned lastShare = next < 0 ? shares - 1 : share; // who can't start another one does its work, too

    // This comes after the forks because the share differs in each process: those running side by
    // side must not write to one data folder.
    if (setup.Folders.Data.empty())
        setup.Folders.Data = "build/pictures/data/" + std::to_string(share);
    std::vector<std::string> names = options.Names;
    // This stage only lists the screens. It is gone at the end of the statement, before
    // SavePicture builds its own.
    if (names.empty())
        names = Stage(setup, 64, 64, options.Language, options.Content).Screens();
    std::vector<Size> sizes { { 1280, 720 }, { 2400, 1080 }, { 1280, 800 }, { 1024, 768 } };
    if (options.Screen)
        sizes = { *options.Screen };
    bool done = true;
    for (size_t i = 0; i < names.size(); ++i) {
        if (i % shares < share || i % shares > lastShare)
            continue;
        // The first size that fails ends the work on this name, so an unknown name is reported
        // once and not for each size. The other names still get their turn.
        done &= std::all_of(
            sizes.begin(), sizes.end(), [&](Size size) { return SavePicture(setup, options, names[i], size); });
    }
    int othersFailed = 0;
    // The child's exit status already covers those behind it in the chain, so share 0 returns the
    // result of all. The last process has no child: wait fails and othersFailed stays 0.
    wait(&othersFailed);
    return done && !othersFailed ? 0 : 1;
}

int Play(HostSetup& setup, const Options& options)
{
    try {
        setup.UseMachine();
    } catch (const std::exception& error) {
        fprintf(stderr, "%s\n", error.what());
        SDL_ShowSimpleMessageBox(SDL_MESSAGEBOX_ERROR, "Poker", error.what(), nullptr); // there is no window yet
        return 1;
    }
    BugReporter::WatchProcess();
    const std::string name = options.Names.empty() ? "" : options.Names.front();
    if (!name.empty())
        setup.Server.clear(); // a single scene is shown with the content packed here
    WebRequest::SetUp({ setup.ExtraCertificate });
    const Size size = options.Screen.value_or(Size { 1280, 720 });
    // The stage is destroyed at the end of each round, before the condition is read, so the wish
    // to start again has to be kept outside of it.
    do {
        Stage stage(setup, size.Width, size.Height, options.Language, options.Content);
        if (!stage.Window.HasDisplay())
            fprintf(stderr, "No display can be opened: the game runs, but nobody sees it.\n");
        if (name.empty()) {
            stage.Play();
        } else if (!stage.Show(name)) {
            fprintf(stderr, "There is no scene or object file \"%s\" that can be shown.\n", name.c_str());
            return 1;
        }
        // Declared after the stage, and so destroyed before it.
        const auto sound = Mixer::OnDevice();
        stage.Window.Run();
    } while (Stage::HasToStartAgain());
    return 0;
}
} // namespace

int main(int count, char** arguments)
{
#ifdef __GLIBC__
    mallopt(M_MMAP_THRESHOLD, 1 << 20); // the memory of a picture goes back to the system when it is freed
    mallopt(M_TRIM_THRESHOLD, 16 << 20); // what each frame needs doesn't
#endif
    try {
        HostSetup setup;
        const auto options = ReadOptions({ arguments + 1, arguments + count }, setup);
        if (!options) {
            fprintf(stderr, "%s%s", kHelp, HostSetup::kOptions);
            return 2;
        }
        if (!Files::Exists(setup.Folders.Shipped)) {
            fprintf(stderr, "There is no content in \"%s\": ./run makes it and starts the game, from any folder.\n",
                setup.Folders.Shipped.c_str());
            return 1;
        }
        const int result = options->TakesPicture ? SavePictures(setup, *options) : Play(setup, *options);
        WebRequest::StopAll();
        return result;
    } catch (const std::exception& error) {
        fprintf(stderr, "%s\n", error.what());
        return 1;
    }
}
