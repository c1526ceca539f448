#pragma once

#include <functional>
#include <memory>
#include <string>
#include <vector>

#include "match/modes/game_module.h"

namespace quintara::match {

enum class EMatchTypes {
    FriendMatch,
    BossMatch,
    PvPMatch,
    BotMatch,
    TutorialMatch,
    Replay,
    ClanTrainingMatch,
    Offline,
    EventMatch
};

class GameModeDefinition;
class GameModuleCollectionDefinition;
using GameModules = std::vector<std::shared_ptr<const IGameModule>>;  // without null entries

// The modules of a match. They are bound, set up and finished in this order.
class GameMode {
public:
    GameMode(int id, EMatchTypes matchType, GameModules gameModules)
        : id(id),
          matchType(matchType),
          gameModules(std::move(gameModules)) {}

    int Id() const { return id; }
    EMatchTypes MatchType() const { return matchType; }
    const GameModules& GetGameModules() const { return gameModules; }

    template<class T> const T* GetGameModule() const {  // the first of this type, or null
        for (const auto& module : gameModules) {
            if (const auto* found = dynamic_cast<const T*>(module.get())) return found;
        }
        return nullptr;
    }

    void ConfigureLoader(LoaderConfig& config) const {
        for (const auto& module : gameModules) module->PrepareLoad(config);
    }
    void FinishMatch(MatchResultVO result, const std::string& matchId) const;

private:
    const int id;
    const EMatchTypes matchType;
    const GameModules gameModules;
};

// Puts a mode together.
//
//     auto mode = GameModeBuilder(definition.Id(), EMatchTypes::PvPMatch).With(definition).Build();
class GameModeBuilder {
public:
    GameModeBuilder(int id, EMatchTypes matchType) : id(id), matchType(matchType) {}

    GameModeBuilder& With(const GameModeDefinition& definition);
    GameModeBuilder& With(const GameModuleCollectionDefinition& collection);
    GameModeBuilder& With(const GameMode& mode);
    GameModeBuilder& With(const AGameModuleDefinition& module);
    GameModeBuilder& With(std::shared_ptr<const IGameModule> module);

    GameModeBuilder& RemoveAll(const std::function<bool(const IGameModule&)>& predicate);
    template<class T> GameModeBuilder& RemoveAll() { return RemoveAll(RoleOf<T>().isPlayedBy); }
    // The new module comes last.
    template<class T> GameModeBuilder& ReplaceModule(std::shared_ptr<const IGameModule> module) {
        return RemoveAll<T>().With(std::move(module));
    }

    std::shared_ptr<const GameMode> Build() {
        return std::make_shared<GameMode>(id, matchType, std::move(gameModules));
    }

private:
    const int id;
    const EMatchTypes matchType;
    GameModules gameModules;
};

// Authored modules that several modes share. Those of `baseCollection` come first.
class GameModuleCollectionDefinition : public engine::Asset {
public:
    static void Describe(engine::Description<GameModuleCollectionDefinition>& d);

    const GameModuleCollectionDefinition* baseCollection = nullptr;
    std::vector<const AGameModuleDefinition*> gameModules;
};

// An authored mode: the modules of its collections, then its own.
class GameModeDefinition : public app::ADefinition {
public:
    static void Describe(engine::Description<GameModeDefinition>& d);

    std::string debugName;
    int sortOrder = 0;
    std::vector<const GameModuleCollectionDefinition*> moduleCollections;
    std::vector<const AGameModuleDefinition*> modules;
};

// The asset paths of the widgets that show the result of a match.
struct MatchResultDefinition {
    static void Describe(engine::Description<MatchResultDefinition>& d);

    std::string victoryWidgetPath, drawWidgetPath, defeatWidgetPath;
};

struct GameModeName {
    static void Describe(engine::Description<GameModeName>& d);

    EMatchTypes type = EMatchTypes::FriendMatch;
    std::string nameKey;
};

class GameModeDatabase : public engine::Asset {
public:
    static void Describe(engine::Description<GameModeDatabase>& d);

    const GameModeDefinition* GetGameModeDefinition(int id) const;  // null when there is none
    const AGameModuleDefinition* GetModule(int id) const;           // replays refer to modules by id
    std::string GetGameModeNameKey(EMatchTypes type) const;         // empty if the type has no name

    std::vector<GameModeName> gameModeNames;
    const GameModeDefinition* pvpGameMode = nullptr;
    const GameModeDefinition* friendGameMode = nullptr;
    const GameModeDefinition* clanGameMode = nullptr;
    const GameModeDefinition* bossGameMode = nullptr;
    std::vector<const GameModeDefinition*> gameModeDefinitions;
    std::vector<const AGameModuleDefinition*> gameModules;
    MatchResultDefinition defaultResultDefinition;
};

}
