/*
 * Fills a GameCheater by calling the groups' functions in turn; they share one signature, so their
 * pointers fit in a single list.
 */
#include "cheats/catalogue.h"

namespace quintara::cheats {

void RegisterAllCheats(GameCheater& cheater) {
    for (const auto registerGroup : {
             // RegisterAllCheats skips a group that is declared in the header but not listed here.
             RegisterRootCheats,
             RegisterHeroCheats,
             RegisterProgressionCheats,
             RegisterEconomyCheats,
             RegisterFeedCheats,
             RegisterPlayerStatusCheats,
             RegisterAchievementCheats,
             RegisterSocialCheats,
             RegisterSupportCheats,
             RegisterReplayCheats,
             RegisterEventCheats,
             RegisterFeatureUnlockCheats,
             RegisterThemeCheats,
             RegisterNotificationCheats,
             RegisterMiscCheats,
             RegisterDebugCheats,
         }) {
        registerGroup(cheater);
    }
}

}
