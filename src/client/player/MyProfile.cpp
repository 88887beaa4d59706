/*
 * Fills the data of a profile popup from the player's current values and the scene that is current
 * at the call.
 */
#include "client/player/MyProfile.h"

#include "base/scene/SceneManager.h"
#include "client/player/MyUserData.h"

ProfilePopupData MyProfile(ProfilePage page)
{
    const MyUserData& me = *MyUserData::Instance();
    return { page, me.playerUid(), me.avatarType(), me.avatarUrl(), me.accountName(),
        SceneManager::Instance()->CurrScene() };
}
