#pragma once
#include "social/friends/IFriendPage.h"

class ListNote;
class RowList;
class ScrollArea;

// What others have sent the player and he has yet to take.
class presentList : public IFriendPage {
public:
    static void Describe(ComponentInfo&) { }
    void OnShown() override;

private:
    void OnCreated() override;
    void OnFrame() override;
    void SetPresentList();
    void OnUpdatePresentSlot(SceneObject& row, int number, int index);

    Ref<RowList> _presentListWrapContent;
    Ref<ScrollArea> _presentScrollview;
    Ref<ListNote> _explainObject; // instead of presents
};
