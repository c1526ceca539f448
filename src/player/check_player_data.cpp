/*
 * Searches the assets for game databases and returns the broken rules as texts, each beginning
 * with the path of the asset concerned. CheckPlayerData finds the files and runs a Check on each
 * database, which walks from there to rewards, areas, stages, packages, heroes and statistics. The
 * free functions judge single definitions and report nothing themselves; Check turns their answers
 * into faults. A failed expectation is recorded and the walk goes on, so pointers are tested again
 * before use. The sets of ids last as long as the Check object, which finds ids used twice in
 * different areas or heroes, but also means that each object can do just one Run.
 */
#include "player/check_player_data.h"

#include <algorithm>
#include <set>
#include <span>

#include "backend/shared/rules.h"
#include "engine/application.h"
#include "engine/enum_names.h"
#include "engine/text.h"
#include "match/spells/spell_category_definition.h"
#include "match/spells/spell_definition.h"
#include "match/spells/spell_tree.h"
#include "meta/shop/packages/shop_package_contexts.h"
#include "meta/shop/packs/complex_pack_element.h"
#include "player/emotes.h"
#include "player/game_database.h"
#include "player/hero_skins.h"
#include "player/progress_definitions.h"
#include "player/reward_definitions.h"
#include "player/shared/clan_icon_database.h"
#include "player/shared/currency_definition.h"
#include "player/shared/reward_description_definition.h"

