#pragma once
#include <condition_variable>
#include <cstdint>
#include <filesystem>
#include <functional>
#include <list>
#include <map>
#include <mutex>
#include <thread>

#include "standin/web/WebAnswer.h"
#include "standin/web/WebQuestion.h"

class ServerCertificate;
class WebConnection;

// A web server on this machine whose pages are scripted by their path. Everything else is "404".
class WebServer {
public:
    // Called on a connection's thread, several at once.
    using Page = std::function<WebAnswer(const WebQuestion&)>;

    // Port 0 takes a free one. With a certificate it speaks https. Throws when the port is taken.
    explicit WebServer(uint16_t port = 0, const ServerCertificate* certificate = nullptr);
    ~WebServer(); // cuts what is under way

    std::string Address(std::string_view path = "") const; // "http://127.0.0.1:4041/list.txt" for "/list.txt"

    // Each replaces what the path had before.
    void Answer(const std::string& path, WebAnswer answer);
    void Script(const std::string& path, Page page);
    void ServeFolder(const std::string& path, std::filesystem::path folder); // all files below it, read anew each time

    // May change every answer before it goes out; called like a page.
    using ScriptFunction =
        std::function<void(const WebQuestion& question, WebAnswer& answer, const WebConnection& connection)>;
    void SetScript(ScriptFunction script);

    std::vector<WebQuestion> Questions() const; // all so far, in the order of their arrival

private:
    struct Client {
        std::unique_ptr<WebConnection> Connection;
        std::thread Thread;
        bool IsDone = false;
    };

    void Listen(uint16_t port);
    void AcceptClients();
    void Serve(Client& client);
    WebAnswer AnswerTo(const WebQuestion& question, const WebConnection& connection);
    WebAnswer FindPage(const WebQuestion& question);
    bool Wait(std::chrono::milliseconds time); // false when the server ends

    const ServerCertificate* const _certificate;
    int _listener = -1;
    uint16_t _port = 0;

    mutable std::mutex _mutex;
    std::condition_variable _ending;
    bool _isEnding = false;
    std::map<std::string, Page> _pages;
    std::map<std::string, std::filesystem::path> _folders;
    ScriptFunction _script;
    std::vector<WebQuestion> _questions;
    std::list<Client> _clients;
    std::thread _thread;
};
