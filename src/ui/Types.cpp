/*
 * Adds the component types of the common interface to the given Types: managers and pop-up
 * infrastructure first, then the pop-ups themselves, then the loading, logo and screen components.
 */
#include "ui/Types.h"

#include "ui/UIManager.h"
#include "ui/popup/AppUpdatePopup.h"
#include "ui/popup/EventPopupQueue.h"
#include "ui/popup/MsgOkPopup.h"
#include "ui/popup/MsgYesNoPopup.h"
#include "ui/popup/PopupBackgroundScreen.h"
#include "ui/popup/PopupTarget.h"
#include "ui/popup/ToastPopup.h"
#include "ui/popup/TopMsgYesNoPopup.h"
#include "ui/screen/IngameLoadingUI.h"
#include "ui/screen/Loading.h"
#include "ui/screen/LocalizingUILabel.h"
#include "ui/screen/Logo.h"
#include "ui/screen/LogoEffect.h"
#include "ui/screen/OnTablet.h"
#include "ui/screen/SceneLoadingUI.h"
#include "ui/screen/ScreenAnchor.h"
#include "ui/screen/ScreenManager.h"
#include "ui/screen/ScreenResizeEventFit.h"

void RegisterUI(Types& types)
{
    types.Add<UIManager>();
    // Its header comes in through EventPopupQueue.h.
    types.Add<PopupManager>();
    types.Add<PopupTarget>();
    types.Add<PopupBackgroundScreen>();
    // UIManager::Init gets or adds this one on its own object, as it does SceneLoadingUI and
    // IngameLoadingUI below.
    types.Add<EventPopupQueue>();

    types.Add<MsgOkPopup>();
    types.Add<MsgYesNoPopup>();
    types.Add<TopMsgYesNoPopup>();
    types.Add<ToastPopup>();
    types.Add<AppUpdatePopup>();

    types.Add<Loading>();
    types.Add<Logo>();
    types.Add<LogoEffect>();
    types.Add<LocalizingUILabel>();

    types.Add<ScreenManager>();
    types.Add<ScreenResizeEventFit>();
    types.Add<OnTablet>();
    types.Add<ScreenAnchor>();
    types.Add<SceneLoadingUI>();
    types.Add<IngameLoadingUI>();
}
