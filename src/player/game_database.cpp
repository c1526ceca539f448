/*
 * Answers lookups in the game's authored data, most of which hangs on a chain of areas that starts
 * at firstArea and continues through nextArea. Each area holds stages, which hold map slots, and
 * lists of rewards and packages; the lookups walk this chain in order and return the first match.
 * OnLoaded has to run first: it rejects a chain that loops and collects rewards from all these
 * places into rewardDefinitions, where GetRewardDefinition searches. The definitions are handed
 * out as pointers or references into the database, not as copies.
 */
#include "player/game_database.h"

#include <algorithm>
#include <set>

#include "app/context/find_by_id.h"
#include "core/messaging/global_context.h"
#include "engine/text.h"
#include "match/bots/bot_definitions.h"
#include "match/modes/game_mode.h"
#include "match/players/mana_definition.h"
#include "match/spells/spell_card.h"
#include "match/spells/spell_category_definition.h"
#include "match/spells/spell_tree.h"
#include "match/spells/token_definition.h"
#include "meta/events/game_event_definition.h"
#include "player/progress_definitions.h"
#include "player/reward_definitions.h"
#include "player/shared/clan_icon_database.h"
#include "player/shared/match_categories.h"
#include "tutorial/tutorial_level_definition.h"

namespace quintara::player {

using app::FindById;

const match::SpellDefinition* SpellDatabase::GetSpell(std::int64_t id) const { return FindById(spells, id); }
const match::ManaDefinition* SpellDatabase::GetMana(std::int64_t id) const { return FindById(manaDefinitions, id); }
const match::TokenDefinition* SpellDatabase::GetToken(std::int64_t id) const { return FindById(tokens, id); }

bool SpellDatabase::IsHighestCategory(const match::SpellCategoryDefinition& category) const {
    // Relies on the list being sorted by level, with the highest last. Another category with that
    // same level counts as highest too.
    return !spellCategories.empty() && category.level == spellCategories.back()->level;
}

match::SpellCardDeck SerializedDeck::ToCardDeck() const {
    match::SpellCardDeck deck;
    // A spell that is listed twice is added twice.
    for (const match::SpellDefinition* spell : scrolls) deck.Add(1, spell);
    return deck;
}

void AchievementDatabase::Describe(engine::Description<AchievementDatabase>& d) {
    d.Fields<&AchievementDatabase::playerStats>();
}

const PlayerStatDefinition* AchievementDatabase::GetDefinition(EPlayerStatTypes type) const {
    // The projection reads type through each pointer, so the list must not contain null. If two
    // entries share a type, the first is returned.
    const auto found = std::ranges::find(playerStats, type, &PlayerStatDefinition::type);
    return found == playerStats.end() ? nullptr : *found;
}

void EndgameSeasonDefinition::Describe(engine::Description<EndgameSeasonDefinition>& d) {
    d.Fields<&EndgameSeasonDefinition::seasonName, &EndgameSeasonDefinition::emblem>();
}

void EndgameDatabase::Describe(engine::Description<EndgameDatabase>& d) {
    d.Base<Asset>().Fields<&EndgameDatabase::endgameSeasons>();
}

const EndgameSeasonDefinition& EndgameDatabase::GetSeason(int month) const {
    // Months count from 1: with 12 seasons, month 3 gives index 2, while 0 or 13 falls back to the
    // first season. If the list is empty, at() throws std::out_of_range.
    return endgameSeasons.at(month >= 1 && month <= std::ssize(endgameSeasons) ? month - 1 : 0);
}

// Looks only at the heroes listed in this area itself, not at those of earlier areas.
bool AreaDefinition::HasHeroUnlocked(int characterId) const { return FindById(playableCharacters, characterId); }
// The order of the list decides, not the size of the ids. An area without stages has no last
// stage.
bool AreaDefinition::IsLastStage(int stageId) const { return !stages.empty() && stages.back()->Id() == stageId; }

std::vector<const RewardDefinition*> AreaDefinition::GetRewards(EConditionType conditionType) const {
    std::vector<const RewardDefinition*> found;
    std::ranges::copy_if(rewards, std::back_inserter(found),
                         [&](const auto* reward) { return reward->conditionType == conditionType; });
    return found;
}

bool AreaDefinition::ContainsMapSlot(const MapSlotDefinition& mapSlot) const {
    // Slots match by id, so a different object with the same id is found as well.
    return std::ranges::any_of(stages, [&](const auto* stage) { return FindById(stage->mapSlots, mapSlot.Id()); });
}

void GameDatabase::Describe(engine::Description<GameDatabase>& d) {
    using D = GameDatabase;
    d.Base<Asset>()
        .Fields<&D::gameData>()
        .Field<&D::spellDatabase>("SpellDatabase")
        .Field<&D::spellTreeDatabase>("SpellTreeDatabase")
        .Field<&D::emoteDatabase>("EmoteDatabase")
        .Fields<&D::gameModeDatabase, &D::rewardDefinitions, &D::firstArea, &D::achievementDatabase, &D::userSetup>()
        .Field<&D::botDatabase>("BotDatabase")
        .Field<&D::characterDatabase>("CharacterDatabase")
        .Field<&D::matchCategoryDatabase>("MatchCategoryDatabase")
        .Fields<&D::gameEventDatabase, &D::endgameDatabase, &D::specialPackages, &D::clanIconDatabase,
                &D::clanRegionDatabase>();
}

// Adds rewards that are authored where they are given, so that they needn't be listed twice.
void GameDatabase::OnLoaded() {
    const auto add = [&](const RewardDefinition* reward) {
        // Null is skipped, as many references are optional. Duplicates are recognised by address,
        // so one reward used in several places is listed once, but two objects with the same id
        // would both be listed.
        if (reward && std::ranges::count(rewardDefinitions, reward) == 0) rewardDefinitions.push_back(reward);
    };
    const auto addPackage = [&](const ShopPackageDefinition* package) { add(package ? package->reward : nullptr); };
    std::set<const AreaDefinition*> seen;
    for (const AreaDefinition* area = firstArea; area; area = area->nextArea) {
        seen.insert(area);
        // Checks the next area before stepping to it. For A, B, C and back to B, the walk throws
        // at C, because B has been seen. The last area passes, since null is never put into the
        // set. The other walks over the chain have no such check and would run forever on a loop.
        if (seen.contains(area->nextArea)) {
            throw engine::DataError(
                engine::Format("{0}: its nextArea leads back to {1}", area->Path(), area->nextArea->Path()));
        }
        std::ranges::for_each(area->rewards, add);
        for (const StageDefinition* stage : area->stages) {
            std::ranges::for_each(stage->stageRewards, add);
            for (const MapSlotDefinition* slot : stage->mapSlots) add(slot->unlockReward);
        }
        std::ranges::for_each(area->shopPackages, addPackage);
        std::ranges::for_each(area->iapPackages, addPackage);
        std::ranges::for_each(area->areaPackages, addPackage);
        addPackage(area->idleRewardPackage);
        addPackage(area->freeHeroKeysPackage);
    }
    // Special packages and the milestones of player stats belong to no area, so the walk above
    // doesn't reach them.
    std::ranges::for_each(specialPackages, addPackage);
    for (const PlayerStatDefinition* stat : achievementDatabase.playerStats) {
        for (const auto& milestone : stat->playerMileStones) add(milestone.reward);
    }
}

const RewardDefinition* GameDatabase::GetRewardDefinition(int id) const { return FindById(rewardDefinitions, id); }

const StageDefinition* GameDatabase::GetStageDefinition(int id) const {
    // If two areas had a stage with the same id, the earlier area would win.
    for (const AreaDefinition* area = firstArea; area; area = area->nextArea) {
        if (const StageDefinition* stage = FindById(area->stages, id)) return stage;
    }
    return nullptr;
}

const MapSlotDefinition* GameDatabase::GetMapSlotDefinition(int id) const {
    for (const AreaDefinition* area = firstArea; area; area = area->nextArea) {
        for (const StageDefinition* stage : area->stages) {
            if (const MapSlotDefinition* slot = FindById(stage->mapSlots, id)) return slot;
        }
    }
    return nullptr;
}

const AreaDefinition& GameDatabase::Endgame() const {
    // Whichever area ends the chain is the endgame, so appending an area moves the endgame, and
    // SeasonResetScore with it. firstArea must be set, because it is dereferenced without a check.
    const AreaDefinition* area = firstArea;
    while (area->nextArea) area = area->nextArea;
    return *area;
}

// Throws std::out_of_range if the last area has no stages.
int GameDatabase::SeasonResetScore() const { return Endgame().stages.at(0)->mapPoints; }

const AreaDefinition* GameDatabase::GetMapSlotAreaOwner(const MapSlotDefinition& mapSlot) const {
    // Ends with null if no area contains the slot.
    const AreaDefinition* area = firstArea;
    while (area && !area->ContainsMapSlot(mapSlot)) area = area->nextArea;
    return area;
}

const ShopPackageDefinition* GameDatabase::GetShopPackage(int id) const {
    for (const AreaDefinition* area = firstArea; area; area = area->nextArea) {
        // Three lists are searched per area before the special packages. An area's
        // idleRewardPackage and freeHeroKeysPackage aren't among them, although OnLoaded collects
        // their rewards.
        if (const auto* const package = FindById(area->shopPackages, id)) return package;
        if (const auto* const package = FindById(area->iapPackages, id)) return package;
        if (const auto* const package = FindById(area->areaPackages, id)) return package;
    }
    return FindById(specialPackages, id);
}

std::vector<const InAppPurchaseDefinition*> GameDatabase::GetInAppPurchases() const {
    std::vector<const InAppPurchaseDefinition*> all;
    const auto add = [&](const ShopPackageDefinition* package) {
        // The lists may mix ordinary packages with in-app purchases; the cast yields null for the
        // ordinary ones and for null entries, and both are left out.
        const auto* const product = dynamic_cast<const InAppPurchaseDefinition*>(package);
        // A product offered in several areas appears once, at the place where it was first met.
        if (product && !FindById(all, product->Id())) all.push_back(product);
    };
    for (const AreaDefinition* area = firstArea; area; area = area->nextArea) {
        std::ranges::for_each(area->iapPackages, add);
        std::ranges::for_each(area->areaPackages, add);
    }
    std::ranges::for_each(specialPackages, add);
    return all;
}

int GameDatabase::GetCharacterAreaIndex(int characterId) const {
    int index = 0;
    // The index advances together with the area: a hero first listed in the third area gives 2. If
    // several areas list the hero, the earliest counts.
    for (const AreaDefinition* area = firstArea; area; area = area->nextArea, ++index) {
        if (area->HasHeroUnlocked(characterId)) return index;
    }
    return NoArea;
}

void UserDefinition::Describe(engine::Description<UserDefinition>& d) {
    using D = UserDefinition;
    d.Base<ADefinition>()
        .Fields<&D::startSoftCurrency, &D::startHardCurrency, &D::startCredits, &D::startUnlockTokens,
                &D::startRenamingTokens, &D::startHero, &D::startArea, &D::startEmotes, &D::logLevel,
                &D::tutorialLevels>();
}

// The model must be bound before the first call, as the result of GetModel is dereferenced at
// once.
const GameDatabase& Database() { return core::GlobalContext::GetModel<GameDatabaseModel>()->Database(); }

}
