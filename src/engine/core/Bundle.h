#pragma once
#include <cstdint>
#include <memory>
#include <string>
#include <string_view>
#include <vector>

#include "engine/core/FileBytes.h"

// Files that travel together: one file with a name, an index and the files' bytes. Assets are found in it by path
// without ending.
class Bundle {
public:
    struct Entry {
        std::string Path; // "name", or "folder/name" below the bundle's own folder
        std::string Ending; // what follows the first dot: "xml", "scene.xml", "png"…
        uint64_t Offset = 0, Size = 0;
        std::string File; // where the bytes lie, when they aren't in the bundle
    };

    // None when the file is missing or isn't a whole bundle.
    static std::shared_ptr<const Bundle> Open(const std::string& path);
    // The same with the readable files of a folder in front of the packed ones: what is being worked on.
    static std::shared_ptr<const Bundle> OpenOver(const std::string& path, const std::string& folder);
    static std::shared_ptr<const Bundle> FromBytes(FileBytes bytes);
    // The files below a folder as they lie there, for development and tests.
    static std::shared_ptr<const Bundle> FromFolder(const std::string& folder, std::string name = {});

    const std::string& Name() const { return _name; }
    const std::vector<Entry>& Entries() const { return _entries; }
    FileBytes Read(const Entry& entry) const;
    bool HasScenes() const;

    // Makes the bytes of a bundle; the same files give the same bytes.
    struct File {
        std::string Path, Ending, Bytes;
    };
    static std::string Write(std::string_view name, std::vector<File> files);

private:
    bool ReadIndex();
    void Sort();

    std::string _name;
    FileBytes _bytes;
    std::vector<Entry> _entries;
};
