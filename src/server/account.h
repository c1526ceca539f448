#pragma once

#include <array>
#include <cstdint>
#include <map>
#include <optional>
#include <string>
#include <vector>

#include "backend/shared/hero_records.h"
#include "engine/description.h"
#include "player/shared/game_action.h"
#include "player/shared/player_stat_types.h"

namespace quintara::server {

using Moment = std::int64_t;  // seconds since 1970 in UTC

// The player's identity, devices and linked accounts.
struct Identity {
    static void Describe(engine::Description<Identity>& d);

    std::string name = "You";
    std::string friendToken;
    Moment createdAt = 0;
    std::string level = "DEFAULT";  // the name of an EAccountLevels
    bool isBanned = false;
    std::string device;                            // the hash of the secret that the last logged-in device has
    std::string googleId, gameCenterId, socialId;  // the linked platform accounts
    std::string email;                             // the address from the social network, for the owner of the server
    std::string language;
    std::string country = "US";              // the region of the device that logged in last; without one, the default
    std::string version;                     // the game version that the player used last
    std::vector<std::string> socialFriends;  // the ids that the player has named as friends on the social network
    int tutorialProgress = -1;
    std::vector<int> sideTutorials;  // the ids of finished ones
    int logLevel = -1;               // a `core::EBrendixLogType`; negative: the game's default
    bool isRemoteLogEnabled = false;
};

// The player's possessions except for heroes. Only `Grant` and `Spend` change the currencies.
struct Wallet {
    static void Describe(engine::Description<Wallet>& d);

    int softCurrency = 0, hardCurrency = 0, credits = 0, unlockTokens = 0;
    int renamingTokens = 0;
    int premiumScore = 0;
    Moment eventPassEndsAt = 0;
    std::vector<int> emotes;
    std::map<std::string, int> boughtOffers;  // how often each running offer was bought
    std::vector<int> ownedProducts;           // products that are sold only once
    // By spell slot: points from rewards that may be converted into unlock tokens.
    std::map<int, int> convertiblePoints;
    bool hasUntoldRefund = false;  // the next login informs the player
};

// A quest or a chest on the map.
struct SlotReward {
    static void Describe(engine::Description<SlotReward>& d);

    int rewardId = 0;
    int areaId = 0;
    std::vector<int> heroSlots;       // the required mana types of a quest's heroes; -1: any
    std::vector<int> assignedHeroes;  // main hero first; -1: empty slot
    std::optional<Moment> endsAt;     // empty until the quest is started
    int bonusCounter = 0;
    std::string seasonId;  // for a season's chest
};

// The player's position on the map, and the content of the map slots.
struct Progress {
    static void Describe(engine::Description<Progress>& d);

    int areaId = 0, stageId = 0, stagePoints = 0;
    float teamBonus = 0;
    int bossAttacks = 0;
    float bossDamage = 0;                            // the highest damage in one fight, as a share of the boss's health
    std::map<int, std::optional<SlotReward>> slots;  // all slots that the player has reached, by definition id
    std::vector<int> questGroups;                    // the rest of the current quest queue
    std::vector<int> features;                       // features that were unlocked before their area
    int hallOfFameScore = 0;                         // the total of all seasons
};

struct AdOffer {
    static void Describe(engine::Description<AdOffer>& d);

    int rewardId = 0;
    Moment readyAt = 0;
};

// The state of timed rewards.
struct Timers {
    static void Describe(engine::Description<Timers>& d);

    int idleStacks = 1;
    std::optional<Moment> nextIdleStackAt;  // empty before the first collection and while all stacks are filled
    Moment dailyChestCollectedAt = 0;
    int dailyChestWins = 0;
    std::optional<Moment> freeKeysAt;  // empty before the first collection
    Moment nextAdChestAt = 0;
    std::array<AdOffer, 2> adOffers;
    Moment friendBonusEndsAt = 0;
    int friendBonusScore = 0;
    bool isFriendBonusCollected = false;
    Moment questBonusAt = 0;  // when an ad can raise a quest's bonus again
};

struct Statistic {
    static void Describe(engine::Description<Statistic>& d);

