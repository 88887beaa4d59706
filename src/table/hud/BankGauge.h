#pragma once

class Slider;

// A slider that chooses chips shows whether the player's bank covers them: gold when it does, else red.
void ShowIsCovered(const Slider& slider, bool isCovered);
