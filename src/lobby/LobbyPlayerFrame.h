#pragma once
#include "engine/core/Component.h"
#include "table/model/TableData.h"

class Label;
class TweenScale;
class UserPhotoLoader;

// Somebody who sits at a table of the list.
class LobbyPlayerFrame : public Component {
public:
    static void Describe(ComponentInfo& info);

    void SetData(uint32_t tableNumber, int seatNumber);
    void SetPlayInfo(PlayerInfoData info, const PlayerMoneyData& money);
    void OnProfile();
    void OnRequestJoin(); // asks for this very seat

private:
    void OnCreated() override;

    uint32_t _tableNumber = 0;
    int _seatNumber = 0;
    PlayerInfoData _info;
    Ref<Label> _name, _chip;
    Ref<UserPhotoLoader> _photoLoader;
    Ref<SceneObject> _friendEmblem;
    Ref<TweenScale> _tweenScale; // how he appears
};