namespace quintara::player {

using backend::rules::freeSkipSeconds;
using engine::Format;

namespace {

// Compares addresses, so an equal definition at another address does not count.
template<class T> bool Contains(const std::vector<const T*>& list, const T* item) {
    return std::ranges::find(list, item) != list.end();
}

bool HasFile(const std::string& path) { return !path.empty() && engine::The<engine::Assets>().HasFile(path); }

// The path comes without its extension. The test for the file stands first, so that LoadTemplate
// is not called for a missing one.
bool IsShopElement(const std::string& path) {
    return HasFile(path + ".json") &&
           engine::The<engine::Assets>().LoadTemplate(path).Get<meta::ComplexShopPackElement>();
}

// An empty list passes, which is how a reward leaves the choice to the server. An entry without a
// definition fails, because dynamic_cast turns null into null.
template<class Definition> bool AreAll(const std::vector<DefinedReward>& candidates) {
    return std::ranges::all_of(candidates, [](const DefinedReward& candidate) {
        return dynamic_cast<const Definition*>(candidate.definition) && candidate.weight > 0;
    });
}

// Checks the things that a reward must name. If `definedRewards` is empty, the server chooses.
bool NamesWhatItGives(const RewardPair& pair) {
    const auto& named = pair.definedRewards;
    switch (pair.rewardType) {
        case ERewardType::SPELL_POINTS:
            // The list may name spells or characters, but a mixture of both fails.
            return AreAll<match::SpellDefinition>(named) || AreAll<CharacterDefinition>(named);
        case ERewardType::HERO_KEYS:
        case ERewardType::HERO_RUNES:
            return AreAll<CharacterDefinition>(named);
        case ERewardType::SKIN_FRAGMENT:
            return AreAll<SkinDefinition>(named);
        case ERewardType::EMOTE:
            return AreAll<EmoteDefinition>(named);
        case ERewardType::MAP_REWARD:
            return AreAll<RewardDefinition>(named);
        default:
            // The other types have nothing to name, so a filled list is a mistake in the data.
            return named.empty();
    }
}

// The higher categories draw their counts first, and the lowest gets the rest. Checks that the tooltip's limits include
// all possible results.
bool TellsTheTruth(const SpellpointRewardDetailsDefinition& details, const RewardPair& points) {
    if (details.pool != ESpellPointPool::MAIN) return true;
    // The lowest category gets least when the others draw their maximum, and most when they draw
    // their minimum. For 10 points and three higher categories with counts of 0-2, 0-1 and 0-0,
    // the rest is 7 to 10, so minInfo[0] may be at most 7 and maxInfo[0] must be at least 10.
    int leastRest = static_cast<int>(points.minValue), mostRest = static_cast<int>(points.maxValue);
    // Starts at 1 because index 0 is the lowest category, whose limits follow from the rest.
    for (std::size_t i = 1; i < details.minCount.size(); ++i) {
        if (details.minInfo[i] > details.minCount[i] || details.maxInfo[i] < details.maxCount[i]) return false;
        leastRest -= details.maxCount[i];
        mostRest -= details.minCount[i];
    }
    return details.minInfo[0] <= leastRest && mostRest <= details.maxInfo[0];
}

bool HasHeroSlots(const QuestDetailsDefinition& quest) {
    // ssize is signed like maxSlots, which avoids a comparison between signed and unsigned
    // numbers.
    const auto isLongEnough = [&](const auto* list) { return std::ssize(list->heroSlots) >= quest.maxSlots; };
    // The test for an empty list is needed because all_of accepts one. With maxSlots 3, a single
    // list of 2 hero slots is enough to fail.
    return 1 <= quest.minSlots && quest.minSlots <= quest.maxSlots && !quest.availableHeroSlots.empty() &&
           std::ranges::all_of(quest.availableHeroSlots, isLongEnough);
}

// A reward with an empty rewardList passes, since it gives nothing of another type.
bool GivesOnly(const RewardDefinition& reward, const std::set<ERewardType>& types) {
    return std::ranges::all_of(reward.rewardList, [&](const auto& pair) { return types.contains(pair.rewardType); });
}

// The rewards for reaching a stage, including those on its map slots.
std::vector<const RewardDefinition*> UnlockRewards(const StageDefinition& stage) {
    // Works on a copy, because the rewards of the slots are appended to it.
    auto rewards = stage.stageRewards;
    for (const MapSlotDefinition* slot : stage.mapSlots) {
        if (slot->unlockReward) rewards.push_back(slot->unlockReward);
    }
    return rewards;
}

// The least amount of a currency, or of the points of one spell, that the reward always contains.
int SureAmount(const RewardDefinition& reward, ERewardType type, const app::ADefinition* named = nullptr) {
    int amount = 0;
    for (const RewardPair& pair : reward.rewardList) {
        // If a name is asked for, the pair must name that definition alone. With two candidates
        // the draw could pick the other one, so neither is certain.
        const bool isNamed = !named || (pair.definedRewards.size() == 1 && pair.definedRewards[0].definition == named);
        // Counts the minimum of pairs that are certain to be paid. A pair of 50 to 80 with chance
        // 1 and a pair of 30 with chance 0.5 add up to 50.
        if (pair.rewardType == type && pair.chance >= 1 && isNamed) amount += static_cast<int>(pair.minValue);
    }
    return amount;
}

// Checks that a package contains what the shop shows. Contexts that are not listed here read the reward itself.
bool ShowsWhatItPays(const ShopPackageDefinition& package) {
    // The sure amount must be equal, not just sufficient: a package that shows 100 and pays at
    // least 120 fails. The caller must have tested that the package has a reward.
    const auto pays = [&](ERewardType type, int amount, const app::ADefinition* named = nullptr) {
        return SureAmount(*package.reward, type, named) == amount;
    };
    const auto* const context = package.context;
    if (const auto* shown = dynamic_cast<const meta::CurrencyShopPackageContext*>(context))
        return pays(shown->currency->rewardType, shown->amount);
    if (const auto* shown = dynamic_cast<const meta::KeyShopPackageContext*>(context))
        return pays(ERewardType::HERO_KEYS, shown->amount, shown->hero);
    if (const auto* shown = dynamic_cast<const meta::SkinFragmentShopPackageContext*>(context))
        return pays(ERewardType::SKIN_FRAGMENT, shown->amount, shown->skin);
    if (const auto* shown = dynamic_cast<const meta::SpellpointShopPackageContext*>(context))
        return pays(ERewardType::SPELL_POINTS, shown->spellPoints, shown->spell);
    // Accepts any sure amount above 0 of points that name the hero, instead of comparing it with a
    // shown number.
    if (const auto* shown = dynamic_cast<const meta::SpellbookShopPackageContext*>(context))
        return SureAmount(*package.reward, ERewardType::SPELL_POINTS, shown->hero) > 0;
    // The amount of an event pass is its duration in seconds.
    if (const auto* shown = dynamic_cast<const meta::EventPassShopPackageContext*>(context))
        return pays(ERewardType::EVENT_PASS, shown->durationInSeconds);
    if (const auto* shown = dynamic_cast<const meta::EmoteShopPackageContext*>(context))
        return pays(ERewardType::EMOTE, 1, shown->emote);
    const auto* const pack = dynamic_cast<const meta::EmotePackShopPackageContext*>(context);
    // A context of any other kind gives a null pack and passes. In a pack, each emote must be paid
    // exactly once, by a pair that names it alone.
    return !pack || std::ranges::all_of(
                        pack->emotes, [&](const EmoteDefinition* emote) { return pays(ERewardType::EMOTE, 1, emote); });
}

// One spell of the default deck must be affordable from this reward alone: both its points and its
// soft currency have to cover the upgrade from level 1. Points spread over several spells are not
// added up. A category without a cost for that level does not count.
bool PaysUpgrade(const RewardDefinition& reward, const CharacterDefinition& hero) {
    return std::ranges::any_of(hero.spellTree->spells, [&](const match::SpellTreeSpell& slot) {
        const auto* const cost = backend::rules::UpgradeCost(*slot.spell->category, 1);
        return slot.defaultSlotIndex >= 0 && cost &&
               SureAmount(reward, ERewardType::SPELL_POINTS, slot.spell) >= cost->spellPoints &&
               SureAmount(reward, ERewardType::SOFT_CURRENCY) >= cost->softCurrency;
    });
}

// A negative defaultSlotIndex marks a spell outside the default deck. Points that the server
// assigns, or that come by chance, do not count as a new spell.
bool GivesNewSpell(const RewardDefinition& reward, const CharacterDefinition& hero) {
    return std::ranges::any_of(hero.spellTree->spells, [&](const match::SpellTreeSpell& slot) {
        return slot.defaultSlotIndex < 0 && SureAmount(reward, ERewardType::SPELL_POINTS, slot.spell) > 0;
    });
}

// Holds the database and the list of faults by reference, so both must outlive it.
class Check {
public:
    Check(const GameDatabase& database, std::vector<std::string>& faults) : database(database), faults(faults) {}

