/*
 * Registers the developer cheats for progression and for the victory bonus. Most of them wrap a
 * single backend code; the others come from the builders for progress and season cheats. Finishing
 * quests also gets a local follow-up, which announces the map slots to the game.
 */
#include "cheats/catalogue.h"
#include "cheats/cheat_kinds.h"
#include "cheats/progress_cheats.h"
#include "cheats/season_cheats.h"
#include "meta/progression/quests/quest_signals.h"
#include "player/game_state.h"

namespace quintara::cheats {

static void AnnounceMapSlots() {
    const auto slots = player::LocalUser().mapSlots;  // a copy, because a listener may change the list
    // Every slot is announced, whether it has changed or not, so listeners must cope with a slot
    // that looks as before.
    for (const auto& slot : slots) core::GlobalContext::GetSignal<meta::MapSlotUpdatedSignal>().Dispatch(*slot);
}

void RegisterProgressionCheats(GameCheater& cheater) {
    using enum player::EAccountLevels;
    cheater.RegisterCheats(CheatCategories::Progression, DEVELOPER,
                           {
                               WinMatchCheat(),
                               LoseMatchCheat(),
                               SimpleBackendCheat("Get quest", "getQuest"),
                               SimpleBackendCheat("Finish quests", "finishQuests", {}, &AnnounceMapSlots),
                               SimpleBackendCheat("Get instant reward", "getInstantReward"),
                               SimpleBackendCheat("Next area", "nextArea"),
                               SimpleBackendCheat("Next stage", "unlockNextStage"),
                               SimpleBackendCheat("Unlock boss", "unlockBossStage"),
                               SimpleBackendWithReloadCheat("Unlock Endgame", "unlockEndgame"),
                               SeasonResetCheat(),
                               UnlockWorldCheat(),
                           });
    // One cheat for each value: 5 gives "Set to 5", which sends setVictoryBonus with 5. The
    // category is registered anew in each pass, so this relies on RegisterCheats adding to what is
    // there.
    for (const int bonus : {0, 1, 2, 5, 10, 100}) {
        cheater.RegisterCheats(CheatCategories::VictoryBonus, DEVELOPER,
                               {SimpleBackendCheat(engine::Format("Set to {0}", bonus), "setVictoryBonus", {bonus})});
    }
}

}
