#pragma once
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
    const std::vector<LeaderBoardManager::Place>& Board() const
    {
        return LeaderBoardManager::Instance()->GetBoard(Type);
    }

private:
    void OnFrame() override
    {
        FindPart<ListNote>("empty")->Show(Board().empty(), LeaderBoardManager::Instance()->GetLoad(Type));
    }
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
