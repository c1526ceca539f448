/*
 * Registers the progress classes with the engine; the config among them connects the spell upgrade
 * signal with its command.
 */
#include "player/classes.h"

#include "core/messaging/scene_context.h"
#include "match/spells/owned_spell.h"
#include "player/progress/progress_conditions.h"
#include "player/progress/upgrade_spell_command.h"

namespace quintara::player {

namespace {

// Parts of the core context.
struct UpgradeSpellConfig : engine::WithoutFields<UpgradeSpellConfig, core::AConfigDefinition> {
    void Bind(core::ContextBinder& binder) override {
        binder.BindCommand<match::UpgradeSpellSignal>(std::make_shared<UpgradeSpellCommand>());
    }
};

}

// Must run before the engine looks up one of these classes.
void RegisterProgressClasses() {
    engine::Classes::Register<UpgradeSpellConfig>();
    engine::Classes::Register<AreaUnlockedCondition, HeroLevelConditionDefinition>();
}

}
