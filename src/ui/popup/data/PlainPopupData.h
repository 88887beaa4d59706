#pragma once
#include "ui/popup/PopupType.h"

// Pop-ups that need to know nothing.

struct BugReportPopupData {
    static constexpr PopupType Popup = PopupType::BugReport;
};
struct ChangeNamePopupData {
    static constexpr PopupType Popup = PopupType::ChangeName;
};
struct DebugConsolePopupData {
    static constexpr PopupType Popup = PopupType::DebugConsole;
};
struct DebugLoginPopupData {
    static constexpr PopupType Popup = PopupType::DebugLogin;
};
struct HoldemTablePopupData {
    static constexpr PopupType Popup = PopupType::HoldemTable;
};
struct JoinTournamentPopupData {
    static constexpr PopupType Popup = PopupType::JoinTournament;
};
struct LeaderBoardPopupData {
    static constexpr PopupType Popup = PopupType::LeaderBoard;
};
struct NonSocialPlayerBonusPopupData {
    static constexpr PopupType Popup = PopupType::NonSocialPlayerBonus;
};
struct SettingPopupData {
    static constexpr PopupType Popup = PopupType::Setting;
};
