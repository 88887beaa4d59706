/*
 * Applies the tablet's differences once, when the object is created, and leaves it alone on other
 * screens. The setters fill optionals, so an attribute left out changes nothing while a given 0
 * still counts.
 */
#include "ui/screen/OnTablet.h"

#include "engine/core/ComponentInfo.h"
#include "engine/core/SceneObject.h"
#include "engine/view/Panel.h"
#include "engine/view/Sprite.h"
#include "ui/screen/ScreenManager.h"

void OnTablet::Describe(ComponentInfo& info)
{
    info.Field("at", &OnTablet::SetPlace);
    info.Field("width", &OnTablet::SetWidth);
    info.Field("height", &OnTablet::SetHeight);
    info.Field("clipRegion", &OnTablet::SetClipRegion);
    info.Field("sprite", &OnTablet::_sprite);
    info.Field("hidden", &OnTablet::_isHidden);
}

void OnTablet::OnCreated()
{
    // ScreenManager must have looked at the screen by now; until its first look it answers no.
    if (!ScreenManager::Instance()->IsTablet())
        return;
    if (_place)
        Object().SetLocalPosition(*_place);
    if (_width)
        Rect::Of(Object())->SetWidth(*_width);
    if (_height)
        Rect::Of(Object())->SetHeight(*_height);
    if (_clipRegion)
        Object().GetComponent<Panel>()->SetBaseClipRegion(*_clipRegion);
    if (!_sprite.empty())
        Object().GetComponent<Sprite>()->SetSprite(_sprite);
    if (_isHidden)
        Object().SetActive(false);
}
