#pragma once
#include "leaderboard/LeaderBoardManager.h"
#include "ui/popup/PopupOf.h"
#include "ui/popup/data/PlainPopupData.h"

class Label;
class PopularPlayerLeaderBoard;
class TabViewVer2;

// The four boards of the week, and how long they still count.
class leaderBoardPopup : public PopupOf<LeaderBoardPopupData> {
public:
    static void Describe(ComponentInfo& info);

    void OnInit() override;
    void OnOpen(const LeaderBoardPopupData& data) override;

    void OnTab(Ref<SceneObject> tab);

private:
    void OnFrame() override;
    void OnUpdateBoard(LeaderBoardManager::leaderBoarType type);
    void SetRemainTime();

    Ref<TabViewVer2> _tabs;
    Ref<PopularPlayerLeaderBoard> _popular;
    Ref<Label> _remainTime;
    double _end = 0; // of the week, in real time
    int _secondsLeft = 0; // as shown
};
