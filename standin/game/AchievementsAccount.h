#pragma once
#include "protocol/Message.h"

// How far a player has come with his achievements.
struct AchievementsAccount { };
