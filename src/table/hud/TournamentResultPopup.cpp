#include "table/hud/TournamentResultPopup.h"

#include "base/time/CoroutineManager.h"
#include "data/texts/TextId.h"
#include "engine/basics/Text.h"
#include "engine/core/ComponentInfo.h"
#include "engine/view/Label.h"
#include "ui/UIManager.h"
#include "ui/popup/PopupManager.h"

void TournamentResultPopup::Describe(ComponentInfo& info)
{
    IPopup::Describe(info);
    info.Handler("OnOK", &TournamentResultPopup::OnOK);
}

void TournamentResultPopup::OnInit() { _prize = FindPart<Label>("innerBackground/prize"); }

void TournamentResultPopup::OnOpen(const TournamentResultPopupData& data)
{
    _data = data;
    std::string text = FillPlaceholders(Text(TextId::FinishedInPlace), { std::to_string(data.Ranking) });
    if (data.Prize != Money::Zero)
        text += " / $" + data.Prize.ToShortString();
    _prize->SetText(text);
}

void TournamentResultPopup::OnOK()
{
    Close();
    UIManager::Instance()->PlayClickSFX();
}

static Routine OpenAgain(TournamentResultPopupData data)
{
    co_await NextFrame();
    UIManager::Instance()->OpenPopupCommon(data);
}

// With its table, before the player has read it; or with the whole app.
void TournamentResultPopup::OnDestroyed()
{
    const PopupManager* const manager = PopupManager::Instance();
    CoroutineManager* const routines = CoroutineManager::Instance();
    if (manager && routines && manager->IsOpenedPopup(this))
        routines->start(OpenAgain(_data));
    PopupOf::OnDestroyed();
}
