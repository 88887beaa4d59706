/*
 * Shows events while they run, once over the menu and once at a table. Both samples first bring
 * the client to its place and then call StartEvents, whose flag chooses between events still
 * counting down and events with something to collect.
 */
#include "app/samples/Sample.h"
#include "events/DoOverAgainEventUI.h"
#include "events/EventValentinesDayUI.h"
#include "ui/popup/data/EventPopupData.h"

namespace {
// All that can run at once, and a notice.
void StartEvents(bool isReady)
{
    using Type = DoOverAgainEventUI::Type;
    UIManager* const ui = UIManager::Instance();
    Sample::OfferBonus(isReady ? 12'340 : 1040);
    ui->eventValentinesDayUI->SetActiveObj(true);
    // At the table 9 are set first and 3 are added below, which makes the same 12 that the menu
    // shows at once.
    ui->eventValentinesDayUI->SetChocolateCount(isReady ? 9 : 12);
    if (isReady) {
        ui->eventValentinesDayUI->AddChocolates(3, 12);
        ui->doOverAgainEventUI->ShowReward(10'000);
    } else {
        ui->doOverAgainEventUI->ShowTime(Type::OneHour, 2470);
    }
    ui->OpenPopupCurrentTable(ValentinesNotiPopupData { "Guest418", 1, 2000, 5 });
}

void ShowMenuEvents(Sample& sample)
{
    sample.GoToMenu();
    // One character takes the place of the other. Both belong to the menu scene, so GoToMenu has
    // to come first.
    App::Get().FindObject("/mainmenu/UI Root/character")->SetActive(false);
    App::Get().FindObject("/mainmenu/UI Root/eventCharacter")->SetActive(true);
    StartEvents(false);
}

void ShowTableEvents(Sample& sample)
{
    sample.Sit();
    StartEvents(true);
}

constexpr SampleScreen kScreens[] = {
    { "menu_events", &ShowMenuEvents },
    { "table_events", &ShowTableEvents },
};
} // namespace

std::span<const SampleScreen> EventSamples() { return kScreens; }
