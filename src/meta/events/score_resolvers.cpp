#include "meta/events/score_resolvers.h"

#include "match/view/presentation_modules.h"
#include "meta/events/game_event.h"
#include "meta/menu/main_dialog.h"
#include "pvp/matchmaking/default_matchmaking_dialog.h"
#include "pvp/matchmaking/intro_factories.h"
#include "pvp/matchmaking/search_variants.h"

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
    if (!gameMode) return;
    const GameEvent& gameEvent = *GameEventOf(event);
    const player::EventAppearanceDefinition& appearance = *gameEvent.definition.appearance;
    const auto arena =
        std::make_shared<match::ArenaModule>(std::make_shared<match::DefinedAreaArenaProvider>(appearance.area));
    const auto mode = match::GameModeBuilder(gameMode->Id(), match::EMatchTypes::EventMatch)
                          .With(*gameMode)
                          .ReplaceModule<match::ArenaModule>(arena)
                          .Build();
    const int level = gameEvent.State().GetUpcomingLevel(true)->definition->index + 1;
    ui::OpenDialog(std::make_shared<pvp::MatchmakingDialogContext>(
        mode, std::make_shared<pvp::GameEventPvpMatchmakingController>(level, event.eventId),
        std::make_shared<pvp::GameEventMatchmakingIntroFactory>(appearance)));
}

}
