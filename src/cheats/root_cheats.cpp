/*
 * Fills the top level of the cheat menu for developers. Its entries either reuse the builders for
 * progress and account cheats, open a debug dialog, or raise a signal. The lambdas delay that work
 * until an entry is chosen, so registering has no effect on the game itself.
 */
#include "app/context/application_signals.h"
#include "cheats/account_cheats.h"
#include "cheats/catalogue.h"
#include "cheats/cheat_kinds.h"
#include "cheats/debug/auto_replay_dialog.h"
#include "cheats/debug/match_setup_dialog.h"
#include "cheats/progress_cheats.h"
#include "core/collections/list_tools.h"
#include "player/game_state.h"
#include "player/player_profile.h"
#include "social/feed/social_player_event_service.h"
#include "tutorial/tutorial_level_definition.h"

namespace quintara::cheats {

// Picks any match from the player's public profile and sends it as a social event. Without a match
// in the profile nothing is sent, and no message says so.
static void SendAnyMatchToFriends() {
    const auto match = core::SelectRandomEntry(player::LocalUser().publicProfile->matches);
    if (match) core::GlobalContext::GetService<social::SocialPlayerEventService>()->SendEvent(match);
}

void RegisterRootCheats(GameCheater& cheater) {
    // Finishing and resetting the tutorial are the same cheat with different progress values; a
    // reset sends -1.
    cheater.RegisterCheats(
        CheatCategories::Root, player::EAccountLevels::DEVELOPER,
        {
            SetTutorialProgressCheat("Finish tutorial", tutorial::tutorialFinished),
            SetTutorialProgressCheat("Reset tutorial", tutorialReset),
            DelegatedCheat("Cheat a fight", [] { ui::OpenDialog<MatchSetupDialog>(); }),
            DelegatedCheat("Reload game", [] { core::GlobalContext::GetSignal<app::ReloadGameSignal>().Dispatch(); }),
            ReloadMenuCheat(),
            UnlockEverythingCheat(),
            DelegatedCheat("Test social event", &SendAnyMatchToFriends),
            DelegatedCheat("Replay Cinema", [] { ui::OpenDialog<AutoReplayDialog>(); }),
            ResetAccountCheat(),
        });
}

}
