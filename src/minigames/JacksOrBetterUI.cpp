/*
 * Runs the video poker screen from the choice of a bet to the cards on the table. Deal sends the
 * chosen bet, the answer comes back through the dispatcher registered in OnCreated, and its card
 * text is checked before a routine deals the cards out and opens them. A refused or unreadable
 * answer ends in a popup instead. The card objects are made once in OnStarted and used again for
 * each deal, so only one dealing routine may run at a time.
 */
#include "minigames/JacksOrBetterUI.h"

#include "base/resource/ResourceLoader.h"
#include "base/scene/SceneManager.h"
#include "base/time/TimerOld.h"
#include "client/GameClient.h"
#include "client/TapRequests.h"
#include "client/player/MyUserData.h"
#include "data/GameScript.h"
#include "data/tables/MiniJacksBettingInfo.h"
#include "data/texts/TextId.h"
#include "engine/basics/Text.h"
#include "engine/core/ObjectTemplate.h"
#include "engine/view/Button.h"
#include "engine/view/Label.h"
#include "minigames/JacksOrBetterCardUI.h"
#include "net/NetworkManager.h"
#include "net/NetworkPacketDispatcherHandler.h"
#include "protocol/Command.h"
#include "protocol/ResultCode.h"
#include "table/hand/Hand.h"
#include "ui/UIManager.h"
#include "ui/popup/data/BonusPopupData.h"
#include "ui/popup/data/MsgOkPopupData.h"

namespace {
constexpr int kCardCount = 5;
// A card flies longer than the wait for the next one, so two neighbours are in the air together
// for about 0.05 seconds.
constexpr float kFlight = 0.2f, kNextCard = 0.15f, kNextOpen = 0.17f; // seconds

// Null once the client is gone, which OnDisabled has to expect when the screen outlives it.
NetworkPacketDispatcherHandler* Answers()
{
    GameClient* const client = GameClient::Instance();
    return client ? client->gameNetworkManager()->packetHandler.Get() : nullptr;
}

// None unless the text names five different cards.
std::vector<std::string> ReadCards(const std::string& text)
{
    std::vector<std::string> cards;
    for (const std::string_view card : SplitDroppingEmpty(text, " "))
        cards.emplace_back(card);
    using pelnarpoker_hand::Hand;
    // The text must split into five words and also parse to five cards. A repeated card passes the
    // first test, and the count of the parsed hand is there to catch it.
    const bool areValid = cards.size() == kCardCount && Hand::GetCardCount(Hand::Parse(text)) == kCardCount;
    return areValid ? cards : std::vector<std::string>();
}
} // namespace

void JacksOrBetterUI::OnCreated()
{
    Component::OnCreated();
    _betLabel = FindPart<Label>("bottom/bet_status/lbl_betting");
    _dealButton = FindPart<Button>("bottom/deal");
    _dealButton->AddClick({ this, &JacksOrBetterUI::Deal });
    FindPart<Button>("bottom/bet_status/bet_down")->AddClick({ this, &JacksOrBetterUI::DownBettingMoney });
    FindPart<Button>("bottom/bet_status/bet_up")->AddClick({ this, &JacksOrBetterUI::UpBettingMoney });
    FindPart<Button>("_TopLeft/back")->AddClick({ this, &JacksOrBetterUI::ReturnToMainMenu });
    Answers()->RegisterDispatcher(this, &JacksOrBetterUI::OnDealJacksOrBetter);
}

void JacksOrBetterUI::OnEnabled()
{
    Component::OnEnabled();
    _dealButton->Object().SetActive(true);
    FindPart("bottom/draw")->SetActive(false); // the hand stands as it is dealt
}

void JacksOrBetterUI::OnDisabled()
{
    if (NetworkPacketDispatcherHandler* const answers = Answers())
        answers->UnregisterDispatch(Command::DEAL_JACKS_OR_BETTER);
    Component::OnDisabled();
}

void JacksOrBetterUI::OnStarted()
{
    Component::OnStarted();
    _bets = GameScript::minigame.jacksBettingInfo->GetBettingList();
    // The list begins with the lowest bet, so the screen opens with the smallest stake.
    ChooseBet(0);
    const auto file =
        ResourceLoader::Instance()->Load<ObjectTemplate>("base/object/minigame/jacksorbetter", "jackscard");
    for (int i = 1; i <= kCardCount; ++i) {
        SceneObject& card = file->Instantiate(FindPart("card"));
        card.SetName("c" + std::to_string(i));
        // Hidden until StartDeal sends the card on its way.
        card.SetActive(false);
        _cards.push_back(card.GetComponent<JacksOrBetterCardUI>());
    }
}

