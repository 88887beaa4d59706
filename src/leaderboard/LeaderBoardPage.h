#pragma once
#include "client/ListNote.h"
#include "leaderboard/LeaderBoardManager.h"

class UIWrapContentEx;

// A page of the leaderboards. It draws its board as that is now.
class LeaderBoardPage : public Component {
public:
    explicit LeaderBoardPage(LeaderBoardManager::leaderBoarType type)
        : Type(type)
    {
    }
    virtual void Draw() = 0;

    const LeaderBoardManager::leaderBoarType Type;

protected:
    void OnCreated() override { _note = FindPart<ListNote>("empty"); }

    const std::vector<LeaderBoardManager::Place>& Board() const
    {
        return LeaderBoardManager::Instance()->GetBoard(Type);
    }

private:
    void OnFrame() override { _note->Show(Board().empty(), LeaderBoardManager::Instance()->GetLoad(Type)); }

    Ref<ListNote> _note; // instead of places
};

// The three whom others have given most to, each on a drum.
class PopularPlayerLeaderBoard : public LeaderBoardPage {
public:
    PopularPlayerLeaderBoard()
        : LeaderBoardPage(LeaderBoardManager::leaderBoarType::type_popular)
    {
    }
    void Draw() override;
    void PlayEntrance();
};

// A list, the best first.
class LeaderBoardList : public LeaderBoardPage {
public:
    using LeaderBoardPage::LeaderBoardPage;
    void Draw() override;

protected:
    void OnCreated() override;

private:
    void OnAdded(SceneObject& row, int index);

    Ref<UIWrapContentEx> _list;
};

// Their names in object files.
class handsWonLeaderBoard : public LeaderBoardList {
public:
    handsWonLeaderBoard()
        : LeaderBoardList(LeaderBoardManager::leaderBoarType::type_handswon)
    {
    }
};
class biggestPotLeaderBoard : public LeaderBoardList {
public:
    biggestPotLeaderBoard()
        : LeaderBoardList(LeaderBoardManager::leaderBoarType::type_biggestpot)
    {
    }
};
class mostChipsLeaderBoard : public LeaderBoardList {
public:
    mostChipsLeaderBoard()
        : LeaderBoardList(LeaderBoardManager::leaderBoarType::type_mostchips)
    {
    }
};
