#pragma once
#include <tuple>

#include "protocol/ChatMessages.h"
#include "protocol/CommandlessMessages.h"
#include "protocol/EventMessages.h"
#include "protocol/FriendMessages.h"
#include "protocol/HandRangeMessages.h"
#include "protocol/LoginMessages.h"
#include "protocol/MailMessages.h"
#include "protocol/MiniGameMessages.h"
#include "protocol/ProfileMessages.h"
#include "protocol/RankingMessages.h"
#include "protocol/ServiceMessages.h"
#include "protocol/ShopMessages.h"
#include "protocol/TableListMessages.h"
#include "protocol/TableMessages.h"
#include "protocol/TableNotifications.h"
#include "protocol/TableRecords.h"

// Every type of the protocol. Include the family you need instead, unless you walk through them all.
using MessageFamilies = std::tuple<TableRecords, LoginMessages, TableNotifications, EventMessages, TableMessages,
    ChatMessages, ProfileMessages, HandRangeMessages, ServiceMessages, FriendMessages, MailMessages, ShopMessages,
    RankingMessages, MiniGameMessages, TableListMessages, CommandlessMessages>;
