#pragma once

#include "match/modes/game_mode.h"

namespace quintara::match {

class PlayerStartHealthDefinition;

class QntMatchSettingsModule : public AMatchRuleModule, public IMatchSettingsModule {
public:
    static void Describe(engine::Description<QntMatchSettingsModule>& d);

    void Bind(core::ContextBinder& binder) const override;
    int RequiredPlayerCount() const override { return requiredPlayerCount; }
    bool CanPlayOffline() const override { return canPlayOffline; }
    bool WithRewards() const override { return true; }
    EConnectionModes ConnectionMode() const override { return EConnectionModes::Online; }

private:
    int requiredPlayerCount = 2;
    bool canPlayOffline = false;
};

// The settings of an online match that continues offline.
class OfflineMatchSettingsModule : public IMatchSettingsModule {
public:
    explicit OfflineMatchSettingsModule(std::shared_ptr<const IMatchSettingsModule> base) : base(std::move(base)) {}

    int Id() const override { return base->Id(); }
    std::vector<GameModuleRole> RequiredGameModules() const override { return base->RequiredGameModules(); }
    void Bind(core::ContextBinder& binder) const override { base->Bind(binder); }
    void Setup(const GameMode& gameMode) const override { base->Setup(gameMode); }
    void PrepareLoad(LoaderConfig& config) const override { base->PrepareLoad(config); }
    void FinishMatch(MatchResultVO& result, const std::string& matchId) const override {
        base->FinishMatch(result, matchId);
    }
    int RequiredPlayerCount() const override { return base->RequiredPlayerCount(); }
    bool CanPlayOffline() const override { return true; }
    bool WithRewards() const override { return base->WithRewards(); }
    EConnectionModes ConnectionMode() const override { return EConnectionModes::Offline; }

private:
    const std::shared_ptr<const IMatchSettingsModule> base;
};

class BotModule : public AMatchRuleModule {
public:
    static void Describe(engine::Description<BotModule>& d) {
        d.Base<AMatchRuleModule>().Fields<&BotModule::replaceWithBot>();
    }
    void Bind(core::ContextBinder& binder) const override;

    bool replaceWithBot = false;  // a bot takes over for a player who has left
};

// The base of modules that create the participants of a match.
class AMatchParticipantCreatorModuleDefinition : public AGameModuleDefinition, public IMatchParticipantCreator {
public:
    static void Describe(engine::Description<AMatchParticipantCreatorModuleDefinition>& d);

    // For all players; null: the hit points of their heroes.
    const PlayerStartHealthDefinition* playerStartHealthDefinition = nullptr;
};

// Names the widgets that show the result of a match.
class MatchResultConfigModule : public AGameModuleDefinition {
public:
    static void Describe(engine::Description<MatchResultConfigModule>& d);

    MatchResultDefinition resultConfig;
};

// Completes the match at once, without a reward.
class DefaultMatchFinishModule : public engine::WithoutFields<DefaultMatchFinishModule, AGameModuleDefinition>,
                                 public IMatchFinishModule {
public:
    void FinishMatch(MatchResultVO& result, const std::string& matchId) const override;
};

}