    int counter = 0;
    int collectedRewards = 0;
};

// A message that is kept until the player confirms it.
struct Message {
    static void Describe(engine::Description<Message>& d);

    std::string id;
    std::string type;  // the name of a account::EMessageType
    Moment sentAt = 0;
    std::map<std::string, std::string> parameters;  // the values that the game reads for this type
    std::vector<int> rewards;                       // ids of definitions
};

// A reward that a developer has requested, and that the next login pays.
struct Modification {
    static void Describe(engine::Description<Modification>& d);

    std::string rewardType;  // the name of a player::ERewardType
    int heroId = -1;         // negative: any
    int amount = 0;
};

struct Playing {
    static void Describe(engine::Description<Playing>& d);

    std::string openMatchId;                           // empty if the last match is settled
    std::map<std::string, std::string> openElsewhere;  // the open matches of other devices, by `Identity::device`
    // The last duels that were reported late or were played offline, and the last friendly ones. None counts twice.
    std::vector<std::string> lateDuels, friendlyDuels;
    std::vector<std::string> spellReports;  // the last ones that were counted for events
    Moment lastOfflineMatchAt = 0;
    int offlineMatches = 0;  // on the day of `lastOfflineMatchAt`
};

// A request for spell points from the clan.
struct PointRequest {
    static void Describe(engine::Description<PointRequest>& d);

    int heroId = 0, spellSlotId = 0;
    int requested = 0, received = 0;
    Moment createdAt = 0, endsAt = 0;
};

struct ClanMembership {
    static void Describe(engine::Description<ClanMembership>& d);

    std::string tag;  // empty if the player is in no clan
    int level = 0;
    std::optional<PointRequest> request;
    Moment nextRequestAt = 0;
    int sharingIncome = 0;  // since `sharingResetAt` was set
    Moment sharingResetAt = 0;
    std::string lastTag;  // the clan that the player left last, at `leftAt`
    Moment leftAt = 0;
    std::optional<int> creationCost;  // what a new clan costs, as the last login has told the game
};

// The player's progress in one round of a game event.
struct EventProgress {
    static void Describe(engine::Description<EventProgress>& d);

    std::string eventId;
    // What the schedule said about the round when the player last saw it. Later schedules may say something else.
    int definitionId = 0;
    Moment endsAt = 0;
    std::string team;                  // the name under which `event_scores` has what the player scores
    int tier = 0;                      // selects prices and rewards
    int score = 0;                     // own points, added to what a team had reached when the player left it
    int left = 0;                      // remaining lives or tries
    Moment lastLossAt = 0;             // when the last life or try was used
    std::optional<Moment> nextLifeAt;  // empty while all lives are there
    Moment lastLoginAt = 0;            // the last login that counted for the event
    std::vector<player::RewardId> collectedRewards;
    bool isSettled = false;  // an event pass that is bought later no longer counts, unless the round goes on
};

// Remembers the last ids of reports that a game may repeat. Returns false if this one is among them.
bool NoteOnce(std::vector<std::string>& noted, const std::string& id);

// Everything that the server stores about a player, as a JSON document with one struct per topic. It stores times when
// something happens, never remaining durations. New fields only need a default.
struct Account {
    static void Describe(engine::Description<Account>& d);

    std::string id, tag;
    Identity identity;
    Wallet wallet;
    // Heroes that the player owns or has parts of, with their unlocked spells.
    std::vector<backend::BackendHero> heroes;
    Progress progress;
    Timers timers;
    std::map<player::EPlayerStatTypes, Statistic> statistics;
    Playing playing;
    ClanMembership clan;
    std::vector<Message> messages;
    std::vector<Modification> modifications;
    std::map<std::string, EventProgress> gameEvents;  // by the uid of the round
};

}
