/*
 * Adds developer-level cheats for the support service and the replay storage to a GameCheater.
 * Each entry pairs a label with a callable that looks up its service only when the cheat runs, so
 * registering fetches none of them. The logging cheat prints a count first, then hands the help
 * desk one callback per list and a common error handler.
 */
#include "cheats/catalogue.h"
#include "cheats/cheat_kinds.h"
#include "core/logging/log_manager.h"
#include "core/messaging/global_context.h"
#include "platform/support/support_service.h"
#include "replays/replay_storage_service.h"
#include "sdk/help_desk.h"

namespace quintara::cheats {

using core::GlobalContext::GetService;

// Both help desk queries report failure here, so a failed one leaves its code and description in
// the log.
static void LogSupportError(const sdk::ServiceError& error) {
    core::Logger<GameCheater>().LogInfo("Error: {0} - {1}", error.code, error.description);
}

static void LogUpdateCount() {
    core::Logger<GameCheater>().LogInfo("Zendesk: {0}", GetService<platform::SupportService>()->GetUpdateCount());
    auto& helpDesk = engine::The<sdk::HelpDesk>();
    // Neither lambda captures anything, so they stay valid even if the help desk calls them after
    // this function has returned.
    const auto logRequests = [](const std::vector<sdk::HelpDesk::Request>& requests) {
        core::Logger<GameCheater>().LogDebug("Requests:");
        for (const auto& request : requests) core::Logger<GameCheater>().LogDebug("{0}", request.text);
    };
    const auto logUpdates = [](const std::map<std::string, int>& updates) {
        core::Logger<GameCheater>().LogDebug("Updates:");
        core::Logger<GameCheater>().LogDebug("Entries: ");
        for (const auto& [key, value] : updates) core::Logger<GameCheater>().LogDebug("{0} - {1}", key, value);
    };
    helpDesk.GetAllRequests(logRequests, &LogSupportError);
    helpDesk.GetUpdatesForDevice(logUpdates, &LogSupportError);
}

void RegisterSupportCheats(GameCheater& cheater) {
    cheater.RegisterCheats(
        CheatCategories::Support, player::EAccountLevels::DEVELOPER,
        {
            DelegatedCheat("Force update", [] { GetService<platform::SupportService>()->UpdateRequestUpdates(); }),
            DelegatedCheat("Log update count", &LogUpdateCount),
        });
}

void RegisterReplayCheats(GameCheater& cheater) {
    // The count is captured by value because the cheat runs after this call has ended:
    // showMore("Add 3 recent matches", 3) yields a cheat that calls ShowNextRecentMatches(3).
    const auto showMore = [](std::string name, int count) {
        return DelegatedCheat(std::move(name),
                              [count] { GetService<replays::ReplayStorageService>()->ShowNextRecentMatches(count); });
    };
    cheater.RegisterCheats(
        CheatCategories::Replays, player::EAccountLevels::DEVELOPER,
        {
            DelegatedCheat("Update popular matches",
                           [] { GetService<replays::ReplayStorageService>()->UpdatePopularMatches(); }),
            showMore("Add recent match", 1),
            showMore("Add 3 recent matches", 3),
            showMore("Add 100 recent matches", 100),
        });
}

}
