/*
 * Makes the classes of the mode system known to the engine, first those listed here, then those of
 * three further functions. One call of RegisterModeClasses covers them all.
 */
#include "match/modes/classes.h"

#include "match/modes/basic_modules.h"
#include "match/modes/entry_modules.h"
#include "match/modes/finish_modules.h"
#include "match/modes/match_configuration.h"
#include "match/modes/match_modules.h"
#include "match/modes/match_result_creator.h"
#include "match/modes/participant_modules.h"

namespace quintara::match {

// A new module class must be added to one of these lists or functions. OfflineMatchFinishModule is
// absent, because it has no authored fields and its id is always -1.
void RegisterModeClasses() {
    engine::Classes::Register<MatchConfigurationConfig, GameModeDatabase, GameModeDefinition,
                              GameModuleCollectionDefinition>();
    engine::Classes::Register<DefaultMatchModule, DefaultSpellSystemModuleDefinition, GameGridModule,
                              MatchGridDefinition, QntMatchInputModule, GridForceModule, WaveSpawnerModule,
                              QntMatchSettingsModule, BotModule, MatchResultConfigModule, DefaultMatchFinishModule,
                              MatchParticipantCreator, TutorialModule, MatchLoaderModule, DeckSelectionModule>();
    engine::Classes::Register<DefaultPvPMatchFinishModule, AreaBossFinishGameModule, DefaultMatchResultCreator>();
    RegisterGridRuleModules();
    RegisterMatchRuleModules();
    RegisterSystemConfigs();
}

}
