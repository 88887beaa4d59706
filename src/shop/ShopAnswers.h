/*
 * Declares a handler for each kind of answer that the shop gets from the game server, from product
 * lists and receipts to coupons and adverts; a refusal comes through the same handler as a
 * success, and the message's Result tells them apart.
 */
#pragma once
#include "protocol/ServiceMessages.h"
#include "protocol/ShopMessages.h"

// The game server's answers to the shop.
namespace GamePacketDispatcher_Response {
void CashProductInfoList(const Response::CashProductInfoList& message);
void PreparingPurchase(const Response::PreparingPurchase& message);
void CheckPurchaseReceipt(const Response::CheckPurchaseReceipt& message);
void ShopItemSubGroupList(const Response::ShopItemSubGroupList& message);
void ShopItemListInfo(const Response::ShopItemListInfo& message);
void BuyTableItem(const Response::BuyTableItem& message);
void BuyPropertyItem(const Response::BuyPropertyItem& message);
void TakeDailyFreeChip(const Response::TakeDailyFreeChip& message);
void TakeAlmostLostFreeChip(const Response::TakeAlmostLostFreeChip& message);
void GetCouponReward(const Response::CouponReward& message);
void LoadADInfo(const Response::ADInfo& message);
} // namespace GamePacketDispatcher_Response
