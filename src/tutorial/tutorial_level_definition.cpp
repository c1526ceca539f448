/*
 * Takes a tutorial level from its start to the stored progress. StartMatch seeds the random
 * generator, sets up the optional controller and signals the start. CreateWaveProvider supplies a
 * player's cards, and FinishMatch removes the controller and stores the next index if the local
 * player has won. The lookup functions compare that index with the levels in list order, so they
 * rely on a list that ascends by levelIndex.
 */
#include "tutorial/tutorial_level_definition.h"

#include "app/assets/flow_handle.h"
#include "app/services/random_generator.h"
#include "core/logging/log_manager.h"
#include "core/messaging/global_context.h"
#include "match/bots/bot_definitions.h"
#include "match/engine/match_result.h"
#include "match/engine/match_store.h"
#include "match/players/quintara_player.h"
#include "match/spells/spell_card.h"
#include "match/spells/spell_definition.h"
#include "match/view/arena/arena_providers.h"
#include "player/game_database.h"
#include "player/player_profile.h"
#include "toolbox/storage/preference_store.h"
#include "tutorial/tutorial_controller.h"
#include "tutorial/tutorial_sequence_definition.h"
#include "tutorial/tutorial_signals.h"

namespace quintara::tutorial {

using core::GlobalContext::GetService;
using core::GlobalContext::GetSignal;

void TutorialLevelDefinition::Describe(engine::Description<TutorialLevelDefinition>& d) {
    using D = TutorialLevelDefinition;
    d.Base<Asset>()
        .Fields<&D::levelIndex, &D::opponent, &D::tutorialSequence, &D::predefinedPlayerDeck, &D::randomSeed,
                &D::predefinedWaves, &D::predefinedBotWaves, &D::spawnSupportCount, &D::arenaProvider>();
}

void TutorialLevelDefinition::StartMatch(const app::AssetReference& controllerPrefab) const {
    // Only -1 leaves the generator as it is; the default of -2 is used as a seed like other
    // numbers. Seeding comes first, so that it is in effect for the controller and the listeners
    // of the signal.
    if (randomSeed != -1) GetService<app::RandomGenerator>()->SetSeed(randomSeed);
    if (controllerPrefab.IsSet()) {
        auto* const controller = app::MakeInstance(controllerPrefab)->Get<TutorialController>();
        // The steps go in before the start, because RegisterSteps first ends a tutorial that is
        // already running.
        if (tutorialSequence) controller->RegisterSteps(tutorialSequence->GetTutorialSteps());
        controller->StartTutorial();
    }
    GetSignal<StartTutorialMatchSignal>().Dispatch(*this);
}

match::ICardWaveProvider* TutorialLevelDefinition::CreateWaveProvider(match::QuintaraPlayer* player) const {
    match::SpellCardDeck deck = player->PlayerProfile().Deck();
    // An authored deck replaces only the local player's. Each entry adds one card, so a spell
    // listed three times is added three times.
    if (player->IsLocalPlayer() && !predefinedPlayerDeck.empty()) {
        deck.Clear();
        for (const match::SpellDefinition* spell : predefinedPlayerDeck) deck.Add(1, spell);
    }
    auto* const provider = match::MakeInMatch<match::DeckCardWaveProvider>(deck, false, spawnSupportCount);
    const auto& waves = player->IsLocalPlayer() ? predefinedWaves : predefinedBotWaves;
    // Without authored waves the deck provider works alone; otherwise it is handed to the provider
    // of those waves.
    if (waves.empty()) return provider;
    return match::MakeInMatch<match::TutorialCardWaveProvider>(provider, waves);
}

void TutorialLevelDefinition::FinishMatch(const match::MatchResultVO& result) const {
    if (auto* const controller = TutorialController::Instance()) engine::Destroy(&controller->Object());
    GetSignal<FinishTutorialMatchSignal>().Dispatch(*this);
    // Without a winner, or after a defeat, the controller is gone and the signal sent, but the
    // progress stays as it was.
    if (!result.winner || !result.winner->IsLocalPlayer()) return;
    core::Logger<"TutorialModule">().LogInfo("[Tutorial GameMode] Tutorial level won!");
    GetService<toolbox::ILocalStorageWriter>()->SetInt(TUTORIAL_LEVEL_INDEX, levelIndex + 1);
}

static const TutorialLevels& Levels() {
    return core::GlobalContext::GetModel<player::GameDatabaseModel>()->Database().userSetup->tutorialLevels;
}

const TutorialLevelDefinition* CurrentTutorialLevel() { return CurrentTutorialLevel(Levels()); }
bool HasFinishedTutorial() { return HasFinishedTutorial(Levels()); }

const TutorialLevelDefinition* CurrentTutorialLevel(const TutorialLevels& levels) {
    const int progress = PlayerLevelProgress();
    // With levels 1, 2 and 3, a progress of -1 gives level 1 and a progress of 3 gives level 3.
    // Winning level 3 stores 4, which no level reaches, so the last one is returned.
    for (const auto* level : levels) {
        if (level->levelIndex >= progress) return level;
    }
    return levels.empty() ? nullptr : levels.back();
}

bool HasFinishedTutorial(const TutorialLevels& levels) {
    // An empty list counts as finished. Otherwise the progress must have passed the last index: 3
    // < 4 is finished, 3 < 3 is not.
    return levels.empty() || levels.back()->levelIndex < PlayerLevelProgress();
}

int PlayerLevelProgress() { return GetService<toolbox::ILocalStorageReader>()->GetInt(TUTORIAL_LEVEL_INDEX, -1); }

}
