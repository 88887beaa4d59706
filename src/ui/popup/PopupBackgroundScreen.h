#pragma once
#include "engine/core/Entity.h"
#include "ui/popup/IPopupBackground.h"

class Sprite;
class TweenAlpha;
class Widget;

// Dims what lies behind a pop-up and takes the touches that miss it; turns a spinner until the pop-up is there.
class PopupBackgroundScreen : public IPopupBackground {
public:
    void OnOpen() override;
    void OnReadyLoad() override;
    void OnFinishLoad() override;
    Routine BeginOpen() override;
    Routine BeginClose() override;

private:
    void OnCreated() override;
    void OnFrame() override;
    void Cover(bool covers);
    void FillScreen();

    // Each may be missing.
    Ref<Sprite> _backScreen;
    Ref<TweenAlpha> _fade;
    Ref<Widget> _clickShield;
    Ref<Sprite> _loading;
    Vector2 _seen; // the screen that it fills now
};
