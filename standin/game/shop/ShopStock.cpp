/*
 * Reads the shop's offer from the content's CSV tables and looks products up in it. Read goes from
 * a product's row to its item and on to the item's sub group, joining the tables by their text
 * cells, and fills one Product from the three. Cells stay strings until then. Find and FindPack
 * search the finished list and return pointers into it, which hold only while that list isn't
 * changed.
 */
#include "standin/game/shop/ShopStock.h"

#include <algorithm>
#include <cmath>
#include <map>

#include "base/text/CsvReader.h"
#include "engine/basics/Numbers.h"

namespace {
using Record = std::map<std::string, std::string>; // by column, without its type

std::vector<Record> ReadTable(const std::string& content, const std::string& name)
{
    CsvGrid grid;
    CsvReader(content + "/tables/" + name + ".csv", EmptyLineBehavior::Ignore).ReadAll(grid);
    std::vector<Record> records;
    for (size_t row = 1; row < grid.size(); ++row) {
        Record& record = records.emplace_back();
        // The first row names the columns as name:type, and the part from the colon on is cut off
        // here. A row shorter than the first makes at() throw.
        for (size_t column = 0; column < grid[0].size(); ++column)
            record[grid[0][column].substr(0, grid[0][column].find(':'))] = grid[row].at(column);
    }
    return records;
}

template <class T> T Number(const Record& record, const std::string& column)
{
    // A missing column throws, while a cell that doesn't parse counts as 0.
    return ParseNumber<T>(record.at(column)).value_or(T());
}

// The record whose column has this value.
const Record* FindBy(const std::vector<Record>& records, const std::string& column, const std::string& value)
{
    const auto found = std::ranges::find(records, value, [&](const Record& record) { return record.at(column); });
    return found == records.end() ? nullptr : &*found;
}

// What the badges promise: without the bonus there were fewer chips, without the discount it cost more.
void ShowSale(Struct::CashProductInfo& pack, const std::string& badge, uint32_t percent)
{
    // Works backwards from the sale: 1200 chips with a 20 percent bonus were 1000 before, as 1200
    // * 100 / 120. A price of 7.99 at 20 percent off gives 9.9875, rounded to cents as 9.99.
    if (badge == "Bonus")
        pack.DumyQuantity = pack.Quantity * 100 / (100 + percent);
    else if (badge == "Off")
        pack.DumyPrice = std::round(pack.Price * 100 / float(100 - percent) * 100) / 100;
}
} // namespace

ShopStock ShopStock::Read(const std::string& content)
{
    ShopStock stock;
    if (content.empty())
        return stock;
    const auto items = ReadTable(content, "holdem_item_list"), badges = ReadTable(content, "holdem_item_sale_badge"),
               subGroups = ReadTable(content, "holdem_item_sub_group_list");
    for (const Record& record : ReadTable(content, "holdem_product_list")) {
        const Record* const item = FindBy(items, "idx", record.at("item_idx"));
        const Record* const subGroup = item ? FindBy(subGroups, "group", item->at("sub_group")) : nullptr;
        // A missing item leaves subGroup null too, so this one check drops products without an
        // item or a group.
        if (!subGroup || record.at("for_sale") != "1")
            continue;
        Product product { .Group = Number<int16_t>(*subGroup, "parent_group_idx"),
            .SubGroup = Number<int16_t>(*subGroup, "idx"),
            .IsSoldOnce = record.at("sale_terms") == "AccountLimit" };
        auto& pack = product.Pack;
        pack.Index = Number<uint32_t>(record, "idx");
        pack.StoreProductIndex = record.at("store_product_idx");
        pack.ItemIndex = Number<uint32_t>(record, "item_idx");
        pack.Quantity = Number<uint64_t>(record, "quantity");
        pack.Price = Number<float>(record, "price");
        // Counts only the products kept so far, so dropped rows leave no gaps and the first kept
        // one gets 1.
        pack.ViewOrder = int16_t(stock.Products.size() + 1);
        const auto badge = [&](const std::string& column, uint16_t& index, uint32_t& value) {
            const Record* const found = FindBy(badges, "badge", record.at(column));
            index = found ? Number<uint16_t>(*found, "idx") : uint16_t(0);
            value = Number<uint32_t>(record, column + "_value");
            // Needs Quantity and Price, so the badges come after both are filled. What is sold
            // once keeps its badges but gets no earlier quantity or price.
            if (!product.IsSoldOnce)
                ShowSale(pack, record.at(column), value);
        };
        badge("badge1", pack.Badge1, pack.Badge1Value);
        badge("badge2", pack.Badge2, pack.Badge2Value);
        stock.Products.push_back(std::move(product));
    }
    return stock;
}

const ShopStock::Product* ShopStock::Find(uint32_t index) const
{
    const auto found = std::ranges::find(Products, index, [](const Product& product) { return product.Pack.Index; });
    return found == Products.end() ? nullptr : &*found;
}

const ShopStock::Product* ShopStock::FindPack(const std::string& storeIndex) const
{
    const auto found = std::ranges::find(
        Products, storeIndex, [](const Product& product) { return product.Pack.StoreProductIndex.value_or(""); });
    // An empty name gives null, whatever the search found.
    return found == Products.end() || storeIndex.empty() ? nullptr : &*found;
}
