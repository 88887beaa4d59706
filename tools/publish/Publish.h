#pragma once
#include <map>
#include <string>

struct PublishOptions {
    std::string Packed; // the folder that the packer has filled
    std::string Folder; // the content server's root
    std::string Version = "1.0"; // of the content; clients ask for the folder of theirs
    std::string Key; // enciphers the list: 8 characters, the same in the client
    std::string Script = {}; // the bytes of another database for "base/script"; empty for the packed one
};

// Makes the content server's files of packed content: every bundle but the built-in one, and the list that names them
// with their digests and all that they depend on.
void PublishContent(const PublishOptions& options);
