#pragma once

#include <map>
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
struct MatchPlayerData;
}

namespace quintara::match {

struct BotConfig;
class GameMode;
class IGameModule;
struct LoaderConfig;

// Something that a module does for its mode. The mode asks the first module that can.
struct GameModuleRole {
    std::string_view name;
    bool (*isPlayedBy)(const IGameModule& module);
};
template<class T> GameModuleRole RoleOf() {
    return {engine::SimpleName<T>(),
            [](const IGameModule& module) { return dynamic_cast<const T*>(&module) != nullptr; }};
}

// A part of a match: it binds what it needs into the match context, is set up with the match, and takes part in its
// end. All matches share their modules: what belongs to one match lives in its context.
class IGameModule : public virtual engine::Living {
public:
    virtual int Id() const { return -1; }                // of an authored module; replays name modules by it
    virtual bool IsReplayable() const { return false; }  // a replay plays with it, too
    virtual std::vector<GameModuleRole> RequiredGameModules() const { return {}; }  // for the check of authored modes

    virtual void Bind(core::ContextBinder&) const {}
    virtual void Setup(const GameMode&) const {}
    virtual void PrepareLoad(LoaderConfig&) const {}  // after the set-up, for matches that are shown
    // The match id is empty when the match was not played over the network.
    virtual void FinishMatch(MatchResultVO&, const std::string& /*matchId*/) const {}
};

class AGameModuleDefinition : public app::ADefinition, public virtual IGameModule {
public:
    static void Describe(engine::Description<AGameModuleDefinition>& d) { d.Base<ADefinition>(); }
    int Id() const final { return ADefinition::Id(); }
};

// Decides what happens in the match, so that replays need it, too.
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
    // The data of the human players by their numbers in the room. The bot may be null where none is needed.
    using PlayerData = std::vector<std::pair<int, std::shared_ptr<player::MatchPlayerData>>>;
    virtual MatchParticipants CreateMatchParticipants(const GameMode& gameMode, const PlayerData& players,
                                                      std::shared_ptr<BotConfig> bot) const = 0;
};

// Concludes a match: rewards, and MatchCompletedSignal.
class IMatchFinishModule : public virtual IGameModule {};

// Leaves a match in the mode's own way.
class ICustomLeaveModule : public virtual IGameModule {
public:
    virtual void LeaveMatch() const = 0;
};

}
