#pragma once

#include <memory>
#include <string>
#include <string_view>
#include <vector>

#include "app/features/feature_service.h"
#include "app/services/observable.h"
#include "core/logging/log_manager.h"
#include "engine/bytes.h"
#include "match/players/player_id.h"
#include "player/currency.h"
#include "player/hero.h"
#include "player/map_slots.h"
#include "player/player_stores.h"
#include "player/shared/friend.h"

namespace quintara::player {

class Clan;

class PublicProfile;

enum class EAccountLevels { DEFAULT = 0, TESTER = 10, DEVELOPER = 100 };
enum class EAccountStatus { DEFAULT, BANNED };

struct UserAccount {
    std::string facebookId, appleId, googleId;
    EAccountLevels accountLevel = EAccountLevels::DEFAULT;
    EAccountStatus status = EAccountStatus::DEFAULT;
};

// The record of the logged-in player. The backend owns it. The game may change it before an answer arrives, which then
// replaces all fields that it contains. `UserUpdatedSignal` reports changes.
struct User {
    User();

    const std::string& PlayerName() const { return friendObject->Name(); }
    void SetPlayerName(std::string name) { friendObject->score.name.SetValue(std::move(name)); }
    PlayerScore* Score() const { return friendObject ? &friendObject->score : nullptr; }
    Hero& ActiveHero() const;  // throws if there is none yet
    float PowerLevel() const;  // the level of the active hero, including the progress to the next one

    std::shared_ptr<MapSlot> GetMapSlot(int slotDefinitionId) const;  // or null

    // These only consider quests on the map.
    MapReward* GetRunningQuest(const Hero& hero) const;  // or null
    bool FindQuest(MapReward::ERewardStates state) const;
    bool HasRunningQuest() const { return FindQuest(MapReward::ERewardStates::Running); }
    bool HasFinishedQuest() const { return FindQuest(MapReward::ERewardStates::Finished); }
    bool HasQuest() const;
    bool HasQuestInCurrentArea() const;
    bool HasUnfinishedQuestInCurrentArea() const;

    int WinCountSecondsPassed() const;  // `winCountRewardTimePassed` plus the time since the last answer
    bool IsReadyForAreaBossFight() const;
    bool CanPerformOfflineMatch();                  // may renew the tickets if a day has passed
    Friend* GetFriend(std::string_view tag) const;  // or null

    static std::unique_ptr<User> Read(engine::ByteReader& bytes);  // the binary record that the device stores
    void Write(engine::ByteWriter& bytes) const;

    // The time of the last answer with the user's state, in seconds since the start of the game.
    double recordAppliedAt = 0;

    match::PlayerId playerId;
    std::string playerTag;
    std::string friendToken;
    UserAccount account;
    // The player as his friends see him.
    std::shared_ptr<Friend> friendObject = std::make_shared<Friend>("User");
    std::shared_ptr<PublicProfile> publicProfile;

    Currency softCurrency{ERewardType::SOFT_CURRENCY};
    Currency hardCurrency{ERewardType::HARD_CURRENCY};
    Currency credits{ERewardType::CREDITS};
    Currency unlockTokens{ERewardType::UNLOCK_TOKENS};
    app::Observable<int> premiumScore{"User-PremiumScore"};
    app::Observable<float> victoryPointMultiplier{"User-VictoryPointMultiplier"};

    app::Observable<int> tutorialProgress{"User-TutorialProgress", -1};
    std::vector<int> asynchronousTutorialProgress;  // finished steps of the menu's tutorial
    app::Observable<int> areaDefinitionId{"User-AreaDefinitionId", -1};
    app::Observable<int> stageDefinitionId{"User-StageDefinitionId"};
    int stagePoints = 0;  // within the stage
    app::Observable<int> winCountRewardVictoryCount{"User-WinCountRewardVictoryCount"};
    app::Observable<int> winCountRewardTimePassed{"User-WinCountRewardTimePassed"};
    Cooldown questBonusCooldown{"QuestBonus-Cooldown"};
    SpellSharingStorage spellSharingStorage;
    StackingCooldown idleRewardStorage;
    Cooldown heroKeyPackageCooldown{"HeroKeyPackage-Cooldown"};
    bool hasCollectedKeys = false;
    AdOfferStorage adOffers;
    app::Observable<int> nextAdChestTimeLeft{"NextAdChestTimeLeft"};  // in seconds
    std::vector<std::shared_ptr<MapSlot>> mapSlots;
    app::Observable<float> areaBossDamage{"User-AreaBossDamage"};  // the highest damage in one fight, as a share
    app::Observable<int> areaBossAttacks{"User-AreaBossAttacks"};

    HeroStorage heroStorage;
    std::vector<int> emoteIds;   // the unlocked ones
    std::shared_ptr<Clan> clan;  // or null
    app::ObservableList<std::shared_ptr<Friend>> friends{"User-Friends"};
    std::vector<int> boughtNonConsumableProducts;

    int offlineMatchTickets = 0;
    int daysSinceLastOfflineMatch = 0;
    int lastMatchState = 0;         // bit flags; 1: the player has left a match
    bool processedRefunds = false;  // whether purchases were refunded that the menu has not mentioned yet
    int renamingTokens = 0;
    core::EBrendixLogType logLevel = core::LogManager::DefaultLogLevel;
    bool isPapertrailLogEnabled = false;
    std::vector<app::EFeatures> unlockedFeatures;
    Cooldown eventPassLifetime{"User-EventPass"};
};

}
