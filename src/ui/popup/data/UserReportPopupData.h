#pragma once
#include <cstdint>

struct UserReportPopupData {
    uint64_t PlayerUid = 0; // who is reported
};
