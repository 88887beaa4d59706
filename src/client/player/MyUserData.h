#pragma once
#include "base/shared/SingletonComponent.h"
#include "client/player/HoldemPlayStatData.h"
#include "engine/view/Texture.h"
#include "protocol/GameTypes.h"

namespace Response {
struct LoginHoldemGame;
}

// The player at this device, as the servers last described him. Lives for the whole run.
//
//   auto* me = MyUserData::Instance();
//   me->onUpdateUserData.Add(this, &ShopButton::ShowBankroll);
class MyUserData : public SingletonComponent<MyUserData> {
public:
    bool IsValid() const { return _playerUid != 0; } // has logged in

    uint64_t playerUid() const { return _playerUid; }
    static bool IsMe(uint64_t playerUid) { return playerUid == Instance()->playerUid(); }
    const std::string& accountName() const { return _accountName; }
    uint64_t exp() const { return _exp; }
    Money bankroll() const { return _bankroll; }
    int32_t level() const { return _level; }
    int32_t titleID() const { return _titleID; }
    Money slotTodayWinMoney() const { return _slotTodayWinMoney; }
    const std::string& memo() const { return _memo; }
    LoginUserType loginUserType() const { return _loginUserType; }
    AvatarType avatarType() const { return _avatarType; }
    const std::string& avatarUrl() const { return _avatarUrl; } // below the photo server's address
    const HoldemPlayStatData& playStat() const { return _playStat; }

    // None while it loads, and when there is none.
    const Asset<Texture>& photo() const { return _photo; }
    void SetPhoto(Asset<Texture> photo);
    bool isPhotoOnceLoaded() const { return _isPhotoOnceLoaded; } // or found missing, since the login

    Event<> onUpdateUserData; // any value but the two below
    Event<> onUpdateAvatar;
    Event<> onUpdatePlayStats;
    Event<> onClear; // at each login, also when the same player is back: what the server tells anew goes
    // Another player than before has logged in, and is described here. What the device still has of the other one goes:
    // what he has typed, notices that wait, buttons that were his.
    Event<> onChangePlayer;

    // A login: first everything of the player before goes, then come the new values.
    void Clear();
    void UpdateLoginData(const Response::LoginHoldemGame& data);

    void UpdateUserPhoto(AvatarType avatarType, const std::string& avatarUrl);
    void UpdatePlayStats(const HoldemPlayStatData& playStat);
    void UpdateLevelExp(uint64_t prevExp, int32_t prevLevel, uint64_t exp, int32_t level);
    void UpdateBankroll(Money bankroll);
    void UpdateSlotTodayWinMoney(Money money);
    void UpdateLoginUserType(LoginUserType type) { _loginUserType = type; }
    void UpdataAccountName(const std::string& accountName);

private:
    void StartLoadingPhoto();
    Routine LoadPhoto();
    Routine SyncPhoto();

    uint64_t _playerUid = 0, _lastPlayerUid = 0; // the second one stays until the next has logged in
    std::string _accountName;
    uint64_t _exp = 0;
    Money _bankroll;
    int32_t _level = 0, _titleID = 0;
    Money _slotTodayWinMoney;
    std::string _memo;
    LoginUserType _loginUserType = LoginUserType::None;
    AvatarType _avatarType = AvatarType::Default;
    std::string _avatarUrl;
    HoldemPlayStatData _playStat;

    Asset<Texture> _photo;
    bool _isPhotoOnceLoaded = false;
    RoutineHandle _photoLoading;
};
extern template class SingletonComponent<MyUserData>;
