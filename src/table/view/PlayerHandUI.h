#pragma once
#include <array>
#include <vector>

#include "table/view/CardUI.h"

class PlayerFrameUI;

// A player's two cards: at rest beside him, or open before him.
class PlayerHandUI : public Component {
public:
    void Init(PlayerFrameUI* playerFrameUI);
    void OnRefreshUIPos(int nextUIIndex);

    void UpdatePocketCard(); // the texts, from the model
    bool IsValidCard(); // both are known
    bool IsFaceDown() const { return _cards[0]->IsFaceDown() || _cards[1]->IsFaceDown(); }
    void ShowPocketCardInitPos();
    void ShowPocketCard(int cardIdx, Vector3 worldPos, Quaternion worldRot, Vector3 scale);
    void DistributePocketCard(int cardIdx, float startDelay, Vector3 worldPos, Quaternion worldRot, Vector3 scale);
    void DiscardPocketCard();
    void OpenPocketCard(bool isAnimation); // at rest while they aren't known
    void ClosePocketCard(bool isAnimation);
    void FoldPocketCard(); // back to the dealer
    void FocusPocketCard(int cardIdx, CardUI::FocusType focusType, bool focus);
    // Those among the cards given; without any it ends.
    void FocusPocketCards(CardUI::FocusType focusType, const std::vector<std::string>& focusCards);
    void OnUnoccupied() { DiscardPocketCard(); }

private:
    void OnCloseCardEffect(CardUI* card);
    // Where a card lies at a drawn place of the table, at rest and open.
    std::pair<CardUI::CardTransform, CardUI::CardTransform> PlacesAt(int uiIndex, int card) const;

    Ref<PlayerFrameUI> playerFrameUI;
    std::array<Ref<CardUI>, 2> _cards;
};

// Highlights the card if it is among the given ones; otherwise that ends.
void FocusCards(CardUI& card, CardUI::FocusType focusType, const std::vector<std::string>& focusCards);
