#pragma once
#include <string>
#include <string_view>
#include <vector>

#include "engine/basics/Bytes.h"
#include "engine/time/DateTime.h"

// Files and folders. Failures throw with a text fit for the log.
class Files {
public:
    static bool Exists(const std::string& path); // a file or a folder
    static bool IsFolder(const std::string& path);
    static uint64_t Size(const std::string& path);
    static UtcDateTime LastWriteTime(const std::string& path);

    static Bytes ReadAll(const std::string& path);
    // Whoever writes a file puts aside a folder that lies in its place.
    static void WriteAll(const std::string& path, ByteView content);
    static void WriteText(const std::string& path, std::string_view text) { WriteAll(path, AsBytes(text)); }
    // Others see the old file or the new one, never half of it.
    static void ReplaceFile(const std::string& path, ByteView content);
    // Replaces the target. Copying a file onto itself leaves it whole.
    static void Copy(const std::string& from, const std::string& to);
    static void Rename(const std::string& from, const std::string& to); // replaces the target
    static void Delete(const std::string& file); // nothing happens when it is missing
    // Gives a file or folder the first free name like "user.db.broken", "user.db.broken2".
    static void PutAside(const std::string& path);

    static void CreateFolder(const std::string& path); // with its parents; a file in its place is put aside
    static void CreatePrivateFolder(const std::string& path); // that no other user can read
    static void DeleteTree(const std::string& folder);
    // Full paths, in the order of their names.
    static std::vector<std::string> ListFiles(const std::string& folder);
    static std::vector<std::string> ListFolders(const std::string& folder);

    static std::string FullPath(const std::string& path);
    static std::string LastComponent(const std::string& path);
    static std::string RelativePath(const std::string& folder, const std::string& path);
    // For names that come from outside: throws unless the name is that of one thing directly in the folder.
    static std::string ChildPath(const std::string& folder, std::string_view name);
};
