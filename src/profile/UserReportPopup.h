#pragma once
#include <array>

#include "ui/popup/PopupOf.h"
#include "ui/popup/data/UserReportPopupData.h"

// Tells the game's operators of a player, with one of three reasons.
class UserReportPopup : public PopupOf<UserReportPopupData> {
public:
    static void Describe(ComponentInfo& info);

    void OnInit() override;
    void OnOpen(const UserReportPopupData& data) override;

    void OnSelectItem(Ref<SceneObject> item);
    void OnSend();

private:
    void Select(uint16_t reason);

    std::array<Ref<SceneObject>, 3> _selectItems;
    uint16_t _currentSelectItem = 0; // 1 to 3; 0 while none is chosen
    uint64_t _reportPlayerUid = 0;
};
