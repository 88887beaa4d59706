/*
 * Animates the dealer, who deals and claps, and moves the dealer button. Dealing and clapping are
 * routines that share _animState and the sprite animations, and each ends in Rest, which brings
 * back the still picture. A new deal stops whatever runs, while applause begins only when the
 * dealer is idle. OnInitTablePos must have found the start place before cards are dealt. The
 * button keeps its own state to know where a slide begins.
 */
#include "table/view/TableDealerUI.h"

#include "data/GameScript.h"
#include "data/GlobalDataTableScript.h"
#include "data/tables/GameTableScript.h"
#include "engine/view/Sprite.h"
#include "engine/view/Tweens.h"
#include "table/view/PlayerUI.h"
#include "table/view/TableUI.h"
#include "ui/widget/UISpriteAnimation.h"

void TableDealerUI::Init(TableUI* tableUI)
{
    _tableUI = tableUI;
    _dealerSprite = FindPart<Sprite>("dealer");
    _dealerAni = FindPart("dealer")->GetComponents<UISpriteAnimation>();
    Rest();
}

void TableDealerUI::Rest()
{
    for (UISpriteAnimation* const animation : _dealerAni) {
        animation->Pause();
        // Animations are switched off before the still picture is set, so that none draws over it.
        animation->SetEnabled(false);
    }
    _dealerSprite->SetSprite("table_dealer");
    _animState = DealerAnimState::None;
}

void TableDealerUI::Play(int animation)
{
    _dealerAni[size_t(animation)]->SetEnabled(true);
    _dealerAni[size_t(animation)]->ResetToBeginning();
    _dealerAni[size_t(animation)]->Play();
}

void TableDealerUI::Stop()
{
    // A stopped routine doesn't reach its own Rest, so it is called here.
    StopAllRoutines();
    Rest();
}

void TableDealerUI::StopDealing()
{
    if (_animState == DealerAnimState::Dealing)
        Stop();
}

void TableDealerUI::DistributePlayerPocketCard(int32_t mySeatNumber, std::vector<int32_t> seats, size_t startIndex)
{
    Stop();
    StartRoutine(Deal(mySeatNumber, std::move(seats), startIndex));
}

Routine TableDealerUI::Deal(int32_t mySeatNumber, std::vector<int32_t> seats, size_t startIndex)
{
    _animState = DealerAnimState::Dealing;
    if (mySeatNumber >= 0)
        co_await DealTo(_tableUI->GetPlayerUI(mySeatNumber), { 0, 1 });
    for (const int card : { 0, 1 }) {
        // Seats 2, 5 and 7 with startIndex 1 get card 0 in the order 5, 7, 2, then card 1
        // likewise. The local seat must not be among them, or it would be dealt to again.
        for (size_t i = 0; i < seats.size(); ++i)
            co_await DealTo(_tableUI->GetPlayerUI(seats[(startIndex + i) % seats.size()]), { card });
    }
    Rest();
}

Routine TableDealerUI::DealTo(PlayerUI* seat, std::vector<int> cards)
{
    const Ref<PlayerUI> player = seat;
    const auto isInHand = [player] {
        return player->IsOccupied() && player->player()->info().playerState == PlayerState::Play
            && player->player()->info().playState != PlayerPlayState::Fold;
    };
    if (!isInHand())
        co_return;
    const auto forEachCard = [&](auto deal) {
        for (const int card : cards)
            deal(card, _startTrans->Position(), _startTrans->Rotation(), _startTrans->LocalScale());
    };
    forEachCard([&](int card, auto... place) { player->ShowPocketCard(card, place...); });
    if (!_dealerAni.empty()) {
        Play(0);
        // The card stays at the start place for one frame of the animation, 0.05 s at 20 frames a
        // second.
        co_await Seconds { 1.0f / float(_dealerAni[0]->framesPerSecond) };
    }
    // Checked again, since the player may have folded or left during the wait.
    if (isInHand())
        forEachCard([&](int card, auto... place) { player->DistributePocketCard(card, 0, place...); });
    // There is one wait for the whole call, so the local player's two cards set off together.
    co_await Seconds { GameScript::globalData->GetFloat("DISTRIBUTING_DELAY") };
}

void TableDealerUI::Applause()
{
    if (_animState == DealerAnimState::None && _dealerAni.size() > 1)
        StartRoutine(Clap());
}

Routine TableDealerUI::Clap()
{
    _animState = DealerAnimState::Applause;
    Play(1);
    co_await Seconds { GameScript::globalData->GetFloat("NOTIFY_RESULT_INTERVAL") };
    Rest();
}

// --- the button

void TableDealerBtnUI::Init(TableUI* tableUI)
{
    _tableUI = tableUI;
    TweenPosition& moving = *Object().GetComponent<TweenPosition>();
    moving.SetEnabled(false);
    moving.OnFinished.Add(this, &TableDealerBtnUI::OnMoved);
    Object().SetActive(false);
}

void TableDealerBtnUI::MoveDealerPosition(int nextPlayerBtnUIIndex, bool isAnimation)
{
    const auto place = GameScript::gameTableData->TryGetButtonData(
        _tableUI->tableUIID(), _tableUI->game()->maxPlayers(), nextPlayerBtnUIIndex);
    const Vector3 target = place ? place->pos : Vector3();
    TweenPosition& moving = *Object().GetComponent<TweenPosition>();
    Object().SetActive(true);
    if (!isAnimation) {
        moving.SetEnabled(false);
        Object().SetLocalPosition(target);
        _state = State::Default;
        return;
    }
    // The first slide starts at the dealer, in world coordinates; From is then read back as a
    // local position.
    if (_state == State::None)
        Object().SetPosition(_tableUI->worldDealerPos());
    if (_state == State::Move) {
        moving.From = moving.To; // on from where it was heading
    } else {
        moving.From = Object().LocalPosition();
        if (moving.From != target)
            _tableUI->PlaySound(SoundId::d_btn_slide);
    }
    moving.To = target;
    moving.Rewind();
    moving.PlayForward();
    _state = State::Move;
}
