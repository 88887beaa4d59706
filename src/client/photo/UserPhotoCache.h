#pragma once
#include <cstdint>
#include <map>
#include <optional>
#include <string>

#include "engine/basics/Bytes.h"
#include "engine/time/DateTime.h"

// Keeps players' photos on the device for some time: one file each, named by when it was stored and for whom, as
// "PhotoCache/2016-03-01_14-05_42.png".
class UserPhotoCache {
public:
    // Throws when it can't be stored; the photo before is still there then.
    static void SavePhoto(uint64_t playerUid, ByteView srcBytes);
    static void SavePhoto(uint64_t playerUid, const std::string& srcPath);
    // None when there is none. The file may have gone in the meantime.
    static std::optional<std::string> GetPhotoCachePath(uint64_t playerUid);

private:
    static constexpr std::string_view kPhotoCacheDateFormat = "yyyy-MM-dd_HH-mm"; // local time
    static constexpr std::string_view kExt = ".png";

    static void LoadPhotos();
    static void CheckExpiredAll();
    static std::string GeneratePhotoCachePath(const std::string& playerUid, const LocalDateTime& cacheDate);

    static std::map<std::string, LocalDateTime> _cachedDatas; // when the photo of each player was stored
    static bool _isLoaded;
};
