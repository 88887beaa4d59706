/*
 * Shows a message with either OK or Yes and No, and passes the answer on when the pop-up closes.
 * Managed openings must first get past a counter that lasts for the run of the app; a refused one
 * closes at once and sends no answer.
 */
#include "ui/popup/AppUpdatePopup.h"

#include <limits>

#include "base/shared/Singleton.h"
#include "data/GameScript.h"
#include "data/GlobalDataTableScript.h"
#include "engine/core/Clock.h"
#include "engine/core/ComponentInfo.h"
#include "engine/view/Label.h"
#include "ui/UIManager.h"

namespace {
// Counts the managed openings of one run of the app.
class Openings : public Singleton<Openings> {
public:
    // Counts it unless it is one too many.
    bool TakeOne()
    {
        const double now = Clock::RealTime();
        if (_openingCount >= _maxOpeningCount)
            return false;
        // With an interval of 60, an opening at second 100 blocks the next up to and including
        // 160. A refusal changes neither the time nor the count.
        if (_openingCount > 0 && now - _lastOpeningTime <= _lowestOpeningInterval)
            return false;
        _lastOpeningTime = now;
        ++_openingCount;
        return true;
    }

private:
    static int Setting(const char* code) { return GameScript::globalData ? GameScript::globalData->GetInt(code) : 0; }
    // A setting of 0, or a missing table, means no limit.
    static int LimitOf(int count) { return count == 0 ? std::numeric_limits<int>::max() : count; }

    // Both settings are read once, when the counter is created, so a table loaded later has no
    // effect on them.
    const int _maxOpeningCount = LimitOf(Setting("APP_UPDATE_MAX_OPEN_CNT"));
    const int _lowestOpeningInterval = Setting("APP_UPDATE_LOW_INTERVAL_SEC");
    int _openingCount = 0;
    double _lastOpeningTime = 0; // real time, which nobody sets back
};
} // namespace

void AppUpdatePopup::Describe(ComponentInfo& info)
{
    IPopup::Describe(info);
    info.Handler("OnYes", &AppUpdatePopup::OnYes);
    info.Handler("OnNo", &AppUpdatePopup::OnNo);
}

void AppUpdatePopup::OnInit()
{
    _message = FindPart<Label>("msg");
    _yes = FindPart("yes");
    _no = FindPart("no");
    _ok = FindPart("ok");
}

void AppUpdatePopup::OnOpen(const AppUpdatePopupData& data)
{
    // A close that doesn't come through OnYes answers no.
    _isYes = false;
    _isSkipped = data.managed && !Openings::Instance()->TakeOne();
    if (_isSkipped) {
        Close();
        return;
    }
    const bool asks = data.type == AppUpdatePopupData::Type::YesNo;
    _message->SetText(data.msg);
    _ok->SetActive(!asks);
    _yes->SetActive(asks);
    _no->SetActive(asks);
    OnEvent = data.OnAnswer;
}

void AppUpdatePopup::OnClose()
{
    // A skipped opening returned before it took over the new OnAnswer.
    if (!_isSkipped)
        OnEvent(_isYes);
}

void AppUpdatePopup::Reply(bool isYes)
{
    // Set before Close, since OnClose reads it.
    _isYes = isYes;
    Close();
    UIManager::Instance()->PlayClickSFX();
}
