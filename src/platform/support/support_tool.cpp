/*
 * Translates the game's requests into calls of the help desk SDK. The SDK answers through
 * callbacks; the helpers at the top turn these into promises for the update count, or into log
 * entries where nobody waits for the result. Opening a screen first sends the player's current
 * data. The editor variants keep the same interfaces but only log, and report a number that can be
 * set by hand.
 */
#include "platform/support/support_tool.h"

#include "core/collections/dictionary_tools.h"
#include "core/logging/log_manager.h"
#include "engine/application.h"
#include "player/game_database.h"
#include "player/game_state.h"
#include "sdk/help_desk.h"
#include "sdk/native_plugin.h"

namespace quintara::platform {

using engine::Promise;
using engine::The;

namespace {

// The handler keeps its own copy of the promise, so it can still reject after the calling function
// has returned. The format gets the error's code as {0} and its description as {1}.
template<class T> sdk::HelpDesk::ErrorHandler RejectWith(const Promise<T>& promise, const char* format) {
    return [promise, format](const sdk::ServiceError& error) {
        promise.Reject(engine::Error(engine::Format(format, error.code, error.description)));
    };
}

// For calls whose failure should not stop the caller: a rejected field or tag is logged, and the
// screen opens all the same.
sdk::HelpDesk::ErrorHandler LogErrorAs(const char* format) {
    return [format](const sdk::ServiceError& error) {
        core::Logger<ZendeskImpl>().LogError(format, error.code, error.description);
    };
}

Promise<> FetchRequests() {
    const Promise<> promise;
    // The list of requests is thrown away; callers need only the moment at which fetching has
    // ended.
    The<sdk::HelpDesk>().GetAllRequests([promise](const auto&) { promise.Resolve(); },
                                        RejectWith(promise, "Fetching Requests failed: {0} - {1}"));
    return promise;
}

Promise<int> FetchUpdateCount() {
    const Promise<int> promise;
    The<sdk::HelpDesk>().GetUpdatesForDevice(
        [promise](const auto& updates) { promise.Resolve(core::GetOrDefault(updates, "updateCount")); },
        RejectWith(promise, "Fetching updates failed: {0} - {1}"));
    return promise;
}

std::string VersionAndBuild() {
    const app::GameDataDefinition* const game = player::Database().gameData;
    // Before the game data is loaded, the application's version is used with build 0. Version 2.5
    // gives "2.5#0" then, and "2.5#310" once the data names version 2.5 and build 310.
    if (!game) return The<engine::Application>().Version() + "#0";
    return engine::Format("{0}#{1}", game->gameVersion, game->buildNumber);
}

void SendPlayerData() {
    auto& helpDesk = The<sdk::HelpDesk>();
    const player::User& user = player::LocalUser();
    helpDesk.SetUserFields({{"user_id", user.playerId.id},
                            {"user_tag", user.playerTag},
                            {"user_name", user.PlayerName()},
                            {"device", sdk::DeviceModel()},
                            {"premium_score", std::to_string(user.premiumScore.Value())}},
                           LogErrorAs("UserFields: {0} - {1}"));
    std::vector<std::string> tags{"QNT", "Android"};
    // A score of 0 adds no tag; any score above it marks the player as paying.
    if (user.premiumScore.Value() > 0) tags.push_back("PayUser");
    helpDesk.AddUserTags(tags, LogErrorAs("UserTags: {0} - {1}"));
    // The keys are the ids of the custom ticket fields in the help desk's account.
    helpDesk.SetTicketFields(
        {{"360000896159", user.playerTag}, {"360000896139", user.PlayerName()}, {"360000912540", VersionAndBuild()}});
}

}

Promise<int> ZendeskUpdateProvider::ProvideUpdateCount(bool refresh) {
    // With refresh, the count is asked for only after the requests have arrived, so it reflects
    // them. A failed fetch rejects the result, and the count is not asked for.
    return refresh ? FetchRequests().Then([] { return FetchUpdateCount(); }) : FetchUpdateCount();
}

void ZendeskImpl::Initialize(const std::string& userId) {
    The<sdk::HelpDesk>().Initialize(config.Url, config.AppId, config.ClientId);
    The<sdk::HelpDesk>().SetIdentity(userId);
    core::Logger<ZendeskImpl>().LogDebug("Zendesk initialized.");
}

void ZendeskImpl::ShowRequestList() {
    SendPlayerData();
    The<sdk::HelpDesk>().ShowRequestList();
}

void ZendeskImpl::ShowHelpCenter() {
    SendPlayerData();
    The<sdk::HelpDesk>().ShowHelpCenter();
}

void ZendeskImpl::SetLanguage(const std::string& languageCode) {
    core::Logger<ZendeskImpl>().LogDebug("Language set to {0}.", languageCode);
    The<sdk::HelpDesk>().SetUserLocale(languageCode);
}

// Returns a reference, so assigning to it changes what the next poll reports.
int& EditorRequestUpdateProvider::UpdateCount() { return The<sdk::HelpDesk>().pretendedUpdates; }

// There is nothing to fetch, so refresh makes no difference and the promise is already resolved
// when it is returned.
Promise<int> EditorRequestUpdateProvider::ProvideUpdateCount(bool) { return Promise<int>::Resolved(UpdateCount()); }

void EditorSupportToolImpl::ShowHelpCenter() {
    core::Logger<EditorSupportToolImpl>().LogDebug("Zendesk is not available in the editor.");
}

void EditorSupportToolImpl::SetLanguage(const std::string& languageCode) {
    core::Logger<EditorSupportToolImpl>().LogInfo("Changing language of support tool to: {0}", languageCode);
}

}
