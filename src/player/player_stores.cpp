/*
 * Turns backend records into the game's own values: replaces the list of advertisement offers,
 * telling listeners afterwards, and converts stored games.
 */
#include "player/player_stores.h"

#include "app/services/date_time_utility.h"
#include "backend/shared/account_records.h"
#include "player/game_database.h"

namespace quintara::player {

void AdOfferStorage::SetData(const std::vector<backend::BackendAdOfferDataPair>& pairs) {
    if (pairs.empty()) return Clear();
    offers.clear();
    for (const auto& pair : pairs) {
        // Taken before the insertion, so the first offer gets 0. An offer with an unknown reward
        // is kept too, and later indices still match the backend's order.
        const int index = static_cast<int>(offers.size());
        offers.push_back({Database().GetRewardDefinition(pair.rewardDefinitionId), pair.timeLeft, index});
    }
    OnUpdated();
}

void AdOfferStorage::Clear() {
    if (offers.empty()) return;
    offers.clear();
    OnUpdated();
}

CloudData CloudData::Parse(const backend::BackendCloudData& record) {
    return {record.id, record.name, app::DateTimeUtility::MillisToDateTime(record.createdAt), record.hardCurrency,
            record.areaDefinitionId};
}

}
