/*
 * Lets short texts rise over the seats and fade, with objects taken from a pool. A seat keeps its
 * text object until the rise ends; then the text hides itself and its callback returns it to the
 * pool. Opening a seat whose text still rises reuses that object.
 */
#include "table/view/PlayerPopText.h"

#include "base/resource/ResourceLoader.h"
#include "engine/core/ObjectTemplate.h"
#include "engine/view/Label.h"
#include "engine/view/Tweens.h"

static constexpr int kTexts = 9;
static constexpr float kRise = 40; // interface units

void PlayerPopText::OnCreated()
{
    _label = Object().GetComponent<Label>();
    _rise = Object().GetComponent<TweenPosition>();
    _fade = Object().GetComponent<TweenAlpha>();
    _rise->OnFinished.Add({ this, &PlayerPopText::OnRisen });
}

void PlayerPopText::Open(Vector3 from, Colour colour, const std::string& text, float duration)
{
    Object().SetActive(true);
    _label->SetText(text);
    _label->SetColour(colour);
    _rise->From = Object().Parent()->ToLocal(from);
    _rise->To = _rise->From + Vector3 { 0, kRise };
    // Both tweens get the same duration, so the fade ends with the rise and OnRisen needs to
    // listen to the rise alone.
    for (Tween* const tween : std::initializer_list<Tween*> { _rise.Get(), _fade.Get() }) {
        tween->Duration = duration;
        tween->Rewind();
        tween->PlayForward();
    }
}

void PlayerPopText::OnRisen()
{
    Object().SetActive(false);
    if (onFaded)
        onFaded();
}

static Ref<PlayerPopText> Make(SceneObject& parent)
{
    const auto file = ResourceLoader::Instance()->Load<ObjectTemplate>("base/object/game/table", "player_pop_text");
    SceneObject& object = file->Instantiate(&parent);
    object.SetName("(player_pop_text_item)");
    return object.GetComponent<PlayerPopText>();
}

PlayerPopTexts::PlayerPopTexts(SceneObject& parent)
    : _pool(
        kTexts, [&parent] { return Make(parent); }, LoadingMode::EagerExpanding)
{
}

void PlayerPopTexts::Open(int32_t seat, Vector3 from, Colour colour, const std::string& text, float duration)
{
    Ref<PlayerPopText>& popText = _rising[seat];
    if (!popText)
        popText = _pool.Acquire();
    // The exchange empties the seat's entry as the text goes back; otherwise the seat would go on
    // using an object that the pool may hand to another.
    popText->onFaded = [this, seat] { _pool.Release(std::exchange(_rising[seat], nullptr)); };
    popText->Open(from, colour, text, duration);
}
