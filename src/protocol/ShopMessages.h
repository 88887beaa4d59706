/*
 * Declares the records and messages with which a client browses the shop, buys chips and items,
 * sells items back and follows inventories. Wire pairs a Category with a Command; a request and
 * its response mostly share the command number, so the category tells them apart. Fields hands the
 * members to a visitor, each with a number and a name, and a member that isn't listed there stays
 * unseen. The types in Struct have no Wire and travel only inside messages. ShopMessages, at the
 * end, gathers the types into the family that the codec describes, so a new type has to be added
 * there too.
 */
#pragma once
#include "protocol/Message.h"

// The shop, purchases, the player's items and free chips. Result is a ResultCode.

namespace Struct {
// A pack of chips sold for money.
struct CashProductInfo {
    uint32_t Index = 0;
    // Request::PreparingPurchase names the pack by this text, not by Index.
    Text StoreProductIndex; // the store's name for it
    uint32_t ItemIndex = 0;
    uint64_t Quantity = 0;
    uint64_t DumyQuantity = 0; // shown struck through
    float Price = 0;
    float DumyPrice = 0; // shown struck through
    int16_t ViewOrder = 0;
    uint16_t Badge1 = 0;
    uint32_t Badge1Value = 0;
    uint16_t Badge2 = 0;
    uint32_t Badge2Value = 0;

    // Because self is auto&, the same list binds to a const object as well as to a mutable one, so
    // a visitor can read the members or write through the references. The third call, for example,
    // passes 3, "ItemIndex" and the member itself. A new member needs a number of its own.
    static void Fields(auto& self, auto&& field)
    {
        field(1, "Index", self.Index);
        field(2, "StoreProductIndex", self.StoreProductIndex);
        field(3, "ItemIndex", self.ItemIndex);
        field(4, "Quantity", self.Quantity);
        field(5, "DumyQuantity", self.DumyQuantity);
        field(6, "Price", self.Price);
        field(7, "DumyPrice", self.DumyPrice);
        field(8, "ViewOrder", self.ViewOrder);
        field(9, "Badge1", self.Badge1);
        field(10, "Badge1Value", self.Badge1Value);
        field(11, "Badge2", self.Badge2);
        field(12, "Badge2Value", self.Badge2Value);
    }
};

// A product of the shop and its place in the list.
struct ProductOrderIndexInfo {
    // Only the index and the place travel. Whatever else is to be shown of the product has to be
    // looked up by this index.
    uint32_t Index = 0;
    int16_t ViewOrder = 0;

    static void Fields(auto& self, auto&& field)
    {
        field(1, "Index", self.Index);
        field(2, "ViewOrder", self.ViewOrder);
    }
};

// What lies in a slot of a player's inventory; item 0 empties the slot.
struct ItemInfo {
    // An entry says by itself which slot it is about, in a whole inventory as well as in the
    // notice of a single change. SlotNo 3 with ItemIndex 0 says that slot 3 is now empty.
    uint16_t SlotNo = 0;
    uint32_t ItemIndex = 0;

    static void Fields(auto& self, auto&& field)
    {
        field(1, "SlotNo", self.SlotNo);
        field(2, "ItemIndex", self.ItemIndex);
    }
};
} // namespace Struct

namespace Request {
// First step through the shop: the answer lists the subgroups of a group, and one of them goes
// with the group into ShopItemListInfo.
struct ShopItemSubGroupList {
    static constexpr Binding Wire { Category::REQUEST, Command(65) };

    int16_t Group = 0;

    static void Fields(auto& self, auto&& field) { field(1, "Group", self.Group); }
};

// Second step: the answer names the products of one subgroup and repeats both numbers, so it can
// be matched to the list that was asked for.
struct ShopItemListInfo {
    static constexpr Binding Wire { Category::REQUEST, Command(66) };

    int16_t Group = 0; // an ItemGroup
    int16_t SubGroup = 0;

    static void Fields(auto& self, auto&& field)
    {
        field(1, "Group", self.Group);
        field(2, "SubGroup", self.SubGroup);
    }
};

// Asks for the packs of chips that are sold for money.
struct CashProductInfoList {
    // Without members there is no Fields either; category and command are the whole message.
    static constexpr Binding Wire { Category::REQUEST, Command(70) };
};

// Gets the transaction id with which the purchase goes to the store.
struct PreparingPurchase {
    static constexpr Binding Wire { Category::REQUEST, Command(71) };

