#pragma once
#include "ui/popup/PopupOf.h"
#include "ui/popup/data/FriendPopupData.h"

class TabViewVer2;

// Friends, conversations, presents and the search for more friends: a page each, which keeps itself up to date while it
// is shown.
class friendPopup : public PopupOf<FriendPopupData> {
public:
    static void Describe(ComponentInfo& info);

    void OnInit() override;
    void OnOpen(const FriendPopupData& data) override;

    // Shows his conversation; for somebody who is neither friend nor partner that of the last one.
    void MessageUserAddOnClient(uint64_t uniqueID);
    // Of the tabs.
    void OnTab(Ref<SceneObject> tab);

private:
    void ShowPage(friendPage page, bool isAnimated = true);
    void onUpdateMailBoxCountInfo();

    Ref<TabViewVer2> _tabs; // in the order of friendPage
};
