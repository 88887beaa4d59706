#pragma once
#include <cstdint>
#include <unordered_map>

#include "data/tables/AtlasSprite.h"

namespace kuvbase {
class GameDB;
}

// What the shop sells: chip packs for money, items for chips. The server names a product only by its index; an unknown
// one gives empty texts and zeros.
class ProductScript {
public:
    struct Data {
        std::string storeProductIdx; // in the device's store; packs are bought with it
        uint32_t itemIdx = 0; // what the buyer gets
        uint32_t nameIdx = 0, descIdx = 0; // in ItemStringScript
        float price = 0;
        uint64_t quantity = 0;
        std::string badge1;
        int32_t badge1Value = 0;
        std::string badge2;
        int32_t badge2Value = 0;
        AtlasSprite icon; // without one the item's is shown
        std::string saleTerm; // "AccountLimit": once for each player
        bool forSale = false;
    };

    explicit ProductScript(kuvbase::GameDB* gameDB);

    const std::unordered_map<uint32_t, Data>& GetProductDatas() const { return _data; }

    bool Exists(uint32_t productIdx) const { return _data.contains(productIdx); }
    std::string GetStoreProductIdx(uint32_t productIdx) const { return Find(productIdx).storeProductIdx; }
    uint32_t GetItemIdx(uint32_t productIdx) const { return Find(productIdx).itemIdx; }
    uint32_t GetNameIdx(uint32_t productIdx) const { return Find(productIdx).nameIdx; }
    uint32_t GetDescIdx(uint32_t productIdx) const { return Find(productIdx).descIdx; }
    float GetPrice(uint32_t productIdx) const { return Find(productIdx).price; }
    uint64_t GetQuantity(uint32_t productIdx) const { return Find(productIdx).quantity; }
    std::string GetBadge1(uint32_t productIdx) const { return Find(productIdx).badge1; }
    int32_t GetBadge1Value(uint32_t productIdx) const { return Find(productIdx).badge1Value; }
    std::string GetBadge2(uint32_t productIdx) const { return Find(productIdx).badge2; }
    int32_t GetBadge2Value(uint32_t productIdx) const { return Find(productIdx).badge2Value; }
    std::string GetSaleTerm(uint32_t productIdx) const { return Find(productIdx).saleTerm; }
    AtlasSprite GetIcon(uint32_t productIdx) const { return Find(productIdx).icon; }

private:
    const Data& Find(uint32_t productIdx) const;

    std::unordered_map<uint32_t, Data> _data;
};
