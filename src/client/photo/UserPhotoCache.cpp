/*
 * Stores each player's photo as a file and finds it again through a map from player to storing
 * time. There is no separate index: the file names hold everything, and LoadPhotos rebuilds the
 * map from them at the first use. Saving and looking up both go through that step, and each lookup
 * first throws out what has expired. A path is always rebuilt from the map, so the times in it
 * must print exactly as in the names.
 */
#include "client/photo/UserPhotoCache.h"

#include "data/GameScript.h"
#include "data/GlobalDataTableScript.h"
#include "engine/core/App.h"
#include "engine/device/HostSetup.h"
#include "engine/files/Files.h"
#include "engine/time/WallClock.h"

std::map<std::string, LocalDateTime> UserPhotoCache::_cachedDatas;
bool UserPhotoCache::_isLoaded = false;

static std::string CacheDir() { return HostSetup::Get().Folders.Data + "/PhotoCache/"; }

static void DeleteIfPossible(const std::string& path)
{
    try {
        Files::Delete(path);
    } catch (const std::exception&) {
        // The next start tries again.
    }
}

std::string UserPhotoCache::GeneratePhotoCachePath(const std::string& playerUid, const LocalDateTime& cacheDate)
{
    return CacheDir() + cacheDate.Print(kPhotoCacheDateFormat) + "_" + playerUid + std::string(kExt);
}

void UserPhotoCache::SavePhoto(uint64_t playerUid, ByteView srcBytes)
{
    // Creates the folder and finds an older photo of this player, which has to go below.
    LoadPhotos();
    const std::string name = std::to_string(playerUid);
    const LocalDateTime now = WallClock::Now();
    const std::string path = GeneratePhotoCachePath(name, now);
    // The new file is written before the old one is deleted, so a failure here leaves the old
    // photo in use.
    Files::ReplaceFile(path, srcBytes);
    // Two photos of one player within the same minute share one path. The file has then just been
    // replaced, and deleting it would lose the new photo.
    if (const auto before = GetPhotoCachePath(playerUid); before && *before != path)
        DeleteIfPossible(*before);
    // To the minute, as the file's name says it.
    _cachedDatas[name] = LocalDateTime::Parse(now.Print(kPhotoCacheDateFormat), kPhotoCacheDateFormat);
}

void UserPhotoCache::SavePhoto(uint64_t playerUid, const std::string& srcPath)
{
    SavePhoto(playerUid, Files::ReadAll(srcPath));
}

std::optional<std::string> UserPhotoCache::GetPhotoCachePath(uint64_t playerUid)
{
    LoadPhotos();
    CheckExpiredAll();
    const auto found = _cachedDatas.find(std::to_string(playerUid));
    if (found == _cachedDatas.end())
        return std::nullopt;
    return GeneratePhotoCachePath(found->first, found->second);
}

// Finds what earlier runs have left. Of several photos of one player the latest stays.
void UserPhotoCache::LoadPhotos()
{
    if (_isLoaded)
        return;
    // Set before the folder is tried, so a failure isn't repeated at each call.
    _isLoaded = true;
    // The data is static and would outlive the app; the next start reads the folder afresh.
    App::Get().OnEnd.Add([] {
        _cachedDatas.clear();
        _isLoaded = false;
    });
    try {
        Files::CreateFolder(CacheDir());
    } catch (const std::exception&) {
        return; // a full disk has no room for it
    }
    for (const std::string& path : Files::ListFiles(CacheDir())) { // the earliest first
        const std::string file = Files::LastComponent(path);
        const size_t dateLength = kPhotoCacheDateFormat.size();
        // The date takes 16 characters, the separator 1 and the extension 4, so a name needs more
        // than 21 to have a player in it.
        if (file.size() <= dateLength + 1 + kExt.size() || !file.ends_with(kExt))
            continue;
        // "2016-03-01_14-05_42.png" has 23 characters: from position 17, 23 - 16 - 1 - 4 = 2 of
        // them are taken, which gives "42".
        const std::string playerUid = file.substr(dateLength + 1, file.size() - dateLength - 1 - kExt.size());
        try {
            const auto date = LocalDateTime::Parse(file.substr(0, dateLength), kPhotoCacheDateFormat);
            // As the earliest come first, the entry already there is the older one.
            if (const auto before = _cachedDatas.find(playerUid); before != _cachedDatas.end())
                DeleteIfPossible(GeneratePhotoCachePath(playerUid, before->second));
            _cachedDatas[playerUid] = date;
        } catch (const std::exception&) {
            // Not one of ours.
        }
    }
}

void UserPhotoCache::CheckExpiredAll()
{
    static constexpr double kDay = 24 * 60 * 60; // time zones and summer time may lie between them
    // The setting is in minutes, ages are in seconds: 60 becomes 3600.
    const double lifetime = 60.0 * GameScript::globalData->GetInt("USER_PHOTO_CACHE_MINUTE");
    const LocalDateTime now = WallClock::Now();
    std::erase_if(_cachedDatas, [&](const auto& photo) {
        const double age = now - photo.second;
        // A clock set back by two hours gives an age of -7200, and the photo stays; at -90000 it
        // is more than a day ahead and goes.
        const bool isExpired = age >= lifetime || age < -kDay; // stored while the device's clock was ahead
        if (isExpired)
            DeleteIfPossible(GeneratePhotoCachePath(photo.first, photo.second));
        // The entry goes even if its file couldn't be deleted; LoadPhotos finds that file at the
        // next start.
        return isExpired;
    });
}
