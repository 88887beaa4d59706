#include "standin/web/WebServer.h"

#include <algorithm>
#include <arpa/inet.h>
#include <csignal>
#include <fstream>
#include <netinet/in.h>
#include <netinet/tcp.h>
#include <sys/socket.h>
#include <system_error>
#include <unistd.h>

#include "engine/basics/Text.h"
#include "standin/web/WebConnection.h"

namespace {
std::string ContentType(const std::filesystem::path& file)
{
    static const std::map<std::string, std::string> types { { ".html", "text/html; charset=utf-8" },
        { ".txt", "text/plain; charset=utf-8" }, { ".json", "application/json" }, { ".png", "image/png" },
        { ".jpg", "image/jpeg" } };
    const auto found = types.find(file.extension());
    return found == types.end() ? "application/octet-stream" : found->second;
}

// Never anything outside the folder, whatever the path says.
WebAnswer FileAnswer(const std::filesystem::path& folder, std::string_view path)
{
    namespace fs = std::filesystem;
    std::error_code ignored;
    const fs::path root = fs::weakly_canonical(folder, ignored);
    const fs::path file = fs::weakly_canonical(root / fs::path(path).relative_path(), ignored);
    const auto outside = std::mismatch(root.begin(), root.end(), file.begin(), file.end()).first != root.end();
    if (outside || !fs::is_regular_file(file, ignored))
        return { .Status = 404 };
    std::ifstream stream(file, std::ios::binary | std::ios::ate);
    std::string body(size_t(std::max(std::streamoff(stream.tellg()), std::streamoff(0))), '\0');
    stream.seekg(0).read(body.data(), std::ssize(body));
    return { .Headers = { { "Content-Type", ContentType(file) } }, .Body = std::move(body) };
}
} // namespace

WebServer::WebServer(uint16_t port, const ServerCertificate* certificate)
    : _certificate(certificate)
{
    signal(SIGPIPE, SIG_IGN); // clients leave when they like
    Listen(port);
    _thread = std::thread([this] { AcceptClients(); });
}

void WebServer::Listen(uint16_t port)
{
    sockaddr_in address {};
    address.sin_family = AF_INET;
    address.sin_addr.s_addr = htonl(INADDR_LOOPBACK);
    address.sin_port = htons(port);
    socklen_t size = sizeof address;
    const int on = 1;
    _listener = socket(AF_INET, SOCK_STREAM | SOCK_CLOEXEC, 0);
    setsockopt(_listener, SOL_SOCKET, SO_REUSEADDR, &on, sizeof on);
    if (bind(_listener, reinterpret_cast<sockaddr*>(&address), size) || listen(_listener, 128)) {
        const std::error_code error(errno, std::system_category());
        close(_listener);
        throw std::system_error(error, "Web server on port " + std::to_string(port));
    }
    getsockname(_listener, reinterpret_cast<sockaddr*>(&address), &size);
    _port = ntohs(address.sin_port);
}

WebServer::~WebServer()
{
    shutdown(_listener, SHUT_RDWR);
    _thread.join();
    close(_listener);
    {
        const std::lock_guard lock(_mutex);
        _isEnding = true;
        for (const Client& client : _clients)
            client.Connection->Break();
    }
    _ending.notify_all();
    for (Client& client : _clients)
        client.Thread.join();
}

std::string WebServer::Address(std::string_view path) const
{
    return (_certificate ? "https://127.0.0.1:" : "http://127.0.0.1:") + std::to_string(_port) + std::string(path);
}

void WebServer::Answer(const std::string& path, WebAnswer answer)
{
    Script(path, [answer = std::move(answer)](const WebQuestion&) { return answer; });
}

void WebServer::Script(const std::string& path, Page page)
{
    const std::lock_guard lock(_mutex);
    _pages[path] = std::move(page);
}

void WebServer::ServeFolder(const std::string& path, std::filesystem::path folder)
{
    const std::lock_guard lock(_mutex);
    _folders[path.ends_with('/') ? path : path + "/"] = std::move(folder);
}

void WebServer::SetScript(ScriptFunction script)
{
    const std::lock_guard lock(_mutex);
    _script = std::move(script);
}

std::vector<WebQuestion> WebServer::Questions() const
{
    const std::lock_guard lock(_mutex);
    return _questions;
}

void WebServer::AcceptClients()
{
    for (;;) {
        const int handle = accept4(_listener, nullptr, nullptr, SOCK_CLOEXEC);
        if (handle < 0 && (errno == EINTR || errno == ECONNABORTED))
            continue;
        if (handle < 0)
            return; // the server ends
        const int on = 1;
        setsockopt(handle, IPPROTO_TCP, TCP_NODELAY, &on, sizeof on);

        const std::lock_guard lock(_mutex);
        std::erase_if(_clients, [](Client& client) {
            if (client.IsDone)
                client.Thread.join();
            return client.IsDone;
        });
        Client& client = _clients.emplace_back();
        client.Connection = std::make_unique<WebConnection>(handle, _certificate);
        client.Thread = std::thread([this, &client] { Serve(client); });
    }
}

void WebServer::Serve(Client& client)
{
    WebConnection& connection = *client.Connection;
    const auto pause = [this](std::chrono::milliseconds time) { return Wait(time); };
    while (const auto question = connection.Read()) {
        if (!connection.Write(AnswerTo(*question, connection), pause))
            break;
    }
    connection.Break();
    const std::lock_guard lock(_mutex);
    client.IsDone = true;
}

WebAnswer WebServer::AnswerTo(const WebQuestion& question, const WebConnection& connection)
{
    ScriptFunction script;
    {
        const std::lock_guard lock(_mutex);
        _questions.push_back(question);
        script = _script;
    }
    WebAnswer answer = FindPage(question);
    if (script)
        script(question, answer, connection);
    return answer;
}

WebAnswer WebServer::FindPage(const WebQuestion& question)
{
    Page page;
    {
        const std::lock_guard lock(_mutex);
        if (const auto found = _pages.find(question.Path); found != _pages.end())
            page = found->second;
        // The longest matching folder comes last in the map's order.
        for (auto folder = _folders.rbegin(); !page && folder != _folders.rend(); ++folder) {
            if (question.Path.starts_with(folder->first))
                return FileAnswer(folder->second, std::string_view(question.Path).substr(folder->first.size()));
        }
    }
    return page ? page(question) : WebAnswer { .Status = 404 };
}

bool WebServer::Wait(std::chrono::milliseconds time)
{
    std::unique_lock lock(_mutex);
    return !_ending.wait_for(lock, time, [this] { return _isEnding; });
}
