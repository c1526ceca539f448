/*
 * Supplies the rules that decide whether a match may tick, take a turn or end, and binds the
 * timer, level, mana, emote and health parts. The condition modules return lists of small
 * functions that look at the live models whenever they are called. The other modules only prepare
 * the context in Bind, which must happen before GetConditions, because that method looks the
 * models up at once.
 */
#include "match/modes/match_rule_modules.h"

#include "core/messaging/game_context.h"
#include "match/effects/player_health.h"
#include "match/engine/match_bindings.h"
#include "match/engine/match_state_model.h"
#include "match/modes/basic_modules.h"
#include "match/modes/classes.h"
#include "match/players/match_emotes.h"
#include "match/players/match_mana.h"
#include "match/players/player_model.h"

namespace quintara::match {

using core::GlobalContext::GetModel;

static bool IsOnlyOneAlive(const PlayerModel& players) { return !MatchConditions::EnoughParticipantsAlive(players); }

MatchConditionLists TutorialMatchConditionModule::GetConditions() const {
    // The conditions capture these plain pointers and don't own the models, so they must not be
    // called after the match context is gone.
    const auto* state = GetModel<MatchStateModel>().Get();
    const auto* players = GetModel<PlayerModel>().Get();
    return {
        .tick = {[=] { return state->isMatchRunning; }},
        .turn = {MatchConditions::IsGameUnpaused},
        .win = {[=] { return IsOnlyOneAlive(*players); }},
    };
}

void MatchTimerModule::Describe(engine::Description<MatchTimerModule>& d) {
    d.Base<AMatchRuleModule>().Fields<&MatchTimerModule::suddenDeathTick, &MatchTimerModule::matchPhaseDrawTick>();
}
void MatchTimerModule::Bind(core::ContextBinder& binder) const {
    // Both ticks are passed by value, so the binding works with the numbers as they are at this
    // moment.
    BindMatchEndRules(binder, suddenDeathTick, matchPhaseDrawTick);
}

void MatchLevelModule::Describe(engine::Description<MatchLevelModule>& d) {
    d.Base<AMatchRuleModule>().Fields<&MatchLevelModule::levelingConfig>();
}
void MatchLevelModule::Bind(core::ContextBinder& binder) const { BindPlayerLevels(binder, *levelingConfig); }

std::vector<GameModuleRole> DefaultManaSystemModule::RequiredGameModules() const {
    return {RoleOf<DefaultSpellSystemModuleDefinition>()};
}
void DefaultManaSystemModule::Bind(core::ContextBinder& binder) const { BindManaSystem(binder); }

void EmoteModule::Bind(core::ContextBinder& binder) const { BindMatchEmotes(binder); }

namespace {

// The usual conditions, also for offline matches.
class PvPMatchConditionModule : public engine::WithoutFields<PvPMatchConditionModule, AMatchRuleModule>,
                                public IMatchConditionModule {
public:
    // Adds to the tutorial's conditions a check of hash codes for each tick, a wait for the peers
    // before each turn, and the draw by time.
    MatchConditionLists GetConditions() const override {
        const bool hasTimer = core::GlobalContext::Models().HasBinding<MatchTimerModel>();
        // A mode may lack the timer module, so its model is looked up only if it is bound; 0 then
        // means that time never ends the match. The tick is copied into the condition, so a later
        // change in the model has no effect on it.
        const int drawTick = hasTimer ? GetModel<MatchTimerModel>()->matchPhaseDrawTick : 0;
        const auto* state = GetModel<MatchStateModel>().Get();
        const auto* players = GetModel<PlayerModel>().Get();
        return {
            .tick = {[=] { return state->isMatchRunning; }, MatchConditions::HasNoHashCodeMismatch},
            .turn = {MatchConditions::IsGameUnpaused,
                     [=] { return MatchConditions::ArePlayersInSync(*players, *state); },
                     [=] { return MatchConditions::IsFirstHandshakeReceived(*players); }},
            .win = {[=] { return IsOnlyOneAlive(*players) || MatchConditions::IsTimeOut(*state, drawTick); }},
        };
    }
};

class PlayerHealthModule : public AMatchRuleModule {
public:
    static void Describe(engine::Description<PlayerHealthModule>& d) {
        d.Base<AMatchRuleModule>().Fields<&PlayerHealthModule::config>();
    }
    void Bind(core::ContextBinder& binder) const override {
        // Context and service share this one model, so whoever gets it from the context sees the
        // health that the service works on.
        const auto model = std::make_shared<PlayerHealthModel>();
        binder.BindModel(model);
        binder.BindService(std::make_shared<PlayerHealthService>(model, config));
    }

private:
    PlayerHealthConfig config;
};

}

// Includes the two modules that are local to this source and can't be named elsewhere.
void RegisterMatchRuleModules() {
    engine::Classes::Register<PvPMatchConditionModule, TutorialMatchConditionModule, MatchTimerModule, EmoteModule,
                              DefaultManaSystemModule, MatchLevelModule, PlayerHealthModule>();
}

}