    void Run() {
        const std::string& version = engine::The<engine::Application>().Version();
        Expect(database.gameData && database.gameData->gameVersion == version, database,
               Format("gameData needs the program's version, {0}, as its GameVersion", version));
        // Contains also covers a missing startHero, as null is not expected among the characters.
        Expect(database.userSetup && Contains(database.characterDatabase.characters, database.userSetup->startHero),
               database, "userSetup needs one of the characters as its startHero");
        for (const RewardDefinition* reward : database.rewardDefinitions) CheckReward(*reward);
        CheckAreas();
        CheckSeasons();
        CheckBanners();
        const UserDefinition* const setup = database.userSetup;
        Expect(database.firstArea && setup && setup->startArea == database.firstArea, database,
               "userSetup needs the firstArea as its startArea");
        // The expectations above only record faults, so the pointers can still be null here.
        if (database.firstArea && setup && setup->startHero) CheckTutorial(*database.firstArea, *setup->startHero);
        for (const CharacterDefinition* hero : database.characterDatabase.characters) CheckLooks(*hero);
        CheckEmotes();
        CheckOwners();
        for (const PlayerStatDefinition* stat : database.achievementDatabase.playerStats) CheckStatistic(*stat);
        // Goes through the enum instead of the list, to find types that have no statistic. The
        // opposite case, two statistics for one type, is found by CheckStatistic.
        for (const auto& [number, name] : engine::EnumMembers<EPlayerStatTypes>()) {
            Expect(database.achievementDatabase.GetDefinition(static_cast<EPlayerStatTypes>(number)), database,
                   Format("needs a statistic for {0}", name));
        }
    }

private:
    // Callers build the text before the call, even if the condition is met, so everything used in
    // it must be valid in both cases. Returning void lets a caller leave its own method with
    // "return Expect(...)".
    void Expect(bool isMet, const engine::Asset& asset, std::string_view what) {
        if (!isMet) faults.push_back(Format("{0}: {1}", asset.Path(), what));
    }
    // Stored and sent data refer to the definition by its id.
    void ExpectOwnId(std::set<int>& ids, const app::ADefinition& definition, std::string_view what) {
        // insert reports false for an id that is already in the set. Each kind of definition has
        // its own set, so a reward and an area may share a number. The id 0 is allowed.
        const bool isNew = ids.insert(definition.Id()).second;
        Expect(isNew && definition.Id() >= 0, definition,
               Format("{0} needs an id of its own, not {1}", what, definition.Id()));
    }

    // `CheckTexts` finds text keys by this prefix, and checks that each language has them.
    void ExpectTextKey(std::string_view key, const engine::Asset& asset, std::string_view field) {
        Expect(key.starts_with("label_"), asset, Format("{0} is a text key that begins with label_", field));
    }

