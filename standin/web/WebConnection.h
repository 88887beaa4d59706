#pragma once
#include <functional>

#include "standin/web/WebAnswer.h"
#include "standin/web/WebQuestion.h"

struct bio_st;
class ServerCertificate;

// One client's connection, plain or secure, over which one question follows the other.
class WebConnection {
public:
    WebConnection(int handle, const ServerCertificate* certificate);
    ~WebConnection();

    std::optional<WebQuestion> Read(); // none when the client has gone or talks nonsense
    // The pause returns false when the answer is to be cut. So does this when the connection is over.
    bool Write(const WebAnswer& answer, const std::function<bool(std::chrono::milliseconds)>& pause);
    bool IsGone() const; // the client is
    void Break(); // from any thread: both functions return soon

private:
    bool ReadMore();
    bool Send(std::string_view bytes);

    const int _handle;
    bio_st* const _stream;
    std::string _read; // and not yet used
};
