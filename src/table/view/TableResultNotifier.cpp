/*
 * Groups a hand's results by ranking and sends each group to the receiver as one event, with
 * pauses in between. A new Notify ends the run before it.
 */
#include "table/view/TableResultNotifier.h"

#include <map>

#include "data/GameScript.h"
#include "data/GlobalDataTableScript.h"

void TableResultNotifier::Notify(std::vector<PlayerResultData> results)
{
    StopAllRoutines();
    StartRoutine(Pace(std::move(results)));
}

// Rankings 0 and 1 come at once, each further one an interval later, whether or not it won anything.
Routine TableResultNotifier::Pace(std::vector<PlayerResultData> results)
{
    int16_t last = -1;
    for (const PlayerResultData& result : results)
        last = std::max(last, result.ranking);
    std::map<int16_t, std::vector<PlayerResultData>> groups;
    for (PlayerResultData& result : results) {
        // Set before the result is copied into its group. The last ranking is taken from all
        // results, also those without money.
        result.isFinalRank = result.ranking == last;
        if (result.potAmountMoney != 0)
            groups[result.ranking].push_back(result);
    }
    const float interval = GameScript::globalData->GetFloat("NOTIFY_RESULT_INTERVAL");
    // Ends once no group is left. With winnings at rankings 0 and 3 and an interval of 2 seconds,
    // the second group comes after 4 seconds.
    for (int16_t ranking = 0; !groups.empty() && ranking <= last; ++ranking) {
        if (ranking > 1 && interval > 0)
            co_await Seconds { interval };
        if (const auto group = groups.extract(ranking))
            _holdemUIEventReceiver->HandleHoldemUIEvent(HoldemUIEvent::INTER_NOTIFY_TABLE_RESULT, group.mapped());
    }
}