    // Checks first what holds for each reward, then what its conditionType demands. Faults name
    // the reward's id as well as the path, because one asset can hold several rewards.
    void CheckReward(const RewardDefinition& reward) {
        ExpectOwnId(rewardIds, reward, "a reward");
        const auto expect = [&](bool isMet, std::string_view what) {
            Expect(isMet, reward, Format("reward {0}: {1}", reward.Id(), what));
        };
        expect(reward.description || !reward.descriptions.empty(), "needs a description");
        // A copy, so that the single description and the list can go through the same loop.
        auto descriptions = reward.descriptions;
        if (reward.description) descriptions.push_back(reward.description);
        for (const auto* description : descriptions) {
            ExpectTextKey(description->title, reward, Format("the title of reward {0}", reward.Id()));
            // Only quests use the mapDescription here, so other rewards may leave it out.
            if (!reward.questDetails) continue;
            ExpectTextKey(description->mapDescription, reward, Format("the mapDescription of quest {0}", reward.Id()));
        }
        expect(reward.weight > 0, "needs a weight");
        for (const RewardPair& pair : reward.rewardList) {
            expect(0 <= pair.minValue && pair.minValue <= pair.maxValue, "needs 0 <= minValue <= maxValue");
            // A pair with chance 0 could never be paid, so it counts as a mistake.
            expect(0 < pair.chance && pair.chance <= 1, "a chance is above 0 and at most 1");
            expect(NamesWhatItGives(pair), "its definedRewards do not fit their rewardType, or have no weight");
            // Spell points that name nothing are drawn from a pool, and the details describe that
            // draw. Named points and other types need no details.
            if (pair.rewardType != ERewardType::SPELL_POINTS || !pair.definedRewards.empty()) continue;
            expect(reward.spellpointRewardDetails, "needs spellpointRewardDetails or a named spell");
            if (!reward.spellpointRewardDetails) continue;
            expect(TellsTheTruth(*reward.spellpointRewardDetails, pair), "minInfo and maxInfo are not what it can pay");
        }
        if (reward.spellpointRewardDetails) {
            expect(database.spellDatabase.spellCategories.size() >= 4, "spell points need 4 spell categories");
        }
        switch (reward.conditionType) {
            case EConditionType::QUEST:
                expect(reward.questDetails && reward.durationInSeconds > 0,
                       "a quest needs questDetails and a duration");
                // The lines below read questDetails, and the expectation above does not stop the
                // method.
                if (!reward.questDetails) return;
                expect(HasHeroSlots(*reward.questDetails),
                       "needs 1 <= minSlots <= maxSlots <= each list of hero slots");
                expect(reward.starCount >= 1 && reward.starCount <= 3, "a quest has 1 to 3 stars");
                // A quest may go without a price if its whole duration is within freeSkipSeconds,
                // the limit itself included.
                expect(reward.durationInSeconds <= freeSkipSeconds || reward.questDetails->totalSkipPrice > 0,
                       "needs a totalSkipPrice");
                return expect(HasFile(reward.questDetails->questIconAssetPath), "its questIconAssetPath is no file");
            case EConditionType::MATCH_REWARD:
                return expect(GivesOnly(reward, {ERewardType::SOFT_CURRENCY, ERewardType::HARD_CURRENCY}),
                              "a match pays only soft and hard currency");
            case EConditionType::MATCH_REWARD_AREA_BOSS:
                return expect(GivesOnly(reward, {ERewardType::HARD_CURRENCY}), "a boss pays only hard currency");
            case EConditionType::OPPONENT_REWARD:
                return expect(reward.opponentRewardDetails, "needs opponentRewardDetails");
            case EConditionType::FRIENDBONUS_REWARD:
                return expect(reward.friendBonusDetails, "needs friendBonusDetails");
            case EConditionType::SEASON_END_REWARD:
                return expect(reward.seasonEndRewardDetails, "needs seasonEndRewardDetails");
            default:
                return;
        }
    }

