// Runs the login and game server on this machine until its standard input ends.
//
//   standin build/standins [--log]
//
// The first line that it prints is the setting with which the client finds it: "LOGIN_SERV_PORT=4100". Its players and
// ports are there again at the next run. With --log it shows every message that it receives.
#include "standin/game/StandIn.h"
#include <iostream>
#include <poll.h>
#include <unistd.h>

#include "engine/files/Files.h"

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
    const bool isLogging = count == 3 && std::string_view(arguments[2]) == "--log";
    if (count < 2 || (count > 2 && !isLogging)) {
        std::cerr << "standin FOLDER [--log]\n";
        return 2;
    }
    try {
        Files::CreatePrivateFolder(arguments[1]);
        StandIn servers({ .File = std::string(arguments[1]) + "/players.db", .LoginPort = kUsualPort });
        std::cout << "LOGIN_SERV_PORT=" << servers.LoginPort() << std::endl;
        while (!HasInputEnded()) {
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
