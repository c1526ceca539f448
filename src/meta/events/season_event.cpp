/*
 * Reports the life of a season to the rest of the game and looks up its definition by month.
 * ExecuteStart also listens to the event's status, so that a change between two backend answers is
 * announced as an update too.
 */
#include "meta/events/season_event.h"

#include "core/logging/log_manager.h"
#include "core/messaging/global_context.h"
#include "player/game_database.h"
#include "ui/localization/localized_text.h"

namespace quintara::meta {

using core::GlobalContext::GetSignal;

static auto& SeasonLog() { return core::Logger<SeasonEventHandler>(); }

static int MonthOf(const Event& event) {
    const auto* const data = dynamic_cast<const SeasonEventData*>(event.data.get());
    // Events without season data fall back to month 1, so SeasonOf always has a month to look up.
    return data ? data->month : 1;
}

std::string SeasonEventData::GetLocalizedName() const {
    return ui::LocalizedText(player::Database().endgameDatabase->GetSeason(month).seasonName).Localize();
}

const player::EndgameSeasonDefinition& SeasonOf(const Event& event) {
    return player::Database().endgameDatabase->GetSeason(MonthOf(event));
}

// A season that is over is only removed when the backend's list no longer contains it.
void SeasonEventHandler::ExecuteStart(const std::shared_ptr<Event>& event) {
    // The listener is stored in the event itself. A shared pointer here would make the event own
    // itself and never be freed.
    const auto announce = [weak = std::weak_ptr(event)](EEventStatus) {
        if (const auto season = weak.lock()) GetSignal<SeasonEventUpdatedSignal>().Dispatch(season);
    };
    event->state.OnStatusChanged.AddListener(engine::Bind(this, announce));
    SeasonLog().LogInfo("Season event started for month: {0}", MonthOf(*event));
    GetSignal<SeasonEventAddedSignal>().Dispatch(event);
    // A new season is announced as an update as well, so a listener that only shows the current
    // state needs just this signal.
    GetSignal<SeasonEventUpdatedSignal>().Dispatch(event);
}

void SeasonEventHandler::ExecuteUpdate(const std::shared_ptr<Event>& event) {
    SeasonLog().LogInfo("Season event updated: {0}", event->uid);
    GetSignal<SeasonEventUpdatedSignal>().Dispatch(event);
}

void SeasonEventHandler::ExecuteEnd(const std::shared_ptr<Event>& event) {
    event->state.OnStatusChanged.Dispose();
    SeasonLog().LogInfo("Season event ended for month: {0}", MonthOf(*event));
    GetSignal<SeasonEventEndedSignal>().Dispatch(event);
}

}
