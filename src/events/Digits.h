#pragma once
#include <string>

class SceneObject;

// Draws a number of up to three digits with the sprites prefix + digit of the children count1 to count3, from the first
// one on. More than 999 shows 999; less than 0 shows 0.
void DrawDigits(SceneObject& group, int32_t number, const std::string& prefix);
