/*
 * Offers a pack to a player who is short of chips. OnOpen keeps the missing amount and the shop
 * page to open on request; BeginOpen waits until the pop-up is in view and the product list has
 * come, then shows what Recommend picks, or closes with a message. The buttons buy that pack or
 * open the shop. The pop-up can be closed during any wait, so its state is checked again
 * afterwards.
 */
#include "shop/BuyChipsGuidePopup.h"

#include "base/time/TimerOld.h"
#include "data/texts/TextId.h"
#include "engine/core/ComponentInfo.h"
#include "engine/view/Button.h"
#include "engine/view/Label.h"
#include "engine/view/Sprite.h"
#include "engine/view/TouchMute.h"
#include "protocol/GameTypes.h"
#include "shop/FirstPurchase.h"
#include "shop/ProductPicture.h"
#include "shop/ShopPopup.h"
#include "ui/UIManager.h"
#include "ui/popup/IPopupBackground.h"
#include "ui/popup/PopupManager.h"
#include "ui/screen/IngameLoadingUI.h"

using State = ShopProductManager::ProductListState;

static constexpr float kPacksTimeout = 5; // seconds

void BuyChipsGuidePopup::Describe(ComponentInfo& info)
{
    IPopup::Describe(info);
    info.Handler("OnOK", &BuyChipsGuidePopup::OnOK);
}

void BuyChipsGuidePopup::OnInit()
{
    FindPart<Button>("recommendBtn")->AddClick({ this, &BuyChipsGuidePopup::OnBuyRecommend });
    FindPart<Button>("getMoreBtn")->AddClick({ this, &BuyChipsGuidePopup::OnOpenCashshop });
}

void BuyChipsGuidePopup::OnOpen(const BuyChipsGuidePopupData& data)
{
    _lackMoney = data.Missing;
    _packs = data.Packs;
    // If the pop-up is opened again, an id left from last time would let a tap buy the old pack
    // before the new one is shown.
    _storeProductIdx.clear();
}

// It isn't seen before it knows the packs.
Routine BuyChipsGuidePopup::BeginOpen()
{
    ResetOpeningPopupEffect();
    // Also ends when the pop-up is closed; the check after WaitForPacks then leaves the routine.
    while (!IsInView() && PopupManager::Instance()->IsOpenedPopup(this)) // he has asked here, and plays elsewhere
        co_await NextFrame();
    co_await WaitForPacks();
    if (!PopupManager::Instance()->IsOpenedPopup(this))
        co_return; // closed meanwhile
    const auto* const pack = Recommend();
    // Null stands for a list that failed or came too late, and also for one without a chip pack on
    // sale.
    if (!pack) {
        Close();
        UIManager::Instance()->OpenMessage(TextId::PacksNotLoaded);
        co_return;
    }
    Show(*pack);
    // Started as a routine of its own, so the background opens alongside the pop-up's effect and
    // not before it.
    StartRoutine(popupBackground->BeginOpen());
    co_await PlayDefaultOpeningPopupEffect();
}

Routine BuyChipsGuidePopup::WaitForPacks()
{
    ShopProductManager* const shop = ShopProductManager::Instance();
    if (shop->GetCashProductListState() == State::Succeeded)
        co_return;
    IngameLoadingUI* const sign = UIManager::Instance()->ingameLoadingUI();
    sign->RequestIngameLoading(&Object()); // its back takes all touches
    // Shared with the callback because an answer may come after the timeout, when this routine's
    // locals are gone.
    const auto state = std::make_shared<State>(State::None);
    // The result only ends the wait. Recommend asks the manager for its state again, so a failure
    // needs no branch here.
    shop->RequestCashProductList([state](State result) { *state = result; });
    const auto isOver = [=, this] { return *state != State::None || !PopupManager::Instance()->IsOpenedPopup(this); };
    co_await TimerOld::WaitForFinish(isOver, TimeFuncType::RealTime, kPacksTimeout);
    // Reached after an answer, a timeout or a closing alike, so the touches are given back in each
    // case.
    sign->FinishIngameLoading(&Object());
}

// None while the packs aren't known.
const ShopProductManager::CashProductData* BuyChipsGuidePopup::Recommend() const
{
    const ShopProductManager* const shop = ShopProductManager::Instance();
    if (shop->GetCashProductListState() != State::Succeeded)
        return nullptr;
    const ShopProductManager::CashProductData* best = nullptr;
    for (const auto& pack : shop->GetCashProductDatas()) {
        if (pack.itemIndex != HoldemConst::ITEM_IDX_CHIP || pack.storeProductIndex.empty())
            continue;
        // The smallest that is enough, or else the largest.
        const bool isEnough = pack.quantity > _lackMoney;
        // Strictly more: with 500 missing, a pack of exactly 500 doesn't count as enough.
        const bool isBestEnough = best && best->quantity > _lackMoney;
        // With 500 missing and packs of 300, 1000, 800 and 2000, the first is taken for want of
        // another, 1000 replaces it as enough, 800 replaces that as smaller, and 2000 is passed
        // over. With 5000 missing none is enough, the comparison turns round, and 2000 wins as the
        // largest.
        if (!best || (isEnough != isBestEnough ? isEnough : isEnough == (pack.quantity < best->quantity)))
            best = &pack;
    }
    return best;
}

void BuyChipsGuidePopup::Show(const ShopProductManager::CashProductData& pack)
{
    // From here on the buy button works; OnBuyRecommend ignores taps while this is empty.
    _storeProductIdx = pack.storeProductIndex;
    ShowItemPicture(*FindPart<Sprite>("recommendBtn/item"), PictureOfProduct(pack.index));
    FindPart<Label>("recommendBtn/price")->SetText(Text(TextId::Recommended) + " " + pack.quantity.ToShortString());
    std::string message = FillPlaceholders(Text(TextId::ChipsMissing), { _lackMoney.ToShortString() });
    const bool isDoubled = HasFirstPurchaseBonus();
    if (isDoubled)
        message += "\n[ffff00]" + Text(TextId::DoubleChips);
    FindPart<Label>("msg")->SetText(message);
    FindPart("recommendBtn/double")->SetActive(isDoubled);
    FindPart("getMoreBtn/double")->SetActive(isDoubled);
}

void BuyChipsGuidePopup::OnBuyRecommend()
{
    if (_storeProductIdx.empty())
        return;
    TouchMute::Briefly(*FindPart("recommendBtn")); // a double tap buys one
    using BuyState = ShopProductManager::CashProductBuyState;
    // The player hears of it even when this pop-up has gone with its table.
    const auto onResult = [guide = Ref(this)](const std::string& storeProductIdx, BuyState state) {
        ShopPopup::OnCashBuyCallback(storeProductIdx, state);
        if (guide && state == BuyState::Succeeded)
            guide->Close();
    };
    // Only a success closes the pop-up; after a cancel or a failure it stays, and the player can
    // try again.
    ShopProductManager::Instance()->BuyCashProduct(_storeProductIdx, onResult);
    UIManager::Instance()->PlayClickSFX();
}

void BuyChipsGuidePopup::OnOpenCashshop()
{
    UIManager::Instance()->OpenPopupCurrentTable(_packs);
    // Closes this pop-up and plays the click, so no second sound is needed here.
    OnOK();
}

void BuyChipsGuidePopup::OnOK()
{
    Close();
    UIManager::Instance()->PlayClickSFX();
}
