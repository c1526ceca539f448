/*
 * Holds the texts that connect the code that builds records with the trackers that read them.
 * TrackingTypes names the records, and the TrackingService finds trackers by that text; the other
 * two groups hold keys of fields. Lookups compare exactly, so a change of case or a blank makes a
 * different key. The constants are views of literals, which live as long as the program, so
 * lambdas and tables can store them.
 */
#pragma once

#include <string_view>

// Names and keys that the analytics services expect in exactly this spelling.
namespace quintara::tracking {

namespace TrackingTypes {

// The Firebase service logs "tutorial_begin" from this record if its level index is 1, and
// "tutorial_complete" from the next one if the index is 4.
constexpr std::string_view TUTORIAL_LEVEL_START = "TutorialLevelStart";
constexpr std::string_view TUTORIAL_LEVEL_FINISH = "TutorialLevelFinish";
constexpr std::string_view TUTORIAL_PROGRESS = "TutorialProgress";
constexpr std::string_view TUTORIAL = "Tutorial";
constexpr std::string_view CHANGED_NAME = "changed_name";
constexpr std::string_view AREA_START = "AreaStart";
// Feeds two Firebase events, "level_up" from its Area and "area_one_completed" from its AreaId, so
// it needs both attributes.
constexpr std::string_view AREA_FINISH = "AreaFinish";
constexpr std::string_view STAGE_START = "StageStart";
constexpr std::string_view STAGE_FINISH = "StageFinish";
constexpr std::string_view MATCH_WON = "MatchWon";
constexpr std::string_view MATCH_LOST = "MatchLost";
// Also the name of the Firebase event, which takes over the battle result alone.
constexpr std::string_view BATTLE = "battle";
// Sent without fields; what the reward contains follows in currency_earned.
constexpr std::string_view COLLECTED_WIN_COUNT_REWARD = "CollectedWinCountReward";
constexpr std::string_view COLLECTED_IDLE_REWARD = "CollectedIdleReward";
constexpr std::string_view COLLECTED_HERO_KEYS = "CollectedHeroKeys";
constexpr std::string_view QUEST_STARTED = "QuestStarted";
constexpr std::string_view QUEST_REWARD_COLLECTED = "QuestRewardCollected";
constexpr std::string_view INSTANT_REWARD_COLLECTED = "InstantRewardCollected";
constexpr std::string_view PURCHASED_IN_APP = "PurchasedInApp";
// The Firebase service logs revenue from this record and has no tracker for the one above, so a
// purchase doesn't count before it is verified.
constexpr std::string_view PURCHASED_IN_APP_VERIFIED = "PurchasedInAppVerified";
constexpr std::string_view SPELL_UPGRADE = "SpellUpgrade";
constexpr std::string_view SPELLBOOKS = "spellbooks";
// This name and the next two are also the key of the record's metric, which holds the change of
// the balance. The Firebase tracker for the two currencies relies on name and key being the same.
constexpr std::string_view HERO_RUNES = "HeroRunes";
constexpr std::string_view SOFT_CURRENCY = "SoftCurrency";
constexpr std::string_view HARD_CURRENCY = "HardCurrency";
constexpr std::string_view PURCHASE_ITEM = "purchase_item";
// Its unlocked_spells metric is optional and leads to a Firebase event if it is above 0.
constexpr std::string_view CURRENCY_EARNED = "currency_earned";
constexpr std::string_view USER_PROGRESS = "user_progress";
constexpr std::string_view OPEN_SHOP = "open_shop";
// TrackingAttributes has a key with the same text. They don't clash, because record names and
// field keys are looked up separately.
constexpr std::string_view KEYS_EARNED = "keys_earned";
// The chest for daily wins uses this name with the actions "available", "not_available" and
// "opened".
constexpr std::string_view DAILY_SUMMONING = "daily_summoning";
// With the action "finished", the record needs the gems_spent metric, or its Firebase event is
// lost.
constexpr std::string_view QUESTS = "quests";
constexpr std::string_view ACHIEVEMENTS = "achievements";
// One name for the steps of a purchase for money. Firebase gets these records with their complete
// contents.
constexpr std::string_view SHOP_PURCHASE = "shop_purchase";
constexpr std::string_view KTPLAY = "ktplay";
constexpr std::string_view AD_VIEW = "ad_view";
constexpr std::string_view CLAN_INTERACTION = "clan_interaction";
// Sent with the action "display" when an offer starts and with "purchase" when it is bought.
constexpr std::string_view PROMOTION = "promotion";
constexpr std::string_view LOST_CONNECTION = "lost_connection";
// The names from here to LOADING_SCREEN_AWAKE are in the Firebase service's list of forwarded
// names, so fields added to these records reach Firebase without further code.
constexpr std::string_view ACCEPTED_USER_AGREEMENT = "accepted_user_agreement";
constexpr std::string_view DISPLAYED_USER_AGREEMENT = "displayed_user_agreement";
constexpr std::string_view REGISTER_REQUESTED = "register_requested";
constexpr std::string_view REGISTER_COMPLETED = "register_completed";
constexpr std::string_view FIRST_VERSION_CHECK_REQUESTED = "first_version_check_requested";
constexpr std::string_view FIRST_VERSION_CHECK_COMPLETED = "first_version_check_completed";
constexpr std::string_view GAME_SERVICE_LOGIN_COMPLETED = "game_service_login_completed";
constexpr std::string_view GAME_SERVICE_LOGIN_REQUESTED = "game_service_login_requested";
constexpr std::string_view LOADING_SCREEN_AWAKE = "loading_screen_awake";
constexpr std::string_view RESTORE_USER = "restore_user";
// The Firebase service logs an event with this text but writes it as a literal, so changing the
// constant doesn't change that event.
constexpr std::string_view AREA_ONE_COMPLETED = "area_one_completed";

}

namespace TrackingMetrics {

// The group doesn't decide how a value is stored: Metric also takes keys from TrackingAttributes,
// such as Quantity and GemsSpent. Attributes and metrics are separate maps, so a key may occur
// once in each.
constexpr std::string_view Level = "Level";
// The revenue tracker reads this metric with At, so a verified purchase can't go without it.
constexpr std::string_view Price = "Price";
constexpr std::string_view StagePoints = "StagePoints";
constexpr std::string_view SoftCurrency = "SoftCurrency";
constexpr std::string_view HardCurrency = "HardCurrency";
constexpr std::string_view HeroRunes = "HeroRunes";
// Holds the number of keys in the CollectedHeroKeys record.
constexpr std::string_view HeroKeys = "Keys";

}

namespace TrackingAttributes {

// The trackers for ad_view and quests read this with At, so those records must have it.
constexpr std::string_view Action = "action";
constexpr std::string_view Name = "name";
// Holds the win count of the daily chest and is left out while the chest is not available.
constexpr std::string_view Value = "value";
constexpr std::string_view SOURCE = "source";
// Holds the product id in shop_purchase, but the package's own id in purchase_item.
constexpr std::string_view ItemId = "item_id";
constexpr std::string_view SourceId = "source_id";
constexpr std::string_view ItemCategory = "item_category";
constexpr std::string_view SourceCategory = "source_category ";  // the trailing blank is expected
constexpr std::string_view NewItemLevel = "new_item_level";
constexpr std::string_view Quantity = "quantity";
constexpr std::string_view Location = "location";
constexpr std::string_view GoldSpent = "gold_spent";
// In purchase_item this metric appears for payments in gems, whereas a finished quest needs it in
// any case.
constexpr std::string_view GemsSpent = "gems_spent";
constexpr std::string_view RunesSpent = "runes_spent";
constexpr std::string_view UnlockTokensSpent = "tokens_spent";
constexpr std::string_view KeysSpent = "keys_spent";
constexpr std::string_view SpellPointsSpent = "spellpoints_spent";
constexpr std::string_view SkinUnlock = "skin_unlock";
constexpr std::string_view AdditionalQuest = "additional_quest";
constexpr std::string_view QuestLength = "quest_length";
constexpr std::string_view QuestTime = "quest_time";
constexpr std::string_view QuestLocationArea = "quest_location_area";
constexpr std::string_view PlayerCurrentArea = "player_current_area";
constexpr std::string_view MainHero = "main_hero";
constexpr std::string_view SupportHeroes = "support_heroes";
constexpr std::string_view QuestBonus = "quest_bonus";
constexpr std::string_view AchievementId = "achievement_id";
constexpr std::string_view TargetPlayerTag = "target_player_tag";
constexpr std::string_view Error = "error";
constexpr std::string_view OldName = "old_name";
constexpr std::string_view NewName = "new_name";
constexpr std::string_view OpponentHeroId = "OpponentHeroId";
constexpr std::string_view SpellId = "SpellId";
constexpr std::string_view RewardId = "RewardId";
constexpr std::string_view QuestId = "quest_id";
constexpr std::string_view SPELLBOOK_ID = "spellbook_id";
// Becomes the "character" parameter of the Firebase event "level_up".
constexpr std::string_view Area = "Area";
constexpr std::string_view AreaId = "AreaId";
constexpr std::string_view AreaIndex = "AreaIndex";
constexpr std::string_view Stage = "Stage";
constexpr std::string_view StageId = "StageId";
constexpr std::string_view StageAreaIndex = "StageAreaIndex";
constexpr std::string_view TutorialProgress = "Progress";
// Compared as text, so the index has to be written as plain "1" or "4" to match.
constexpr std::string_view TutorialLevelIndex = "LevelIndex";
constexpr std::string_view ProductId = "ProductId";
constexpr std::string_view PackageId = "PackageId";
constexpr std::string_view FormattedPrice = "FormattedPrice";
// In a verified purchase, this and TrackingCurrency are filled from the same field of the product.
constexpr std::string_view Currency = "Currency";
constexpr std::string_view TransactionId = "TransactionId";
constexpr std::string_view Store = "Store";
constexpr std::string_view Payload = "Payload";
// Keeps a purchase out of the logged revenue by being there, so even the value "false" would
// exclude it.
constexpr std::string_view TestPayment = "TestPayment";
// A metric in verified purchases but a text attribute in promotions, so a tracker has to look in
// the matching map.
constexpr std::string_view TrackingPrice = "TrackingPrice";
constexpr std::string_view TrackingCurrency = "TrackingCurrency";
constexpr std::string_view OpponentPlayerType = "OpponentPlayerType";
constexpr std::string_view PlayerArea = "player_area";
constexpr std::string_view PlayerStage = "player_stage";
constexpr std::string_view BattleId = "battle_id";
constexpr std::string_view BattleType = "battle_type";
// Serves as both the lookup key and the parameter name in the Firebase event for battles.
constexpr std::string_view BattleResult = "battle_result";
constexpr std::string_view BattleTime = "battle_time";
constexpr std::string_view HeroId = "hero_id";
constexpr std::string_view SkinId = "skin_id";
constexpr std::string_view HeroSkillRank = "hero_skill_rank";
constexpr std::string_view NewSkillRank = "new_skill_rank";
constexpr std::string_view HeroLevel = "hero_level";
constexpr std::string_view EnemeyId = "enemy_id";
constexpr std::string_view OriginalEnemyId = "original_enemy_id";
constexpr std::string_view EnemyHeroId = "enemy_hero_id";
constexpr std::string_view EnemyHeroSkinId = "enemy_hero_skinid";
constexpr std::string_view EnemyHeroLevel = "enemy_hero_level";
constexpr std::string_view EnemyHeroSkillRank = "enemy_hero_skill_rank";
constexpr std::string_view EnemyHpStart = "enemy_hp_start";
constexpr std::string_view SkillRankBonusApplied = "skill_rank_bonus_applied";
constexpr std::string_view DailySummoningCooldown = "daily_summoning_cooldown";
constexpr std::string_view HasKeys = "has_keys";
constexpr std::string_view HeroKeyBalanceStart = "hero_key_balance_start";
constexpr std::string_view ChestOpened = "chest_opened";
constexpr std::string_view NewArea = "new_area";
constexpr std::string_view NewStage = "new_stage";
constexpr std::string_view HeroSpelldeck = "hero_spelldeck";
constexpr std::string_view EnemySpelldeck = "enemy_spelldeck";
constexpr std::string_view HeroLevelDiff = "hero_level_diff";
constexpr std::string_view HeroRankDiff = "hero_rank_diff";
// A prefix instead of a complete key: opening the shop appends a number, as in "promo_1" and
// "promo_2". The same goes for the four shop keys below.
constexpr std::string_view Promo = "promo";
// Stored as an object attribute, because its value is a list of texts.
constexpr std::string_view FreeItems = "free_items";
constexpr std::string_view ShopSpellbook = "shop_spellbook";
constexpr std::string_view ShopRunes = "shop_runes";
constexpr std::string_view ShopGems = "shop_gems";
constexpr std::string_view ShopGold = "shop_gold";
constexpr std::string_view GoldEarned = "gold_earned";
constexpr std::string_view RunesEarned = "runes_earned";
constexpr std::string_view GemsEarned = "gems_earned";
constexpr std::string_view UnlockTokensEarned = "tokens_earned";
constexpr std::string_view VpEarned = "vp_earned";
constexpr std::string_view SkinFragmentEarned = "skin_fragment_earned";
constexpr std::string_view SpellsEarned = "spells_earned";
// Holds the cost of a bought promotion that has no product.
constexpr std::string_view GemsCost = "gems_cost";
constexpr std::string_view UnlockedSpells = "unlocked_spells";
constexpr std::string_view KeysEarned = "keys_earned";
constexpr std::string_view HeroKeysReceived = "hero_keys_received";
constexpr std::string_view HeroKeysClosingBalance = "hero_keys_closing_balance";
constexpr std::string_view TimeSpent = "time_spent";
// Formatting it with 2 gives "reward_quantity_2", so several quantities fit into one record
// without repeating a key.
constexpr std::string_view RewardQuantity = "reward_quantity_{0}";  // a template for Format
constexpr std::string_view RewardCombination = "reward_type_combination";
constexpr std::string_view ClanName = "clan_name";
constexpr std::string_view ClanId = "clan_id";
constexpr std::string_view ClanRole = "clan_role";
constexpr std::string_view TotalMemberCount = "total_member_count";
constexpr std::string_view ClanTag = "clan_tag";
constexpr std::string_view ClanVP = "clan_vp";
constexpr std::string_view ClanStatus = "clan_status";
constexpr std::string_view ClanRegion = "clan_region";

}

}
