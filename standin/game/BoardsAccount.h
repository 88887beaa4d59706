#pragma once
#include "protocol/Message.h"

// What counts on the weekly leaderboards.
struct BoardsAccount { };
