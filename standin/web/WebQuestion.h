#pragma once
#include <optional>
#include <string>
#include <string_view>
#include <vector>

// One field of a form.
struct WebPart {
    std::string Name;
    std::string Value;
    std::optional<std::string> FileName; // of a file only
    std::string ContentType; // empty when the client named none
};

// What a client asked a WebServer.
struct WebQuestion {
    std::string Method; // "GET"
    std::string Path; // decoded: "/photos/a b.png"
    std::string Query; // as it came: "id=7&size=2"
    std::vector<std::pair<std::string, std::string>> Headers;
    std::string Body;
    std::vector<WebPart> Parts; // the fields of a form, url-encoded or multipart

    const std::string* Header(std::string_view name) const; // in any case
    const WebPart* Part(std::string_view name) const;
    // Reads the fields out of the body, by the type that the client named.
    void ReadParts();
};

std::string DecodeAddress(std::string_view text);
