#pragma once

#include <memory>
#include <string>
#include <vector>

#include "app/context/definition.h"
#include "match/engine/match_conditions.h"
#include "match/engine/match_result.h"
#include "match/modes/match_configuration_model.h"

namespace quintara::core {
class ContextBinder;
}
namespace quintara::player {
class MatchData;
struct MatchPlayerData;
}

namespace quintara::match {

struct BotConfig;
class GameMode;
class IGameModule;
struct LoaderConfig;

// A task that a module performs for its mode. The first module that can do it is used.
struct GameModuleRole {
    std::string_view name;
    bool (*isPlayedBy)(const IGameModule& module);
};
template<class T> GameModuleRole RoleOf() {
    return {engine::SimpleName<T>(),
            [](const IGameModule& module) { return dynamic_cast<const T*>(&module) != nullptr; }};
}

// A part of a match. It binds what it needs into the match context, is set up with the match, and takes part in its
// end. All matches share the same module objects, so the state of a match must be in its context.
class IGameModule : public virtual engine::Living {
public:
    virtual int Id() const { return -1; }                // -1 for modules that are not authored
    virtual bool IsReplayable() const { return false; }  // whether replays need it
    // Used by the check of authored modes.
    virtual std::vector<GameModuleRole> RequiredGameModules() const { return {}; }

    virtual void Bind(core::ContextBinder&) const {}
    virtual void Setup(const GameMode&) const {}
    virtual void PrepareLoad(LoaderConfig&) const {}  // called after the set-up, only if the match has a screen
    // `matchId` is empty if the match was not played online.
    virtual void FinishMatch(MatchResultVO&, const std::string& /*matchId*/) const {}
};

class AGameModuleDefinition : public app::ADefinition, public virtual IGameModule {
public:
    static void Describe(engine::Description<AGameModuleDefinition>& d) { d.Base<ADefinition>(); }
    int Id() const final { return ADefinition::Id(); }
};

// A module that influences the result of a match, so replays need it, too.
class AMatchRuleModule : public AGameModuleDefinition {
public:
    static void Describe(engine::Description<AMatchRuleModule>& d) { d.Base<AGameModuleDefinition>(); }
    bool IsReplayable() const override { return true; }
};

class IMatchConditionModule : public virtual IGameModule {
public:
    virtual MatchConditionLists GetConditions() const = 0;
};

class IMatchResultCreator : public virtual IGameModule {
public:
    virtual MatchResultVO CreateMatchResult(std::shared_ptr<const GameMode> gameMode) const = 0;
};

enum class EConnectionModes { Online, Offline };

class IMatchSettingsModule : public virtual IGameModule {
public:
    virtual int RequiredPlayerCount() const = 0;
    virtual bool CanPlayOffline() const = 0;
    virtual bool WithRewards() const = 0;
    virtual EConnectionModes ConnectionMode() const = 0;
};

class IMatchParticipantCreator : public virtual IGameModule {
public:
    // The data of the human players, by actor number in the room. `bot` may be null if no bot is needed.
    using PlayerData = std::vector<std::pair<int, std::shared_ptr<player::MatchPlayerData>>>;
    virtual MatchParticipants CreateMatchParticipants(const GameMode& gameMode, const PlayerData& players,
                                                      std::shared_ptr<BotConfig> bot) const = 0;
};

// Concludes a match: requests rewards and dispatches `MatchCompletedSignal`.
class IMatchFinishModule : public virtual IGameModule {};

// Records a match.
class IMatchRecorderModule : public virtual IGameModule {
public:
    // Creates the result's `replayData` at the moment when the match ends. `FinishMatch` would be too late, because it
    // comes after the room's answer, when the player may have left the match scene.
    virtual std::shared_ptr<player::MatchData> CreateMatchData(const MatchResultVO& result) const = 0;
};

// Replaces the usual way of leaving a match.
class ICustomLeaveModule : public virtual IGameModule {
public:
    virtual void LeaveMatch() const = 0;
};

}
