#pragma once
#include <array>
#include <vector>

#include "table/view/CardUI.h"

class TableUI;

// The five cards in the middle.
class TableCommunityCardUI : public Component {
public:
    void Init(TableUI* tableUI);
    void DistributeCommunityCard(); // the new ones turn over
    void ShowCommunityCard(); // all at once
    bool IsTurning(size_t card) const { return _cards[card]->IsTurningOpen(); }
    bool IsTurning() const;
    void OnStartRoundState();
    void OnEndRoundState();
    void FocusPocketCards(CardUI::FocusType focusType, const std::vector<std::string>& focusCards);

private:
    void OnCloseCardEffect(CardUI* card) { card->Discard(); }

    Ref<TableUI> _tableUI;
    std::array<Ref<CardUI>, 5> _cards;
};
