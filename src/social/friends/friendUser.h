#pragma once
#include "engine/core/Component.h"
#include "protocol/FriendMessages.h"

class Label;
class TweenAlpha;
class UserPhotoLoader;
enum class FriendYesNoPopupType : int32_t;
struct FriendFaceBookInfo;

// A player in a list: a friend, one who was found by name, or a friend at the social network.
class friendUser : public Component {
public:
    static void Describe(ComponentInfo& info);

    enum class List { Friends, Others }; // only friends have a button to write to them
    void setUserInfo(const Struct::FriendInfo& info, int index, List list);
    void ShowFacebook(const FriendFaceBookInfo& info);

    // What a found player and a friend have in common.
    template <class T> static Struct::FriendInfo ToFriend(const T& found)
    {
        return { found.FindUniqueID, found.AccountName, found.Bankroll, found.AvatarType, found.AvatarUrl,
            found.StateType, found.IntervalSeconds, found.Level };
    }
    static std::string GetUserLastLoginTime(int day);

    void SendInviteFriendMail();
    void SendDeleteFriend();
    void AddMessageUserList();
    void OnProfile();

private:
    void OnCreated() override;
    void ShowState(bool isOnline, bool isSameUser);
    void Ask(FriendYesNoPopupType question);

    Struct::FriendInfo _info;
    bool _isOnline = false;
    Ref<Label> _name, _status;
    Ref<UserPhotoLoader> _pic;
    std::vector<Ref<TweenAlpha>> _lights; // his lamp, and the light round his photo
};
