/*
 * Keeps the clock's text and the network sign beside it up to date. A change of connection picks
 * the sign's picture and colour at once, and sets the flag by which each frame then lets it blink
 * or holds it visible.
 */
#include "table/hud/TimeBar.h"

#include "data/texts/TextId.h"
#include "engine/core/ComponentInfo.h"
#include "engine/core/SceneObject.h"
#include "engine/time/WallClock.h"
#include "engine/view/Label.h"
#include "engine/view/Sprite.h"

static constexpr float kSignalGap = 26; // from its middle to the time

void TimeBar::Describe(ComponentInfo& info) { info.Field("blinkInterval", &TimeBar::blinkInterval); }

void TimeBar::OnCreated()
{
    _signalSprite = FindPart<Sprite>("signal");
    _timeLabel = FindPart<Label>("time");
    ApplicationManager* const app = ApplicationManager::Instance();
    // The event only tells of changes, so the state at the start has to be fetched once.
    ChangeConnectionType(app->currConnectionType);
    app->onChangeConnectionType.Add(this, &TimeBar::ChangeConnectionType);
}

void TimeBar::ChangeConnectionType(ConnectionType type)
{
    const bool isMobile = type == ConnectionType::Mobile, isWifi = type == ConnectionType::Wifi;
    _signalSprite->SetSprite(isWifi ? "img_wifi" : isMobile ? "img_mobile" : "img_none");
    _signalSprite->TakeNaturalSize();
    _isBlink = type == ConnectionType::NotConnect;
    _signalSprite->SetColour(_isBlink ? Colour { 1, 0, 0 } : Colour {});
}

void TimeBar::OnFrame()
{
    const std::string time = ClockLabel(WallClock::Now(), Text(TextId::BeforeNoon), Text(TextId::AfterNoon));
    // The text is compared so that the label and the layout are touched only when the shown time
    // changes.
    if (time != _lastDateString) {
        _timeLabel->SetText(_lastDateString = time);
        // The sign keeps its distance as the text grows: a width of 100 puts it at -126.
        _signalSprite->Object().SetLocalPosition({ -_timeLabel->PrintedSize().X - kSignalGap, 0 });
    }
    Blink();
}

void TimeBar::Blink()
{
    SceneObject& sign = _signalSprite->Object();
    if (!_isBlink) {
        // Undoes a blink that ended on the hidden half when the network came back.
        sign.SetActive(true);
    } else if (Clock::UnscaledTime() > _lastBlinkTime + double(blinkInterval)) {
        sign.SetActive(!sign.IsActive());
        _lastBlinkTime = Clock::UnscaledTime();
    }
}
