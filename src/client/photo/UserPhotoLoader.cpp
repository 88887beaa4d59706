/*
 * Brings a player's photo onto a picture. Load remembers whose photo is wanted and starts
 * UpdatePhoto, which downloads a stranger's photo but takes the own player's from MyUserData. Both
 * ways end in Show and then in onChanged for the listeners. Only one such routine may run at a
 * time, so Load and Unload stop the earlier one first; _isLoaded turns true only at its end, by
 * which OnEnabled knows whether to begin again.
 */
#include "client/photo/UserPhotoLoader.h"

#include "base/log/LogWriter.h"
#include "base/text/Util.h"
#include "client/player/MyUserData.h"
#include "data/GameScript.h"
#include "data/GlobalDataTableScript.h"
#include "engine/core/ComponentInfo.h"
#include "engine/view/Picture.h"
#include "engine/web/WebRequest.h"

// In bytes: 8 MiB for a file from the photo server, 64 MiB for one from another address.
static constexpr size_t kLargestFile = 8 << 20, kLargestOwn = 64 << 20; // as cameras write them

void UserPhotoLoader::Describe(ComponentInfo& info)
{
    info.Field("defaultPhotoTex", &UserPhotoLoader::defaultPhotoTex);
    info.Field("loading", &UserPhotoLoader::loading);
}

void UserPhotoLoader::OnCreated()
{
    _photo = Object().GetComponent<Picture>();
    // The own photo may come or change long after Load, and this event brings it in.
    MyUserData::Instance()->onUpdateAvatar.Add(this, &UserPhotoLoader::OnUpdateUserData);
    ShowLoading(true);
}

// Hiding the object has ended the download.
void UserPhotoLoader::OnEnabled()
{
    if (_playerUid != 0 && !_isLoaded)
        StartRoutine(UpdatePhoto());
}

void UserPhotoLoader::Load(uint64_t playerUid, AvatarType avatarType, const std::string& avatarUrl, bool useCache)
{
    // Player 0 is ignored and what is shown stays; Unload is the way to empty the picture.
    if (playerUid == 0 || (useCache && IsCached(playerUid, avatarType, avatarUrl)))
        return;
    // Otherwise the download for the player before could finish late and put his photo over the
    // new one.
    StopAllRoutines();
    _playerUid = playerUid;
    _avatarType = avatarType;
    _avatarUrl = avatarUrl;
    _isLoaded = false;
    StartRoutine(UpdatePhoto());
}

void UserPhotoLoader::ChangeTo(uint64_t playerUid, AvatarType avatarType, const std::string& avatarUrl)
{
    // Unload sets the player to 0, so IsCached fails in Load and the loading starts. If the same
    // photo is already there, neither call does anything. For player 0 the default photo remains.
    if (!IsCached(playerUid, avatarType, avatarUrl))
        Unload();
    Load(playerUid, avatarType, avatarUrl, true);
}

void UserPhotoLoader::Unload()
{
    StopAllRoutines();
    // _isLoaded isn't reset here; IsCached and OnEnabled both test for player 0 besides it.
    _playerUid = 0;
    _avatarType = AvatarType::Default;
    _avatarUrl.clear();
    Show(defaultPhotoTex);
}

bool UserPhotoLoader::IsCached(uint64_t playerUid, AvatarType avatarType, const std::string& avatarUrl) const
{
    return _isLoaded && _playerUid != 0 && _playerUid == playerUid && _avatarType == avatarType
        && _avatarUrl == avatarUrl;
}

Routine UserPhotoLoader::UpdatePhoto()
{
    const MyUserData& me = *MyUserData::Instance();
    // While MyUserData has no photo yet, the default one stands in, and OnUpdateUserData replaces
    // it later.
    if (_playerUid != me.playerUid())
        co_await LoadingUserPhoto();
    else if (me.isPhotoOnceLoaded())
        ShowMyPhoto(_avatarType);
    else
        Show(defaultPhotoTex);
    // Set before the event, so a listener that asks IsCached gets the right answer.
    _isLoaded = true;
    OnChanged(_photoTex);
}

