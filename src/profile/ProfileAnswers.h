/*
 * Declares the handlers in two groups: Notify for what the server sends of its own accord,
 * Response for what answers a request. They are free functions without state, so whatever a
 * message changes is kept by the singletons and pop-ups that it is handed to.
 */
#pragma once
#include "protocol/ProfileMessages.h"
#include "protocol/RankingMessages.h"
#include "protocol/ServiceMessages.h"
#include "protocol/ShopMessages.h"

// What the game server tells and answers about players, what they own and what they reach.

namespace GamePacketDispatcher_Notify {
// Opens one pop-up for all the levels in the message.
void UserLevelUpReward(const Notify::UserLevelUpReward& message);
void ChangeNameOther(const Notify::ChangeName& message);
void AchievementList(const Notify::AchievementList& message);
void ChangeAchievement(const Notify::ChangeAchievement& message);
void InventoryItemInfo(const Notify::InventoryItemInfo& message);
void NotificationImgPopup(const Notify::NotificationImgPopup& message);
} // namespace GamePacketDispatcher_Notify

namespace GamePacketDispatcher_Response {
void UserProfile(const Response::UserProfile& message);
void ChangeName(const Response::ChangeName& message);
void SaveProfilePhotoType(const Response::SaveProfilePhotoType& message);
void GetAchievementReward(const Response::GetAchievementReward& message);
void InventoryInfo(const Response::InventoryInfo& message);
void ResalePropertyItem(const Response::ResalePropertyItem& message);
} // namespace GamePacketDispatcher_Response
