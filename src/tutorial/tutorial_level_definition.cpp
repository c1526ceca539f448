#include "tutorial/tutorial_level_definition.h"
#include "core/messaging/global_context.h"
#include "match/bots/bot_definitions.h"
#include "match/spells/spell_definition.h"
#include "match/view/arena/arena_providers.h"
#include "player/game_database.h"
#include "toolbox/storage/preference_store.h"

namespace quintara::tutorial {

void TutorialLevelDefinition::Describe(engine::Description<TutorialLevelDefinition>& d) {
    using D = TutorialLevelDefinition;
    d.Base<Asset>()
        .Fields<&D::levelIndex, &D::opponent, &D::predefinedPlayerDeck, &D::randomSeed, &D::predefinedWaves,
                &D::predefinedBotWaves, &D::spawnSupportCount, &D::arenaProvider>();
}

static const std::vector<const TutorialLevelDefinition*>& Levels() {
    return core::GlobalContext::GetModel<player::GameDatabaseModel>()->Database().userSetup->tutorialLevels;
}

static int Progress() {
    return core::GlobalContext::GetService<toolbox::ILocalStorageReader>()->GetInt("tutorial_level_index", -1);
}

const TutorialLevelDefinition* CurrentTutorialLevel() {
    const int progress = Progress();
    for (const auto* level : Levels()) {
        if (level->levelIndex >= progress) return level;
    }
    return Levels().back();
}

bool HasFinishedTutorial() { return Levels().back()->levelIndex < Progress(); }

}
