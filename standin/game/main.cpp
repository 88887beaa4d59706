// Runs the login and game server on this machine until its standard input ends.
//
//   standin build/standins [--tables content] [--log]
//
// The first line that it prints is the setting with which the client finds it: "LOGIN_SERV_PORT=4100". Its players and
// ports are there again at the next run. With --tables there are tables to play at, with the buy-ins of that content;
// with --log it shows every message that it receives.
#include <iostream>
#include <poll.h>
#include <unistd.h>

#include "engine/files/Files.h"
#include "standin/game/StandIn.h"
#include "standin/game/event/EventFile.h"

namespace {
constexpr uint16_t kUsualPort = 4100;
constexpr int kLogInterval = 200; // ms

bool HasInputEnded()
{
    pollfd input { STDIN_FILENO, POLLIN, 0 };
    if (poll(&input, 1, kLogInterval) <= 0)
        return false;
    char ignored[256];
    return read(STDIN_FILENO, ignored, sizeof ignored) <= 0;
}
} // namespace

int main(int count, char** arguments)
{
    std::string content;
    bool isLogging = false, isClear = count > 1;
    for (int i = 2; i < count; ++i) {
        const std::string_view option = arguments[i];
        if (option == "--log")
            isLogging = true;
        else if (option == "--tables" && i + 1 < count)
            content = arguments[++i];
        else
            isClear = false;
    }
    if (!isClear) {
        std::cerr << "standin FOLDER [--tables CONTENT] [--log]\n";
        return 2;
    }
    try {
        Files::CreatePrivateFolder(arguments[1]);
        StandIn servers({ .File = std::string(arguments[1]) + "/players.db",
            .LoginPort = kUsualPort,
            .Content = std::move(content),
            .Photos = std::string(arguments[1]) + "/photos" });
        std::cout << "LOGIN_SERV_PORT=" << servers.LoginPort() << std::endl;
        EventFile events(servers, std::string(arguments[1]) + "/events.txt");
        while (!HasInputEnded()) {
            events.Follow();
            for (const std::string& message : servers.TakeReceived()) {
                if (isLogging)
                    std::cerr << message << std::endl;
            }
        }
        return 0;
    } catch (const std::exception& error) {
        std::cerr << error.what() << "\n";
        return 1;
    }
}
