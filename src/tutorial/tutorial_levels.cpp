/*
 * Finds the player's place in the tutorial by comparing a stored progress number with the levels
 * of the game database. Both public functions read the number and the list anew on each call, so
 * they follow a change of either at once. They expect the levels in ascending order of levelIndex.
 */
#include "core/messaging/global_context.h"
#include "match/bots/contracts/bot_definitions.h"
#include "match/modes/contracts/arena_providers.h"
#include "match/spells/contracts/spell_definition.h"
#include "player/contracts/game_database.h"
#include "toolbox/storage/preference_store.h"
#include "tutorial/contracts/tutorial_level_definition.h"

namespace quintara::tutorial {

void TutorialLevelDefinition::Describe(engine::Description<TutorialLevelDefinition>& d) {
    using D = TutorialLevelDefinition;
    d.Base<Asset>()
        .Field<&D::levelIndex>("levelIndex")
        .Field<&D::opponent>("opponent")
        .Field<&D::predefinedPlayerDeck>("predefinedPlayerDeck")
        .Field<&D::randomSeed>("randomSeed")
        .Field<&D::predefinedWaves>("predefinedWaves")
        .Field<&D::predefinedBotWaves>("predefinedBotWaves")
        .Field<&D::spawnSupportCount>("spawnSupportCount")
        .Field<&D::arenaProvider>("arenaProvider");
}

static const std::vector<const TutorialLevelDefinition*>& Levels() {
    return core::GlobalContext::GetModel<player::GameDatabaseModel>()->Database().userSetup->tutorialLevels;
}

static int Progress() {
    return core::GlobalContext::GetService<toolbox::ILocalStorageReader>()->GetInt("tutorial_level_index", -1);
}

const TutorialLevelDefinition* CurrentTutorialLevel() {
    const int progress = Progress();
    // The first level at or above the progress wins, so gaps are allowed: with levels 1, 2 and 5,
    // a progress of 3 gives level 5.
    for (const auto* level : Levels()) {
        if (level->levelIndex >= progress) return level;
    }
    return Levels().back();
}

// Reaching the last level is not enough; the progress must be greater than its index.
bool HasFinishedTutorial() { return Levels().back()->levelIndex < Progress(); }

}
