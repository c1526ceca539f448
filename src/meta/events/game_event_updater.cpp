/*
 * Times the requests for game events with two timers. The update timer makes up for a single
 * request that came too early or outside the menu, and the regular timer repeats requests while a
 * team event exists. Both paths end in PerformUpdate, which either calls the request callback or
 * schedules another try.
 */
#include "meta/events/game_event_updater.h"

#include <algorithm>

#include "app/context/application_signals.h"
#include "backend/network_service.h"
#include "core/logging/log_manager.h"
#include "core/messaging/global_context.h"
#include "meta/events/event_service.h"
#include "meta/events/game_event.h"
#include "social/clans/clan_signals.h"

namespace quintara::meta {

using core::GlobalContext::GetService;
using core::GlobalContext::GetSignal;
using engine::Bind;

static constexpr float minimalInterval = 60, regularInterval = 180;  // in seconds
static constexpr float retryInterval = 5;                            // while the game is not in the menu

GameEventUpdater::GameEventUpdater(engine::Callback<> request) : request(std::move(request)) {
    GetSignal<EventsUpdatedSignal>().AddListener(Bind<&GameEventUpdater::RestartRegularUpdate>(this));
    const auto onClanChanged = Bind(this, [this](const auto&) { RequestNow(); });
    GetSignal<social::ClanJoinedSignal>().AddListener(onClanChanged);
    GetSignal<social::ClanLeftSignal>().AddListener(onClanChanged);
    GetSignal<app::GameFromBackgroundSignal>().AddListener(Bind<&GameEventUpdater::OnReturned>(this));
}

static float SecondsSince(engine::DateTime moment) {
    return static_cast<float>((engine::The<engine::Clock>().UtcNow() - moment).TotalSeconds());
}

void GameEventUpdater::RequestUpdate(bool force) {
    // Too early: the request is put off, not dropped.
    if (!force && SecondsSince(lastUpdate) < minimalInterval) return ScheduleUpdate();
    lastUpdate = engine::The<engine::Clock>().UtcNow();
    PerformUpdate();
}

void GameEventUpdater::PerformUpdate() {
    // Outside the menu this leads back to the timer, which calls this method again until a request
    // can be sent.
    GetService<backend::NetworkService>()->CanSendMenuRequests() ? request() : ScheduleUpdate();
}

void GameEventUpdater::ScheduleUpdate() {
    // One pending timer is enough, and later calls do not postpone it.
    if (updateTimer) return;
    // 45 seconds after the last update the delay is 15 seconds; after 200 seconds the difference
    // is negative and is raised to 5.
    updateTimer = GetService<app::TimerService>()->AddTimer(
        Bind<&GameEventUpdater::OnUpdateTimer>(this),
        std::clamp(minimalInterval - SecondsSince(lastUpdate), retryInterval, minimalInterval));
}

void GameEventUpdater::OnUpdateTimer() {
    // The handle must be cleared first, or ScheduleUpdate would take the timer for a pending one
    // and a failed try would not be repeated.
    updateTimer = {};
    PerformUpdate();
}

void GameEventUpdater::RestartRegularUpdate() {
    // The old timer goes in any case, so none keeps running once the last team event is gone.
    GetService<app::TimerService>()->RemoveTimer(std::exchange(regularTimer, {}));
    const auto events = GetService<EventService>()->GetEvents(EEventTypes::GameEvent);
    const bool hasTeam = std::ranges::any_of(
        events, [](const auto& event) { return GameEventOf(*event)->definition.teamType != ETeamType::PLAYER; });
    if (!hasTeam) return;
    core::Logger<GameEventUpdater>().LogDebug("Starting regular update.");
    const auto update = [this] {
        core::Logger<GameEventUpdater>().LogDebug("Regular update!");
        RequestNow();
    };
    // Each run calls RequestNow, which replaces this timer, so the interval counts from the latest
    // forced request.
    regularTimer = GetService<app::TimerService>()->AddTimer(Bind(this, update), regularInterval, true);
}

void GameEventUpdater::RequestNow() {
    RestartRegularUpdate();
    RequestUpdate(true);
}

// Requests some seconds later, because the connection hears of the return after this, and aborts all open requests
// then.
void GameEventUpdater::OnReturned(engine::TimeSpan timeAway) {
    if (timeAway.TotalSeconds() < minimalInterval) return;
    // Without this, ScheduleUpdate would keep a timer from before the break instead of calculating
    // a new delay.
    GetService<app::TimerService>()->RemoveTimer(std::exchange(updateTimer, {}));
    ScheduleUpdate();
}

}
