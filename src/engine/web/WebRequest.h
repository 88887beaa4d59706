#pragma once
#include <atomic>
#include <chrono>
#include <functional>
#include <memory>
#include <optional>

#include "engine/web/WebForm.h"

class WebTransfer;

// For all requests of the process.
struct WebSettings {
    std::string ExtraCertificate; // a PEM file that counts beside the system's, for a test server
    std::chrono::milliseconds LongestSilence = std::chrono::seconds(30); // a transfer without a byte for so long fails
};

struct WebOptions {
    std::vector<std::pair<std::string, std::string>> Headers;
    std::optional<WebForm> Form; // makes it a POST
    std::optional<size_t> SizeLimit; // a longer body is a failure
    // Takes the body piece by piece, also that of a refusal, on the thread of all requests; Body() stays empty. When it
    // throws, that is the request's error.
    std::function<void(ByteView piece)> Receive;
    bool AllowFiles = false; // "file://" with a literal path; never for an address that a server sent
};

// A GET or POST that starts at once and runs on a thread of its own. Look at it once per frame, from the next one on:
// an answer that came inside the call that asks would find its caller unprepared.
// There is no time-out for the whole, no cache and no cookie. Release, or the end of the object, cancels it.
class WebRequest {
public:
    explicit WebRequest(std::string address, WebOptions options = {});
    ~WebRequest();
    WebRequest(const WebRequest&) = delete;
    WebRequest& operator=(const WebRequest&) = delete;

    bool IsSent() const; // the request has gone out, or has failed
    bool IsDone() const;
    float Progress() const; // of the body, 0 to 1
    // Empty is success. "HTTP 404" for a refusal by the server; any other failure in words without digits, because
    // callers look for such numbers.
    const std::string& Error() const;
    // Whole, and only there, when the request is done. A refusal may have one too.
    const Bytes& Body() const;
    std::string_view Text() const; // the body without a byte-order mark

    void Release();

    static void SetUp(WebSettings settings); // counts for requests started later
    // Whether any request is under way, for tests that step frames until all is quiet.
    static bool IsAnyRunning();
    // How many a test's server leaves without an answer on purpose: IsAnyRunning doesn't count them.
    static std::atomic<int> LeftWaiting;
    // Cancels everything and ends the thread, at exit. A later request starts it again.
    static void StopAll();

private:
    std::shared_ptr<WebTransfer> _transfer;
};