    // Follows the chain from firstArea by nextArea, so an area outside the chain is not checked.
    void CheckAreas() {
        const AreaDefinition* last = nullptr;
        // Runs through the whole chain and is not reset for a new area, because the stages of all
        // areas form one line of points.
        int mapPoints = 0;
        // In the step, last must take the area before the area moves on.
        for (const AreaDefinition* area = database.firstArea; area; last = area, area = area->nextArea) {
            Expect(area->areaIndex == (last ? last->areaIndex + 1 : 0), *area,
                   "areaIndex is 0, 1, 2 ... along the chain");
            Expect(area->isEndgame == !area->nextArea, *area, "the last area is the endgame, and no other");
            CheckArea(*area);
            CheckAreaRewards(*area);
            for (const StageDefinition* stage : area->stages) {
                // With stages of 1, 4 and 5 points, they begin at 0, 1 and 5, and the next one
                // begins at 10.
                Expect(stage->mapPoints == mapPoints, *area,
                       Format("stage {0} begins at {1} mapPoints", stage->Id(), mapPoints));
                // Goes on from the stage's own value instead of the expected one, so a shift
                // shared by all later stages is reported once.
                mapPoints = stage->mapPoints + stage->points;
                CheckStage(*stage, *area);
            }
        }
        for (const ShopPackageDefinition* package : database.specialPackages) CheckPackage(*package);
    }

    void CheckSeasons() {
        const EndgameDatabase* const seasons = database.endgameDatabase;
        if (!seasons || seasons->endgameSeasons.size() != 12) {
            // Leaves the method, since the loop below needs the database of seasons.
            return Expect(false, database, "its endgameDatabase needs a season for each month");
        }
        for (const EndgameSeasonDefinition& season : seasons->endgameSeasons) {
            ExpectTextKey(season.seasonName, *seasons, "a seasonName");
            Expect(HasFile(season.emblem), *seasons, "the emblem of a season is no file");
        }
    }

    void CheckBanners() {
        const ClanIconDatabase* const banners = database.clanIconDatabase;
        if (!banners) return Expect(false, database, "needs a clanIconDatabase");
        const ClanIconStorage& common = banners->defaultIconStorage;
        // These minimums concern the default parts alone; the earned ones may be empty. The
        // sprites are checked in both storages.
        Expect(!common.gradients.empty() && !common.emblems.empty() && !common.icons.empty() && !common.gems.empty(),
               *banners, "its defaultIconStorage needs a gradient, an emblem, an icon and a gem");
        for (const ClanIconStorage* parts : {&common, &banners->earnedIconStorage}) {
            for (const auto* layers : {&parts->emblems, &parts->icons, &parts->gems}) {
                for (const IconLayerDefinition* layer : *layers)
                    Expect(layer->sprite.picture != nullptr, *banners, Format("part {0} needs a sprite", layer->Id()));
            }
        }
    }

    void CheckArea(const AreaDefinition& area) {
        ExpectOwnId(areaIds, area, "an area");
        ExpectTextKey(area.areaName, area, "areaName");
        for (const auto& feature : area.featureUnlocks) ExpectTextKey(feature.description, area, "a featureUnlock");
        Expect(!area.stages.empty(), area, "needs a stage");
        Expect(!area.playableCharacters.empty(), area, "needs playableCharacters");
        // The heroes to unlock must be a subset of the playable ones.
        for (const CharacterDefinition* hero : area.unlockableCharacters) {
            Expect(Contains(area.playableCharacters, hero), area, "unlocks a hero who is not playable there");
        }
        Expect(area.spellSharingDefinition, area, "needs a spellSharingDefinition");
        for (const ShopPackageDefinition* package : {area.idleRewardPackage, area.freeHeroKeysPackage}) {
            Expect(package && package->reward, area, "needs an idleRewardPackage and a freeHeroKeysPackage that pay");
            // A missing package is reported above. One without a reward still goes on, and
            // CheckPackage reports it under its own path.
            if (package) CheckPackage(*package);
        }
        for (const ShopPackageDefinition* package : area.shopPackages) {
            using enum EShopPaymentType;
            const ShopPackageCost& cost = package->cost;
            // Packages in this list are bought with currency in the game. Those for real money are
            // in iapPackages and need a productId instead.
            const bool hasPrice = cost.paymentType == SoftCurrency || cost.paymentType == HardCurrency;
            Expect(hasPrice && cost.amount > 0, area,
                   Format("package {0} needs a price in gold or gems", package->Id()));
            CheckPackage(*package);
        }
        for (const InAppPurchaseDefinition* package : area.iapPackages) {
            Expect(package->cost.paymentType == EShopPaymentType::IAP && !package->productId.empty(), area,
                   Format("package {0} needs a productId and a cost of type IAP", package->Id()));
            CheckPackage(*package);
        }
        if (area.areaBoss) {
            // Together with the rule that just the last area is the endgame, this means that an
            // endgame area has no boss.
            Expect(area.nextArea && area.areaBossGameMode, area, "a boss needs a nextArea and an areaBossGameMode");
        }
        // The area may have no stages, which was reported above but would make stages[0] invalid.
        if (area.isEndgame && !area.stages.empty()) {
            Expect(std::ranges::any_of(area.stages[0]->mapSlots, &MapSlotDefinition::IsForSeasonChest), area,
                   "its first stage needs a slot that is kept free for the season's chest");
        }
    }

