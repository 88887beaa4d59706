/*
 * Holds an uploaded photo until the game server has answered, then stores it or drops it. The
 * server's answer, a request that ran out of time and one that could not be sent all end in
 * OnAnswer.
 */
#include "profile/MyNewPhoto.h"

#include "client/TapRequests.h"
#include "client/photo/UserPhotoCache.h"
#include "client/player/MyUserData.h"
#include "protocol/ProfileMessages.h"

void MyNewPhoto::Offer(std::string png, std::string avatarUrl)
{
    _png = std::move(png);
    _avatarUrl = std::move(avatarUrl);
    // Other refusals come to OnAnswer from the handler of the server's answer.
    const auto onFailed = [this](ResultCode result) {
        if (result == ResultCode::ExpiredTime)
            OnAnswer(false);
    };
    if (!TapRequests::Send(
            Request::SaveProfilePhotoType { uint16_t(AvatarType::Custom), _avatarUrl }, { .OnFailed = onFailed }))
        OnAnswer(false);
}

// From the device's store it comes to every picture of the player.
void MyNewPhoto::OnAnswer(bool isAccepted)
{
    if (isAccepted && !_png.empty()) {
        try {
            UserPhotoCache::SavePhoto(MyUserData::Instance()->playerUid(), AsBytes(_png));
        } catch (const std::exception& error) {
            LogWriter::WriteWarningAll("[Profile] Failed storing the photo. msg={}", error.what());
        }
        MyUserData::Instance()->UpdateUserPhoto(AvatarType::Custom, _avatarUrl);
    }
    // Cleared before the event, so that IsAwaited is false for those who hear it.
    _png.clear();
    onAnswer(isAccepted);
}
