/*
 * Keeps a self-renewing timer that shows one recent match at a time, and catches up after a pause
 * when it is started again. StartTimer stores the due time in lastUpdate, and the timer's callback
 * shows a match and then arms the next timer. Stop leaves lastUpdate alone, so the next Start can
 * measure how overdue the list is.
 */
#include "replays/recent_match_display_controller.h"

#include <algorithm>
#include <cmath>

#include "core/logging/log_manager.h"
#include "core/messaging/global_context.h"
#include "engine/random.h"
#include "replays/replay_storage_service.h"

namespace quintara::replays {

using core::GlobalContext::GetService;

static engine::DateTime Now() { return engine::The<engine::Clock>().UtcNow(); }

RecentMatchDisplayController::RecentMatchDisplayController() : lastUpdate(Now()) {}

void RecentMatchDisplayController::Start() {
    if (std::exchange(isRunning, true)) return;
    const ReplayStorageConfig& config = GetService<ReplayStorageService>()->Config();
    // The overdue time is counted in longest delays. With a delay of 15 and a batch of 4, 45
    // seconds give 3, so the bounds of the draw are 2 and 5, and the count is capped at 4. The
    // value is negative if the next match isn't due yet. The clamp also keeps a very long pause
    // within the range of an int.
    const double passed = std::clamp((Now() - lastUpdate).TotalSeconds() / config.maxRecentDelay, -1.0,
                                     static_cast<double>(config.maxRecentBatchCount) + 1);
    const int expected = static_cast<int>(std::nearbyint(passed));
    const int drawn = engine::The<engine::Random>().Int(std::max(expected - 1, 0), expected + 2);
    const int count = std::min(drawn, config.maxRecentBatchCount);
    core::Logger<RecentMatchDisplayController>().LogDebug("Matches to show: {0}", count);
    ShowNextMatches(count);  // even if there are none, this loads more matches when the queue runs low
    StartTimer();
}

void RecentMatchDisplayController::Stop() {
    isRunning = false;
    if (updateHandle) GetService<app::TimerService>()->RemoveTimer(std::exchange(updateHandle, {}));
}

void RecentMatchDisplayController::ShowNextMatches(int count) {
    lastUpdate = Now();
    GetService<ReplayStorageService>()->ShowNextRecentMatches(count);
}

void RecentMatchDisplayController::StartTimer() {
    const ReplayStorageConfig& config = GetService<ReplayStorageService>()->Config();
    const float delay = engine::The<engine::Random>().Float(static_cast<float>(config.minRecentDelay),
                                                            static_cast<float>(config.maxRecentDelay) + 1);
    lastUpdate = Now() + engine::TimeSpan::FromSeconds(delay);
    core::Logger<RecentMatchDisplayController>().LogDebug("Next update in: {0}s", delay);
    const auto showNext = [this] {
        if (!isRunning) return;
        // This sets lastUpdate to now, so StartTimer has to come after it to leave the due time
        // there.
        ShowNextMatches(1);
        StartTimer();
    };
    updateHandle = GetService<app::TimerService>()->AddTimer(engine::Bind(this, showNext), delay);
}

}