void JacksOrBetterUI::ChooseBet(int index)
{
    // With no bets the upper bound below would be -1, under the lower one, which std::clamp
    // doesn't allow.
    if (_bets.empty())
        return;
    // The bet buttons simply step by one and rely on this: with three bets, 3 becomes 2 and -1
    // becomes 0, so they have no effect at the ends.
    _bet = std::clamp(index, 0, int(_bets.size()) - 1);
    _betLabel->SetText(_bets[size_t(_bet)].ToString());
}

void JacksOrBetterUI::Deal(SceneObject&)
{
    if (_bets.empty())
        return;
    const uint64_t bet = _bets[size_t(_bet)].Value;
    if (bet > UINT32_MAX) { // more than the message holds
        ExplainRefusal(ResultCode::InvalidParam);
        return;
    }
    TapRequests::Send(Request::DealJacksOrBetter { uint32_t(bet) }, { .Buttons = { _dealButton }, .MayCost = true });
}

void JacksOrBetterUI::OnDealJacksOrBetter(const Response::DealJacksOrBetter& message)
{
    std::vector<std::string> cards = ReadCards(message.Cards.value_or(""));
    // The refusal is looked at before the cards, so that an answer refused for lack of money isn't
    // explained as one with bad cards.
    if (LogIfRefused(message.Result, "error DealJacksOrBetter")) {
        ExplainRefusal(ResultCode(message.Result));
    } else if (cards.empty()) {
        ExplainRefusal(ResultCode::InvalidParam);
    } else {
        // An earlier deal may still be running, and two routines would move and open the same
        // cards against each other.
        StopRoutine(_dealing);
        _dealing = StartRoutine(StartDeal(std::move(cards)));
    }
}

void JacksOrBetterUI::ExplainRefusal(ResultCode result)
{
    const Money bet = _bets.at(size_t(_bet)), bankroll = MyUserData::Instance()->bankroll();
    // The comparison also keeps the difference from falling below zero. With a bet of 500 and a
    // bankroll of 300 the popup is given 200; if the bankroll covers the bet after all, the
    // general message is shown.
    if (result == ResultCode::ShortMoney && bankroll < bet)
        UIManager::Instance()->OpenPopupCommon(BuyChipsGuidePopupData { bet - bankroll });
    else
        UIManager::Instance()->OpenPopupCommon(MsgOkPopupData { Text(TextId::SomethingWentWrong) });
}

// The cards are taken by value because the routine goes on after its caller has returned. There
// must be one text for each card object, which ReadCards ensures by giving five or none.
Routine JacksOrBetterUI::StartDeal(std::vector<std::string> cards)
{
    const auto pause = [](float seconds) { return TimerOld::WaitForFinish({}, TimeFuncType::RealTime, seconds); };
    // Clears the table of the last hand as a whole before the first card flies, so old and new
    // cards are never seen together.
    for (size_t i = 0; i < _cards.size(); ++i) {
        _cards[i]->Object().SetActive(false);
        _cards[i]->ChangeState(CardState::Closed);
        _cards[i]->SetCardStr(cards[i]);
    }
    const SceneObject& from = *FindPart("cardPos/from");
    for (size_t i = 0; i < _cards.size(); ++i) {
        JacksOrBetterCardUI& card = *_cards[i];
        card.Object().SetActive(true);
        card.MoveTarget(from.Position(), FindPart("cardPos/to" + std::to_string(i + 1))->Position(), kFlight);
        card.ScaleTarget({}, Vector3::One(), kFlight);
        // The full turn brings the card back to the rotation it started with.
        card.RotateAxisTarget(from.Rotation(), from.Rotation().Forward(), 360, kFlight);
        UIManager::Instance()->PlaySound(SoundId::card_dealing1);
        co_await pause(kNextCard);
    }
    // Together with the pause that ends the loop this makes 0.3 seconds after the last card's
    // start, longer than its flight of 0.2, so it has landed before the first one opens.
    co_await pause(kNextCard);
    for (const Ref<JacksOrBetterCardUI>& card : _cards) {
        card->ChangeState(CardState::Open);
        UIManager::Instance()->PlaySound(SoundId::card_flip1);
        co_await pause(kNextOpen);
    }
}

void JacksOrBetterUI::ReturnToMainMenu(SceneObject&)
{
    Object().Destroy();
    SceneManager::Instance()->ChangeScene(SceneType::MainMenu);
}
