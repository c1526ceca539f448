/*
 * Registers the matchmaking classes with the engine's class registry, grouped into configuration
 * and context, the dialog with its intros and widgets, and deck selection.
 */
#include "pvp/matchmaking/classes.h"

#include "pvp/matchmaking/bot_match_widget.h"
#include "pvp/matchmaking/default_matchmaking_dialog.h"
#include "pvp/matchmaking/game_hints_widget.h"
#include "pvp/matchmaking/match_deck_selection_widget.h"
#include "pvp/matchmaking/matchmaking_intro_controller.h"
#include "pvp/matchmaking/matchmaking_service.h"

namespace quintara::pvp {

void RegisterMatchmakingClasses() {
    engine::Classes::Register<MatchmakingConfig, MatchmakingContextComponent>();
    // Each kind of intro is registered by its own class, beside the controller.
    engine::Classes::Register<DefaultMatchmakingDialog, MatchmakingIntroController, DefaultMatchmakingIntro,
                              FriendMatchmakingIntro, ClanTrainingMatchmakingIntro, GameEventMatchmakingIntro,
                              BotMatchWidget, GameHintsWidget>();
    engine::Classes::Register<MatchDeckSelectionWidget, MatchDeckSelectionButton>();
}

}
