#include "profile/MyNewPhoto.h"

#include "client/GameClient.h"
#include "client/MyUserData.h"
#include "client/UserPhotoCache.h"
#include "protocol/ProfileMessages.h"

void MyNewPhoto::Offer(std::string png, std::string avatarUrl)
{
    _png = std::move(png);
    _avatarUrl = std::move(avatarUrl);
    GameClient::Instance()->SendPacket(Request::SaveProfilePhotoType { uint16_t(AvatarType::Custom), _avatarUrl });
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
    _png.clear();
    onAnswer(isAccepted);
}
