#pragma once
#include <string>

#include "table/model/IHoldemTableData.h"
#include "table/view/CardUI.h"

class Label;
class PlayerFrameUI;
class TableCommunityCardUI;
class TableHandResult;
class TableSeats;

// Tells the local player what he holds: the hand's name below the cards, and a mark on those that make it. In the end
// the winning cards are marked instead.
class TableHints {
public:
    void Init(TablePtr game, const TableSeats& seats, const SceneObject& table);

    Event<std::string> OnChangeHand; // his cards and the table's, as far as they lie open; none while he holds none

    void CheckHandMade();
    Routine CheckHandMadeWhenSeen(); // now, and again when all cards have turned over
    void HideHandHint();
    void ForgetHand(); // its player has stood up
    void MarkWinningCards(const std::string& cards); // "Ah Kd 2c"; without any the marks only go

    // What he may do now, in the place of the hand's name.
    void UpdateActionHint(const std::string& text);
    void OpenActionHint(bool isOpen);

private:
    void FocusAll(CardUI::FocusType focusType, const std::string& cards);
    PlayerFrameUI* MyFrame() const; // none while he stands

    TablePtr _game;
    const TableSeats* _seats = nullptr; // lies beside it in the table's view
    Ref<Label> _actionHintUI, _handHintUI;
    Ref<TableCommunityCardUI> _commCardUI;
    Ref<TableHandResult> _tableHandResult;
};
