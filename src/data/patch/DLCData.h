#pragma once
#include <cstdint>
#include <optional>
#include <string>
#include <vector>

// A bundle, as the content list names it.
struct DLCData {
    std::string bundleName; // the resource folder by which its assets are loaded
    std::string fileName; // on the content server
    int32_t bundleVersion = 0;
    uint32_t bundleCrc = 0;
    std::string checksum;
    bool isEncrypted = false;
    bool isCompressed = false;
    std::string depenBundleFileNames; // of all bundles to open before this one, parted by ";"
    std::string typeTreeHash;

    std::string ToString() const { return bundleName + "/" + fileName; }
};

// The content list: what the content server offers for one bundle version.
struct DLCDataPackage {
    std::string version, editorVersion;
    std::optional<std::string> encKey;
    std::string digest; // of all its text: tells it from other lists
    std::vector<DLCData> dlcDatas;

    void Clear() { *this = {}; }
};
