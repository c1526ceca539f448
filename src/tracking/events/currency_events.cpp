/*
 * Translates the content of a reward into tracking records for several event families. One
 * function reports currencies, skin fragments and spell points together with their source, the
 * other reports hero keys with balances before and after. Both only read the reward and the heroes
 * it refers to.
 */
#include "tracking/events/currency_events.h"

#include "match/spells/owned_spell.h"
#include "player/hero.h"
#include "tracking/tracking_data.h"

namespace quintara::tracking {

namespace Attributes = TrackingAttributes;

void CurrencyEarnedTrackingEvent(const engine::FormatArgument& sourceId, std::string_view sourceCategory,
                                 const player::Reward* reward) {
    if (!reward) return;
    TrackingData record(TrackingTypes::CURRENCY_EARNED);
    record.Attribute(Attributes::SourceId, sourceId).Attribute(Attributes::SourceCategory, sourceCategory);

    using player::ERewardType;
    constexpr std::pair<ERewardType, std::string_view> currencies[] = {
        {ERewardType::SOFT_CURRENCY, Attributes::GoldEarned},
        {ERewardType::HARD_CURRENCY, Attributes::GemsEarned},
        {ERewardType::CREDITS, Attributes::RunesEarned},
        {ERewardType::UNLOCK_TOKENS, Attributes::UnlockTokensEarned},
    };
    // Only currencies that the reward contains get a metric; a missing one is left out instead of
    // being sent as 0.
    for (const auto& [type, key] : currencies) {
        if (const auto item = reward->GetReward<player::IReward>(type)) record.Metric(key, item->Amount());
    }

    TextList fragments;
    for (const auto& item : reward->GetRewards<player::SkinFragmentReward>()) {
        if (item->skin) fragments.push_back(Pair(item->skin->Id(), item->amount));
    }
    if (!fragments.empty()) record.Object(Attributes::SkinFragmentEarned, fragments);

    TextList spells;
    int unlockedSpells = 0;
    for (const auto& item : reward->GetRewards<player::SpellPointsReward>()) {
        if (item->spell) spells.push_back(Pair(item->spell->SpellSlotDefinitionId(), item->spellPoints));
        unlockedSpells += item->unlockedSpell;
    }
    // The unlock count accompanies the spell list, so a reward without listed spells has neither
    // field. The record is still sent, even if it holds nothing but the source.
    if (!spells.empty()) {
        record.Object(Attributes::SpellsEarned, spells).Metric(Attributes::UnlockedSpells, unlockedSpells);
    }
    Send(record);
}

void SendHeroKeyEarnedEvent(std::string_view location, const player::Reward& reward) {
    if (!reward.HasReward(player::ERewardType::HERO_KEYS)) return;
    TextList before, received, after;
    int total = 0;
    for (const auto& item : reward.GetRewards<player::HeroKeysReward>()) {
        if (!item->hero) continue;
        const int hero = item->hero->Definition().Id();
        // The reward must already be credited when this runs, because the opening balance is
        // calculated backwards. With 12 keys now and 5 received, the three lists get 7, 5 and 12
        // for this hero. Entries without a hero are skipped before this point, so the lists stay
        // parallel and the total matches them.
        before.push_back(Pair(hero, item->hero->keys - item->amount));
        received.push_back(Pair(hero, item->amount));
        after.push_back(Pair(hero, item->hero->keys));
        total += item->amount;
    }
    Send(TrackingData(TrackingTypes::KEYS_EARNED)
             .Object(Attributes::HeroKeyBalanceStart, before)
             .Object(Attributes::HeroKeysReceived, received)
             .Object(Attributes::HeroKeysClosingBalance, after)
             .Metric(Attributes::KeysEarned, total)
             .Attribute(Attributes::Location, location));
}

}
