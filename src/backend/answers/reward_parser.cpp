/*
 * Turns one reward record into typed reward items, appended in a fixed order from currency amounts
 * to emotes. Each helper adds an item of its type and then fills it through the returned
 * reference, looking up heroes, skins and map slots in the given user. When such a lookup finds
 * nothing, the item is still added with that field unfilled; an unknown map reward is the
 * exception and adds no item. Spells and emotes also go through shared services, which are first
 * asked whether the thing is new and then told that it was received.
 */
#include "backend/answers/reward_parser.h"

#include "match/spells/spell_reward_service.h"
#include "player/game_database.h"
#include "player/user.h"

namespace quintara::backend::NetworkParser {

using core::GlobalContext::GetService;

// The cast is valid because the element was created as an Item on the same line. The reference
// leads to the item itself, not to its place in the list, so it stays usable when the list grows.
template<class Item> static Item& AddItem(player::RewardItems& items) {
    return static_cast<Item&>(*items.emplace_back(std::make_shared<Item>()));
}

static void AddAmounts(const BackendRewardResult& result, player::RewardItems& items) {
    using enum player::ERewardType;
    const std::pair<player::ERewardType, int> amounts[] = {{SOFT_CURRENCY, result.softCurrency},
                                                           {HARD_CURRENCY, result.hardCurrency},
                                                           {CREDITS, result.credits},
                                                           {UNLOCK_TOKENS, result.unlockTokens},
                                                           {STAGE_POINTS, result.stagePoints}};
    for (const auto& [type, amount] : amounts) {
        // With softCurrency 50, credits 0 and stagePoints 3, two items are added.
        if (amount <= 0) continue;
        auto& item = AddItem<player::SimpleValueReward>(items);
        item.rewardType = type;
        item.value = amount;
        // The flag belongs to the whole result but is passed on for two types only; credits from
        // the same result keep false.
        item.wasExtendedMatchReward = result.wasExtendedMatchReward && (type == SOFT_CURRENCY || type == STAGE_POINTS);
    }
}

static void AddSpellPoints(const BackendSpellSlotReward& record, const player::User& user, player::RewardItems& items) {
    const auto spells = GetService<match::SpellRewardService>();
    auto& item = AddItem<player::SpellPointsReward>(items);
    item.hero = user.heroStorage.GetHero(record.heroDefinitionId);
    // Without the hero there is no tree to search, but the points and flags below are still filled
    // in.
    if (item.hero) item.spell = item.hero->SpellTree().GetSpellBySlotId(record.spellSlotDefinitionId);
    item.spellPoints = record.spellPoints;
    item.isConvertible = record.convertible;
    // Must be asked before the spell is marked, or the mark would already count.
    item.unlockedSpell = spells->IsNewSpell(record.spellSlotDefinitionId);
    spells->MarkSpellAsReceived(record.spellSlotDefinitionId);
}

static void AddMapSlotReward(int slotDefinitionId, int rewardId, const player::User& user, player::RewardItems& items) {
    const auto* const definition = player::Database().GetRewardDefinition(rewardId);
    // Returns before AddItem, so the list never gets a map slot item without a definition.
    if (!definition) return core::Logger<"NetworkParser">().LogWarning("Skipped the unknown reward {0}.", rewardId);
    auto& item = AddItem<player::MapSlotReward>(items);
    item.rewardDefinition = definition;
    const auto slot = std::ranges::find(user.mapSlots, slotDefinitionId,
                                        [](const auto& each) { return each->mapSlotDefinition->Id(); });
    // The item stays in the list with its definition, but without a slot and an active reward.
    if (slot == user.mapSlots.end()) return;
    item.mapSlot = *slot;
    item.mapReward = item.mapSlot->activeMapReward;
}

static void AddEmote(int id, player::RewardItems& items) {
    const auto emotes = GetService<player::EmoteService>();
    auto& item = AddItem<player::EmoteReward>(items);
    item.emote = player::Database().emoteDatabase.GetEmote(id);
    // True if the emote was still locked until now, hence the call before the mark.
    item.unlocked = !emotes->IsEmoteUnlocked(id);
    emotes->MarkEmoteAsUnlocked(id);
}

void ParseBackendRewardResult(const BackendRewardResult& result, const player::User& user, player::RewardItems& items) {
    AddAmounts(result, items);
    if (result.eventPassDuration > 0) {
        AddItem<player::EventPassReward>(items).duration = engine::TimeSpan::FromSeconds(result.eventPassDuration);
    }
    for (const auto& [heroId, runes] : result.heroDefinitionIdToRunesList) {
        auto& item = AddItem<player::HeroRunesReward>(items);
        item.hero = user.heroStorage.GetHero(heroId);
        item.runes = runes;
    }
    for (const auto& points : result.spellSlotRewardsList) AddSpellPoints(points, user, items);
    for (const auto& [slotId, rewardId] : result.mapSlotIdToMapRewardDefinitionIdList) {
        AddMapSlotReward(slotId, rewardId, user, items);
    }
    for (const auto& [heroId, keys] : result.heroDefinitionIdToKeyAmount) {
        auto& item = AddItem<player::HeroKeysReward>(items);
        item.hero = user.heroStorage.GetHero(heroId);
        item.amount = keys;
    }
    for (const auto& [heroId, skinId, amount] : result.skinFragments) {
        auto& item = AddItem<player::SkinFragmentReward>(items);
        if (const auto* const hero = user.heroStorage.GetHero(heroId)) item.skin = hero->skinStorage.GetSkin(skinId);
        item.amount = amount;
    }
    for (const int id : result.emotes) AddEmote(id, items);
}

}
