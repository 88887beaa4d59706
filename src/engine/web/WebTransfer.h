#pragma once
#include <atomic>

#include "engine/web/WebRequest.h"

struct curl_slist;
struct curl_mime;
using CURL = void;

// One request's transfer: filled by the web thread, read by its WebRequest once it is done.
class WebTransfer {
public:
    WebTransfer(std::string address, WebOptions options);
    ~WebTransfer();

    // Any thread.
    bool IsSent() const { return _isSent; }
    bool IsDone() const { return _isDone; }
    float Progress() const { return _progress; }
    const std::string& Error() const;
    const Bytes& Body() const;
    void Cancel() { _isCancelled = true; }
    bool IsCancelled() const { return _isCancelled; }

    bool IsFile() const;
    void Prepare(const WebSettings& settings); // makes the handle

    // The web thread.
    CURL* Handle() const { return _curl; }
    bool IsSilent() const; // for longer than the settings allow
    void ReadFile();
    void Finish(int result); // what the library says of the transfer
    void Finish(std::string error); // empty for success

private:
    static size_t OnBody(char* data, size_t size, size_t count, void* transfer);
    static int OnProgress(void* transfer, int64_t total, int64_t now, int64_t uploadTotal, int64_t uploaded);
    static int OnConnected(void* transfer, char*, char*, int, int);
    void PrepareForm();
    bool Take(ByteView piece); // false when the transfer has to end
    void FreeHandle();

    const std::string _address;
    const WebOptions _options;
    std::string _fields; // a url-encoded form

    CURL* _curl = nullptr;
    curl_slist* _headers = nullptr;
    curl_mime* _parts = nullptr;
    bool _isConnected = false;
    using Now = std::chrono::steady_clock::time_point;
    Now _lastMove; // when a byte came or went, or the connection was made
    int64_t _moved = 0; // bytes, both ways
    std::chrono::milliseconds _longestSilence {};

    std::atomic<bool> _isCancelled = false, _isSent = false, _isDone = false;
    std::atomic<float> _progress = 0;
    std::string _error;
    std::string _refusal; // of whoever takes the body
    size_t _received = 0;
    Bytes _body;
};
