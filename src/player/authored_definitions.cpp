/*
 * Ties the members of the hero, world, reward, shop and database types to the keys that stand for
 * them in data. Each function adds pairs of member pointer and key to the description it is given,
 * and none keeps state or looks at a value. Where a parent is named, Base comes first and the
 * type's own Field calls are chained after it. The compiler checks the member pointers but not the
 * strings, so a member can be renamed while its key stays, but a changed key no longer matches
 * data written with the old one.
 */
#include "engine/ui/sprites.h"
#include "match/bots/contracts/bot_definitions.h"
#include "match/modes/contracts/game_mode.h"
#include "match/players/contracts/mana_definition.h"
#include "match/spells/contracts/spell_category_definition.h"
#include "match/spells/contracts/spell_tree.h"
#include "match/spells/contracts/token_definition.h"
#include "meta/progression/contracts/reward_description_definition.h"
#include "player/contracts/game_database.h"
#include "player/contracts/hero_skins.h"
#include "player/contracts/progress_definitions.h"
#include "player/contracts/reward_definitions.h"
#include "pvp/contracts/match_categories.h"
#include "toolbox/routines/condition_definitions.h"
#include "tutorial/contracts/tutorial_level_definition.h"
#include "ui/contracts/audio_definitions.h"

// How heroes, the world and rewards are written in data.
namespace quintara::player {

// The chain starts at Field without a Base call, so the description consists of the ten keys below
// and nothing from a parent.
void CharacterDetailsDefinition::Describe(engine::Description<CharacterDetailsDefinition>& d) {
    using D = CharacterDetailsDefinition;
    d.Field<&D::characterName>("characterName")
        .Field<&D::bossName>("bossName")
        .Field<&D::characterSubtitle>("characterSubtitle")
        .Field<&D::characterSex>("characterSex")
        .Field<&D::heroCellBackground>("heroCellBackground")
        .Field<&D::emblemReference>("emblemReference")
        .Field<&D::spellbookInsignia>("spellbookInsignia")
        .Field<&D::shopCoverReference>("shopCoverReference")
        .Field<&D::marketingArtReference>("marketingArtReference")
        .Field<&D::boosterPackReference>("boosterPackReference");
}

// Neither key says which level the two values belong to. That has to come from the ADefinition
// part or from the place that refers to this definition.
void CharacterLevelDefinition::Describe(engine::Description<CharacterLevelDefinition>& d) {
    d.Base<ADefinition>()
        .Field<&CharacterLevelDefinition::requiredLevelXpAmount>("requiredLevelXpAmount")
        .Field<&CharacterLevelDefinition::minEloPerLevel>("minEloPerLevel");
}

// defaultSkin and bossSkin have keys of their own beside the skins list, as defaultEmoteDeck has
// beside emotes. Nothing here ties the single entries to the lists, so the data must keep them in
// agreement. isDevCharacter and isNpc are likewise independent, and one can be set without the
// other.
void CharacterDefinition::Describe(engine::Description<CharacterDefinition>& d) {
    using D = CharacterDefinition;
    d.Base<ADefinition>()
        .Field<&D::isDevCharacter>("isDevCharacter")
        .Field<&D::sortingOrder>("sortingOrder")
        .Field<&D::details>("details")
        .Field<&D::spellTree>("spellTree")
        .Field<&D::healthPoints>("healthPoints")
        .Field<&D::runesToUnlock>("runesToUnlock")
        .Field<&D::unlockPriority>("unlockPriority")
        .Field<&D::startElo>("startElo")
        .Field<&D::startEloBooster>("startEloBooster")
        .Field<&D::levelDefinition>("levelDefinition")
        .Field<&D::isNpc>("isNpc")
        .Field<&D::startKeys>("startKeys")
        .Field<&D::hitAudio>("hitAudio")
        .Field<&D::defaultSkin>("defaultSkin")
        .Field<&D::skins>("skins")
        .Field<&D::emotes>("emotes")
        .Field<&D::defaultEmoteDeck>("defaultEmoteDeck")
        .Field<&D::bossSkin>("bossSkin");
}

void SpellTreeContentDefinition::Describe(engine::Description<SpellTreeContentDefinition>& d) {
    d.Base<ADefinition>()
        .Field<&SpellTreeContentDefinition::spellsPerLevel>("spellsPerLevel")
        .Field<&SpellTreeContentDefinition::startDeck>("startDeck")
        .Field<&SpellTreeContentDefinition::unlockableSlots>("unlockableSlots");
}

// The key weight is also used for skins, rewards and defined rewards. These do not clash, because
// each type has its own Description and a key has meaning only within it.
void RarityDefinition::Describe(engine::Description<RarityDefinition>& d) {
    d.Base<ADefinition>()
        .Field<&RarityDefinition::rarityName>("rarityName")
        .Field<&RarityDefinition::color>("color")
        .Field<&RarityDefinition::fontMaterial>("fontMaterial")
        .Field<&RarityDefinition::weight>("weight")
        .Field<&RarityDefinition::raritySocket>("raritySocket")
        .Field<&RarityDefinition::rarityGem>("rarityGem");
}

// The parent named here is Asset and not ADefinition, so this description takes in nothing from
// ADefinition.
void SkinCreatorDefinition::Describe(engine::Description<SkinCreatorDefinition>& d) {
    d.Base<Asset>()
        .Field<&SkinCreatorDefinition::creationCategory>("creationCategory")
        .Field<&SkinCreatorDefinition::creatorName>("creatorName");
}

// The price is given per fragment and no key holds a total, so code that needs one has to combine
// pricePerFragment with requiredFragments. isPurchaseable is a separate entry that does not depend
// on either of them.
void SkinDefinition::Describe(engine::Description<SkinDefinition>& d) {
    using D = SkinDefinition;
    d.Base<ADefinition>()
        .Field<&D::skinName>("skinName")
        .Field<&D::skinDescription>("skinDescription")
        .Field<&D::creator>("creator")
        .Field<&D::rarity>("rarity")
        .Field<&D::isPurchaseable>("isPurchaseable")
        .Field<&D::requiredFragments>("requiredFragments")
        .Field<&D::pricePerFragment>("pricePerFragment")
        .Field<&D::minStagePoints>("minStagePoints")
        .Field<&D::isUsedByBots>("isUsedByBots")
        .Field<&D::weight>("weight")
        .Field<&D::unlockConditions>("unlockConditions")
        .Field<&D::uiPrefab>("uiPrefab")
        .Field<&D::prefab2D>("prefab2D");
}

// Similar settings have different keys elsewhere: usedByBots here is isUsedByBots for a skin, and
// sortOrder here is sortingOrder for a character. Entries copied between these types need their
// keys changed. hiddenInCollection and excludeFromRewardPool are set separately, so hiding an
// emote does not by itself take it out of the reward pool.
void EmoteDefinition::Describe(engine::Description<EmoteDefinition>& d) {
    using D = EmoteDefinition;
    d.Base<ADefinition>()
        .Field<&D::prefab>("prefab")
        .Field<&D::context>("context")
        .Field<&D::usedByBots>("usedByBots")
        .Field<&D::hiddenInCollection>("hiddenInCollection")
        .Field<&D::category>("category")
        .Field<&D::sortOrder>("sortOrder")
        .Field<&D::excludeFromRewardPool>("excludeFromRewardPool");
}

// With no unlockReward and both flags false, IsForSeasonChest evaluates to true && true && true,
// and the slot is reserved. If acceptAdChests alone is true, the last term becomes false and the
// slot is an ordinary one.
void MapSlotDefinition::Describe(engine::Description<MapSlotDefinition>& d) {
    d.Base<ADefinition>()
        .Field<&MapSlotDefinition::unlockReward>("unlockReward")
        .Field<&MapSlotDefinition::acceptMatchQuests>("acceptMatchQuests")
        .Field<&MapSlotDefinition::acceptAdChests>("acceptAdChests");
}

// The list has one mana type for each slot, so its length is the number of slots and its order
// matters. The same mana type may appear more than once.
void HeroSlotListDefinition::Describe(engine::Description<HeroSlotListDefinition>& d) {
    d.Base<Asset>().Field<&HeroSlotListDefinition::heroSlots>("heroSlots");
}

// points and mapPoints measure different things and neither is derived from the other here. With
// mapPoints 300 and points 100, the stage begins at position 300 on the map and takes 100 points
// to complete.
void StageDefinition::Describe(engine::Description<StageDefinition>& d) {
    d.Base<ADefinition>()
        .Field<&StageDefinition::stageName>("stageName")
        .Field<&StageDefinition::points>("points")
        .Field<&StageDefinition::mapPoints>("mapPoints")
        .Field<&StageDefinition::stageRewards>("stageRewards")
        .Field<&StageDefinition::mapSlots>("mapSlots")
        .Field<&StageDefinition::seasonEndRankCap>("seasonEndRankCap")
        .Field<&StageDefinition::seasonEndVpBonus>("seasonEndVpBonus");
}

// The description entry holds a text key, so the words that the player reads are not part of this
// data.
void FeatureUnlockDesc::Describe(engine::Description<FeatureUnlockDesc>& d) {
    d.Field<&FeatureUnlockDesc::icon>("icon").Field<&FeatureUnlockDesc::description>("description");
}

// nextArea links the areas into a chain, which ends at an area that leaves it null. The package
// entries are of two kinds: iapPackages and areaPackages list in-app purchases, while
// shopPackages, idleRewardPackage and freeHeroKeysPackage refer to the more general
// ShopPackageDefinition. areaBoss and areaBossGameMode are separate keys, and it is a null
// areaBoss that means there is no boss fight, whatever the game mode says.
void AreaDefinition::Describe(engine::Description<AreaDefinition>& d) {
    using D = AreaDefinition;
    d.Base<ADefinition>()
        .Field<&D::areaIndex>("areaIndex")
        .Field<&D::areaName>("areaName")
        .Field<&D::nextArea>("nextArea")
        .Field<&D::rewards>("rewards")
        .Field<&D::shopPackages>("shopPackages")
        .Field<&D::iapPackages>("iapPackages")
        .Field<&D::areaPackages>("areaPackages")
        .Field<&D::idleRewardPackage>("idleRewardPackage")
        .Field<&D::freeHeroKeysPackage>("freeHeroKeysPackage")
        .Field<&D::stages>("stages")
        .Field<&D::featureUnlocks>("featureUnlocks")
        .Field<&D::arenas>("arenas")
        .Field<&D::bannerAsset>("bannerAsset")
        .Field<&D::notchCoverAsset>("notchCoverAsset")
        .Field<&D::playableCharacters>("playableCharacters")
        .Field<&D::unlockableCharacters>("unlockableCharacters")
        .Field<&D::matchmaking>("matchmaking")
        .Field<&D::areaBoss>("areaBoss")
        .Field<&D::areaBossGameMode>("areaBossGameMode")
        .Field<&D::questQueues>("questQueues")
        .Field<&D::spellUnlockLevel>("spellUnlockLevel")
        .Field<&D::isEndgame>("isEndgame")
        .Field<&D::offlineMatchTickets>("offlineMatchTickets");
}

// This weight belongs to the entry and not to the definition it refers to, so one definition can
// carry different weights in different entries.
void DefinedReward::Describe(engine::Description<DefinedReward>& d) {
    d.Field<&DefinedReward::definition>("definition").Field<&DefinedReward::weight>("weight");
}

// minValue and maxValue are described independently and are not compared here, so keeping the
// minimum at or below the maximum is up to the data.
void RewardPair::Describe(engine::Description<RewardPair>& d) {
    d.Field<&RewardPair::rewardType>("rewardType")
        .Field<&RewardPair::minValue>("minValue")
        .Field<&RewardPair::maxValue>("maxValue")
        .Field<&RewardPair::chance>("chance")
        .Field<&RewardPair::definedRewards>("definedRewards");
}

// Two ranges are spread over four keys, minCount with maxCount and minInfo with maxInfo. Changing
// one end leaves the other as it was, so both ends of a range should be looked at together.
void SpellpointRewardDetailsDefinition::Describe(engine::Description<SpellpointRewardDetailsDefinition>& d) {
    using D = SpellpointRewardDetailsDefinition;
    d.Base<ADefinition>()
        .Field<&D::conversionAllowed>("conversionAllowed")
        .Field<&D::minCount>("minCount")
        .Field<&D::maxCount>("maxCount")
        .Field<&D::bunchSize>("bunchSize")
        .Field<&D::minInfo>("minInfo")
        .Field<&D::maxInfo>("maxInfo")
        .Field<&D::unlockFactor>("unlockFactor")
        .Field<&D::minUnlocks>("minUnlocks")
        .Field<&D::manaFilter>("manaFilter")
        .Field<&D::ignoreInventoryWarning>("ignoreInventoryWarning")
        .Field<&D::pool>("pool");
}

// The bounds are written out as minimal and maximal here, unlike the min and max of the other
// reward details, and the keys in data have to follow that spelling.
void OpponentRewardDetailsDefinition::Describe(engine::Description<OpponentRewardDetailsDefinition>& d) {
    d.Base<Asset>()
        .Field<&OpponentRewardDetailsDefinition::minimalLevelDelta>("minimalLevelDelta")
        .Field<&OpponentRewardDetailsDefinition::maximalLevelDelta>("maximalLevelDelta")
        .Field<&OpponentRewardDetailsDefinition::resultVisuals>("resultVisuals");
}

void SeasonEndRewardDetailsDefinition::Describe(engine::Description<SeasonEndRewardDetailsDefinition>& d) {
    d.Base<ADefinition>()
        .Field<&SeasonEndRewardDetailsDefinition::minPlayerPosition>("minPlayerPosition")
        .Field<&SeasonEndRewardDetailsDefinition::introChestPrefab>("introChestPrefab")
        .Field<&SeasonEndRewardDetailsDefinition::mapChestPrefab>("mapChestPrefab");
}

void QuestQueueDefinition::Describe(engine::Description<QuestQueueDefinition>& d) {
    d.Base<ADefinition>().Field<&QuestQueueDefinition::groupIdQueue>("groupIdQueue");
}

// description and descriptions are two different members whose keys differ by one letter, so a
// slip in data fills the wrong one. The five details entries are independent of each other and of
// conditionType. This description does not enforce that the details fit the condition.
void RewardDefinition::Describe(engine::Description<RewardDefinition>& d) {
    using D = RewardDefinition;
    d.Base<ADefinition>()
        .Field<&D::starCount>("starCount")
        .Field<&D::durationInSeconds>("durationInSeconds")
        .Field<&D::conditionType>("conditionType")
        .Field<&D::rewardList>("rewardList")
        .Field<&D::description>("description")
        .Field<&D::descriptions>("descriptions")
        .Field<&D::spellpointRewardDetails>("spellpointRewardDetails")
        .Field<&D::questDetails>("questDetails")
        .Field<&D::friendBonusDetails>("friendBonusDetails")
        .Field<&D::opponentRewardDetails>("opponentRewardDetails")
        .Field<&D::seasonEndRewardDetails>("seasonEndRewardDetails")
        .Field<&D::weight>("weight");
}

// The member type goes by packageType in data. InAppPurchaseDefinition names this type as its
// parent, so a change to one of these keys concerns in-app purchases as well as plain packages.
void ShopPackageDefinition::Describe(engine::Description<ShopPackageDefinition>& d) {
    d.Base<ADefinition>()
        .Field<&ShopPackageDefinition::type>("packageType")
        .Field<&ShopPackageDefinition::description>("description")
        .Field<&ShopPackageDefinition::cost>("cost")
        .Field<&ShopPackageDefinition::reward>("reward");
}

void StoreProductIdPair::Describe(engine::Description<StoreProductIdPair>& d) {
    d.Field<&StoreProductIdPair::store>("store").Field<&StoreProductIdPair::productId>("productId");
}

// Base names ShopPackageDefinition, which already describes packageType, description, cost and
// reward, so they are not listed again. A purchase therefore has cost from its parent and price
// and trackingPrice of its own, three separate values of which none is filled from another here.
void InAppPurchaseDefinition::Describe(engine::Description<InAppPurchaseDefinition>& d) {
    using D = InAppPurchaseDefinition;
    d.Base<ShopPackageDefinition>()
        .Field<&D::productId>("productId")
        .Field<&D::price>("price")
        .Field<&D::productIdOverrides>("productIdOverrides")
        .Field<&D::productType>("productType")
        .Field<&D::iconOffset>("iconOffset")
        .Field<&D::trackingPrice>("trackingPrice")
        .Field<&D::trackingCurrency>("trackingCurrency")
        .Field<&D::showPreview>("showPreview");
}

void QuestDetailsDefinition::Describe(engine::Description<QuestDetailsDefinition>& d) {
    d.Base<ADefinition>()
        .Field<&QuestDetailsDefinition::totalSkipPrice>("totalSkipPrice")
        .Field<&QuestDetailsDefinition::availableHeroSlots>("availableHeroSlots")
        .Field<&QuestDetailsDefinition::minSlots>("minSlots")
        .Field<&QuestDetailsDefinition::maxSlots>("maxSlots")
        .Field<&QuestDetailsDefinition::groudId>("groudId")
        .Field<&QuestDetailsDefinition::questIconAssetPath>("questIconAssetPath");
}

// globalId and androidId are entered separately, and a value for one does not fill in the other.
void PlayerStatMilestoneDefinition::Describe(engine::Description<PlayerStatMilestoneDefinition>& d) {
    d.Field<&PlayerStatMilestoneDefinition::requiredCounter>("requiredCounter")
        .Field<&PlayerStatMilestoneDefinition::reward>("reward")
        .Field<&PlayerStatMilestoneDefinition::mileStoneDescription>("mileStoneDescription")
        .Field<&PlayerStatMilestoneDefinition::globalId>("globalId")
        .Field<&PlayerStatMilestoneDefinition::androidId>("androidId");
}

// The member type has the key statType, in line with statName and statInfo. As with packageType,
// the key and the member's name must not be confused when data is edited.
void PlayerStatDefinition::Describe(engine::Description<PlayerStatDefinition>& d) {
    d.Base<ADefinition>()
        .Field<&PlayerStatDefinition::statName>("statName")
        .Field<&PlayerStatDefinition::statInfo>("statInfo")
        .Field<&PlayerStatDefinition::type>("statType")
        .Field<&PlayerStatDefinition::initValue>("initValue")
        .Field<&PlayerStatDefinition::playerMileStones>("playerMileStones");
}

void FriendBonusDetailsDefinition::Describe(engine::Description<FriendBonusDetailsDefinition>& d) {
    d.Base<ADefinition>().Field<&FriendBonusDetailsDefinition::minScore>("minScore");
}

// highestCategoryLevel is a value of its own and is not worked out from spellCategories here, so
// adding a category does not change it.
void SpellDatabase::Describe(engine::Description<SpellDatabase>& d) {
    d.Field<&SpellDatabase::spells>("spells")
        .Field<&SpellDatabase::manaDefinitions>("manaDefinitions")
        .Field<&SpellDatabase::tokens>("tokens")
        .Field<&SpellDatabase::spellCategories>("spellCategories")
        .Field<&SpellDatabase::highestCategoryLevel>("highestCategoryLevel");
}

// The key begins with a capital letter although the member does not. Decks already written with
// Scrolls depend on that spelling.
void SerializedDeck::Describe(engine::Description<SerializedDeck>& d) { d.Field<&SerializedDeck::scrolls>("Scrolls"); }

void EmoteDatabase::Describe(engine::Description<EmoteDatabase>& d) {
    d.Field<&EmoteDatabase::maximalEmotesPerPlayer>("maximalEmotesPerPlayer").Field<&EmoteDatabase::emotes>("emotes");
}

// The list sits in an object of its own, which adds a level to the data: the characters are found
// under CharacterDatabase in GameDatabase, and then under characters. The achievement database is
// nested in the same way, under achievementDatabase and then playerStats.
void CharacterDatabase::Describe(engine::Description<CharacterDatabase>& d) {
    d.Field<&CharacterDatabase::characters>("characters");
}

void AchievementDatabase::Describe(engine::Description<AchievementDatabase>& d) {
    d.Field<&AchievementDatabase::playerStats>("playerStats");
}

// startArea is a separate entry from firstArea in GameDatabase, and nothing in these descriptions
// makes the two refer to the same area. Each starting amount has its own key, so a further
// currency needs a new member and a new entry.
void UserDefinition::Describe(engine::Description<UserDefinition>& d) {
    using D = UserDefinition;
    d.Base<ADefinition>()
        .Field<&D::startSoftCurrency>("startSoftCurrency")
        .Field<&D::startHardCurrency>("startHardCurrency")
        .Field<&D::startCredits>("startCredits")
        .Field<&D::startUnlockTokens>("startUnlockTokens")
        .Field<&D::startRenamingTokens>("startRenamingTokens")
        .Field<&D::startHero>("startHero")
        .Field<&D::startArea>("startArea")
        .Field<&D::startEmotes>("startEmotes")
        .Field<&D::tutorialLevels>("tutorialLevels");
}

// This is the root that brings the databases together. Six keys begin with a capital letter
// although their members do not: SpellDatabase, SpellTreeDatabase, EmoteDatabase, BotDatabase,
// CharacterDatabase and MatchCategoryDatabase. The other six match their members exactly, so the
// spelling of a key cannot be worked out from the member and has to be copied from here. From
// firstArea, the further areas are reached through nextArea.
void GameDatabase::Describe(engine::Description<GameDatabase>& d) {
    using D = GameDatabase;
    d.Base<Asset>()
        .Field<&D::gameData>("gameData")
        .Field<&D::spellDatabase>("SpellDatabase")
        .Field<&D::spellTreeDatabase>("SpellTreeDatabase")
        .Field<&D::emoteDatabase>("EmoteDatabase")
        .Field<&D::gameModeDatabase>("gameModeDatabase")
        .Field<&D::rewardDefinitions>("rewardDefinitions")
        .Field<&D::firstArea>("firstArea")
        .Field<&D::achievementDatabase>("achievementDatabase")
        .Field<&D::userSetup>("userSetup")
        .Field<&D::botDatabase>("BotDatabase")
        .Field<&D::characterDatabase>("CharacterDatabase")
        .Field<&D::matchCategoryDatabase>("MatchCategoryDatabase");
}

}
