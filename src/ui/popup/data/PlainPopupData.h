/*
 * Gives each of these pop-ups an empty type of its own, so the type alone tells them apart.
 */
#pragma once

// Pop-ups that need to know nothing.

struct BugReportPopupData { };
struct ChangeNamePopupData { };
struct DebugConsolePopupData { };
struct DebugLoginPopupData { };
struct HoldemTablePopupData { };
struct JoinTournamentPopupData { };
struct LeaderBoardPopupData { };
struct NonSocialPlayerBonusPopupData { };
struct SettingPopupData { };
