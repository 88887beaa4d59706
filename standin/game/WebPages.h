#pragma once
#include "standin/game/AnswerScript.h"
#include "standin/web/WebServer.h"

class ServerThread;

// The web pages beside the game's servers. Their answers follow scripts by path, on the servers' clock.
class WebPages {
public:
    explicit WebPages(std::shared_ptr<ServerThread> thread);

    AnswerScript& Script(const std::string& path);

    WebServer Server;

private:
    void Follow(const WebQuestion& question, WebAnswer& answer);

    const std::shared_ptr<ServerThread> _thread;
    std::mutex _mutex;
    std::map<std::string, AnswerScript> _scripts;
};