    // Skips packages that were already checked, because several areas may sell the same one.
    void CheckPackage(const ShopPackageDefinition& package) {
        // This set holds addresses and packageIds holds ids. The same package in two areas is
        // therefore skipped, while two different packages with one id are a fault.
        if (!packages.insert(&package).second) return;
        ExpectOwnId(packageIds, package, "a package");
        // The order matters: ShowsWhatItPays reads the reward, and is reached only if there is
        // one.
        Expect(package.context && package.reward && ShowsWhatItPays(package), package,
               Format("package {0} needs a context and a reward that agree", package.Id()));
        const auto* const pack = dynamic_cast<const meta::ComplexShopPackageContext*>(package.context);
        Expect(!pack || IsShopElement(pack->prefabPath), package,
               Format("the prefabPath of package {0} is no ComplexShopPackElement", package.Id()));
    }

    // Checks the rewards of an area as a group: that each needed condition has one, that tiers do
    // not collide, and that the quest queues can be served.
    void CheckAreaRewards(const AreaDefinition& area) {
        using enum EConditionType;
        std::vector needed{MATCH_REWARD, QUEST, WIN_COUNT_REWARD, FRIENDBONUS_REWARD, AD_REWARD_CHEST, AD_OFFER};
        if (area.areaBoss) needed.push_back(MATCH_REWARD_AREA_BOSS);
        if (area.isEndgame) needed.push_back(SEASON_END_REWARD);
        for (const EConditionType condition : needed) {
            Expect(!area.GetRewards(condition).empty(), area, Format("needs a reward for {0}", condition));
        }
        // Filled by the loop over the rewards. positions and groups are read after it, so those
        // checks must stay below.
        std::set<int> scores, groups;
        std::set<float> positions;
        for (const RewardDefinition* reward : area.rewards) {
            // Two tiers with the same minScore would leave open which one applies.
            if (const auto* tier = reward->friendBonusDetails) {
                Expect(scores.insert(tier->minScore).second, area, "each friend bonus needs a minScore of its own");
            }
            if (const auto* chest = reward->seasonEndRewardDetails) {
                Expect(positions.insert(chest->minPlayerPosition).second, area,
                       "each season chest needs a minPlayerPosition of its own");
                // The paths are stored without an extension, as for the shop's packs.
                Expect(HasFile(chest->introChestPrefab + ".json") && HasFile(chest->mapChestPrefab + ".json"), area,
                       "the prefab of a season chest is no file");
            }
            if (reward->questDetails) groups.insert(reward->questDetails->groudId);
        }
        Expect(!area.isEndgame || positions.contains(1), area, "the best player of a season needs a chest");
        for (const QuestQueueDefinition* queue : area.questQueues) {
            // The set removes repetitions: a queue of 3, 3, 5 is checked for 3 and 5, so a missing
            // group is reported once for each queue.
            for (const int group : std::set(queue->groupIdQueue.begin(), queue->groupIdQueue.end())) {
                Expect(groups.contains(group), area, Format("has no quest of the group {0} for its queue", group));
            }
        }
    }

    // A stage has no path of its own in the faults; they name the area and add the stage's id.
    void CheckStage(const StageDefinition& stage, const AreaDefinition& area) {
        ExpectOwnId(stageIds, stage, "a stage");
        ExpectTextKey(stage.stageName, area, Format("the stageName of {0}", stage.Id()));
        Expect(stage.points > 0, area, Format("stage {0} needs points", stage.Id()));
        for (const MapSlotDefinition* slot : stage.mapSlots) {
            ExpectOwnId(mapSlotIds, *slot, "a map slot");
            const RewardDefinition* const reward = slot->unlockReward;
            // A slot may also unlock nothing. Any other conditionType without questDetails is
            // refused.
            Expect(!reward || reward->conditionType == EConditionType::NONE || reward->questDetails, area,
                   Format("slot {0} unlocks a quest, or a chest without a conditionType", slot->Id()));
        }
    }

