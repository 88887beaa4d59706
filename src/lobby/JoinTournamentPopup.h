/*
 * Keeps the player's choice of fee, speed and number of players until he plays; the slider's
 * handler sets the fee, the toggles set the filter.
 */
#pragma once
#include <vector>

#include "lobby/LevelSlider.h"
#include "lobby/TableFilter.h"
#include "protocol/Money.h"
#include "ui/popup/PopupOf.h"
#include "ui/popup/data/PlainPopupData.h"

class Label;
class Slider;

// The player pays for a seat at a Sit & Go; the server chooses the table.
class JoinTournamentPopup : public PopupOf<JoinTournamentPopupData> {
public:
    static void Describe(ComponentInfo& info);

    void OnInit() override;
    void OnOpen(const JoinTournamentPopupData& data) override;

    void OnChangeBettingSlider();
    // Only the slider's level is stepped here; the fee is stored by OnChangeBettingSlider alone.
    void OnPrevGauge() { _levels.Step(-1); }
    void OnNextGauge() { _levels.Step(1); }
    // What the filter returns is ignored, as there is no list of tables to renew.
    void OnChangeSpeed(Ref<SceneObject> toggle) { _filter.ChooseSpeed(*toggle); }
    void OnChangePlayers(Ref<SceneObject> toggle) { _filter.ChoosePlayers(*toggle); }
    void OnPlay();
    void OnBuyChips();

private:
    void OnUpdateUserData() { OnChangeBettingSlider(); }

    Ref<Slider> _slider;
    Ref<Label> _amount;
    LevelSlider _levels;
    TableFilter _filter;
    std::vector<int32_t> _buyinIndexes;
    int _lastBuyinTableIndex = 0; // in these
    // Set together with the position: OnPlay tests this amount but sends the buy-in at that
    // position.
    Money _lastBuyinAmount; // the fee
};
