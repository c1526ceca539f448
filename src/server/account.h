#pragma once

#include <array>
#include <cstdint>
#include <map>
#include <optional>
#include <string>
#include <vector>

#include "backend/shared/hero_records.h"
#include "engine/description.h"
#include "meta/events/game_action.h"
#include "meta/profile/player_stat_types.h"

namespace quintara::server {

using Moment = std::int64_t;  // seconds since 1970 in UTC

// Who the player is.
struct Identity {
    static void Describe(engine::Description<Identity>& d);

    std::string name = "You";
    std::string friendToken;
    Moment createdAt = 0;
    std::string level = "DEFAULT";  // the name of an EAccountLevels
    bool isBanned = false;
    std::string device;                            // the hash of the secret of the device that logged in last
    std::string googleId, gameCenterId, socialId;  // of the linked platform accounts
    std::string email;                             // that of the social network, for the server's owner
    std::string language;
    std::string version;                     // of the game that the player used last
    std::vector<std::string> socialFriends;  // the ids that the player has named as friends on the social network
    int tutorialProgress = -1;
    std::vector<int> sideTutorials;  // the finished ones
    int logLevel = -1;               // a core::EBrendixLogType; below 0 for the game's default
    bool isRemoteLogEnabled = false;
};

// What the player owns, apart from heroes. Only Grant and Spend change the currencies.
struct Wallet {
    static void Describe(engine::Description<Wallet>& d);

    int softCurrency = 0, hardCurrency = 0, credits = 0, unlockTokens = 0;
    int renamingTokens = 0;
    int premiumScore = 0;
    Moment eventPassEndsAt = 0;
    std::vector<int> emotes;
    std::map<std::string, int> boughtOffers;  // of the running ones, how often
    std::vector<int> ownedProducts;           // those that are sold only once
    std::map<int, int> convertiblePoints;     // by spell slot: what rewards gave that may become unlock tokens
    bool hasUntoldRefund = false;             // the next login tells the player
};

// A quest or a chest on the map.
struct SlotReward {
    static void Describe(engine::Description<SlotReward>& d);

    int rewardId = 0;
    int areaId = 0;
    std::vector<int> heroSlots;       // of a quest, as ids of mana definitions; -1 takes any hero
    std::vector<int> assignedHeroes;  // the main hero first; -1 for an empty slot
    std::optional<Moment> endsAt;     // once the quest is started
    int bonusCounter = 0;
    std::string seasonId;  // of a season's chest
};

// Where the player stands on the map, and what lies on it.
struct Progress {
    static void Describe(engine::Description<Progress>& d);

    int areaId = 0, stageId = 0, stagePoints = 0;
    float teamBonus = 0;
    int bossAttacks = 0;
    float bossDamage = 0;                            // the best, as a share of the boss's health
    std::map<int, std::optional<SlotReward>> slots;  // all reached ones, by the ids of their definitions
    std::vector<int> questGroups;                    // what is left of one of the area's quest queues
    std::vector<int> features;                       // those that were unlocked ahead of their areas
    int hallOfFameScore = 0;                         // what all seasons have brought
};

struct AdOffer {
    static void Describe(engine::Description<AdOffer>& d);

    int rewardId = 0;
    Moment readyAt = 0;
};

// The rewards that time brings.
struct Timers {
    static void Describe(engine::Description<Timers>& d);

    int idleStacks = 1;
    std::optional<Moment> nextIdleStackAt;  // none before the first collection, and while the stacks are full
    Moment dailyChestCollectedAt = 0;
    int dailyChestWins = 0;
    std::optional<Moment> freeKeysAt;  // none before the first collection
    Moment nextAdChestAt = 0;
    std::array<AdOffer, 2> adOffers;
    Moment friendBonusEndsAt = 0;
    int friendBonusScore = 0;
    bool isFriendBonusCollected = false;
    Moment questBonusAt = 0;  // when an ad may raise the bonus of a quest again
};

struct Statistic {
    static void Describe(engine::Description<Statistic>& d);

    int counter = 0;
    int collectedRewards = 0;
};

// Waits until the player confirms it.
struct Message {
    static void Describe(engine::Description<Message>& d);

    std::string id;
    std::string type;  // the name of a player::EMessageType
    Moment sentAt = 0;
    std::map<std::string, std::string> parameters;  // what the game reads of such a message
    std::vector<int> rewards;                       // ids of definitions
};

// What a developer has asked for: a reward that the next login pays.
struct Modification {
    static void Describe(engine::Description<Modification>& d);

    std::string rewardType;  // the name of a player::ERewardType
    int heroId = -1;         // below 0 for any
    int amount = 0;
};

struct Playing {
    static void Describe(engine::Description<Playing>& d);

    std::string openMatchId;  // empty when the player's last match is settled
    Moment lastOfflineMatchAt = 0;
    int offlineMatches = 0;  // on the day of the last one
};

// Spell points that the player asks the clan for.
struct PointRequest {
    static void Describe(engine::Description<PointRequest>& d);

    int heroId = 0, spellSlotId = 0;
    int requested = 0, received = 0;
    Moment createdAt = 0, endsAt = 0;
};

struct ClanMembership {
    static void Describe(engine::Description<ClanMembership>& d);

    std::string tag;  // empty without a clan
    int level = 0;
    std::optional<PointRequest> request;
    Moment nextRequestAt = 0;
    int sharingIncome = 0;  // since the last reset
    Moment sharingResetAt = 0;
    std::string lastTag;  // of the clan that the player left last, and when
    Moment leftAt = 0;
};

// How far the player is in one round of a game event.
struct EventProgress {
    static void Describe(engine::Description<EventProgress>& d);

    std::string eventId;
    int tier = 0;  // chooses prices and rewards
    int score = 0;
    int left = 0;                      // lives or tries
    std::optional<Moment> nextLifeAt;  // none while all lives are there
    Moment lastLoginAt = 0;            // that has counted for the event
    std::vector<meta::RewardId> collectedRewards;
};

// All that the server keeps of a player, as one JSON document with a struct for each topic. It holds moments, never
// time left. A new field needs only a default.
struct Account {
    static void Describe(engine::Description<Account>& d);

    std::string id, tag;
    Identity identity;
    Wallet wallet;
    std::vector<backend::BackendHero> heroes;  // those of which the player has anything, with their unlocked spells
    Progress progress;
    Timers timers;
    std::map<meta::EPlayerStatTypes, Statistic> statistics;
    Playing playing;
    ClanMembership clan;
    std::vector<Message> messages;
    std::vector<Modification> modifications;
    std::map<std::string, EventProgress> gameEvents;  // by the uid of the round
};

}
