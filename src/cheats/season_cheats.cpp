/*
 * Provides cheats for the end of a season: clearing its rewards, simulating its end and logging
 * its timer. Clearing goes through the backend and reloads the menu after the answer, while the
 * simulated season is an event made locally and given to the event service. The log is an object
 * of the world that outlives the menu's cheats. It listens to season changes, to the frame timer
 * and to the timer of the season that it follows, and moves the last listener along when the
 * season changes.
 */
#include "cheats/season_cheats.h"

#include <optional>

#include "app/services/timer_service.h"
#include "backend/answers/response_handler.h"
#include "backend/requests/settings_requests.h"
#include "cheats/cheat_kinds.h"
#include "core/logging/log_manager.h"
#include "engine/world.h"
#include "meta/seasons/season_event_service.h"
#include "player/game_database.h"
#include "player/game_state.h"
#include "ui/dialogs/popup.h"

namespace quintara::cheats {

using core::GlobalContext::GetService;
using core::GlobalContext::GetSignal;
using engine::Bind;

// The menu is reloaded only after the answer has been applied, so that it is built from the
// updated user. On a failure neither the toast nor the reload happens here.
static void ClearSeasonRewards(bool clearAll) {
    const auto handle = backend::BackendResponseHandler::RegisterUserUpdate();
    const auto apply = [handle, clearAll](const backend::BackendUser& user) {
        backend::BackendResponseHandler::HandleBackendUser(handle, user);
        ShowCheatToast(clearAll ? "All events cleared!" : "Outdated events cleared!");
        ReloadMenu();
    };
    backend::CheatBackendRequest::SendRequest<backend::BackendUser>("clearSeasonRewards", {clearAll})
        .Done(apply, &OnCheatFailed);
}

Cheat ClearSeasonRewardsCheat() {
    return {"Clear Season Rewards", [] {
                const auto popup = CheatPopup(
                    "ClearSeasonRewardsCheat", "Clear Season Rewards",
                    "Do you want to clear all season rewards or only those which can no longer be collected?");
                // The request is sent by the buttons, not by opening the popup; true clears
                // everything, false only what can no longer be collected.
                popup->AddButton(ui::FixedLocalizedText("All"), [] { ClearSeasonRewards(true); });
                popup->AddButton(ui::FixedLocalizedText("Only Outdated"), [] { ClearSeasonRewards(false); });
                ui::OpenDialog(popup);
            }};
}

// Makes the event in memory with an invented winner and score; the backend is not asked.
static std::shared_ptr<meta::Event> MockSeason() {
    const auto data = std::make_shared<meta::SeasonEventData>(1, meta::SeasonEventResult{"Ada Lantern", 42000}, true);
    auto season = std::make_shared<meta::Event>("Season Mock: END", "SeasonDummyEvent", meta::EEventTypes::SeasonEvent,
                                                false, data);
    season->state.SetData(0, 0, 0);
    return season;
}

Cheat SeasonResetCheat() {
    return {"Season Reset", [] {
                const auto* const area =
                    player::Database().GetAreaDefinition(player::LocalUser().areaDefinitionId.Value());
                if (!area || !area->isEndgame) ShowCheatToast("User not in endgame yet!");
                GetService<meta::EventService>()->AddEvent(MockSeason());
                ShowCheatToast("Season Ending!");
            }};
}

namespace {

// There is one per world, because each menu creates new cheats, and they must find the log that an earlier one has
// enabled.
class SeasonLog : public engine::Living {
public:
    void Toggle() {
        GetService<meta::EventService>()->LogInfo();
        isActive = !isActive;
        Log().LogInfo(isActive ? "Event Logging ENABLED" : "Event Logging DISABLED");

        auto& seasonChanged = GetSignal<meta::CurrentSeasonEventChangedSignal>();
        const auto timers = GetService<app::RealtimeTimerService>();
        // Both listeners are removed in either case and added again only when active, so neither
        // can be registered twice. At the first use they are not there yet, which RemoveListener
        // has to bear.
        seasonChanged.RemoveListener(Bind<&SeasonLog::Follow>(this));
        timers->RemoveListener(Bind<&SeasonLog::OnDeltaUpdate>(this));
        if (isActive) {
            seasonChanged.AddListener(Bind<&SeasonLog::Follow>(this));
            timers->AddListener(Bind<&SeasonLog::OnDeltaUpdate>(this));
        }
        // The signal reports only changes, so the running season is passed in by hand. When
        // switching off, the same call takes the listener off the season's timer, because isActive
        // is already false.
        Follow(GetService<meta::SeasonEventService>()->CurrentSeason());
    }

private:
    static core::IBrendixLogger& Log() { return core::Logger<"ToggleEventLogCheat">(); }

    // Moves the timer listener from the old season to the new one; null means that no season runs.
    void Follow(const std::shared_ptr<meta::Event>& season) {
        Log().LogInfo("Current game event changed!");
        GetService<meta::EventService>()->LogInfo();
        // This must come before tracked is replaced, or the old season would go on calling this
        // object.
        if (tracked) tracked->state.OnTimerUpdated().RemoveListener(Bind<&SeasonLog::OnTimerUpdated>(this));
        // Otherwise the first time of the new season would be compared with the last one of the
        // old.
        lastRemaining.reset();
        tracked = season;
        if (tracked && isActive) tracked->state.OnTimerUpdated().AddListener(Bind<&SeasonLog::OnTimerUpdated>(this));
    }

    void OnDeltaUpdate(float seconds) { lastDelta = seconds; }

    // Runs only as a listener of the tracked season, so tracked is not null here.
    void OnTimerUpdated(engine::TimeSpan remaining) {
        const double seconds = remaining.TotalSeconds();
        Log().LogInfo("{0}\n ({3}) Remaining: {1}, Last Δ: {2}s", tracked->uid, seconds, lastDelta,
                      tracked->state.Status());
        // Warns when more than two seconds are gone since the last update: after 100, a value of
        // 97.5 is reported, 98.5 is not. A time that goes up is not reported.
        if (lastRemaining && *lastRemaining > seconds + 2) {
            Log().LogWarning("Event's remaining time jumped! --> Δ={0}, Last Time={1}s, Current Time={2}s", lastDelta,
                             *lastRemaining, seconds);
        }
        // The cast cuts off the fraction, so 100.9 is kept as 100 and the next comparison is up to
        // a second more lenient.
        lastRemaining = static_cast<float>(static_cast<std::int64_t>(seconds));
    }

    bool isActive = false;
    // The latest step of the timer service, kept only to be printed beside the remaining time.
    float lastDelta = 0;
    std::optional<float> lastRemaining;  // in whole seconds
    // Shared ownership keeps the season alive until Follow has removed the listener from it.
    std::shared_ptr<meta::Event> tracked;
};

}

// The cheat itself holds no state; on or off is kept in the world's SeasonLog, so a newly built
// menu switches the same log.
Cheat ToggleEventLogCheat() {
    return {"Toggle Season Log", [] { engine::The<SeasonLog>().Toggle(); }};
}

}
