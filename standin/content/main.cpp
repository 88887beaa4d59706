// Serves packed content on this machine, with the web pages that the client knows, until its standard input ends.
//
//   content-server content build/content build/standins --set LOGIN_SERV_PORT=4100
//
// The first line that it prints is its address, which it has also written into the database that it serves. It takes
// the port of its last run when that is free, so that clients find their content unchanged.
#include <iostream>

#include "engine/basics/Numbers.h"
#include "engine/core/Bundle.h"
#include "engine/files/Files.h"
#include "standin/web/PhotoFolder.h"
#include "tools/publish/Publish.h"
#include "tools/tables/Settings.h"
#include "tools/tables/TableWriter.h"

namespace {
constexpr uint16_t kUsualPort = 4180;

constexpr std::pair<const char*, const char*> kPages[] = {
    { "SERVER_STATUS_API_URL_REAL", "/status" },
    { "APP_DOWNLOAD_URL_API", "/app" },
    { "DUMP_LOG_API_URL", "/report" },
    { "PRIVACY_POLICY_URL", "/privacy" },
    { "USER_PHOTO_ROOT_URL", "/photo" },
    { "UPLOAD_PHOTO_API_URL", "/upload" },
};

std::unique_ptr<WebServer> Start(const std::string& portFile)
{
    uint16_t port = kUsualPort;
    if (Files::Exists(portFile))
        port = ParseNumber<uint16_t>(AsText(Files::ReadAll(portFile))).value_or(port);
    try {
        return std::make_unique<WebServer>(port);
    } catch (const std::exception&) {
        return std::make_unique<WebServer>();
    }
}

WebAnswer Page(const std::string& text)
{
    return { .Headers = { { "Content-Type", "text/html; charset=utf-8" } }, .Body = "<!doctype html><p>" + text };
}

// The photos of those who play at the stand-in tables.
void AnswerPhotos(WebServer& server, const std::string& packed)
{
    const auto portraits = Bundle::Open(packed + "/base/texture/ui/portrait.bundle");
    for (const Bundle::Entry& entry : portraits ? portraits->Entries() : std::vector<Bundle::Entry>()) {
        if (entry.Ending.ends_with("png"))
            server.Answer("/photo/" + entry.Path + ".png", { .Body = std::string(portraits->Read(entry).View()) });
    }
}

void AnswerPages(WebServer& server)
{
    const std::string version = APP_VERSION;
    server.Answer("/status", { .Body = "ok" });
    server.Answer("/app", Page("Here the player gets the app."));
    server.Answer("/appURL/HOLDEM/url.php", Page("Here the player gets the app."));
    server.Answer("/privacy", Page("Here the player reads what becomes of his data."));
    server.Answer("/store/apps/details", Page("<span itemprop=\"softwareVersion\">" + version + "</span>"));
    server.Answer("/newestversion_Android.txt", { .Body = version + "\n" });
    server.Answer("/banner", { .Body = server.Address("/banner.png") + "\nopen_cash_shop\n" });
    server.Answer("/banner.png", { .Body = std::string(AsText(Files::ReadAll("standin/content/banner.png"))) });
}

void Serve(const std::string& content, const std::string& packed, const std::string& folder,
    std::map<std::string, std::string> settings)
{
    Files::CreateFolder(folder);
    const std::string portFile = folder + "/content.port";
    const std::unique_ptr<WebServer> server = Start(portFile);
    const std::string address = server->Address(), port = address.substr(address.rfind(':') + 1);
    Files::ReplaceFile(portFile, AsBytes(port));

    for (const auto& [code, path] : kPages)
        settings.emplace(code, server->Address(path));
    // Servers side by side have a folder each.
    const std::string root = folder + "/content-" + port;
    PublishContent({ .Packed = packed, .Folder = root, .Key = GLOBAL_KEY, .Script = WriteTables(content, settings) });
    server->ServeFolder("/", root);
    PhotoFolder photos(folder + "/photos"); // the game server looks there, too
    photos.ServeOn(*server);
    AnswerPages(*server);
    AnswerPhotos(*server, packed);

    std::cout << address << std::endl;
    for (std::string line; std::getline(std::cin, line);) { }
}
} // namespace

int main(int count, char** arguments)
{
    const auto settings = ReadSettings(count - 4, arguments + 4);
    if (count < 4 || !settings) {
        std::cerr << "content-server CONTENT PACKED FOLDER [--set CODE=VALUE]...\n";
        return 2;
    }
    try {
        Serve(arguments[1], arguments[2], arguments[3], *settings);
        return 0;
    } catch (const std::exception& error) {
        std::cerr << error.what() << "\n";
        return 1;
    }
}
