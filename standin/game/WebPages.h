#pragma once
#include "standin/game/AnswerScript.h"
#include "standin/web/WebServer.h"

class ServerThread;

// The web pages beside the game's servers. Their answers follow scripts by path, on the servers' clock.
class WebPages {
public:
    explicit WebPages(std::shared_ptr<ServerThread> thread);

    AnswerScript& Script(const std::string& path);
    // Whether a page or the servers still have something to do before the next step in time.
    bool IsBusy();

    WebServer& Server() { return _server; }

private:
    void Follow(const WebQuestion& question, WebAnswer& answer, const WebConnection& connection);
    void Hold(WebAnswer& answer, const WebConnection& connection, double seconds);
    void Release(int number);
    void ReleaseGone();

    const std::shared_ptr<ServerThread> _thread;
    std::mutex _mutex;
    std::map<std::string, AnswerScript> _scripts;
    std::map<int, const WebConnection*> _held; // answers that are left out for a time, or for good
    int _lastHeld = 0;
    WebServer _server; // its threads use all the others
};
