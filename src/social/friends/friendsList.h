/*
 * A page that lists the friends, drawn anew when it is shown or the friend data changes, with a
 * note in place of an empty list.
 */
#pragma once
#include "social/friends/IFriendPage.h"

class Label;
class RowList;
class ScrollArea;

// The player's friends.
class friendsList : public IFriendPage {
public:
    static void Describe(ComponentInfo&) { }
    void OnShown() override { RefreshView(); }

private:
    void OnCreated() override;
    void RefreshView();
    void SetUserState();
    void OnUpdatefriendSlot(SceneObject& row, int number, int index);

    Ref<RowList> _friendListWrapContent;
    Ref<ScrollArea> _friendScrollview;
    Ref<SceneObject> _explainObject; // instead of friends
    Ref<Label> _FriendCountUilabel;
};
