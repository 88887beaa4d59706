#pragma once
#include "table/hud/StackSlider.h"
#include "table/model/IHoldemTableData.h"
#include "ui/popup/PopupOf.h"
#include "ui/popup/data/TablePopupData.h"

// A seated player chooses another stack: the difference comes from his bankroll, or goes there. In a hand that counts
// from the next one on.
class ExchangePopup : public PopupOf<ExchangePopupData> {
public:
    static void Describe(ComponentInfo& info);

    static Data CreateData(uint32_t tableNumber, int32_t seatNumber) { return { tableNumber, seatNumber }; }

    void OnInit() override;
    void OnOpen(const ExchangePopupData& data) override;

    void OnChangeBettingSlider();
    void OnPrevGauge() { _slider.Move(-1); }
    void OnNextGauge() { _slider.Move(1); }
    void OnPlay();

private:
    TablePtr Table() const;
    Money Stack() const;
    Money Funds() const; // his present stack counts
    StackLimits Limits(const IHoldemTableData& table) const;
    void OnUpdateUserData();

    Data _data;
    StackSlider _slider;
    Money _lastBuyinAmount;
};
