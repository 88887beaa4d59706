#pragma once
#include "standin/web/WebServer.h"

// The photos that players have uploaded: files in a folder, under names of its own.
class PhotoFolder {
public:
    // Without a folder there are none, and none are taken.
    explicit PhotoFolder(std::filesystem::path folder = {});

    // Takes them at "/upload" and shows them below "/photo".
    void ServeOn(WebServer& server);
    WebAnswer Take(const WebQuestion& upload) const;
    // By the name that the upload was answered with.
    bool Has(const std::string& name) const;

private:
    const std::filesystem::path _folder;
};
