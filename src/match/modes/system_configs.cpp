#include "core/messaging/scene_context.h"
#include "match/engine/match_bindings.h"
#include "match/grid/grid_bindings.h"
#include "match/modes/classes.h"
#include "match/players/match_emotes.h"
#include "match/spells/spell_durations.h"
#include "match/spells/spell_system.h"

// The systems of a match as entries of an authored context, for contexts without a game mode. Whoever installs them
// must create the players and their data for each system.
namespace quintara::match {

namespace {

class SpellSystemConfig : public core::AConfigDefinition {
public:
    static void Describe(engine::Description<SpellSystemConfig>& d) {
        d.Base<AConfigDefinition>().Fields<&SpellSystemConfig::durationDefinition>();
    }
    void Bind(core::ContextBinder& binder) override { BindSpellSystem(binder, *durationDefinition, 0); }

    const SpellDurationDefinitions* durationDefinition = nullptr;
};

// Has no automatic waves, and cards don't fall until a force is set.
class GridSystemConfig : public engine::WithoutFields<GridSystemConfig, core::AConfigDefinition> {
public:
    void Bind(core::ContextBinder& binder) override {
        BindGridRules(binder, {4, 4});
        BindWavesOnRequest(binder, 10);
        BindGridForces(binder);
    }
};

class MatchInputConfig : public engine::WithoutFields<MatchInputConfig, core::AConfigDefinition> {
public:
    void Bind(core::ContextBinder& binder) override { BindMatchInput(binder); }
};

class ManaSystemConfig : public engine::WithoutFields<ManaSystemConfig, core::AConfigDefinition> {
public:
    void Bind(core::ContextBinder& binder) override { BindManaSystem(binder); }
};

class MatchEmotesConfig : public engine::WithoutFields<MatchEmotesConfig, core::AConfigDefinition> {
public:
    void Bind(core::ContextBinder& binder) override { BindEmoteContexts(binder); }
};

}

void RegisterSystemConfigs() {
    engine::Classes::Register<SpellSystemConfig, GridSystemConfig, MatchInputConfig, ManaSystemConfig,
                              MatchEmotesConfig>();
}

}
