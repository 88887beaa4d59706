#pragma once
#include "ui/popup/data/ProfilePopupData.h"

// The player's own profile, to be opened from wherever he is.
//
//   UIManager::Instance()->OpenPopupCurrentTable(MyProfile(ProfilePage::Achievement));
ProfilePopupData MyProfile(ProfilePage page);