    // The text from CashProductInfo::StoreProductIndex, not the number in Index.
    Text StoreProductIndex;

    static void Fields(auto& self, auto&& field) { field(1, "StoreProductIndex", self.StoreProductIndex); }
};

// The store's receipt, inside the three requests below. Response::CheckPurchaseReceipt answers them all.
struct CheckPurchaseReceipt {
    // Comes back in the response, which doesn't say which of the three requests it answers, so
    // this id is what ties the answer to a purchase.
    Secret TransactionID;
    Secret Signature;
    Secret PurchaseData;

    static void Fields(auto& self, auto&& field)
    {
        field(1, "TransactionID", self.TransactionID);
        field(2, "Signature", self.Signature);
        field(3, "PurchaseData", self.PurchaseData);
    }
};

// The three receipt requests carry the same record and differ only in their command: 73 here, 72
// for Apple and 145 for the test.
struct CheckPurchaseReceiptGoogle {
    static constexpr Binding Wire { Category::REQUEST, Command(73) };

    // This is the Request record above. Response has a type of the same name, which is a message
    // with a Wire of its own.
    Opt<CheckPurchaseReceipt> PurchaseReceipt;

    static void Fields(auto& self, auto&& field) { field(1, "PurchaseReceipt", self.PurchaseReceipt); }
};

struct CheckPurchaseReceiptApple {
    static constexpr Binding Wire { Category::REQUEST, Command(72) };

    Opt<CheckPurchaseReceipt> PurchaseReceipt;

    static void Fields(auto& self, auto&& field) { field(1, "PurchaseReceipt", self.PurchaseReceipt); }
};

struct CheckPurchaseReceiptDevTest {
    static constexpr Binding Wire { Category::REQUEST, Command(145) };

    Opt<CheckPurchaseReceipt> PurchaseReceipt;

    static void Fields(auto& self, auto&& field) { field(1, "PurchaseReceipt", self.PurchaseReceipt); }
};

// Buys one product for a list of players at a table. Notify::BuyTableItemInfo reports such a
// purchase by item, while this request names a product, so the two indexes must not be mixed up.
struct BuyTableItem {
    static constexpr Binding Wire { Category::REQUEST, Command(67) };

    uint32_t ProdIndex = 0;
    uint32_t TableNumber = 0;
    List<uint64_t> ReceiverList; // user ids

    static void Fields(auto& self, auto&& field)
    {
        field(1, "ProdIndex", self.ProdIndex);
        field(2, "TableNumber", self.TableNumber);
        field(3, "ReceiverList", self.ReceiverList);
    }
};

// Has a single receiver and no table number, unlike BuyTableItem.
struct BuyPropertyItem {
    static constexpr Binding Wire { Category::REQUEST, Command(69) };

    uint32_t ProdIndex = 0;
    uint64_t RecvUniqueID = 0;

    static void Fields(auto& self, auto&& field)
    {
        field(1, "ProdIndex", self.ProdIndex);
        field(2, "RecvUniqueID", self.RecvUniqueID);
    }
};

// The response repeats the id, so answers about several players can be told apart.
struct InventoryInfo {
    static constexpr Binding Wire { Category::REQUEST, Command(45) };

    uint64_t UniqueID = 0;

    static void Fields(auto& self, auto&& field) { field(1, "UniqueID", self.UniqueID); }
};

// Names the slot as well as the item. Nothing in ItemInfo keeps two slots from holding the same
// item, so ItemIndex alone wouldn't tell which of them is to be sold.
struct ResalePropertyItem {
    static constexpr Binding Wire { Category::REQUEST, Command(92) };

    uint16_t SlotNo = 0;
    uint32_t ItemIndex = 0;

    static void Fields(auto& self, auto&& field)
    {
        field(1, "SlotNo", self.SlotNo);
        field(2, "ItemIndex", self.ItemIndex);
    }
};

// Free chips, once a day. The grant below is for who has lost nearly all.
struct TakeDailyFreeChip {
    static constexpr Binding Wire { Category::REQUEST, Command(85) };
};

// Like the daily request it has no members, so the client can state neither an amount nor a
// reason.
struct TakeAlmostLostFreeChip {
    static constexpr Binding Wire { Category::REQUEST, Command(86) };
};
} // namespace Request

