#pragma once

#include "meta/shop/shop_package.h"
#include "player/currency.h"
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

// What the special offers of the schedule sell.
namespace quintara::server {

// A whole reward, or one thing.
struct Sale {
    meta::ShopPackageCost cost;
    const player::RewardDefinition* reward = nullptr;
    bool isBook = false;  // the game shows the reward as a spellbook
    int bonusValue = 0;   // by how many percent the reward claims to be worth more than it costs
    player::ERewardType type = player::ERewardType::NONE;
    int amount = 0;
    const app::ADefinition* thing = nullptr;
    const player::CharacterDefinition* hero = nullptr;  // for whom it is
};

// As the players of the area see the offer.
std::map<std::string, std::string> ParametersIn(const player::AreaDefinition& area,
                                                const ScheduleDefinition::Entry& offer);

// Throws a DataError when the offer sells what does not exist.
Sale ReadSale(const player::GameDatabase& database, const std::map<std::string, std::string>& parameters);

// Finds offers that the area cannot have, or that cost more than the area's own packages ask for the same things, and
// those that let a player change gold into gems and back with a gain.
std::vector<std::string> CheckOffers(const player::GameDatabase& database, const player::AreaDefinition& area,
                                     const std::vector<ScheduleDefinition::Entry>& schedule);

}
