/*
 * Loads the products into a map by index, which callers can walk as a whole or query one field at
 * a time through Find. Products that aren't for sale are kept too, so whoever walks the map must
 * look at forSale.
 */
#include "data/tables/ProductScript.h"

#include <stdexcept>

#include "data/TableRows.h"

ProductScript::ProductScript(kuvbase::GameDB* gameDB)
{
    ReadRows(gameDB, "ProductScript",
        "select idx, store_product_idx, item_idx, name_idx, desc_idx, price, quantity, badge1, badge1_value, badge2,"
        " badge2_value, atlas_name, sprite_name, sale_terms, for_sale from holdem_product_list",
        [this](const RowReader& row) {
            const uint32_t productIdx = row.Get<uint32_t>(0);
            // Values are matched by position with Data's members. The icon takes columns 11 and
            // 12, so the sale terms are at 13.
            const Data data { row.Get<std::string>(1), row.Get<uint32_t>(2), row.Get<uint32_t>(3), row.Get<uint32_t>(4),
                row.Get<float>(5), row.Get<uint64_t>(6), row.Get<std::string>(7), row.Get<int32_t>(8),
                row.Get<std::string>(9), row.Get<int32_t>(10), AtlasSprite::Read(row, 11), row.Get<std::string>(13),
                row.Get<bool>(14) };
            if (!_data.emplace(productIdx, data).second)
                throw std::invalid_argument("the product " + std::to_string(productIdx) + " exists already");
        });
}

const ProductScript::Data& ProductScript::Find(uint32_t productIdx) const
{
    // One shared default entry serves all unknown products; use Exists to tell them from real ones
    // with zeros.
    static const Data kNone;
    const auto data = _data.find(productIdx);
    return data == _data.end() ? kNone : data->second;
}
