/*
 * Loads the reward rates into a map by the hand's name, which must match exactly when a rate is
 * looked up.
 */
#include "data/tables/MiniJacksRewardRateTable.h"

#include <stdexcept>

#include "data/TableRows.h"

MiniJacksRewardRateTable::MiniJacksRewardRateTable(kuvbase::GameDB* gameDB)
{
    ReadRows(gameDB, "MiniJacksRewardRateTable", "select hand_type, reward_rate from mini_jacks_reward_rate_table",
        [this](const RowReader& row) {
            const std::string handType = row.Get<std::string>(0);
            // A second rate for the same hand throws rather than replacing the first.
            if (!_data.emplace(handType, row.Get<float>(1)).second)
                throw std::invalid_argument("the hand " + handType + " exists already");
        });
}

float MiniJacksRewardRateTable::GetRewardRate(const std::string& handType) const
{
    const auto rate = _data.find(handType);
    // A hand stored with rate 0 can't be told from an unknown one.
    return rate == _data.end() ? 0 : rate->second;
}
