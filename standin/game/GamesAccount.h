#pragma once
#include "protocol/Message.h"

// What the mini-games keep of a player.
struct GamesAccount { };
