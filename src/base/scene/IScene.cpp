#include "base/scene/IScene.h"

// A set-up that fails is not tried again.
Routine IScene::Init()
{
    try {
        co_await OnInit();
    } catch (...) {
        ReportCurrentException();
    }
    _isInit = true;
}
