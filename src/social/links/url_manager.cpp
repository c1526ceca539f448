/*
 * Routes links that the device delivers to the handler for their action, and holds back the start
 * of the game while a first link is due. Creating the instance subscribes to the links. During
 * loading, either the link or a timer ends the wait, whichever comes first.
 */
#include "social/links/url_manager.h"

#include <algorithm>
#include <boost/algorithm/string/predicate.hpp>
#include <utility>

#include "core/logging/log_manager.h"
#include "meta/menu/menu_action_service.h"
#include "sdk/deep_links.h"
#include "sdk/native_plugin.h"
#include "social/links/query_handlers.h"

namespace quintara::social {

using engine::The;

namespace {

constexpr float mostSecondsToLink = 5;

struct QueryHandler {
    std::string_view action;
    void (*handle)(const Query& query);
};
constexpr QueryHandler queryHandlers[] = {
    {ShareKeys::AddFriend, AddFriendQueryHandler::Handle},
    {ShareKeys::ShareReplay, ShowReplayQueryHandler::Handle},
    {ShareKeys::ShareSpellDeck, SpellDeckQueryHandler::Handle},
    {ShareKeys::JoinClan, JoinClanQueryHandler::Handle},
    {ShareKeys::SharePlayerProfile, PlayerProfileQueryHandler::Handle},
};

void HandleLink(const std::string& url) {
    // The scheme is compared without regard to case, but the action below must match exactly.
    if (!boost::istarts_with(url, "quintara:")) throw engine::Error("Unknown protocol");
    const Query query(url);
    const auto* const handler = std::ranges::find(queryHandlers, query.Path(), &QueryHandler::action);
    if (handler == std::end(queryHandlers)) throw engine::Error("Unknown path");
    handler->handle(query);
}

// Waits for an idle menu, as what other links open does.
void ShowError() {
    core::GlobalContext::GetService<meta::MenuActionService>()->ScheduleAction(meta::CreateNoticeAction(
        "UrlManager-Error", "label_ex_general_header", "label_ex_invalidDeepLink_description"));
}

}

void UrlManager::Describe(engine::Description<UrlManager>& d) { d.Base<Component>(); }

void UrlManager::OnInstanceCreated() { The<sdk::DeepLinks>().onOpened = engine::Bind<&UrlManager::OnOpenUrl>(this); }

void UrlManager::LoadGameStartUrl(engine::Callback<> finishedCallback, const app::GameLoadParameters&) {
    if (!The<sdk::NativePlugin>().CallStatic("com.brendix.core.BrendixGameActivity", "isLaunchedByURL")) {
        return finishedCallback();
    }
    // Stored before the timer starts, because both ways of ending the wait take the callback from
    // this member.
    loadingFinishedCallback = std::move(finishedCallback);
    StartRoutine(StopWaitingForLink());
}

engine::Routine UrlManager::StopWaitingForLink() {
    co_await engine::Seconds(mostSecondsToLink);
    FinishLoading();
}

// The member is emptied before the call, so the later of link and timer can not report the end of
// loading again.
void UrlManager::FinishLoading() { std::exchange(loadingFinishedCallback, nullptr)(); }

// Does not log the parameters, because some are secret tokens.
void UrlManager::OnOpenUrl(const std::string& url) {
    auto& logger = core::Logger<UrlManager>();
    // Cutting at '&' and '=' too keeps values out of the log when a link lacks its '?'.
    const std::string place = url.substr(0, url.find_first_of("?#&="));
    logger.LogInfo("Callback from native code with url {0}", place);
    try {
        HandleLink(url);
    } catch (const std::exception& error) {
        logger.LogWarning("Exception occured while parsing url '{0}': {1}", place, error.what());
        ShowError();
    }
    // Stands after the catch, so a link that could not be handled also lets loading go on.
    FinishLoading();
}

}