Routine UserPhotoLoader::LoadingUserPhoto()
{
    ShowLoading(true);
    // Stays the default when the avatar isn't a custom one or the download fails. The callback may
    // refer to this variable because the routine waits here until the download is over.
    Asset<Texture> shown = defaultPhotoTex;
    if (_avatarType == AvatarType::Custom) {
        co_await DownloadUserPhoto(true, _avatarUrl, {}, [&shown](const Request&, const Asset<Texture>& photo) {
            if (photo)
                shown = photo;
        });
    }
    Show(shown);
    ShowLoading(false);
}

void UserPhotoLoader::OnUpdateUserData()
{
    const MyUserData& me = *MyUserData::Instance();
    // The event concerns the own player only; a loader that shows someone else ignores it.
    if (_playerUid != me.playerUid() || !me.isPhotoOnceLoaded())
        return;
    ShowMyPhoto(me.avatarType());
    OnChanged(_photoTex);
}

void UserPhotoLoader::ShowMyPhoto(AvatarType avatarType)
{
    const Asset<Texture>& photo = MyUserData::Instance()->photo();
    ShowLoading(false);
    // Kind Default shows the default photo even while MyUserData holds another.
    Show(avatarType != AvatarType::Default && photo ? photo : defaultPhotoTex);
}

void UserPhotoLoader::Show(const Asset<Texture>& photo)
{
    // Kept even without a Picture, so photoTex and the listeners still get the photo.
    _photoTex = photo;
    if (!_photo)
        return;
    // A picture that gives the photo its shape keeps its own texture.
    if (_photo->GetEffect() == Effect::MaskedPhoto)
        _photo->SetParameter("_Photo", photo);
    else
        _photo->SetTexture(photo);
}

void UserPhotoLoader::ShowLoading(bool isLoading)
{
    if (loading)
        loading->SetActive(isLoading);
}

// The longer side becomes no longer than that.
static Asset<Texture> Shrink(const Asset<Texture>& photo, int maxWidth)
{
    const int maxValue = std::max(photo->Width(), photo->Height());
    // A limit of 0 or less means none, and a smaller photo is never enlarged.
    if (maxWidth <= 0 || maxWidth >= maxValue)
        return photo;
    // 2000 x 1000 with a limit of 500 gives a ratio of 0.25 and 500 x 250. A very thin photo of
    // 2000 x 2 would get a height of 0, hence the minimum of 1.
    const float ratio = float(maxWidth) / float(maxValue);
    return photo->Resize(
        std::max(1, int(float(photo->Width()) * ratio)), std::max(1, int(float(photo->Height()) * ratio)));
}

// The address is taken by value because the routine goes on after its caller's string may be gone.
// A run that reaches its end calls onResult once, with an empty photo on failure.
Routine UserPhotoLoader::DownloadUserPhoto(bool isFromCDN, std::string avatarUrl, Started onStarted, Result onResult)
{
    Asset<Texture> photo;
    if (avatarUrl.empty()) {
        onResult(nullptr, photo);
        co_return;
    }
    if (isFromCDN)
        avatarUrl = Util::UrlCombine(GameScript::globalData->GetData("USER_PHOTO_ROOT_URL").value_or(""), avatarUrl);
    const auto request = std::make_shared<WebRequest>(
        avatarUrl, WebOptions { .SizeLimit = isFromCDN ? kLargestFile : kLargestOwn, .AllowFiles = !isFromCDN });
    if (onStarted)
        onStarted(request);
    // Waits at least one frame, so only an empty address gets its result within the call.
    do
        co_await NextFrame();
    while (!request->IsDone());

    std::string error = request->Error();
    if (error.empty()) {
        const int maxWidth = GameScript::globalData->GetInt("USER_PHOTO_MAX_WIDTH");
        // Without a width in the settings, kMaxSide is the bound for reading, and Shrink leaves
        // the photo as it is.
        photo = co_await Texture::ReadAside(
            std::string(AsText(request->Body())), maxWidth > 0 ? maxWidth : Texture::kMaxSide);
        if (photo)
            photo = Shrink(photo, maxWidth);
        else
            error = "no picture, or one that is too large";
    }
    if (!photo)
        LogWriter::WriteInfoAll("[Profile] Failed loading a photo. msg={}, url={}", error, avatarUrl);
    onResult(request, photo);
}
