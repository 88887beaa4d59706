#pragma once
#include <array>
#include <vector>

#include "base/scene/SceneType.h"
#include "engine/core/Component.h"

class IGameSpaceItem;
class Sprite;
class UIRectLayout;

// What an event shows at the edge of the menu and the tables, below all pop-ups. It is always there, and hidden while
// its event doesn't run.
class EventPlate : public Component {
public:
    void SetActiveObj(bool isActive);
    void SetUiPosition(SceneType scene);

protected:
    // A copy of an object file on the common layer.
    static SceneObject& AddOverlay(const std::string& asset);
    // The object with the four layouts: phone, phone's menu, tablet's menu, tablet.
    void Init(SceneObject& frame);

    // On the four digits time1 to time4, from now on. At its end it stands still until the server has answered.
    void StartCountDown(SceneObject& digits, int32_t seconds);
    void StopCountDown() { StopRoutine(CoRewardTime); }
    virtual void OnTimeUp() { }

private:
    Routine CountDown(int32_t seconds);
    void onChangeCurrentGameSpaceItem(IGameSpaceItem* item);
    void OnMoveToGameSpaceItem(IGameSpaceItem* item);

    Ref<SceneObject> _frame;
    std::vector<Ref<UIRectLayout>> _layouts;
    std::array<Ref<Sprite>, 4> _digits;
    Ref<SceneObject> _colon;
    RoutineHandle CoRewardTime;
};
