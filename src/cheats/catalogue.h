#pragma once

#include "cheats/game_cheater.h"

// All cheats, a function for each group. A group registers its cheats under their categories:
//
//     cheater.RegisterCheats(CheatCategories::Economy, EAccountLevels::DEVELOPER, {
//         SimpleBackendCheat("Credits", "getCredits"),
//         DelegatedCheat("Open shop", [] { ... }),
//     });
namespace quintara::cheats {

void RegisterAllCheats(GameCheater& cheater);  // in the order in which the menu shows them

void RegisterRootCheats(GameCheater& cheater);
void RegisterHeroCheats(GameCheater& cheater);
void RegisterProgressionCheats(GameCheater& cheater);
void RegisterEconomyCheats(GameCheater& cheater);
void RegisterFeedCheats(GameCheater& cheater);
void RegisterPlayerStatusCheats(GameCheater& cheater);
void RegisterAchievementCheats(GameCheater& cheater);
void RegisterSocialCheats(GameCheater& cheater);
void RegisterSupportCheats(GameCheater& cheater);
void RegisterReplayCheats(GameCheater& cheater);
void RegisterEventCheats(GameCheater& cheater);
void RegisterFeatureUnlockCheats(GameCheater& cheater);
void RegisterThemeCheats(GameCheater& cheater);
void RegisterNotificationCheats(GameCheater& cheater);
void RegisterMiscCheats(GameCheater& cheater);
void RegisterDebugCheats(GameCheater& cheater);

}
