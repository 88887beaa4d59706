#pragma once
#include <string>

struct ssl_ctx_st;

// A certificate that a local server makes for itself; clients must be told to trust it.
class ServerCertificate {
public:
    ServerCertificate(); // for 127.0.0.1
    ~ServerCertificate();
    ServerCertificate(const ServerCertificate&) = delete;
    ServerCertificate& operator=(const ServerCertificate&) = delete;

    const std::string& Text() const { return _text; } // PEM, without the key
    ssl_ctx_st* Context() const { return _context; }

private:
    ssl_ctx_st* const _context;
    std::string _text;
};
