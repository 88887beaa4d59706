#pragma once
#include "protocol/FriendMessages.h"
#include "social/friends/IFriendPage.h"

class facebookFriends;
class Label;
class RowList;
class ScrollArea;
class Sprite;
class TextField;
class TweenAlpha;
enum class TextId : int32_t;

// Finds players by their names. Who signed in with the social network also sees his friends from there.
class addfriends : public IFriendPage {
public:
    static void Describe(ComponentInfo& info);
    void OnShown() override;

    void SendFindFriend();
    void OnFacebookInvite();
    void OnClickAddFriendTab() { ShowFacebook(false); }
    void OClickninviteFriendTab() { ShowFacebook(true); }

    bool IsLookingFor(const std::string& name) const { return name == _wanted; } // as the last one
    // The server's answer; an empty list when nobody was found.
    void SetFindFriendList(const Struct::List<Struct::FindFriendInfo>& list);
    void OnSearchRefused();

private:
    void OnCreated() override;
    void OnFrame() override;
    void ShowFacebook(bool isShown);
    void PlaceSearch(bool hasTabs);
    void Explain(TextId sentence);
    void ExplainSearch();
    void Clear();
    void Refresh();
    void SetUserState(uint64_t uniqueID);
    void OnUpdateFindFriendSlot(SceneObject& row, int number, int index);

    std::optional<std::string> _wanted; // whom he has searched for
    std::vector<Struct::FindFriendInfo> _findFriendInfoList;
    Ref<TextField> _searchFriendInputLabel;
    Ref<Sprite> _searchFriendButton;
    Ref<Label> _explainLabel;
    Ref<RowList> _friendListWrapContent;
    Ref<ScrollArea> _friendScrollview;
    Ref<SceneObject> _byName;
    Ref<SceneObject> _nobody; // shown while nobody is listed
    std::vector<Ref<TweenAlpha>> _lights; // of the lamp there
    Vector4 _listRegion, _listRegionBelowTabs;
    Ref<facebookFriends> _onFacebook;
};
