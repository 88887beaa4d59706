#pragma once
#include "protocol/Message.h"

// A player's friends and what they write and send him.
struct FriendsAccount { };
