/*
 * Turns the name of a toggle into a filter value and tells whether the choice has changed.
 */
#include "lobby/TableFilter.h"

#include <utility>

#include "engine/core/SceneObject.h"
#include "engine/view/Toggle.h"

static bool IsOn(const SceneObject& toggle) { return toggle.GetComponent<Toggle>()->Value(); }

bool TableFilter::ChooseSpeed(const SceneObject& toggle)
{
    const std::string& name = toggle.Name();
    const auto speed = name == "fast" ? GameSpeed::Fast : name == "normal" ? GameSpeed::Normal : GameSpeed::Max;
    // A toggle that goes off stops at IsOn and stores nothing. One that is on stores its speed and
    // compares the old one, so "fast" reported twice gives true, then false.
    return IsOn(toggle) && std::exchange(Speed, speed) != speed;
}

bool TableFilter::ChoosePlayers(const SceneObject& toggle)
{
    const std::string& name = toggle.Name();
    const auto players = name == "nine" ? GamePlayers::Nine : name == "five" ? GamePlayers::Five : GamePlayers::Max;
    return IsOn(toggle) && std::exchange(Players, players) != players;
}