namespace Response {
struct ShopItemSubGroupList {
    static constexpr Binding Wire { Category::RESPONSE, Command(65) };

    int16_t Result = 0;
    int16_t Group = 0;
    // Values for SubGroup in Request::ShopItemListInfo, valid together with the Group that is
    // repeated here.
    List<int16_t> SubGroupList;

    static void Fields(auto& self, auto&& field)
    {
        field(1, "Result", self.Result);
        field(2, "Group", self.Group);
        field(3, "SubGroupList", self.SubGroupList);
    }
};

struct ShopItemListInfo {
    static constexpr Binding Wire { Category::RESPONSE, Command(66) };

    int16_t Result = 0;
    int16_t Group = 0;
    int16_t SubGroup = 0;
    List<ProductOrderIndexInfo> ShopItems;

    static void Fields(auto& self, auto&& field)
    {
        field(1, "Result", self.Result);
        field(2, "Group", self.Group);
        field(3, "SubGroup", self.SubGroup);
        field(4, "ShopItems", self.ShopItems);
    }
};

// Sends whole CashProductInfo records, with prices and quantities, where ShopItemListInfo sends
// only indexes and places.
struct CashProductInfoList {
    static constexpr Binding Wire { Category::RESPONSE, Command(70) };

    int16_t Result = 0;
    List<CashProductInfo> ProductList;

    static void Fields(auto& self, auto&& field)
    {
        field(1, "Result", self.Result);
        field(2, "ProductList", self.ProductList);
    }
};

// Repeats the store's name for the pack, so the TransactionID can be tied to what was asked for.
// The receipt then goes up in one of the three CheckPurchaseReceipt requests.
struct PreparingPurchase {
    static constexpr Binding Wire { Category::RESPONSE, Command(71) };

    int16_t Result = 0;
    Text StoreProductIndex;
    Secret TransactionID;

    static void Fields(auto& self, auto&& field)
    {
        field(1, "Result", self.Result);
        field(2, "StoreProductIndex", self.StoreProductIndex);
        field(3, "TransactionID", self.TransactionID);
    }
};

// Has command 74 while its requests have 72, 73 and 145. Code that pairs a response with its
// request by equal command numbers needs an exception for this one.
struct CheckPurchaseReceipt {
    static constexpr Binding Wire { Category::RESPONSE, Command(74) };

    int16_t Result = 0;
    Secret TransactionID;

    static void Fields(auto& self, auto&& field)
    {
        field(1, "Result", self.Result);
        field(2, "TransactionID", self.TransactionID);
    }
};

// Repeats what was ordered but holds neither the item's index nor the sender;
// Notify::BuyTableItemInfo has both.
struct BuyTableItem {
    static constexpr Binding Wire { Category::RESPONSE, Command(67) };

    int16_t Result = 0;
    uint32_t ProdIndex = 0;
    uint32_t TableNumber = 0;
    List<uint64_t> ReceiverList;

    static void Fields(auto& self, auto&& field)
    {
        field(1, "Result", self.Result);
        field(2, "ProdIndex", self.ProdIndex);
        field(3, "TableNumber", self.TableNumber);
        field(4, "ReceiverList", self.ReceiverList);
    }
};

// Doesn't say which slot the item went into. Notify::InventoryItemInfo is the message that tells
// of a changed slot.
struct BuyPropertyItem {
    static constexpr Binding Wire { Category::RESPONSE, Command(69) };

    int16_t Result = 0;
    uint32_t ProdIndex = 0;
    uint64_t RecvUniqueID = 0;

    static void Fields(auto& self, auto&& field)
    {
        field(1, "Result", self.Result);
        field(2, "ProdIndex", self.ProdIndex);
        field(3, "RecvUniqueID", self.RecvUniqueID);
    }
};

struct InventoryInfo {
    static constexpr Binding Wire { Category::RESPONSE, Command(45) };

    int16_t Result = 0;
    uint64_t UniqueID = 0;
    List<ItemInfo> ItemInfoList;

