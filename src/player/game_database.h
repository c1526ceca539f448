#pragma once

#include <limits>
#include <string>
#include <vector>

#include "app/context/definition.h"
#include "core/logging/log_manager.h"
#include "core/messaging/binding.h"
#include "player/area_definitions.h"
#include "player/character_definition.h"
#include "player/emotes.h"
#include "player/shared/player_stat_types.h"
#include "player/spell_database.h"

namespace quintara::match {
class BotDatabase;
class GameModeDatabase;
class SpellTreeDatabase;
}
namespace quintara::meta {
struct GameEventDatabase;
}
namespace quintara::tutorial {
struct TutorialLevelDefinition;
}

namespace quintara::player {

class MatchCategoryDatabase;
struct ClanIconDatabase;
struct ClanRegionDatabase;

class InAppPurchaseDefinition;
class PlayerStatDefinition;
class RewardDefinition;
class ShopPackageDefinition;

// Game-wide constants.
namespace QuintaraTypes {

constexpr int ONE_MINUTE_IN_SECONDS = 60;
constexpr int ONE_HOUR_IN_SECONDS = 3600;
constexpr int ONE_DAY_IN_SECONDS = 86400;

}

struct AchievementDatabase {
    static void Describe(engine::Description<AchievementDatabase>& d);

    const PlayerStatDefinition* GetDefinition(EPlayerStatTypes type) const;  // or null

    std::vector<const PlayerStatDefinition*> playerStats;
};

// The look of a season, which is a calendar month in the endgame.
struct EndgameSeasonDefinition {
    static void Describe(engine::Description<EndgameSeasonDefinition>& d);

    std::string seasonName;  // a text key
    std::string emblem;
};

struct EndgameDatabase : engine::Asset {
    static void Describe(engine::Description<EndgameDatabase>& d);

    const EndgameSeasonDefinition& GetSeason(int month) const;  // January for an invalid month

    std::vector<EndgameSeasonDefinition> endgameSeasons;  // from January to December
};

// The initial values of a new player.
struct UserDefinition : app::ADefinition {
    static void Describe(engine::Description<UserDefinition>& d);

    int startSoftCurrency = 0, startHardCurrency = 0, startCredits = 0, startUnlockTokens = 0;
    int startRenamingTokens = 0;
    const CharacterDefinition* startHero = nullptr;
    const AreaDefinition* startArea = nullptr;
    std::vector<const EmoteDefinition*> startEmotes;
    core::EBrendixLogType logLevel = core::LogManager::DefaultLogLevel;
    std::vector<const tutorial::TutorialLevelDefinition*> tutorialLevels;  // by their index
};

// All authored content of the game. Getters that return a pointer return null if there is no such id.
class GameDatabase : public engine::Asset {
public:
    static constexpr int NoArea = std::numeric_limits<int>::min();

    static void Describe(engine::Description<GameDatabase>& d);

    const RewardDefinition* GetRewardDefinition(int id) const;
    const AreaDefinition* GetAreaDefinition(int id) const {
        const AreaDefinition* area = firstArea;
        while (area && area->Id() != id) area = area->nextArea;
        return area;
    }
    const AreaDefinition& Endgame() const;  // the last area
    int SeasonResetScore() const;           // the score with which each season begins
    const StageDefinition* GetStageDefinition(int id) const;
    const MapSlotDefinition* GetMapSlotDefinition(int id) const;
    const AreaDefinition* GetMapSlotAreaOwner(const MapSlotDefinition& mapSlot) const;
    const ShopPackageDefinition* GetShopPackage(int id) const;              // packages of areas and special offers
    std::vector<const InAppPurchaseDefinition*> GetInAppPurchases() const;  // without duplicates
    int GetCharacterAreaIndex(int characterId) const;  // the index of the first area that has the character, or NoArea

    const app::GameDataDefinition* gameData = nullptr;
    SpellDatabase spellDatabase;
    const match::SpellTreeDatabase* spellTreeDatabase = nullptr;
    EmoteDatabase emoteDatabase;
    const match::GameModeDatabase* gameModeDatabase = nullptr;
    std::vector<const RewardDefinition*> rewardDefinitions;  // the listed ones, then those of areas and achievements
    const AreaDefinition* firstArea = nullptr;               // the others follow by `nextArea`
    AchievementDatabase achievementDatabase;
    const UserDefinition* userSetup = nullptr;
    const match::BotDatabase* botDatabase = nullptr;
    CharacterDatabase characterDatabase;
    const MatchCategoryDatabase* matchCategoryDatabase = nullptr;
    const meta::GameEventDatabase* gameEventDatabase = nullptr;
    const EndgameDatabase* endgameDatabase = nullptr;
    const ClanIconDatabase* clanIconDatabase = nullptr;
    const ClanRegionDatabase* clanRegionDatabase = nullptr;
    std::vector<const ShopPackageDefinition*> specialPackages;  // sold only as special offers

private:
    void OnLoaded() override;
};

class GameDatabaseModel : public core::IModel {
public:
    explicit GameDatabaseModel(const GameDatabase& database) : database(database) {}
    const GameDatabase& Database() const { return database; }

private:
    const GameDatabase& database;
};

const GameDatabase& Database();  // from the installed `GameDatabaseModel`

}
