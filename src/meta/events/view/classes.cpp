/*
 * Hands the engine the widgets, cell renderers, factories and assets of the event views, grouped
 * by feature into separate Register calls. RegisterEventRewardWidgets runs first and is the only
 * part that isn't spelled out as a list here. Plain cell data such as EventPlayTryData isn't
 * named, while the renderer that draws it is.
 */
#include "meta/classes.h"

#include "meta/events/view/character_generator.h"
#include "meta/events/view/condition_list_widget.h"
#include "meta/events/view/event_dialog.h"
#include "meta/events/view/event_level_dialog.h"
#include "meta/events/view/event_limitation_widget.h"
#include "meta/events/view/event_reward_cell.h"
#include "meta/events/view/event_reward_widgets.h"
#include "meta/events/view/event_runtime_widget.h"
#include "meta/events/view/event_team_widget.h"
#include "meta/events/view/game_event_widget_controller.h"
#include "meta/events/view/journey_progress_widget.h"
#include "meta/events/view/match_game_event_score_widget.h"
#include "meta/events/view/reward_journey_widget.h"
#include "meta/events/view/reward_visual_factory.h"
#include "meta/events/view/score_widget.h"

namespace quintara::meta {

void RegisterEventViewClasses() {
    RegisterEventRewardWidgets();
    // PairDefinition has a Describe method too, but it's nested in CharacterGeneratorDatabase and
    // isn't listed on its own.
    engine::Classes::Register<CharacterGeneratorDatabase, CharacterGeneratorWidget,
                              CelestialEventVisualFactoryDefinition>();
    engine::Classes::Register<RewardJourneyWidget, RewardJourneyLevelCell, RewardJourneyRewardCell,
                              RewardJourneySpaceCell, RewardJourneyCellFactory, RewardVisualFactory>();
    engine::Classes::Register<ScoreWidget, SegmentationWidget, EventRuntimeWidget, ConditionListWidget>();
    // The base class is listed beside its two subclasses, as it also serves by itself for
    // limitation types without a counter.
    engine::Classes::Register<EventLimitationWidget, BaseEventLimitationWidget, LifeEventLimitationWidget,
                              TriesEventLimitationWidget, EventPlayTryCellRenderer>();
    engine::Classes::Register<JourneyLevelProgressWidget, JourneyLevelProgressCellRenderer, EventTeamWidget,
                              PlayerRankingWidget, PlayerRankingCellRenderer, RankingCellFactory,
                              MatchGameEventScoreWidget>();
    engine::Classes::Register<EventDialog, EventLevelDialog, EventRewardCell, GameEventWidget,
                              GameEventWidgetController, EventTransitionController>();
}

}
