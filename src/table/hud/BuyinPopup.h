#pragma once
#include <map>

#include "table/hud/StackSlider.h"
#include "table/model/IHoldemTableData.h"
#include "ui/popup/PopupOf.h"
#include "ui/popup/data/TablePopupData.h"

class LocalizingUILabel;
class Toggle;

// The player chooses with how many chips he sits down at a ring table, or goes on after he has lost them. It stays open
// until the server's answer closes it.
//
//   ui->OpenPopupTable(tableUI, BuyinPopupData { BuyinType::BuyinFromObserver, table, seat });
class BuyinPopup : public PopupOf<BuyinPopupData> {
public:
    static void Describe(ComponentInfo& info);

    static Data CreateData(BuyinType reason, uint32_t tableNumber, int32_t seatNumber)
    {
        return { reason, tableNumber, seatNumber };
    }

    void OnInit() override;
    void OnOpen(const BuyinPopupData& data) override;
    void OnClose() override;

    void OnChangeBettingSlider();
    void OnPrevGauge() { _slider.Move(-1); }
    void OnNextGauge() { _slider.Move(1); }
    void OnClickToggle(Ref<SceneObject> toggle);
    void OnPlay();
    void OnBuyChips();

private:
    struct LastBuyinData {
        GameRule rule;
        int32_t buyinIdx;
        Money buyinAmount;
        bool isAutoRebuyin, isAutoTopOff;
    };
    TablePtr Table() const;
    void Restore(const IHoldemTableData& table);
    void EnableTopOff();
    void OnUpdateUserData() { OnChangeBettingSlider(); }

    using TableOfPlayer = std::pair<uint64_t, uint32_t>;
    TableOfPlayer Key() const;
    static inline std::map<TableOfPlayer, LastBuyinData> lastBuyinData; // as long as the app runs

    Data _data;
    Ref<LocalizingUILabel> _title, _playText;
    StackSlider _slider;
    Ref<Toggle> _autoRebuyinOnToggle, _autoRebuyinOffToggle;
    Ref<Toggle> _autoToppingOnToggle, _autoToppingOffToggle; // both off without automatic rebuy
    Money _lastBuyinAmount;
};
