/*
 * Shows the four boards as tabs, with a countdown to the end of the week. OnOpen listens for
 * changed boards, asks for all of them and goes to the first tab. A board that arrives later
 * redraws the page in view if it is the one concerned. OnFrame keeps the countdown going and has
 * the manager look for outdated boards.
 */
#include "leaderboard/leaderBoardPopup.h"

#include "engine/core/Clock.h"
#include "engine/core/ComponentInfo.h"
#include "engine/time/WallClock.h"
#include "engine/view/Label.h"
#include "leaderboard/LeaderBoardPage.h"
#include "protocol/BoardWeek.h"
#include "ui/UIManager.h"
#include "ui/widget/TabViewVer2.h"

void leaderBoardPopup::Describe(ComponentInfo& info)
{
    IPopup::Describe(info);
    info.Handler("OnTab", &leaderBoardPopup::OnTab);
}

void leaderBoardPopup::OnInit()
{
    _remainTime = FindPart<Label>("endTime/text");
    _tabs = FindPart<TabViewVer2>("tabMenu");
    _popular = FindPart<PopularPlayerLeaderBoard>("popularPlayers");
    // Each page object needs a component derived from LeaderBoardPage, as both this callback and
    // OnUpdateBoard use it without a check.
    _tabs->SetPages({ FindPart("popularPlayers"), FindPart("handsWon"), FindPart("biggestPot"), FindPart("mostChips") },
        [](SceneObject& page) { page.GetComponent<LeaderBoardPage>()->Draw(); });
}

void leaderBoardPopup::OnOpen(const LeaderBoardPopupData&)
{
    whileOpen.Add(LeaderBoardManager::Instance()->onUpdateBoard, this, &leaderBoardPopup::OnUpdateBoard);
    LeaderBoardManager::Instance()->sendLeaderBoardPacket();
    SetRemainTime();
    _tabs->ChangeTab(0, false);
    _popular->PlayEntrance();
}

void leaderBoardPopup::OnTab(Ref<SceneObject> tab)
{
    _tabs->ChangeTab(_tabs->GetTabIndex(tab.Get()), true);
    UIManager::Instance()->PlayClickSFX();
}

void leaderBoardPopup::OnUpdateBoard(LeaderBoardManager::leaderBoarType type)
{
    LeaderBoardPage& page = *_tabs->CurrentPage()->GetComponent<LeaderBoardPage>();
    if (page.Type != type)
        return;
    page.Draw();
    SetRemainTime();
}

// --- the time left

void leaderBoardPopup::SetRemainTime()
{
    const UtcDateTime now = WallClock::UtcNow();
    // The time left is added to real time: with 3600 seconds to go at real time 500, _end is 4100.
    // Later changes of the wall clock do not move it until this runs again.
    _end = Clock::RealTime() + (NextBoardWeek(now) - now);
}

static std::string PrintRemainTime(int seconds)
{
    const auto print = [](int number, const char* unit) { return std::to_string(number) + unit; };
    // 90061 seconds are 1501 minutes, 25 hours and 1 day, which prints 1d, 1h and 1m. Seconds
    // appear only in the last minute.
    const int minutes = seconds / 60, hours = minutes / 60, days = hours / 24;
    if (minutes == 0)
        return print(seconds, "s Left!");
    return (days > 0 ? print(days, "d ") : "") + (hours > 0 ? print(hours % 24, "h ") : "")
        + print(minutes % 60, "m  Left!");
}

// When a week has ended the boards of the next one are on their way.
void leaderBoardPopup::OnFrame()
{
    const int left = int(std::floor(_end - Clock::RealTime()));
    // The exchange stores the new value and returns the old, so the rest runs only when the whole
    // second changes.
    if (std::exchange(_secondsLeft, left) == left)
        return;
    LeaderBoardManager::Instance()->Refresh();
    // Floor turns -0.2 into -1, so "loading" appears as soon as the end has passed. It stays until
    // a changed board for the page in view calls SetRemainTime.
    _remainTime->SetText(left < 0 ? "loading" : PrintRemainTime(left));
}
