/*
 * Declares match rules that can be combined in a mode: conditions for a tutorial, time limits,
 * mana, emotes and levels. Most only bind their part into the match context, while the condition
 * module is asked for its lists.
 */
#pragma once

#include "match/modes/game_module.h"

namespace quintara::match {

class MatchLevelingDefinition;

// Doesn't wait for peers, and has no draw by time.
class TutorialMatchConditionModule : public engine::WithoutFields<TutorialMatchConditionModule, AMatchRuleModule>,
                                     public IMatchConditionModule {
public:
    MatchConditionLists GetConditions() const override;
};

class MatchTimerModule : public AMatchRuleModule {
public:
    static void Describe(engine::Description<MatchTimerModule>& d);
    void Bind(core::ContextBinder& binder) const override;

    // Counted in ticks of the match, not in seconds.
    int suddenDeathTick = 0;  // for both: 0 means never
    int matchPhaseDrawTick = 0;
};

class DefaultManaSystemModule : public engine::WithoutFields<DefaultManaSystemModule, AMatchRuleModule> {
public:
    // Mana depends on the spell system, so the check of authored modes can demand it.
    std::vector<GameModuleRole> RequiredGameModules() const override;
    void Bind(core::ContextBinder& binder) const override;
};

// Players and bots may show emotes.
class EmoteModule : public engine::WithoutFields<EmoteModule, AMatchRuleModule> {
public:
    void Bind(core::ContextBinder& binder) const override;
};

class MatchLevelModule : public AMatchRuleModule {
public:
    static void Describe(engine::Description<MatchLevelModule>& d);
    void Bind(core::ContextBinder& binder) const override;

    // Bind dereferences it, so the authored data must set it before the match is bound.
    const MatchLevelingDefinition* levelingConfig = nullptr;
};

}
