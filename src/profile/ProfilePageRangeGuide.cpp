/*
 * Offers the ways to the range guides on one's own profile and shows a notice in their place on
 * another player's. Init ties the look of the two game buttons to their locks, LoadPageData
 * chooses between buttons and notice, and the tap handlers share Open, which opens the pop-up and
 * plays the click.
 */
#include "profile/ProfilePageRangeGuide.h"

#include "client/player/ButtonLockerByLevel.h"
#include "client/player/MyProfile.h"
#include "engine/core/ComponentInfo.h"
#include "engine/view/Sprite.h"
#include "ui/UIManager.h"
#include "ui/popup/data/TablePopupData.h"

void ProfilePageRangeGuide::Describe(ComponentInfo& info)
{
    info.Handler("OnRing", &ProfilePageRangeGuide::OnRing);
    info.Handler("OnSitNGo", &ProfilePageRangeGuide::OnSitNGo);
    info.Handler("OnOpenMyRangeGuide", &ProfilePageRangeGuide::OnOpenMyRangeGuide);
}

void ProfilePageRangeGuide::Init(IProfilePopup* profilePopup)
{
    IProfilePage::Init(profilePopup);
    _contents = FindPart("contents");
    _notice = FindPart("notice");
    // All that lies on it gets as dark as a locked button.
    for (const char* const name : { "ring", "sitngo" }) {
        const Ref<Sprite> button = _contents->FindPart<Sprite>(name);
        // The callback outlives this pass of the loop, so it keeps its own reference to the button
        // and reads the button's colour when it is called.
        button->Object().GetComponent<ButtonLockerByLevel>()->onChanged = [button](bool) {
            for (const char* const part : { "Sprite", "Sprite/picture", "title", "explain" })
                button->FindPart<Widget>(part)->SetColour(button->GetColour());
        };
    }
}

Routine ProfilePageRangeGuide::LoadPageData()
{
    // Exactly one of the two is shown. Nothing is asked of the server, so the routine ends without
    // waiting.
    _contents->SetActive(_profilePopup->IsMyProfile());
    _notice->SetActive(!_profilePopup->IsMyProfile());
    co_return;
}

static void Open(PopupRecord record)
{
    UIManager::Instance()->OpenPopupCurrentTable(std::move(record));
    UIManager::Instance()->PlayClickSFX();
}

void ProfilePageRangeGuide::OnRing() { Open(RangeGuidePopupData { HandRangeType::Ring }); }
void ProfilePageRangeGuide::OnSitNGo() { Open(RangeGuidePopupData { HandRangeType::Tournament }); }
void ProfilePageRangeGuide::OnOpenMyRangeGuide() { Open(MyProfile(ProfilePage::RangeGuide)); }