    static void Fields(auto& self, auto&& field)
    {
        field(1, "Result", self.Result);
        field(2, "UniqueID", self.UniqueID);
        field(3, "ItemInfoList", self.ItemInfoList);
    }
};

// Repeats the slot and the item but carries no amount, so what the sale brought can't be read from
// it.
struct ResalePropertyItem {
    static constexpr Binding Wire { Category::RESPONSE, Command(92) };

    int16_t Result = 0;
    uint16_t SlotNo = 0;
    uint32_t ItemIndex = 0;

    static void Fields(auto& self, auto&& field)
    {
        field(1, "Result", self.Result);
        field(2, "SlotNo", self.SlotNo);
        field(3, "ItemIndex", self.ItemIndex);
    }
};

// Tells only how the request went; the number of chips isn't in it.
struct TakeDailyFreeChip {
    static constexpr Binding Wire { Category::RESPONSE, Command(85) };

    int16_t Result = 0;

    static void Fields(auto& self, auto&& field) { field(1, "Result", self.Result); }
};

struct TakeAlmostLostFreeChip {
    static constexpr Binding Wire { Category::RESPONSE, Command(86) };

    int16_t Result = 0;

    static void Fields(auto& self, auto&& field) { field(1, "Result", self.Result); }
};
} // namespace Response

namespace Notify {
// Somebody at the table bought an item.
struct BuyTableItemInfo {
    // Command 68 belongs to this notice alone, with no request or response of that number in the
    // family. SenderID is needed because those who receive it didn't all make the purchase.
    static constexpr Binding Wire { Category::NOTIFY, Command(68) };

    uint32_t TableNumber = 0;
    uint32_t ItemIndex = 0;
    uint64_t SenderID = 0;
    List<uint64_t> ReceiverList;

    static void Fields(auto& self, auto&& field)
    {
        field(1, "TableNumber", self.TableNumber);
        field(2, "ItemIndex", self.ItemIndex);
        field(3, "SenderID", self.SenderID);
        field(4, "ReceiverList", self.ReceiverList);
    }
};

// Shows the table item that a player holds at his seat.
struct TableItemInfo {
    // Names the player but no table, so a client that shows several tables has to find the seat by
    // the player's id.
    static constexpr Binding Wire { Category::NOTIFY, Command(47) };

    uint64_t PlayerUniqueID = 0;
    uint32_t ItemIndex = 0;

    static void Fields(auto& self, auto&& field)
    {
        field(1, "PlayerUniqueID", self.PlayerUniqueID);
        field(2, "ItemIndex", self.ItemIndex);
    }
};

// A slot has changed.
struct InventoryItemInfo {
    // Carries one slot, and no player id. If an item moved from slot 2 to slot 5, it would take
    // two of these: slot 2 with item 0, and slot 5 with the item.
    static constexpr Binding Wire { Category::NOTIFY, Command(46) };

    Opt<ItemInfo> SlotItemInfo;

    static void Fields(auto& self, auto&& field) { field(1, "SlotItemInfo", self.SlotItemInfo); }
};
} // namespace Notify

using ShopMessages = MessageList<Struct::CashProductInfo, Struct::ProductOrderIndexInfo, Struct::ItemInfo,
    Request::ShopItemSubGroupList, Request::ShopItemListInfo, Request::CashProductInfoList, Request::PreparingPurchase,
    Request::CheckPurchaseReceipt, Request::CheckPurchaseReceiptGoogle, Request::CheckPurchaseReceiptApple,
    Request::CheckPurchaseReceiptDevTest, Request::BuyTableItem, Request::BuyPropertyItem, Request::InventoryInfo,
    Request::ResalePropertyItem, Request::TakeDailyFreeChip, Request::TakeAlmostLostFreeChip,
    Response::ShopItemSubGroupList, Response::ShopItemListInfo, Response::CashProductInfoList,
    Response::PreparingPurchase, Response::CheckPurchaseReceipt, Response::BuyTableItem, Response::BuyPropertyItem,
    Response::InventoryInfo, Response::ResalePropertyItem, Response::TakeDailyFreeChip,
    Response::TakeAlmostLostFreeChip, Notify::BuyTableItemInfo, Notify::TableItemInfo, Notify::InventoryItemInfo>;
