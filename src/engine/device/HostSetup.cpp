/*
 * Gathers a client's settings from command line options and, when somebody plays it, from the
 * machine. The constructor registers the one instance that Get returns and refuses a second.
 * SetOption belongs before UseMachine, which fills in only a locale and data folder that are still
 * empty and then creates that folder. The time is kept outside the object, in WallClock, so the
 * destructor resets it for the next client.
 */
#include "engine/device/HostSetup.h"

#include <SDL.h>
#include <stdexcept>
#include <system_error>

#include "engine/files/Files.h"
#include "engine/time/WallClock.h"

static HostSetup* s_setup;

HostSetup::HostSetup()
{
    if (s_setup)
        throw std::logic_error("there is a HostSetup already");
    s_setup = this;
}

HostSetup::~HostSetup()
{
    s_setup = nullptr;
    WallClock::Reset();
}

HostSetup& HostSetup::Get()
{
    if (!s_setup)
        throw std::logic_error("there is no HostSetup");
    return *s_setup;
}

bool HostSetup::SetOption(std::string_view name, const std::string& value)
{
    if (name == "--data") {
        Folders.Data = Files::FullPath(value);
    } else if (name == "--shipped") {
        Folders.Shipped = Files::FullPath(value);
    } else if (name == "--server") {
        Server = value;
    } else if (name == "--locale") {
        Locale = value;
    } else if (name == "--time") {
        WallClock::Set(UtcDateTime::Parse(value, "yyyy-MM-dd HH:mm:ss"));
    } else if (name == "--certificate") {
        ExtraCertificate = value;
    } else if (name == "--link") {
        StartLink = value;
    } else if (name == "--script") {
        const auto scripts = JsonValue::Parse(AsText(Files::ReadAll(value)));
        if (!scripts || !scripts->AsObject())
            throw std::invalid_argument("\"" + value + "\" holds no JSON object");
        Scripts = *scripts;
    } else {
        return false;
    }
    return true;
}

// SDL lists the locales by preference, and the first is taken: "ko" with "KR" gives "ko_KR", while
// "ko" without a country stays "ko".
static std::string MachineLocale()
{
    SDL_Locale* const locales = SDL_GetPreferredLocales();
    std::string first;
    if (locales && locales->language) {
        first = locales->language;
        if (locales->country)
            first += std::string("_") + locales->country;
    }
    // The language and country strings go with the list, so they have to be copied before this.
    SDL_free(locales);
    return first;
}

static std::string MachineDataFolder()
{
    char* const path = SDL_GetPrefPath("", "poker");
    if (!path)
        throw std::runtime_error(std::string("there is no folder for the client's files: ") + SDL_GetError());
    // SDL's path ends with a separator, so the added "." names the folder itself.
    const std::string folder = Files::FullPath(std::string(path) + ".");
    SDL_free(path);
    return folder;
}

void HostSetup::UseMachine()
{
    IsIsolated = false;
    if (Locale.empty())
        Locale = MachineLocale();
    if (Folders.Data.empty())
        Folders.Data = MachineDataFolder();
    try {
        Files::CreatePrivateFolder(Folders.Data);
    } catch (const std::system_error& error) {
        throw std::runtime_error("The game can't write to its folder " + Folders.Data + ": " + error.code().message());
    }
}
