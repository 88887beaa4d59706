/*
 * Loads a page of the shop once for each opening of the pop-up, and lets callers that come
 * meanwhile wait for the same load. LoadPageData starts LoadOnce, which runs the subclass's Load.
 * When that yields false the page still counts as not loaded, so the next showing tries again, and
 * the player is asked whether to reload. Init has to come first, since the pop-up that it stores
 * runs the routine.
 */
#include "shop/IShopPage.h"

#include "client/player/MyUserData.h"
#include "data/texts/TextId.h"
#include "shop/ShopPopup.h"
#include "ui/popup/PopupManager.h"
#include "ui/popup/data/MsgYesNoPopupData.h"

void IShopPage::Init(ShopPopup& shopPopup, ShopGroup group)
{
    _shopPopup = &shopPopup;
    _group = group;
    MyUserData::Instance()->onChangePlayer.Add(this, &IShopPage::Empty);
}

Routine IShopPage::LoadPageData()
{
    // The shop runs it: another tab may hide the page meanwhile.
    if (!_isOnceLoadedPage && !_load)
        _load = _shopPopup->StartRoutine(LoadOnce());
    co_await _load;
}

Routine IShopPage::LoadOnce()
{
    _isOnceLoadedPage = co_await Load();
    if (!_isOnceLoadedPage)
        AskToReload([shop = _shopPopup] { shop->OnRequestReloadPage(); });
}

RoutineOf<bool> IShopPage::WaitForList(std::function<void(ListCallback onResult)> request)
{
    using State = ShopProductManager::ProductListState;
    // Shared with the callback, which may outlive this routine. If the answer comes at once,
    // inside the request, the loop below doesn't wait a single frame.
    const auto state = std::make_shared<State>(State::None);
    request([state](State result) { *state = result; });
    while (*state == State::None)
        co_await NextFrame();
    if (*state != State::Succeeded)
        LogWriter::WriteWarningAll("[Shop] an error occurred when request product list.");
    co_return *state == State::Succeeded;
}

void IShopPage::OpenAbove(PopupRecord record)
{
    PopupManager* const popups = PopupManager::Instance();
    if (popups->IsOpenedPopup(_shopPopup) && _shopPopup->currentGroup() == _group)
        popups->OpenPopupTarget(_shopPopup->popupTarget, std::move(record));
}

// Nothing is asked when the shop is closed or shows another group: OpenAbove drops the question
// then.
void IShopPage::AskToReload(std::function<void()> reload)
{
    TopMsgYesNoPopupData question;
    question.Text = Text(TextId::ShopNotLoaded);
    question.OnAnswer = { this, [reload = std::move(reload)](bool isYes) {
                             if (isYes)
                                 reload();
                         } };
    OpenAbove(question);
}

ItemGroup IShopPage::GetItemGroup() const
{
    switch (_group) {
    case ShopGroup::Property:
        return ItemGroup::Property;
    case ShopGroup::Cash:
        return ItemGroup::Chip;
    case ShopGroup::Table:
        return ItemGroup::Table;
    default:
        return ItemGroup::None;
    }
}
