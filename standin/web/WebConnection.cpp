#include "standin/web/WebConnection.h"

#include <openssl/ssl.h>
#include <sys/socket.h>
#include <unistd.h>

#include "engine/basics/Numbers.h"
#include "engine/basics/Text.h"
#include "standin/web/ServerCertificate.h"

namespace {
constexpr size_t kLongestHead = 64 * 1024;
constexpr size_t kLongestBody = 256 << 20;
constexpr std::string_view kLine = "\r\n";

// "GET /path?query HTTP/1.1" and the headers below it.
std::optional<WebQuestion> ReadHead(std::string_view head)
{
    const auto lines = SplitDroppingEmpty(head, kLine);
    const auto words = lines.empty() ? lines : SplitDroppingEmpty(lines[0], " ");
    if (words.size() != 3 || !words[1].starts_with('/') || !words[2].starts_with("HTTP/1."))
        return std::nullopt;

    WebQuestion question;
    question.Method = words[0];
    const size_t mark = std::min(words[1].find('?'), words[1].size());
    question.Path = DecodeAddress(words[1].substr(0, mark));
    question.Query = words[1].substr(std::min(mark + 1, words[1].size()));
    for (size_t i = 1; i < lines.size(); ++i) {
        const size_t colon = lines[i].find(':');
        if (colon == std::string_view::npos)
            return std::nullopt;
        question.Headers.emplace_back(lines[i].substr(0, colon), Trim(lines[i].substr(colon + 1)));
    }
    return question;
}
} // namespace

WebConnection::WebConnection(int handle, const ServerCertificate* certificate)
    : _handle(handle)
    , _stream(certificate ? BIO_push(BIO_new_ssl(certificate->Context(), 0), BIO_new_socket(handle, BIO_NOCLOSE))
                          : BIO_new_socket(handle, BIO_NOCLOSE))
{
}

WebConnection::~WebConnection()
{
    BIO_free_all(_stream);
    close(_handle);
}

bool WebConnection::IsGone() const
{
    char next;
    return recv(_handle, &next, 1, MSG_PEEK | MSG_DONTWAIT) == 0;
}

void WebConnection::Break() { shutdown(_handle, SHUT_RDWR); }

bool WebConnection::ReadMore()
{
    char bytes[16 * 1024];
    const int count = BIO_read(_stream, bytes, sizeof bytes);
    if (count > 0)
        _read.append(bytes, size_t(count));
    return count > 0;
}

bool WebConnection::Send(std::string_view bytes)
{
    while (!bytes.empty()) {
        const int count = BIO_write(_stream, bytes.data(), int(std::min(bytes.size(), size_t(1) << 20)));
        if (count <= 0)
            return false;
        bytes.remove_prefix(size_t(count));
    }
    return true;
}

std::optional<WebQuestion> WebConnection::Read()
{
    size_t end = 0;
    while ((end = _read.find("\r\n\r\n")) == std::string::npos) {
        if (_read.size() > kLongestHead || !ReadMore())
            return std::nullopt;
    }
    auto question = ReadHead(std::string_view(_read).substr(0, end));
    if (!question)
        return std::nullopt;
    _read.erase(0, end + 4);

    if (const std::string* length = question->Header("Content-Length")) {
        const size_t size = ParseNumber<uint64_t>(*length).value_or(SIZE_MAX);
        if (size > kLongestBody || (question->Header("Expect") && !Send("HTTP/1.1 100 Continue\r\n\r\n")))
            return std::nullopt;
        while (_read.size() < size) {
            if (!ReadMore())
                return std::nullopt;
        }
        question->Body = _read.substr(0, size);
        _read.erase(0, size);
        question->ReadParts();
    }
    return question;
}

bool WebConnection::Write(const WebAnswer& answer, const std::function<bool(std::chrono::milliseconds)>& pause)
{
    if (answer.Delay.count() > 0 && !pause(answer.Delay))
        return false;
    while (answer.IsHeld && answer.IsHeld()) {
        if (IsGone() || !pause(std::chrono::milliseconds(1)))
            return false;
    }
    if (answer.Status == 0)
        return false;

    std::string head = "HTTP/1.1 " + std::to_string(answer.Status)
        + " -\r\nContent-Length: " + std::to_string(answer.Body.size()) + "\r\n";
    for (const auto& [name, value] : answer.Headers)
        head += name + ": " + value + "\r\n";
    if (!Send(head + "\r\n"))
        return false;

    std::string_view body = answer.Body;
    body = body.substr(0, answer.CutAfter.value_or(body.size()));
    while (!body.empty()) {
        const std::string_view piece = body.substr(0, answer.PieceSize);
        body.remove_prefix(piece.size());
        if (!Send(piece) || (answer.PieceDelay.count() > 0 && !pause(answer.PieceDelay)))
            return false;
    }
    return !answer.CutAfter;
}
