#pragma once
#include <map>

#include "ui/popup/PopupOf.h"
#include "ui/popup/data/TablePopupData.h"

class TweenPosition;

// The ladder of hands, from high card up to royal flush. It comes down into the screen's upper left corner; a pointer
// moves to what the player holds now.
//
//   ui->OpenPopupCurrentTable(HandTreePopupData { "Ah Kd 2c 7h 7s" });
//
// Without cards there is no pointer.
class HandTreePopup : public PopupOf<HandTreePopupData> {
public:
    static void Describe(ComponentInfo& info);

    void OnInit() override;
    void OnOpen(const HandTreePopupData& data) override;
    Routine BeginOpen() override;
    Routine BeginClose() override;
    void OnYes();
    void UpdateHandType(const std::string& cards);

private:
    void OnFrame() override;
    void FindRows();
    void Place();

    Ref<TweenPosition> _tweenPos, _pointerTweenPos;
    Vector2 _screen; // for which it is placed
    std::map<int, float> _handTypePosTable; // the pointer's height by the row's name
};
