/*
 * Talks to the web server through a bare socket, so that malformed requests and the exact bytes of
 * the answers can be tested. Ask sends everything at once, ends its side and reads until the
 * server closes; Get builds the plainest request on top of it. The last test needs no server and
 * splits a form's body directly.
 */
#include "standin/web/WebServer.h"

#include <arpa/inet.h>
#include <filesystem>
#include <fstream>
#include <gtest/gtest.h>
#include <sys/socket.h>
#include <unistd.h>

namespace {
// Sends bytes as they are and returns all that comes back.
std::string Ask(const WebServer& server, const std::string& bytes)
{
    const std::string address = server.Address();
    sockaddr_in to {};
    to.sin_family = AF_INET;
    to.sin_addr.s_addr = htonl(INADDR_LOOPBACK);
    // The port is what follows the last colon of the address.
    to.sin_port = htons(uint16_t(std::stoi(address.substr(address.rfind(':') + 1))));
    const int handle = socket(AF_INET, SOCK_STREAM, 0);
    EXPECT_EQ(connect(handle, reinterpret_cast<sockaddr*>(&to), sizeof to), 0);
    EXPECT_EQ(send(handle, bytes.data(), bytes.size(), MSG_NOSIGNAL), ssize_t(bytes.size()));
    // Tells the server that nothing more will come, so it needn't wait for another request or the
    // rest of a body. The loop below ends when the server closes its side.
    shutdown(handle, SHUT_WR);
    std::string answer;
    char piece[4096];
    for (ssize_t count = 0; (count = recv(handle, piece, sizeof piece, 0)) > 0;)
        answer.append(piece, size_t(count));
    close(handle);
    return answer;
}

std::string Get(const WebServer& server, const std::string& path)
{
    return Ask(server, "GET " + path + " HTTP/1.1\r\n\r\n");
}
} // namespace

TEST(WebServer, ServesAFoldersFilesAndNothingOutside)
{
    namespace fs = std::filesystem;
    const fs::path folder = fs::temp_directory_path() / ("web server " + std::to_string(getpid()));
    fs::create_directories(folder / "public" / "base");
    // Lies beside the served folder, where only a path that climbs out would find it.
    std::ofstream(folder / "secret.txt") << "secret";
    std::ofstream(folder / "public" / "a b.txt") << "first";
    std::ofstream(folder / "public" / "base" / "cards") << "second";

    WebServer server;
    server.ServeFolder("/content", folder / "public");
    // No such file exists: a scripted answer can stand below a served folder's path.
    server.Answer("/content/list", { .Body = "scripted" });
    EXPECT_TRUE(Get(server, "/content/a%20b.txt").ends_with("\r\n\r\nfirst"));
    EXPECT_TRUE(Get(server, "/content/base/cards").ends_with("\r\n\r\nsecond"));
    EXPECT_TRUE(Get(server, "/content/list").ends_with("\r\n\r\nscripted"));
    // Climbing out plainly and encoded, a folder instead of a file, an absolute path behind the
    // prefix, the bare prefix, and a path nobody serves.
    for (const std::string path : { "/content/../secret.txt", "/content/%2e%2e%2fsecret.txt", "/content/base",
             "/content//etc/hostname", "/content", "/other" })
        EXPECT_TRUE(Get(server, path).starts_with("HTTP/1.1 404 ")) << path;
    fs::remove_all(folder);
}

TEST(WebServer, AnswersOneQuestionAfterTheOtherAndClosesOnNonsense)
{
    WebServer server;
    server.Script("/a", [](const WebQuestion& question) { return WebAnswer { .Body = "<" + question.Body + ">" }; });
    // Both requests arrive in one go, and the first body ends without a line break. Only its
    // length of 3 tells where the second begins, whose header is in small letters.
    const std::string twice = Ask(server,
        "POST /a HTTP/1.1\r\nContent-Length: 3\r\n\r\none"
        "POST /a HTTP/1.1\r\ncontent-length: 3\r\n\r\ntwo");
    EXPECT_NE(twice.find("<one>"), std::string::npos);
    EXPECT_TRUE(twice.ends_with("<two>"));

    // The last two announce more than can be taken: a length far too large, and 9 bytes of which
    // one comes. No answer at all is expected, not even an error.
    for (const std::string nonsense : { "", "\r\n\r\n", "GET\r\n\r\n", "GET / HTTP/1.1\r\nno colon\r\n\r\n",
             "POST /a HTTP/1.1\r\nContent-Length: 99999999999999\r\n\r\n",
             "POST /a HTTP/1.1\r\nContent-Length: 9\r\n\r\nx" })
        EXPECT_EQ(Ask(server, nonsense), "") << nonsense;
}

TEST(WebServer, ReadsMultipartForms)
{
    WebQuestion question { .Headers = { { "content-type", "multipart/form-data; boundary=\"xyz\"" } } };
    question.Body = "--xyz\r\nContent-Disposition: form-data; name=\"a\"\r\n\r\n1\r\n--xyz\r\n"
                    "Content-Disposition: form-data; name=\"b\"; filename=\"c.png\"\r\nContent-Type: image/png\r\n\r\n"
                    "\r\n2\r\n\r\n--xyz--\r\n";
    question.ReadParts();
    ASSERT_EQ(question.Parts.size(), 2u);
    EXPECT_EQ(question.Part("a")->Value, "1");
    // Only the line break right before the boundary belongs to the form; the value keeps its own.
    EXPECT_EQ(question.Part("b")->Value, "\r\n2\r\n");
    EXPECT_EQ(question.Part("b")->FileName, "c.png");
    EXPECT_EQ(question.Part("b")->ContentType, "image/png");
    EXPECT_EQ(question.Part("c"), nullptr);
}
