/*
 * Shows the community cards of the game's model and turns them over. DistributeCommunityCard
 * animates the cards from the first changed one on, while ShowCommunityCard puts them all in place
 * at once. At the end of a round the cards are closed, and each one's closing event discards it.
 */
#include "table/view/TableCommunityCardUI.h"

#include "data/GameScript.h"
#include "data/GlobalDataTableScript.h"
#include "data/tables/GameTableScript.h"
#include "table/view/PlayerHandUI.h"
#include "table/view/TableUI.h"

void TableCommunityCardUI::Init(TableUI* tableUI)
{
    _tableUI = tableUI;
    Object().SetLocalPosition(GameScript::gameTableData->GetCommCardsPos(tableUI->tableUIID()));
    for (size_t i = 0; i < _cards.size(); ++i) {
        _cards[i] = FindPart<CardUI>("c" + std::to_string(i + 1));
        const SceneObject& card = _cards[i]->Object();
        const Quaternion closed = card.LocalRotation();
        // Open is the closed pose turned half round its own up axis; place and scale stay the
        // same.
        const Quaternion open = Quaternion::LookRotation(-closed.Forward(), closed.Up());
        _cards[i]->Init(
            { card.LocalPosition(), card.LocalScale(), closed }, { card.LocalPosition(), card.LocalScale(), open });
        _cards[i]->OnClosedCard.Add(this, &TableCommunityCardUI::OnCloseCardEffect);
        _cards[i]->Discard();
    }
}

void TableCommunityCardUI::DistributeCommunityCard()
{
    // While nobody can act any more, turn and river keep the players waiting.
    int active = 0;
    for (const PlayerPtr& player : _tableUI->game()->players()) {
        active += player->info().playerState == PlayerState::Play && player->info().playState == PlayerPlayState::Play;
    }
    const CommunityCards& dealt = _tableUI->game()->commCards();
    size_t first = _cards.size();
    // Counting down leaves the lowest place that is empty or differs from the model. This must
    // come before SetCard below, which would make old and new equal.
    for (size_t i = _cards.size(); i-- > 0;) {
        if (!_cards[i]->valid() || _cards[i]->cardStr() != dealt[i])
            first = i;
    }
    for (size_t i = 0; i < _cards.size(); ++i)
        _cards[i]->SetCard(dealt[i]);

    const float interval = GameScript::globalData->GetFloat("FLIPPING_DELAY");
    const float soundDelay = GameScript::globalData->GetFloat("FLIPPING_SOUND_DELAY");
    float delay = 0;
    for (size_t i = first; i < _cards.size() && _cards[i]->valid(); ++i) {
        const float suspense = active > 1 || i < 3 ? 0 : float(i - 2); // 1 for the turn, 2 for the river
        // With at most one active player and only the river new, delay becomes 0.4, the third
        // argument 0.8, and the sound comes at 1.2 plus soundDelay. If all five are new, the
        // river's delay is 0.6 plus four intervals.
        delay += 0.2f * suspense;
        _cards[i]->Open(delay, true, 0.4f * suspense);
        _tableUI->PlaySound(SoundId::card_flip1, 0.4f * suspense + soundDelay + delay);
        delay += interval;
    }
}

bool TableCommunityCardUI::IsTurning() const
{
    return std::any_of(_cards.begin(), _cards.end(), [](const auto& card) { return card->IsTurningOpen(); });
}

void TableCommunityCardUI::ShowCommunityCard()
{
    for (size_t i = 0; i < _cards.size(); ++i) {
        _cards[i]->SetCard(_tableUI->game()->commCards()[i]);
        if (_cards[i]->valid())
            _cards[i]->Open(0, false, 0);
        else
            _cards[i]->Discard();
    }
}

void TableCommunityCardUI::OnStartRoundState()
{
    for (const auto& card : _cards)
        card->SetCard("");
}

void TableCommunityCardUI::OnEndRoundState()
{
    for (const auto& card : _cards)
        card->Close(0, true);
}

void TableCommunityCardUI::FocusPocketCards(CardUI::FocusType focusType, const std::vector<std::string>& focusCards)
{
    for (const auto& card : _cards)
        FocusCards(*card, focusType, focusCards);
}
