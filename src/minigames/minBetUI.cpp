/*
 * Shows which of three bet levels is chosen, on the level buttons and in the machine's own
 * pictures. A level serves as an index from 0 to 2, while parts and pictures are numbered from 1.
 * Init has to come before the other calls, as it finds the parts they change.
 */
#include "minigames/minBetUI.h"

#include "engine/core/SceneObject.h"
#include "engine/view/Button.h"
#include "engine/view/Label.h"
#include "engine/view/Sprite.h"

static std::string Numbered(std::string name, int number) { return std::move(name) + std::to_string(number); }

void minBetUI::Init(Sprite* scoreEffect)
{
    _back = FindPart<Sprite>("back");
    _scoreEffect = scoreEffect;
    _title = FindPart<Sprite>("title");
    _sign = FindPart<Sprite>("minbetsign");
    for (int i = 0; i < 3; ++i)
        _buttons[size_t(i)] = FindPart<Button>(Numbered("minBetButtons/minBetButton", i + 1));
}

void minBetUI::SetLowestBet(MinBetType level, const std::string& text)
{
    _buttons[size_t(level)]->FindPart<Label>("bet")->SetText(text);
}

void minBetUI::changeMinBetUI(MinBetType level)
{
    for (int i = 0; i < 3; ++i) {
        Button& button = *_buttons[size_t(i)];
        const std::string name = Numbered("btn_minbet_0", i + 1);
        const bool isChosen = i == int(level);
        // With index 1 chosen, button 2 gets btn_minbet_02_3 for all looks set here, while button
        // 1 gets btn_minbet_01_1 and, when pressed, btn_minbet_01_2.
        const std::string normal = name + (isChosen ? "_3" : "_1");
        button.FindPart<Sprite>("Background")->SetSprite(normal);
        button.SetSprite(Button::Look::Normal, normal);
        button.SetSprite(Button::Look::Hover, normal);
        button.SetSprite(Button::Look::Pressed, isChosen ? normal : name + "_2");
    }
}

void minBetUI::changeMinBetButtonsUI(MinBetType level)
{
    const int number = int(level) + 1;
    _back->SetSprite(Numbered("reel_board_0", number));
    _scoreEffect->SetSprite(Numbered("slot_paytable_0", number));
    _title->SetSprite(Numbered("sign_0", number));
    _sign->SetSprite(Numbered("efc_minbet_0", number));
}
