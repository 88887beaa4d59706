/*
 * Shows one table in the switcher, or an invitation to join another, and passes taps on to the
 * switcher that owns the list. The table number ties it together: zero stands for no table, and
 * Assign and Unassign change it along with the marks, cards and gauge.
 */
#include "table/controls/TableMultiSwitchSlotUI.h"

#include <algorithm>

#include "engine/core/ComponentInfo.h"
#include "engine/core/SceneObject.h"
#include "engine/view/TweenTrigger.h"
#include "table/view/BettingGaugeUI.h"
#include "table/view/CardUI.h"
#include "ui/UIManager.h"

void TableMultiSwitchSlotUI::Describe(ComponentInfo& info)
{
    info.Handler("OnAddTable", &TableMultiSwitchSlotUI::OnAddTable);
    info.Handler("OnMoveTable", &TableMultiSwitchSlotUI::OnMoveTable);
}

void TableMultiSwitchSlotUI::Init(ITableMultiSwitchUI* multiSwitchUI)
{
    _multiSwitchUI = multiSwitchUI;
    _bettingGaugeUI = FindPart<BettingGaugeUI>("gauge");
    _bettingGaugeUI->Init();
    for (size_t i = 0; i < _cards.size(); ++i) {
        SceneObject& card = *FindPart("card/p" + std::to_string(i + 1));
        CardUI::CardTransform resting { card.LocalPosition(), card.LocalScale(), card.LocalRotation() };
        CardUI::CardTransform opened = resting;
        // Facing the opposite way with the same up direction turns the card half round on its
        // upright axis.
        opened.r = Quaternion::LookRotation(-resting.r.Forward(), resting.r.Up());
        _cards[i] = card.GetComponent<CardUI>();
        _cards[i]->Init(resting, opened);
    }
    // Needs the gauge and both cards, so it comes after they are set up.
    Unassign();
}

void TableMultiSwitchSlotUI::Unassign()
{
    _tableNumber = 0;
    Mark({ "add" });
    _bettingGaugeUI->StopGauge();
    for (const Ref<CardUI>& card : _cards)
        card->Discard();
}

void TableMultiSwitchSlotUI::Mark(std::initializer_list<std::string_view> shown)
{
    // Marks that aren't listed are switched off, so none lingers from the state before.
    for (const char* const mark : { "loading", "main", "other", "add" })
        FindPart(mark)->SetActive(std::ranges::find(shown, mark) != shown.end());
}

bool TableMultiSwitchSlotUI::IsBlank() const { return FindPart("add")->IsActive(); }

// The number isn't touched: a blank slot keeps zero and can still be given to the next new table,
// but without "add" it no longer counts as blank.
void TableMultiSwitchSlotUI::ReserveCreation() { Mark({ "loading", "other" }); }

void TableMultiSwitchSlotUI::Assign(bool isMainSlot, uint32_t tableNumber)
{
    _tableNumber = tableNumber;
    Mark({ isMainSlot ? "main" : "other" });
    _bettingGaugeUI->StopGauge();
    for (const Ref<CardUI>& card : _cards) {
        card->SetCard("");
        card->ShowInitPos();
    }
}

void TableMultiSwitchSlotUI::UpdatePocketCard(const PocketCards& cards, bool isAnimation)
{
    // One card alone isn't shown; both lie face down until both are known.
    const bool isOpen = !cards[0].empty() && !cards[1].empty();
    for (size_t i = 0; i < _cards.size(); ++i) {
        if (isOpen) {
            _cards[i]->SetCard(cards[i]);
            _cards[i]->Open(0, isAnimation, 0);
        } else {
            _cards[i]->Close(0, isAnimation);
        }
    }
}

void TableMultiSwitchSlotUI::UpdateBetting(bool isBetting, float startSec, float totalWaitSec)
{
    // Without a total time there is no gauge, but the calling sign below still shows.
    if (isBetting && totalWaitSec > 0)
        _bettingGaugeUI->StartGauge(startSec, totalWaitSec);
    else
        _bettingGaugeUI->StopGauge();
    SceneObject& calling = *FindPart("other/calling");
    if (!isBetting)
        calling.SetActive(false);
    else if (!calling.IsActive())
        calling.GetComponent<TweenTrigger>()->Play();
}

void TableMultiSwitchSlotUI::OnAddTable()
{
    _multiSwitchUI->OnAddTable();
    UIManager::Instance()->PlayClickSFX();
}

void TableMultiSwitchSlotUI::OnMoveTable()
{
    // Zero here means a slot that is still waiting for its table.
    if (_tableNumber == 0)
        return;
    _multiSwitchUI->OnMoveTable(_tableNumber);
    UIManager::Instance()->PlayClickSFX();
}
