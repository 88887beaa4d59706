#pragma once
#include "engine/core/Component.h"

class ListNote;
class RowList;
class ScrollArea;

// The player's friends at the social network who play, too.
class facebookFriends : public Component {
public:
    static void Describe(ComponentInfo&) { }
    void SetFacebookFriendList();

private:
    void OnCreated() override;
    void OnFrame() override;
    void SetUserState(uint64_t uniqueID);
    void OnUpdateFacebookFriendSlot(SceneObject& row, int number, int index);

    Ref<RowList> _friendListWrapContent;
    Ref<ScrollArea> _friendScrollview;
    Ref<ListNote> _explain; // instead of friends
};