    // The menu's tutorial waits for certain states of the user. Checks that the first area leads to them in the right
    // order.
    void CheckTutorial(const AreaDefinition& area, const CharacterDefinition& hero) {
        const auto expect = [&](bool isMet, std::string_view what) {
            Expect(isMet, area, Format("for the tutorial, {0}", what));
        };
        const auto& stages = area.stages;
        // The code below reads stages by fixed indices and goes through the hero's spells, so it
        // cannot run without them.
        if (stages.size() < 5 || !hero.spellTree) return expect(false, "it needs five stages and a hero with spells");
        expect(stages[0]->points == 1 && UnlockRewards(*stages[0]).empty(), "stage 1 needs one point and pays nothing");
        // Indices 1 and 2 are stages 2 and 3, hence the 1 added in the text.
        for (const int index : {1, 2}) {
            // One and the same reward must be a quest, be short enough to skip for free, and pay
            // an upgrade. Two rewards that share these properties do not count.
            const auto isFirstQuest = [&](const RewardDefinition* reward) {
                return reward->questDetails && reward->durationInSeconds <= freeSkipSeconds &&
                       PaysUpgrade(*reward, hero);
            };
            expect(std::ranges::any_of(UnlockRewards(*stages[index]), isFirstQuest),
                   Format("stage {0} unlocks a quest that is free to skip and pays an upgrade", index + 1));
        }
        const auto teachesSpell = [&](const RewardDefinition* reward) { return GivesNewSpell(*reward, hero); };
        const auto needsSupport = [](const RewardDefinition* reward) {
            return reward->questDetails && reward->questDetails->minSlots >= 2;
        };
        const auto givesRunes = [](const RewardDefinition* reward) {
            return std::ranges::count(reward->rewardList, ERewardType::HERO_RUNES, &RewardPair::rewardType) > 0;
        };
        // Returns the index of the first stage with a wanted unlock reward, or the number of
        // stages if there is none. The comparisons below rely on that value for "not found".
        const auto firstStageWith = [&](const auto& isWanted) {
            return std::ranges::find_if(stages,
                                        [&](const StageDefinition* stage) {
                                            return std::ranges::any_of(UnlockRewards(*stage), isWanted);
                                        }) -
                   stages.begin();
        };
        const auto supportStage = firstStageWith(needsSupport);
        // Index 3 is stage 4. Being the first match, it also rules out that stages 1 to 3 give
        // such a spell.
        expect(firstStageWith(teachesSpell) == 3, "stage 4 unlocks the first spell outside the default deck");
        // The upper bound is needed because "not found" would otherwise pass as a late stage.
        expect(supportStage > 3 && supportStage < std::ssize(stages), "a stage after 4 unlocks a quest for two heroes");
        // An area without runes on its stages passes, as "not found" is greater than the
        // supportStage. Runes among the area's general rewards fail, because those are not tied to
        // a stage.
        expect(firstStageWith(givesRunes) > supportStage && std::ranges::none_of(area.rewards, givesRunes),
               "runes come after the quest for two heroes");
        // first(4) needs at least four stages, which the test at the top ensures.
        for (const StageDefinition* stage : std::span(stages).first(4)) {
            for (const MapSlotDefinition* slot : stage->mapSlots) {
                expect(!slot->acceptMatchQuests && !slot->acceptAdChests,
                       Format("slot {0} accepts no other quests and no ad chests", slot->Id()));
            }
        }
        expect(area.GetRewards(EConditionType::OPPONENT_REWARD).empty(), "it has no opponent reward");
    }

    void CheckLooks(const CharacterDefinition& hero) {
        // The default and boss skins are not part of hero.skins, so their ids are collected here.
        // Either may be missing. As skinIds is shared by all heroes, a skin that two of them use
        // is reported.
        for (const SkinDefinition* skin : {hero.defaultSkin, hero.bossSkin}) {
            if (skin) ExpectOwnId(skinIds, *skin, "a skin");
        }
        Expect(hero.details.characterSex == "male" || hero.details.characterSex == "female", hero,
               "a characterSex is male or female");  // there is a text for each
        // The default skin needs a rarity but, unlike the skins below, no requiredFragments.
        if (hero.defaultSkin) Expect(hero.defaultSkin->rarity, hero, "has a defaultSkin without a rarity");
        for (const SkinDefinition* skin : hero.skins) {
            ExpectOwnId(skinIds, *skin, "a skin");
            Expect(skin->rarity && skin->requiredFragments > 0, *skin, "a skin needs a rarity and requiredFragments");
        }
        for (const EmoteDefinition* emote : hero.emotes) {  // opponents receive only the emote's id
            Expect(Contains(database.emoteDatabase.emotes, emote), hero, "has an emote that is not in the database");
        }
        Expect(hero.defaultEmoteDeck.size() <= 5, hero, "a defaultEmoteDeck has 5 emotes at most");
        for (const EmoteDefinition* emote : hero.defaultEmoteDeck) {
            // The count must be exactly 1, so an emote that the hero lists twice fails here as
            // well.
            Expect(std::ranges::count(hero.emotes, emote) == 1, hero,
                   "has emotes in its defaultEmoteDeck that are not its own");
        }
    }

