/*
 * Keeps what the servers say about the player and tells listeners when it changes. The updates
 * store first and raise their event afterwards, so that a listener can read the new values through
 * the getters. A login runs Clear and then UpdateLoginData, which starts the loading of the photo;
 * a change of avatar starts it anew. That routine ends with SetPhoto and onUpdateAvatar, and its
 * one handle lets a new loading replace the one before.
 */
#include "client/player/MyUserData.h"

#include "base/resource/ResourceLoader.h"
#include "base/text/Util.h"
#include "client/photo/UserPhotoCache.h"
#include "client/photo/UserPhotoLoader.h"
#include "data/GameScript.h"
#include "data/GlobalDataTableScript.h"
#include "engine/device/HostSetup.h"
#include "engine/files/Files.h"
#include "engine/view/Texture.h"
#include "engine/web/WebRequest.h"
#include "protocol/ProfileMessages.h"

template class SingletonComponent<MyUserData>;

void MyUserData::SetPhoto(Asset<Texture> photo)
{
    _photo = std::move(photo);
    _isPhotoOnceLoaded = true;
}

void MyUserData::Clear()
{
    // A photo on its way belongs to the player before.
    StopRoutine(_photoLoading);
    // _lastPlayerUid is left alone: UpdateLoginData needs it to tell another player from the same
    // one coming back.
    _playerUid = _exp = 0;
    _accountName.clear();
    _bankroll = _slotTodayWinMoney = Money::Zero;
    _level = _titleID = 0;
    _avatarType = AvatarType::Default;
    _avatarUrl.clear();
    _photo = nullptr;
    _isPhotoOnceLoaded = false;
    // Raised after the reset, so listeners find IsValid() false here.
    onClear();
}

void MyUserData::UpdateLoginData(const Response::LoginHoldemGame& data)
{
    _playerUid = data.PlayerUid;
    _accountName = data.AccountName.value_or("");
    _avatarType = AvatarType(data.AvatarType);
    _avatarUrl = data.AvatarUrl.value_or("");
    _exp = data.Exp;
    _bankroll = data.Bankroll;
    _level = data.Level;
    _memo = data.Memo.value_or("");
    _slotTodayWinMoney = Money::Zero;
    _isPhotoOnceLoaded = false;
    // With 7 before and 9 now, onChangePlayer is raised. With 7 again it isn't, nor at the first
    // login of a run, where the value before is 0.
    const uint64_t before = std::exchange(_lastPlayerUid, _playerUid);
    if (before != 0 && before != _playerUid)
        onChangePlayer();
    // Comes after onChangePlayer, so that what belonged to the other player has gone before the
    // new values are shown.
    onUpdateUserData();
    StartLoadingPhoto();
}

// Raises nothing itself: onUpdateAvatar follows when the loading is done.
void MyUserData::UpdateUserPhoto(AvatarType avatarType, const std::string& avatarUrl)
{
    _avatarType = avatarType;
    _avatarUrl = avatarUrl;
    StartLoadingPhoto();
}

void MyUserData::UpdatePlayStats(const HoldemPlayStatData& playStat)
{
    _playStat = playStat;
    onUpdatePlayStats();
}

// The first two values, those before the change, aren't used: the new ones simply replace what is
// stored.
void MyUserData::UpdateLevelExp(uint64_t, int32_t, uint64_t exp, int32_t level)
{
    _exp = exp;
    _level = level;
    onUpdateUserData();
}

void MyUserData::UpdateBankroll(Money bankroll)
{
    _bankroll = bankroll;
    onUpdateUserData();
}

void MyUserData::UpdateSlotTodayWinMoney(Money money)
{
    _slotTodayWinMoney = money;
    onUpdateUserData();
}

void MyUserData::UpdataAccountName(const std::string& accountName)
{
    _accountName = accountName;
    onUpdateUserData();
}

void MyUserData::StartLoadingPhoto()
{
    // Without this, a slower earlier loading could end last and put back the old picture.
    StopRoutine(_photoLoading);
    _photoLoading = StartRoutine(LoadPhoto());
}

Routine MyUserData::LoadPhoto()
{
    // Only a custom avatar has to wait. Each of the three ways sets the photo, if only to none,
    // before onUpdateAvatar is raised.
    if (_avatarType == AvatarType::Facebook)
        SetPhoto(ResourceLoader::Instance()->Load<Texture>("base/texture/ui", "Profile_photo_box"));
    else if (_avatarType == AvatarType::Custom)
        co_await SyncPhoto();
    else
        SetPhoto(nullptr);
    onUpdateAvatar();
}

// An earlier version's photo editor may have left one, long uploaded.
static void DeleteEditedPhoto()
{
    try {
        if (const auto name = GameScript::globalData->GetData("USER_PHOTO_CACHE_FILE"))
            Files::Delete(Files::ChildPath(HostSetup::Get().Folders.Data, *name));
    } catch (const std::exception&) {
        // It may stay.
    }
}

static void KeepPhoto(uint64_t playerUid, ByteView photo)
{
    // A failure here costs no more than another download later: the picture itself is already
    // loaded.
    try {
        UserPhotoCache::SavePhoto(playerUid, photo);
    } catch (const std::exception& error) {
        LogWriter::WriteWarningAll("[Profile] Failed storing the photo. msg={}", error.what());
    }
}

// From the device, or else from the photo server.
Routine MyUserData::SyncPhoto()
{
    DeleteEditedPhoto();
    // The callbacks below write into this local by reference. It lives in the routine's frame,
    // which outlasts both waits.
    Asset<Texture> found;
    const auto cached = UserPhotoCache::GetPhotoCachePath(_playerUid);
    if (cached && Files::Exists(*cached)) {
        co_await UserPhotoLoader::DownloadUserPhoto(false, Util::GetFileURL(*cached), {},
            [&found](const UserPhotoLoader::Request&, const Asset<Texture>& photo) { found = photo; });
    }
    if (!found) { // the stored one may be damaged
        co_await UserPhotoLoader::DownloadUserPhoto(
            true, _avatarUrl, {}, [&](const UserPhotoLoader::Request& request, const Asset<Texture>& photo) {
                // Only bytes that gave a texture are stored, so a failed answer can't replace a
                // good file.
                if (photo)
                    KeepPhoto(_playerUid, request->Body());
                found = photo;
            });
    }
    // May be empty when both ways failed. The photo then still counts as once loaded, and nobody
    // waits for it.
    SetPhoto(found);
}
