#include "ui/widget/Types.h"

#include "engine/core/ComponentType.h"
#include "ui/widget/DownAnimationButton.h"
#include "ui/widget/DownloadTexture.h"
#include "ui/widget/LineUp.h"
#include "ui/widget/ListEdge.h"
#include "ui/widget/ObjectActivator.h"
#include "ui/widget/TabView.h"
#include "ui/widget/TabViewVer2.h"
#include "ui/widget/TweenAlphaLoopEffectAtRate.h"
#include "ui/widget/TweenValue.h"
#include "ui/widget/UILabelVariantFont.h"
#include "ui/widget/UIPlayShakeDimension.h"
#include "ui/widget/UIPopupListVariantFont.h"
#include "ui/widget/UIRectLayout.h"
#include "ui/widget/UISpriteAnimation.h"
#include "ui/widget/UISpriteAnimationEx.h"
#include "ui/widget/UIWrapContentEx.h"
#include "ui/widget/WWWBannerHtmlImageLink.h"

void RegisterWidgets(Types& types)
{
    types.Add<UIPlayShakePos>();
    types.Add<UIPlayShakeDimension>();
    types.Add<TweenValue>();
    types.Add<TweenAlphaLoopEffectAtRate>();
    types.Add<UISpriteAnimation>();
    types.Add<UISpriteAnimationEx>();

    types.Add<UIWrapContentEx>();
    types.Add<UIRectLayout>();
    types.Add<LineUp>();
    types.Add<ListEdge>();
    types.Add<TabView>();
    types.Add<TabViewVer2>();

    types.Add<DownloadTexture>();
    types.Add<WWWBannerHtmlImageLink>();
    types.Add<DownAnimationButton>();
    types.Add<ObjectActivator>();
    types.Add<UILabelVariantFont>();
    types.Add<UIPopupListVariantFont>();
}
