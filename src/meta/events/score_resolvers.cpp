/*
 * Carries out the play button of a game event. The event's definition picks the subclass, and
 * Resolve either opens a tab of the main dialog, without looking at the event, or starts a search
 * for a match.
 */
#include "meta/events/score_resolvers.h"

#include "match/modes/game_mode.h"
#include "meta/events/game_event.h"
#include "meta/menu/main_dialog.h"
#include "pvp/matchmaking/open_search.h"

namespace quintara::meta {

void ScoreResolverDefinition::Describe(engine::Description<ScoreResolverDefinition>& d) {
    using D = ScoreResolverDefinition;
    d.Base<Asset>().Fields<&D::buttonText, &D::preFinishDisableDuration>();
}

void MainDialogTabEventScoreResolverDefinition::Describe(
    engine::Description<MainDialogTabEventScoreResolverDefinition>& d) {
    d.Base<ScoreResolverDefinition>().Fields<&MainDialogTabEventScoreResolverDefinition::tab>();
}

void MainDialogTabEventScoreResolverDefinition::Resolve(const Event&) const {
    ShowMainDialog(std::make_shared<MainDialogContext>(tab));
}

void MatchmakingEventScoreResolverDefinition::Describe(
    engine::Description<MatchmakingEventScoreResolverDefinition>& d) {
    d.Base<ScoreResolverDefinition>().Fields<&MatchmakingEventScoreResolverDefinition::gameMode>();
}

void MatchmakingEventScoreResolverDefinition::Resolve(const Event& event) const {
    // Without a game mode the button does nothing.
    if (!gameMode) return;
    const GameEvent& gameEvent = *GameEventOf(event);
    // Levels count from 0 but the search gets a number from 1, so index 2 becomes 3. Once all
    // levels are finished, the last one is used.
    const int level = gameEvent.State().GetUpcomingLevel(true)->definition->index + 1;
    pvp::SearchEventMatch(*gameMode, *gameEvent.definition.appearance, level, event.eventId);
}

}