    void CheckEmotes() {
        const auto& emotes = database.emoteDatabase.emotes;
        std::set<int> ids;
        for (const EmoteDefinition* emote : emotes) ExpectOwnId(ids, *emote, "an emote");
        Expect(std::ranges::any_of(emotes, &EmoteDefinition::usedByBots), database, "bots need an emote");
    }

    // Finds skins and emotes that could be sold, but that players would never see.
    void CheckOwners() {
        auto& assets = engine::The<engine::Assets>();
        // Goes through the files instead of the database, because a look that no hero refers to
        // cannot be reached from there.
        for (const std::string& file : assets.List()) {
            const std::string text = assets.ReadFile(file);
            // A cheap search in the text, so that files without such a definition need not be
            // loaded.
            if (text.find("\"SkinDefinition\"") == text.npos && text.find("\"EmoteDefinition\"") == text.npos) continue;
            const engine::Asset& look = assets.LoadAny(file.substr(0, file.rfind('.')));
            // A hero's own file can hold skins, too.
            if (!dynamic_cast<const SkinDefinition*>(&look) && !dynamic_cast<const EmoteDefinition*>(&look)) continue;
            // Compares addresses, so it relies on LoadAny returning the same object that the
            // heroes point to.
            const auto hasIt = [&](const CharacterDefinition* hero) {
                return &look == hero->defaultSkin || &look == hero->bossSkin ||
                       std::ranges::count(hero->skins, &look) > 0 || std::ranges::count(hero->emotes, &look) > 0;
            };
            Expect(std::ranges::any_of(database.characterDatabase.characters, hasIt), look,
                   "needs a hero who has it among his skins or emotes");
        }
    }

    void CheckStatistic(const PlayerStatDefinition& stat) {
        // GetDefinition yields one statistic for a type. A second one with this type differs from
        // it and is reported.
        Expect(database.achievementDatabase.GetDefinition(stat.type) == &stat, stat, "is counted twice");

        ExpectTextKey(stat.statName, stat, Format("the statName of {0}", stat.type));
        int reached = stat.initValue;
        for (const PlayerStatMilestoneDefinition& milestone : stat.playerMileStones) {
            // The first milestone must lie above initValue, and each further one above its
            // predecessor. From 0, the counters 10 and 50 pass, while 10 and 10 fail.
            Expect(milestone.requiredCounter > reached, stat, "requiredCounter rises from milestone to milestone");
            reached = milestone.requiredCounter;
            Expect(milestone.reward && milestone.reward->conditionType == EConditionType::ACHIEVEMENT, stat,
                   "a milestone needs a reward for ACHIEVEMENT");
            Expect(!milestone.androidId.empty(), stat, "a milestone without an androidId is never announced");
            ExpectTextKey(milestone.mileStoneDescription, stat, "a mileStoneDescription");
        }
    }

    const GameDatabase& database;
    // Belongs to the caller and collects the faults of several databases.
    std::vector<std::string>& faults;
    std::set<int> rewardIds, areaIds, stageIds, mapSlotIds, packageIds, skinIds;
    std::set<const ShopPackageDefinition*> packages;
};

}

std::vector<std::string> CheckPlayerData() {
    std::vector<std::string> faults;
    auto& assets = engine::The<engine::Assets>();
    for (const std::string& file : assets.List()) {
        // Searches the text first, so that only files that mention the type are loaded.
        if (assets.ReadFile(file).find("\"GameDatabase\"") == std::string::npos) continue;
        const engine::Asset& asset = assets.LoadAny(file.substr(0, file.rfind('.')));
        // The name can also occur inside another kind of asset, so the loaded type decides. Each
        // database gets a new Check, which keeps the ids of different databases apart.
        if (const auto* database = dynamic_cast<const GameDatabase*>(&asset)) Check(*database, faults).Run();
    }
    return faults;
}

}
