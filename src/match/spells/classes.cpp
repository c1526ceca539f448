/*
 * Makes the definition classes of spells and tokens known to the engine, so that data can name
 * them, and puts the spell services into the core context. RegisterSpellClasses is the single
 * entry point: it registers the classes that headers declare and then calls the functions that
 * register the rest. SpellServicesConfig goes through the same registration, although it has no
 * fields and only binds services.
 */
#include "match/spells/classes.h"

#include "core/messaging/game_context.h"
#include "match/spells/mana_match_definition.h"
#include "match/spells/player_modifiers.h"
#include "match/spells/spell_calculation.h"
#include "match/spells/spell_category_definition.h"
#include "match/spells/spell_chain_info.h"
#include "match/spells/spell_details.h"
#include "match/spells/spell_entity.h"
#include "match/spells/spell_meta_info.h"
#include "match/spells/spell_reward_service.h"
#include "match/spells/spell_tree.h"
#include "match/spells/token_match_definition.h"

namespace quintara::match {

namespace {

// A part of the core context.
class SpellServicesConfig : public core::IConfigEntry {
public:
    static void Describe(engine::Description<SpellServicesConfig>&) {}
    // Each call makes new service objects and hands them to the binder as shared pointers.
    void Bind(core::ContextBinder& binder) override {
        binder.BindService(std::make_shared<SpellCalculationService>());
        binder.BindService(std::make_shared<SpellRewardService>());
    }
};

}

void RegisterSpellClasses() {
    engine::Classes::Register<SpellDefinition, SpellCategoryDefinition, SpellDescriptionDefinition, ManaMatchDefinition,
                              SpellMetaInfoDefinition, SpellSequenceDefinition, SpellDurationDefinitions>();
    engine::Classes::Register<SpellDetailsCategoryDefinition, TokenDetailsDefinition, SpellChainInfoDefinition,
                              SpellChainValueDefinition, SpellLengthSpellChargeCalculationDefinition>();
    engine::Classes::Register<SpellTreeDefinition, SpellTreeRulesDefinition, SpellTreeContentDraftDefinition,
                              SpellTreeDatabase, TokenDefinition, TokenMatchDefinition, TokenEventConfig,
                              SpellServicesConfig>();
    // The classes behind these calls are defined in source files, so the lists above can't name
    // them.
    RegisterTargetSelectors();
    RegisterChainValueProviders();
    RegisterHealthTokenEffects();
    RegisterModifierTokenEffects();
    RegisterGridTokenEffects();
}

}
