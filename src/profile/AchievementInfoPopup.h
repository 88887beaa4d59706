#pragma once
#include "ui/popup/PopupOf.h"
#include "ui/popup/data/AwardPopupData.h"

// What an achievement asks for and what it gives.
class AchievementInfoPopup : public PopupOf<AchievementInfoPopupData> {
public:
    void OnOpen(const AchievementInfoPopupData& data) override;
};
