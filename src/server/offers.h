#pragma once

#include "player/currency.h"
#include "player/shared/shop_package.h"
#include "server/settings.h"

namespace quintara::app {
class ADefinition;
}
namespace quintara::player {
class AreaDefinition;
class CharacterDefinition;
class GameDatabase;
class RewardDefinition;
}
namespace quintara::meta {
struct RewardJourney;
}

// The content of special offers in the schedule.
namespace quintara::server {

// Either a whole reward, or an amount of one thing.
struct Sale {
    player::ShopPackageCost cost;
    const player::RewardDefinition* reward = nullptr;
    bool isBook = false;  // shown as a spellbook
    int bonusValue = 0;   // the claimed extra value compared with the price, in percent
    player::ERewardType type = player::ERewardType::NONE;
    int amount = 0;
    const app::ADefinition* thing = nullptr;
    const player::CharacterDefinition* hero = nullptr;  // the hero whom the offer is for
};

// The parameters of the offer for players of this area.
std::map<std::string, std::string> ParametersIn(const player::AreaDefinition& area,
                                                const ScheduleDefinition::Entry& offer);

// Throws a `DataError` if the content doesn't exist.
Sale ReadSale(const player::GameDatabase& database, const std::map<std::string, std::string>& parameters);

// Reports offers that are more expensive than the area's own packages, emotes that chests on the map give to everybody,
// and offers by which a player could exchange gold for gems and back with a profit, or get more gold than the gold
// packs hold. Each line begins with the file at fault.
std::vector<std::string> CheckOffers(const player::GameDatabase& database, const player::AreaDefinition& area,
                                     const std::vector<ScheduleDefinition::Entry>& schedule);

// Throws a `DataError` if a level of a game event costs more than its content does in the area's shop, or brings as
// many gems as it costs. Of the rewards that need an event pass, only the gems count.
void CheckLevelPrices(const player::GameDatabase& database, const player::AreaDefinition& area,
                      const meta::RewardJourney& journey);

}
