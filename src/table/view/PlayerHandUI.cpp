/*
 * Runs a seat's two pocket cards: where they lie, what they show and when they come and go. Card
 * strings are pulled afresh from the player before showing, dealing, opening, focusing or
 * discarding, so the model has to be updated first. Showing, opening and discarding also tell the
 * frame which layout the cards need. Closing is finished later, when a card reports that it has
 * turned down. Init must run first, for it finds the cards and gives them their places.
 */
#include "table/view/PlayerHandUI.h"

#include "data/GameScript.h"
#include "data/tables/GamePlayerScript.h"
#include "table/view/PlayerFrameUI.h"
#include "table/view/PlayerUI.h"
#include "table/view/TableUI.h"

// Tells the card either way, so one that drops out of the list loses its highlight. With Ah and Kd
// in the list, a card Ah gets true and 7c gets false; a missing card gets false whatever the list
// holds.
void FocusCards(CardUI& card, CardUI::FocusType focusType, const std::vector<std::string>& focusCards)
{
    const bool focus =
        card.valid() && std::find(focusCards.begin(), focusCards.end(), card.cardStr()) != focusCards.end();
    if (focusType == CardUI::FocusType::Win)
        card.SetWinningHand(focus);
    else
        card.Focus(focusType, focus);
}

void PlayerHandUI::Init(PlayerFrameUI* frame)
{
    playerFrameUI = frame;
    for (int i = 0; i < 2; ++i) {
        const auto [resting, opened] = PlacesAt(frame->playerUI()->uiIndex(), i);
        _cards[i] = FindPart<CardUI>(i == 0 ? "p1" : "p2");
        _cards[i]->Init(resting, opened);
        _cards[i]->OnClosedCard.Add(this, &PlayerHandUI::OnCloseCardEffect);
        _cards[i]->Discard();
    }
}

std::pair<CardUI::CardTransform, CardUI::CardTransform> PlayerHandUI::PlacesAt(int uiIndex, int card) const
{
    const TableUI& table = *playerFrameUI->playerUI()->tableUI();
    const auto read = [&](auto get) {
        return (GameScript::gamePlayerData.get()->*get)(
            table.tableUIID(), table.game()->maxPlayers(), uiIndex, card, playerFrameUI->isMine());
    };
    // Brace order follows CardTransform's fields: position, scale, rotation.
    return { { read(&GamePlayerScript::GetHandPos), read(&GamePlayerScript::GetHandScale),
                 Quaternion::Euler(read(&GamePlayerScript::GetHandRot)) },
        { read(&GamePlayerScript::GetHandOpenPos), read(&GamePlayerScript::GetHandOpenScale),
            Quaternion::Euler(read(&GamePlayerScript::GetHandOpenRot)) } };
}

void PlayerHandUI::OnRefreshUIPos(int nextUIIndex)
{
    for (int i = 0; i < 2; ++i) {
        const auto [resting, opened] = PlacesAt(nextUIIndex, i);
        _cards[i]->UpdateInitTransform(resting, opened);
    }
}

void PlayerHandUI::UpdatePocketCard()
{
    // With no player the loop doesn't run and the cards keep their last strings.
    const PlayerPtr player = playerFrameUI->playerUI()->player();
    for (size_t i = 0; player && i < _cards.size(); ++i)
        _cards[i]->SetCard(player->pocketCards()[i]);
}

bool PlayerHandUI::IsValidCard()
{
    UpdatePocketCard();
    return _cards[0]->valid() && _cards[1]->valid();
}

void PlayerHandUI::ShowPocketCardInitPos()
{
    UpdatePocketCard();
    for (const auto& card : _cards)
        card->ShowInitPos();
    playerFrameUI->MakeRoomForCards(CardsAt::Rest);
}

void PlayerHandUI::ShowPocketCard(int cardIdx, Vector3 worldPos, Quaternion worldRot, Vector3 scale)
{
    UpdatePocketCard();
    _cards[size_t(cardIdx)]->Show(worldPos, worldRot, scale);
    playerFrameUI->MakeRoomForCards(CardsAt::Rest);
}

void PlayerHandUI::DistributePocketCard(
    int cardIdx, float startDelay, Vector3 worldPos, Quaternion worldRot, Vector3 scale)
{
    UpdatePocketCard();
    _cards[size_t(cardIdx)]->Distribute(startDelay, worldPos, worldRot, scale);
    playerFrameUI->playerUI()->tableUI()->PlaySound(SoundId::card_dealing1, startDelay);
}

void PlayerHandUI::DiscardPocketCard()
{
    UpdatePocketCard();
    for (const auto& card : _cards)
        card->Discard();
    playerFrameUI->MakeRoomForCards(CardsAt::None);
}

void PlayerHandUI::OpenPocketCard(bool isAnimation)
{
    // One unknown card is enough to put both at their resting places instead of opening either.
    if (!IsValidCard()) {
        ShowPocketCardInitPos();
        return;
    }
    for (const auto& card : _cards)
        card->Open(0, isAnimation, 0);
    playerFrameUI->MakeRoomForCards(CardsAt::Open);
}

// Leaves the layout alone: OnCloseCardEffect gives the room back once a card is down.
void PlayerHandUI::ClosePocketCard(bool isAnimation)
{
    for (const auto& card : _cards)
        card->Close(0, isAnimation);
}

void PlayerHandUI::OnCloseCardEffect(CardUI* card)
{
    card->Discard();
    // Comes once for each card; the second call finds the photo already bound for its place and
    // doesn't restart the slide.
    playerFrameUI->MakeRoomForCards(CardsAt::None);
}

void PlayerHandUI::FoldPocketCard()
{
    // Fold wants a local place, so the dealer's world position is converted.
    const Vector3 dealer = Object().ToLocal(playerFrameUI->playerUI()->tableUI()->worldDealerPos());
    for (const auto& card : _cards) {
        if (!card->IsDiscarded())
            card->Fold(dealer);
    }
}

void PlayerHandUI::FocusPocketCard(int cardIdx, CardUI::FocusType focusType, bool focus)
{
    UpdatePocketCard();
    _cards[size_t(cardIdx)]->Focus(focusType, focus);
}

void PlayerHandUI::FocusPocketCards(CardUI::FocusType focusType, const std::vector<std::string>& focusCards)
{
    UpdatePocketCard();
    for (const auto& card : _cards)
        FocusCards(*card, focusType, focusCards);
}
