#pragma once
#include <cstdint>

#include "ui/popup/PopupType.h"

struct UserReportPopupData {
    static constexpr PopupType Popup = PopupType::UserReport;
    uint64_t PlayerUid = 0; // who is reported
};
