/*
 * Shows a player's place and prize, and survives the loss of the scene it stands in. OnOpen fills
 * the parts and keeps the data; if the pop-up is destroyed while still open, OnDestroyed has a
 * routine open a new one from that data. IsSeen travels along, so that the celebration isn't
 * repeated.
 */
#include "table/hud/TournamentResultPopup.h"

#include "base/time/CoroutineManager.h"
#include "client/player/MyUserData.h"
#include "data/texts/TextId.h"
#include "engine/basics/Text.h"
#include "engine/core/ComponentInfo.h"
#include "engine/view/Label.h"
#include "engine/view/Particles.h"
#include "ui/UIManager.h"
#include "ui/popup/PopupManager.h"

static constexpr float kAlone = -38, kAboveLine = -16; // where the text stands

void TournamentResultPopup::Describe(ComponentInfo& info)
{
    IPopup::Describe(info);
    info.Handler("OnOK", &TournamentResultPopup::OnOK);
}

void TournamentResultPopup::OnInit() { _prize = FindPart<Label>("innerBackground/prize"); }

void TournamentResultPopup::OnOpen(const TournamentResultPopupData& data)
{
    // Kept only for OnDestroyed, which has to open the same result again.
    _data = data;
    whileOpen.Add(MyUserData::Instance()->onChangePlayer, this, &TournamentResultPopup::Close);
    std::string text = FillPlaceholders(Text(TextId::FinishedInPlace), { std::to_string(data.Ranking) });
    const bool hasPrize = data.Prize != Money::Zero;
    if (hasPrize)
        text += " / $" + data.Prize.ToShortString();
    _prize->SetText(text);
    Vector3 place = _prize->Object().LocalPosition();
    place.Y = hasPrize ? kAlone : kAboveLine;
    _prize->Object().SetLocalPosition(place);
    FindPart("frame/won")->SetActive(hasPrize);
    FindPart("frame/nothing")->SetActive(!hasPrize);
    if (hasPrize && !data.IsSeen) {
        // The confetti lies inside the part that was switched on just above.
        FindPart<Particles>("frame/won/confetti")->Play();
        UIManager::Instance()->PlaySound(SoundId::win_clapping);
    }
}

void TournamentResultPopup::OnOK()
{
    Close();
    UIManager::Instance()->PlayClickSFX();
}

// Takes the data by value, because the pop-up that held it is gone when the next frame comes.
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
    // A missing manager means that the app is ending. A pop-up that was closed in the usual way no
    // longer counts as opened, and doesn't return.
    if (manager && routines && manager->IsOpenedPopup(this)) {
        _data.IsSeen = true;
        routines->start(OpenAgain(_data));
    }
    PopupOf::OnDestroyed();
}
