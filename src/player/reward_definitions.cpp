/*
 * Turns reward definitions into what the game shows: a description, a tooltip text and the state
 * of a reward on the map. The description is picked by a hash of the map slot's id, so the choice
 * needs no stored state. MapReward::State combines the condition type with the remaining time, and
 * QuestService filters and sorts by its result. The Describe methods bind the fields to the
 * engine's descriptions.
 */
#include "player/reward_definitions.h"

#include <algorithm>
#include <boost/nowide/utf/convert.hpp>
#include <cmath>
#include <cstdint>

#include "core/messaging/global_context.h"
#include "match/players/mana_definition.h"
#include "match/spells/spell_category_definition.h"
#include "match/spells/spell_database_service.h"
#include "meta/rewards/reward_helper.h"
#include "player/map_slots.h"
#include "player/progress_definitions.h"
#include "player/shared/reward_description_definition.h"
#include "ui/localization/localized_text.h"

namespace quintara::player {

using ui::LocalizedNumber;

// Alternates between two hashes of the text's UTF-16 units, up to the first 0.
static std::int32_t HashOf(std::string_view text) {
    std::uint32_t hashes[] = {5381, 5381};
    int turn = 0;
    for (const char16_t unit : boost::nowide::utf::convert_string<char16_t>(text.data(), text.data() + text.size())) {
        if (unit == 0) break;
        // Unsigned arithmetic wraps at 32 bits, where a signed overflow would be undefined. The
        // text "a" turns the first hash into (5381 * 33) ^ 97 = 177604 and leaves the second at
        // 5381.
        hashes[turn] = (hashes[turn] * 33) ^ unit;
        turn = 1 - turn;
    }
    return static_cast<std::int32_t>(hashes[0] + hashes[1] * 1566083941u);
}

void RewardDefinition::Describe(engine::Description<RewardDefinition>& d) {
    using D = RewardDefinition;
    d.Base<ADefinition>()
        .Fields<&D::starCount, &D::durationInSeconds, &D::conditionType, &D::rewardList, &D::description,
                &D::descriptions, &D::spellpointRewardDetails, &D::questDetails, &D::friendBonusDetails,
                &D::opponentRewardDetails, &D::seasonEndRewardDetails, &D::weight>();
}

const RewardDescriptionDefinition* RewardDefinition::GetDescription(const MapReward& mapReward) const {
    // A single description takes precedence over the list. With neither, this returns null, and
    // the modulo below never sees a size of 0.
    if (description || descriptions.empty()) return description;
    // Widened to 64 bits because the absolute value of the lowest 32-bit number does not fit into
    // 32 bits.
    const std::int64_t hash = HashOf(mapReward.owner->id);
    // With a hash of -7 and three descriptions, index 7 % 3 = 1 is taken. Changing the number or
    // order of the descriptions can therefore change what a slot shows.
    return descriptions[std::abs(hash) % descriptions.size()];
}

void SpellpointRewardDetailsDefinition::Describe(engine::Description<SpellpointRewardDetailsDefinition>& d) {
    using D = SpellpointRewardDetailsDefinition;
    d.Base<ADefinition>()
        .Fields<&D::conversionAllowed, &D::minCount, &D::maxCount, &D::bunchSize, &D::minInfo, &D::maxInfo,
                &D::unlockFactor, &D::minUnlocks, &D::manaFilter, &D::ignoreInventoryWarning, &D::pool>();
}

ui::LocalizedText SpellpointRewardDetailsDefinition::BuildDescription(const RewardDefinition& reward) {
    const int amount = meta::RewardHelper::GetRewardAmount(ERewardType::SPELL_POINTS, reward);
    const auto& details = *reward.spellpointRewardDetails;
    std::vector<ui::TextParameter> parameters;
    if (details.pool == ESpellPointPool::EVENTS) {
        const auto spells = core::GlobalContext::GetService<match::SpellDatabaseService>();
        for (int level = 1; level <= 4; ++level) {
            const float points = spells->GetSpellCategory(level)->spellAmountFactor * static_cast<float>(amount);
            // Each category shows at least 1. A factor of 0.25 and an amount of 10 give 2.5, which
            // nearbyint rounds to the even 2 in the default rounding mode; a factor of 0.02 gives
            // 0.2 and is raised to 1.
            parameters.emplace_back(LocalizedNumber(std::max(static_cast<int>(std::nearbyint(points)), 1)));
        }
        return {"label_event_spellbook_details_tooltip", std::move(parameters)};
    }
    // The position of each parameter counts: the amount, 0, then one range per category from level
    // 1 to 4.
    parameters = {LocalizedNumber(amount), LocalizedNumber(0)};
    for (std::size_t i = 0; i < details.minInfo.size(); ++i) {
        parameters.emplace_back(
            ui::LocalizedRange("label_shop_spellbook_details_range", details.minInfo[i], details.maxInfo[i]));
    }
    return {"label_shop_spellbook_details_tooltip", std::move(parameters)};
}

// Only this store has product ids that differ.
const std::string& InAppPurchaseDefinition::ProductId() const {
    const auto found = std::ranges::find(productIdOverrides, EAppStore::GooglePlayStore, &StoreProductIdPair::store);
    return found == productIdOverrides.end() ? productId : found->productId;
}

MapReward::ERewardStates MapReward::State() const {
    switch (rewardDefinition->conditionType) {
        case EConditionType::NONE:
        case EConditionType::AD_REWARD_CHEST:
        case EConditionType::SEASON_END_REWARD:
            return ERewardStates::Finished;
        default:
            // For the other types the sign of timeLeft decides: 30 means running, 0 finished and
            // -1 not started.
            if (timeLeft == 0) return ERewardStates::Finished;
            return timeLeft > 0 ? ERewardStates::Running : ERewardStates::NotStarted;
    }
}

void DefinedReward::Describe(engine::Description<DefinedReward>& d) {
    d.Fields<&DefinedReward::definition, &DefinedReward::weight>();
}

void RewardPair::Describe(engine::Description<RewardPair>& d) {
    using D = RewardPair;
    d.Fields<&D::rewardType, &D::minValue, &D::maxValue, &D::chance, &D::definedRewards>();
}

void OpponentRewardDetailsDefinition::Describe(engine::Description<OpponentRewardDetailsDefinition>& d) {
    using D = OpponentRewardDetailsDefinition;
    d.Base<Asset>().Fields<&D::minimalLevelDelta, &D::maximalLevelDelta, &D::resultVisuals>();
}

void SeasonEndRewardDetailsDefinition::Describe(engine::Description<SeasonEndRewardDetailsDefinition>& d) {
    using D = SeasonEndRewardDetailsDefinition;
    d.Base<ADefinition>().Fields<&D::minPlayerPosition, &D::introChestPrefab, &D::mapChestPrefab>();
}

void QuestQueueDefinition::Describe(engine::Description<QuestQueueDefinition>& d) {
    d.Base<ADefinition>().Fields<&QuestQueueDefinition::groupIdQueue>();
}

}
