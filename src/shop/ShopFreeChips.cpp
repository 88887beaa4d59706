/*
 * Runs the ways to free chips: the offer wall, videos, achievements and promotion codes. Hold
 * takes the tapped button out of use and starts the loading display, Release undoes both. The
 * offer wall goes straight to ShowAdvert, while a video first asks the server for today's count
 * and gets there through OnLoadADInfo. _heldButtons and _playVideoButton carry the state from tap
 * to answer, and an answer that no longer finds its button there does nothing more.
 */
#include <algorithm>

#include "client/TapRequests.h"
#include "client/player/MyProfile.h"
#include "data/GameScript.h"
#include "data/GlobalDataTableScript.h"
#include "data/texts/TextId.h"
#include "engine/view/Button.h"
#include "protocol/ResultCode.h"
#include "protocol/ServiceMessages.h"
#include "shop/ShopPopup.h"
#include "shop/TapjoyPlacementLoader.h"
#include "ui/UIManager.h"
#include "ui/popup/data/PromotionPopupData.h"
#include "ui/screen/IngameLoadingUI.h"

// What the shop's page of free chips does. The chips come from the server, which the ad network tells.

void ShopPopup::Hold(const Ref<SceneObject>& button)
{
    _heldButtons.push_back(button);
    button->GetComponent<Button>()->SetEnabled(false);
    UIManager::Instance()->ingameLoadingUI()->RequestIngameLoading(&Object());
    UIManager::Instance()->PlayClickSFX();
}

bool ShopPopup::Release(const Ref<SceneObject>& button)
{
    // A button missing from the list was given back before, so its caller has nothing left to end
    // or to report.
    const auto held = std::ranges::find(_heldButtons, button);
    if (held == _heldButtons.end())
        return false;
    _heldButtons.erase(held);
    button->GetComponent<Button>()->SetEnabled(true);
    UIManager::Instance()->ingameLoadingUI()->FinishIngameLoading(&Object());
    return true;
}

void ShopPopup::ShowAdvert(const std::string& placement, Ref<SceneObject> button)
{
    using State = TapjoyManager::LoadingState;
    TapjoyPlacementLoader::Instance()->Show(
        placement, { this, [this, button](State state) {
                        // Release stands first so that the button comes back whatever the state
                        // is. Success needs no message.
                        if (!Release(button) || state == State::Succeeded)
                            return;
                        if (state == State::Failed)
                            UIManager::Instance()->OpenMessage(TextId::VideoNotLoaded);
                        else if (state == State::NoOffersAvailable)
                            UIManager::Instance()->OpenMessage(TextId::NoVideos);
                        else
                            UIManager::Instance()->OpenMessage(TextId::VideoStillLoading);
                    } });
}

void ShopPopup::OnFreeChips(Ref<SceneObject> button)
{
    Hold(button);
    ShowAdvert("EarnFreeChipsOfferwall", button);
}

void ShopPopup::OnPlayVideo(Ref<SceneObject> button)
{
    Hold(button);
    // Kept until the answer, because the answer itself doesn't say which button had asked.
    _playVideoButton = button;
    const auto fail = [this](ResultCode) { OnLoadADInfo({}); };
    // When Send returns false the request isn't under way, so the button is given back at once.
    if (!TapRequests::Send(
            Request::ADInfo {}, { .OnFailed = { this, fail }, .IsSilenceTold = false, .MayRepeat = true }))
        Release(std::exchange(_playVideoButton, nullptr));
}

// Anything but the number of today's videos is a failure.
void ShopPopup::OnLoadADInfo(const Response::ADInfo& message)
{
    // Taking the button out makes the first answer count. A second one finds null and starts no
    // further advert.
    const Ref<SceneObject> button = std::exchange(_playVideoButton, nullptr);
    if (!button)
        return;
    const int32_t mostVideos = GameScript::globalData->GetInt("TAPJOY_VIDEO_MAX_VIEW_COUNT");
    const bool isKnown =
        ResultCode(message.Result) == ResultCode::Success && ADChannel(message.ADChannel) == ADChannel::Videos;
    // A count equal to the limit still passes: with a limit of 5, the message about the last video
    // begins at 6.
    if (isKnown && message.DailyViewCount <= mostVideos) {
        ShowAdvert("EarnFreeChipsVideo", button);
        return;
    }
    Release(button);
    UIManager::Instance()->OpenMessage(isKnown ? TextId::LastVideoToday : TextId::VideoNotLoaded);
}

void ShopPopup::OnOpenAchievement()
{
    UIManager::Instance()->OpenPopupCurrentTable(MyProfile(ProfilePage::Achievement));
}

void ShopPopup::OnPromoCode()
{
    UIManager::Instance()->OpenPopupCurrentTable(PromotionInputPopupData {});
    UIManager::Instance()->PlayClickSFX();
}
